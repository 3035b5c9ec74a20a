/*
 * Translates the configuration between XML and the records of programs and groups, in both
 * directions. One table of keys serves reading and writing, and the type of a field decides how
 * its text is converted. For programs the products are read first, then the entries, whose missing
 * paths are taken from the products, and at last the redirects are followed. Specifiers are
 * brought into the same form throughout, as products, programs and redirects find each other by
 * comparing them.
 */
#include "scriptobjects/linkora/targets/target_configuration.h"

#include "standins/engine/xml.h"
#include <algorithm>
#include <cmath>
#include <map>
#include <span>
#include <variant>

namespace VxObjects {

namespace {

using Program = LKConnectorAppInfo;
using Specifier = Linkora::Specifier;

constexpr std::string_view kRoot = "/oxbel/linkora/";
constexpr std::string_view kGroups = "groups";
// Must remain the two above joined with a slash: groups are written with it and recognized by it.
constexpr std::string_view kGroupRoot = "/oxbel/linkora/groups/";

struct Key
{
    std::string_view name;
    // The kind of the member pointer chooses the overload in SetField and GetField. A field of
    // another type needs a new alternative here and an operator in both.
    std::variant<VoString Program::*, bool Program::*, double Program::*> field;
};
// The order is also the order of writing. "ProductCode" and "Specifier" fill the same field, so
// the later one in the element counts.
constexpr Key kKeys[] = {
    { "ProductCode", &Program::specifier },
    { "Path", &Program::path },
    // From here on they are written, too.
    { "Specifier", &Program::specifier },
    { "WindowClassName", &Program::windowClass },
    { "BundleIdentifier", &Program::bundleIdentifier },
    { "DisplayName", &Program::displayName },
    { "LinkoraVersion", &Program::messagingVersion },
    { "AllowMultipleInstances", &Program::allowMultipleInstances },
    { "IsShellTool", &Program::isShellTool },
    { "MessageAuthentication", &Program::messageAuthentication },
    { "MessageDigest", &Program::messageDigest },
    { "SupportsCVST", &Program::supportsCVST },
    { "ExecutableBasename", &Program::executableBasename },
    { "ExecutableExtensionWin", &Program::executableExtension },
    { "OMVDictionary", &Program::omvDictionary },
    { "DeveloperInstallPath", &Program::developerInstallPath },
    { "RedirectTo", &Program::redirectTo },
};
// Leaves out the first two keys. Whoever adds another key that is only read has to put it before
// them and raise this number.
constexpr auto kWrittenKeys = std::span(kKeys).subspan(2);

struct SetField
{
    Program& program;
    const VoString& value;

    void operator()(VoString Program::*field) const { program.*field = value; }
    // Exactly "true" is true; "1" or "True" gives false.
    void operator()(bool Program::*field) const { program.*field = value == "true"; }
    void operator()(double Program::*field) const { program.*field = versionNumber(value); }
};

// Empty for what need not be written.
struct GetField
{
    const Program& program;

    VoString operator()(VoString Program::*field) const { return program.*field; }
    VoString operator()(bool Program::*field) const
    {
        // Compared with a fresh record: a value equal to the default is left out, and reading a
        // file without the key gives that default again.
        const bool isUsual = program.*field == Program().*field;
        return isUsual ? "" : program.*field ? "true" : "false";
    }
    VoString operator()(double Program::*field) const
    {
        constexpr double kFirstVersion = 1;
        // 1 is left out, and 2 is written as "2" without decimals, since the number is rounded to
        // a whole one.
        return program.*field == kFirstVersion ? "" : std::to_string(std::llrint(program.*field));
    }
};

// Calls the function with each key and value of the element.
template <class Function> void forEachValue(const VxCore::XML& element, const Function& function)
{
    for (const VxCore::XML& data : element.getChildren())
        function(data.get("@key").toUtf8(), data.get("").trimmed().toUtf8());
}

// The elements of that name with their codes, as far as they are about messages.
template <class Function> void forEachEntry(const VxCore::XML& configuration, const Function& function)
{
    // The code alone decides, and the element's name is not looked at. "/oxbel/linkora/abc-16"
    // reaches the function as "abc-16".
    for (const VxCore::XML& element : configuration.getChildren())
        if (const VoString code = element.get("@oxbelCode").toUtf8(); code.starts_with(kRoot))
            function(element, code.substr(kRoot.size()));
}

struct Product
{
    VoString launchPath;
    VoString configurationPath;
};

// By the specifiers of their programs.
std::map<VoString, Product> readProducts(const VxCore::XML& configuration)
{
    std::map<VoString, Product> products;
    for (const VxCore::XML& element : configuration.getChildren()) {
        if (element.getName() != u"Payload")
            continue;
        Product product;
        // A product may name several programs, and all of them get the same paths.
        std::vector<VoString> codes;
        forEachValue(element, [&](const VoString& key, const VoString& value) {
            if (key == "LaunchPath")
                product.launchPath = value;
            else if (key == "ConfigurationPath")
                product.configurationPath = value;
            else if (key.starts_with("LinkoraCode") && value.starts_with(kRoot))
                codes.push_back(Specifier(value.substr(kRoot.size())).getText());
        });
        // Done after all values have been seen, since the paths may stand behind the codes. When
        // two products name the same program, emplace keeps the first.
        for (const VoString& code : codes)
            products.emplace(code, product);
    }
    return products;
}

// The program lies in the product's folder, and its configuration in a folder there.
VoString pathIn(const Product& product, const Program& program)
{
    // A launch path is used as it is. It is returned, too, when the parts for building a path are
    // missing, and is empty then.
    if (!product.launchPath.empty() || product.configurationPath.empty()
        || program.executableBasename.empty())
        return product.launchPath;
    VoString folder = product.configurationPath;
    // A point anywhere makes it a file, and the file and its folder are cut off:
    // "C:\Tool\config\a.xml" leaves "C:\Tool", and the basename "tool" then gives
    // "C:\Tool\tool.exe". Without a point the folder is used whole.
    const bool isFile = folder.find('.') != folder.npos;
    // Without a backslash rfind gives npos, and the minimum leaves the text as long as it was.
    for (int i = 0; isFile && i < 2; ++i)
        folder.resize(std::min(folder.rfind('\\'), folder.size()));
    const VoString usualExtension = program.isShellTool ? "bat" : "exe";
    return folder + '\\' + program.executableBasename + '.'
        + (program.executableExtension.empty() ? usualExtension : program.executableExtension);
}

// A program may be started as another one, which may be started as a third.
void followRedirects(std::vector<Program>& programs)
{
    // The last path on the way wins: if A leads to B and B to C, A gets the path of B first and
    // then that of C. A step without a path changes nothing, and an unknown target ends the way
    // with what was found so far.
    for (Program& program : programs) {
        const Program* next = &program;
        // A longer way leads in a circle.
        for (std::size_t steps = 0; steps < programs.size() && !next->redirectTo.empty(); ++steps) {
            const VoString wanted = Specifier(next->redirectTo).getText();
            const auto found = std::ranges::find(programs, wanted, &Program::specifier);
            if (found == programs.end())
                break;
            next = &*found;
            if (!next->path.empty())
                program.path = next->path;
        }
    }
}

}

std::vector<Program> readPrograms(const VxCore::XML& configuration)
{
    // Read beforehand, because a product may stand behind the entries that need its path.
    const auto products = readProducts(configuration);
    std::vector<Program> programs;
    forEachEntry(configuration, [&](const VxCore::XML& element, const VoString& code) {
        // Groups lie below the same root and would otherwise be taken for programs.
        if (code == kGroups || code.starts_with("groups/"))
            return;
        Program program;
        forEachValue(element, [&](const VoString& key, const VoString& value) {
            // Keys that the table does not have are passed over.
            if (const auto known = std::ranges::find(kKeys, key, &Key::name); known != std::end(kKeys))
                std::visit(SetField { program, value }, known->field);
        });
        // A specifier among the values goes before the one in the element's code.
        const Specifier specifier(program.specifier.empty() ? code : program.specifier);
        program.specifier = specifier.getText();
        if (program.windowClass.empty())
            program.windowClass = specifier.getName();
        // Needs the final specifier for the search and the basename for the path, so it comes
        // after both. A path of the entry's own is kept.
        if (const auto product = products.find(program.specifier);
            program.path.empty() && product != products.end())
            program.path = pathIn(product->second, program);

        // What has neither a path nor a redirect could not be started and is left out, and so is a
        // record equal to one in the list.
        const bool canStart = !program.path.empty() || !program.redirectTo.empty();
        if (!specifier.isEmpty() && canStart && std::ranges::find(programs, program) == programs.end())
            programs.push_back(std::move(program));
    });
    // Only now, as a redirect may lead to a program further down in the file.
    followRedirects(programs);
    return programs;
}

std::vector<TargetGroup> readGroups(const VxCore::XML& configuration)
{
    std::vector<TargetGroup> groups;
    forEachEntry(configuration, [&](const VxCore::XML& element, const VoString& code) {
        if (code != kGroups)
            return;
        forEachValue(element, [&](const VoString& key, const VoString& value) {
            if (!key.starts_with("Group") || !value.starts_with(kGroupRoot))
                return;
            // The rest is name, version and member, divided by slashes as writeConfiguration puts
            // them. It is parsed in lower case, and what cannot be parsed is skipped.
            const VxCore::String path(value.substr(kGroupRoot.size()));
            if (auto group = TargetGroup::parse(path.toLower().toUtf8()))
                groups.push_back(std::move(*group));
        });
    });
    return groups;
}

namespace {

// Replaces only the characters it is given. Whatever is neither "&" nor "<" becomes a quotation
// mark, so a further character needs a case of its own.
VoString escaped(std::string_view value, std::string_view characters)
{
    VoString text;
    for (const char byte : value) {
        if (characters.find(byte) == characters.npos)
            text += byte;
        else
            text += byte == '&' ? "&amp;" : byte == '<' ? "&lt;" : "&quot;";
    }
    return text;
}

void writeData(VoString& text, std::string_view key, std::string_view value)
{
    text.append("\t\t<Data key=\"").append(key).append("\">").append(escaped(value, "&<")) += "</Data>\n";
}

// The code stands in an attribute, so quotation marks are escaped here, unlike in the text of an
// element.
VoString startOf(std::string_view code)
{
    return "\t<Other oxbelCode=\"" + VoString(kRoot) + escaped(code, "&<\"") + "\">\n";
}

VoString documentOf(const VoString& elements)
{
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<Configuration>\n" + elements + "</Configuration>\n";
}

}

VoString writeConfiguration(const Program& program)
{
    Program shown = program;
    // An extension says nothing without a basename, so it is not written alone.
    if (shown.executableBasename.empty())
        shown.executableExtension.clear();
    if (shown.omvDictionary == "none")
        shown.omvDictionary.clear();

    VoString text = "\t<Payload>\n";
    // Gives the product the code by which readProducts will find the program again.
    writeData(text, "LinkoraCode", VoString(kRoot) + shown.specifier);
    text += "\t</Payload>\n\n" + startOf(shown.specifier);
    for (const Key& key : kWrittenKeys)
        if (const VoString value = std::visit(GetField { shown }, key.field); !value.empty())
            writeData(text, key.name, value);
    return documentOf(text + "\t</Other>\n");
}

VoString writeConfiguration(const std::vector<TargetGroup>& groups)
{
    VoString text = startOf(kGroups);
    for (std::size_t i = 0; i < groups.size(); ++i) {
        const VoString number = std::to_string(i);
        Specifier member(groups[i].member);
        member.completeLocale({});
        member.setInstance({});
        // Filled up to three digits: 7 gives "Group007", 42 "Group042" and 1234 "Group1234". The
        // minimum keeps the unsigned difference from wrapping round for longer numbers.
        writeData(text, "Group" + VoString(3 - std::min<std::size_t>(number.size(), 3), '0') + number,
            VoString(kGroupRoot) + groups[i].name + "/" + groups[i].version + "/" + member.getText());
    }
    return documentOf(text + "\t</Other>\n");
}

}
