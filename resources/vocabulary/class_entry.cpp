/*
 * Writes the entry of a class as Markdown text: heading, paragraphs, then constants, properties
 * and methods as indented code. The text is split into words that must not be broken and filled
 * into lines of limited width by one shared function. Before writing, lines that several entries
 * share can be moved into a common entry, and lines already known from another entry can be left
 * out.
 */
#include "resources/vocabulary/class_entry.h"

#include <algorithm>
#include <sstream>

namespace {

constexpr std::size_t kLineWidth = 110;
constexpr std::size_t kMargin = 4; // makes it code

std::string padded(std::string text, std::size_t width)
{
    text.resize(std::max(text.size(), width), ' ');
    return text;
}

// The column is a pointer to a member, so that one function measures names and types alike. The
// two extra blanks keep the longest text apart from the next column.
std::size_t widthOf(
    const std::vector<ClassEntry::Property>& properties, std::string ClassEntry::Property::*column)
{
    constexpr std::size_t kGap = 2;
    std::size_t width = 0;
    for (const ClassEntry::Property& each : properties)
        width = std::max(width, (each.*column).size());
    return width + kGap;
}

void writeProperties(std::ostream& out, const std::vector<ClassEntry::Property>& properties)
{
    // Each column starts where the one before it ends. With a longest name of 8 and a longest type
    // of 6, types start at 4 + 10 = 14 and remarks at 14 + 8 = 22, where their further lines start
    // too.
    const std::size_t names = kMargin + widthOf(properties, &ClassEntry::Property::name);
    const std::size_t remarks = names + widthOf(properties, &ClassEntry::Property::type);
    for (const ClassEntry::Property& each : properties) {
        const std::string name = padded(padded("", kMargin) + each.name, names);
        out << inLines(
            padded(name + each.type, remarks), wordsOf(joinRemarks({ each.remark, each.help })), remarks);
    }
}

void writeMethods(std::ostream& out, const std::vector<ClassEntry::Method>& methods)
{
    const std::string margin = padded("", kMargin);
    for (const ClassEntry::Method& each : methods) {
        // Each parameter is one word, so a line never breaks inside it. For a method f with
        // parameters a and b the words become "f(a," and "b)".
        std::vector<std::string> words = each.parameters;
        for (std::size_t i = 0; i + 1 < words.size(); ++i)
            words[i] += ",";
        // Gives the brackets a word to stand on, so that a method without parameters comes out as
        // its name and "()".
        if (words.empty())
            words.emplace_back();
        words.front().insert(0, each.name + "(");
        words.back() += each.type.empty() ? ")" : "): " + each.type;
        out << inLines(margin, words, 2 * kMargin);
        if (!each.help.empty())
            out << inLines(margin + margin + "// ", wordsOf(each.help), 2 * kMargin + 3);
    }
}

}

void writeEntry(std::ostream& out, const ClassEntry& entry)
{
    out << "### " << entry.name << "\n\n";
    for (const std::string& paragraph : entry.paragraphs)
        out << inLines("", wordsOf(paragraph)) << '\n';
    // Empty parts are skipped together with their blank line, so no two blank lines follow each
    // other here.
    if (!entry.constants.empty())
        out << inLines(padded("", kMargin), entry.constants, kMargin) << '\n';
    writeProperties(out, entry.properties);
    if (!entry.properties.empty())
        out << '\n';
    writeMethods(out, entry.methods);
    if (!entry.methods.empty())
        out << '\n';
}

// Needs at least one entry and replaces the properties and methods of all. Entries with x, y and
// y, z leave y in all, x in the first and z in the second. Lines have to compare equal to count as
// shared.
void takeCommon(ClassEntry& all, std::span<ClassEntry> entries)
{
    const auto take = [&](auto lines) {
        // Starts with the lines of the first entry, in their order, and strikes those that some
        // entry lacks.
        auto& common = all.*lines = entries.front().*lines;
        for (const ClassEntry& entry : entries)
            std::erase_if(common, [&](const auto& line) { return !std::ranges::count(entry.*lines, line); });
    };
    take(&ClassEntry::properties);
    take(&ClassEntry::methods);
    // Comes after both takes, as they still need the full entries to compare.
    for (ClassEntry& entry : entries)
        leaveOut(all, entry);
}

void leaveOut(const ClassEntry& known, ClassEntry& entry)
{
    const auto leave = [&](auto lines) {
        std::erase_if(
            entry.*lines, [&](const auto& line) { return std::ranges::count(known.*lines, line) > 0; });
    };
    leave(&ClassEntry::properties);
    leave(&ClassEntry::methods);
}

std::string joinRemarks(const std::vector<std::string>& parts)
{
    std::string remarks;
    for (const std::string& part : parts)
        if (!part.empty())
            remarks += (remarks.empty() ? "" : "; ") + part;
    return remarks;
}

// An empty string means no limit. 0 and 100 give "0 to 100", a lone 100 as maximum "up to 100", a
// lone 0 as minimum "from 0", and two empty ones an empty text.
std::string describeLimits(const std::string& minimum, const std::string& maximum)
{
    if (maximum.empty())
        return minimum.empty() ? "" : "from " + minimum;
    return minimum.empty() ? "up to " + maximum : minimum + " to " + maximum;
}

std::string describeDefault(const std::string& value)
{
    return value.empty() ? "" : "default: " + value;
}

// Fills a line up to 110 bytes, counting the blank before a word: after 105 a word of 4 still
// fits, one of 5 moves on. The result ends in a line break even without words.
std::string inLines(const std::string& start, const std::vector<std::string>& words, std::size_t indent)
{
    std::string text;
    std::string line = start;
    bool isStart = true;
    for (const std::string& word : words) {
        // The first word of a line is taken whatever its length, or an overlong one would leave an
        // empty line.
        if (!isStart && line.size() + 1 + word.size() > kLineWidth) {
            text += line + '\n';
            line = padded("", indent);
            isStart = true;
        }
        line += (isStart ? "" : " ") + word;
        isStart = false;
    }
    // Removes the padding left when there were no words, as for a property without remarks. For a
    // line of blanks the search gives npos, and npos + 1 is 0, so the whole line goes.
    line.erase(line.find_last_not_of(' ') + 1);
    return text + line + '\n';
}

// Splits at white space but keeps code between backquotes in one piece: "see `a b` now" gives
// three words, the second being `a b`.
std::vector<std::string> wordsOf(const std::string& text)
{
    std::vector<std::string> words;
    std::istringstream stream(text);
    bool isCode = false;
    for (std::string word; stream >> word;) {
        if (isCode)
            words.back() += " " + word;
        else
            words.push_back(word);
        // An odd number of backquotes opens or closes code; a word such as `a` has two and changes
        // nothing. Code can begin only after a word was stored, so back() has one to extend.
        isCode ^= std::ranges::count(word, '`') % 2 == 1;
    }
    return words;
}
