#pragma once

#include <ostream>
#include <span>
#include <string>
#include <vector>

// What the author of a script reads of one class.
struct ClassEntry
{
    struct Property
    {
        std::string name;
        std::string type;
        std::string remark; // "read-only; 0 to 100"
        std::string help;

        friend bool operator==(const Property&, const Property&) = default;
    };
    struct Method
    {
        std::string name;
        std::vector<std::string> parameters; // "angle = 0"
        std::string type; // empty without a result
        std::string help;

        friend bool operator==(const Method&, const Method&) = default;
    };

    std::string name;
    std::vector<std::string> paragraphs;
    std::vector<std::string> constants;
    std::vector<Property> properties;
    std::vector<Method> methods;
};

// Markdown that also reads well on a terminal: a heading, the paragraphs, and the members in columns.
void writeEntry(std::ostream& out, const ClassEntry& entry);

// Moves the members that all the entries have to one of their own.
void takeCommon(ClassEntry& all, std::span<ClassEntry> entries);
// Leaves out the members that stand in the other entry already.
void leaveOut(const ClassEntry& known, ClassEntry& entry);

// What is known of a member, such as "read-only; 0 to 100". Empty parts are left out.
std::string joinRemarks(const std::vector<std::string>& parts);
std::string describeLimits(const std::string& minimum, const std::string& maximum);
std::string describeDefault(const std::string& value);

// The words after the start, in lines that are not too long. Those after the first one are indented.
std::string inLines(const std::string& start, const std::vector<std::string>& words, std::size_t indent = 0);
// Code between backticks counts as one.
std::vector<std::string> wordsOf(const std::string& text);
