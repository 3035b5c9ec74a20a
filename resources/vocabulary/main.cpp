/*
 * The command line tool that writes the descriptions of the scripting classes. Before any output,
 * main checks that class numbers, class codes and member ids are distinct, since a clash would
 * make one thing answer for another. Then it prints the type library or the guide for scripts, or
 * writes a source file with three resources. Any exception ends in a message and exit code 1.
 */
#include "exposure/script_class.h"
#include "resources/resource_source.h"
#include "resources/vocabulary/class_guide.h"
#include "resources/vocabulary/type_library.h"
#include <algorithm>
#include <fstream>
#include <iostream>
#include <stdexcept>
#include <strings.h>

// describe_classes FILE.cpp    the source that carries the descriptions in the library
// describe_classes             the type library for people to read
// describe_classes --scripts   the classes for people who write scripts

namespace {

// One property in each line, the key up to the first space. The event is the same as in
// kTerminology, so a change belongs in both.
constexpr const char* kPropertyList = "kind automation\n"
                                      "name Scripting\n"
                                      "category **Hidden**\n"
                                      "entry PluginMain\n"
                                      "event OxbelScriptAutomation Scripts\n";

// Codes have four characters, so "hbr" is followed by two spaces: one belongs to the code, the
// other separates it from the words. The type "dbex" of the parameter "XMde" is the enum further
// down.
constexpr const char* kTerminology = "event OxbelScriptAutomation Scripts\n"
                                     "parameter jsNm text script name\n"
                                     "parameter jsCt path script file\n"
                                     "parameter jsTx text script text\n"
                                     "parameter XMde dbex debugger mode\n"
                                     "parameter jsMs text message\n"
                                     "enum dbex\n"
                                     "value hnsd never show debugger\n"
                                     "value hdoe show on error\n"
                                     "value hbr  show before running\n"
                                     "value hfnd run without debugger\n";

// Casts go by the numbers, COM and the factories by the codes: a class with one of another would pass for it.
template <class ID> void requireDifferent(ID Plexa::ClassDescription::*id, const char* kind)
{
    auto classes = Plexa::classDictionary();
    // Sorting by the id puts equal ones side by side, so that comparing neighbors finds every
    // clash.
    std::ranges::sort(classes, {}, id);
    const auto found = std::ranges::adjacent_find(classes, {}, id);
    if (found != classes.end())
        throw std::runtime_error(
            std::string(found[0]->name) + " and " + found[1]->name + " have the same class " + kind);
}

// The names for scripts, for the terminology and for COM, without those that are null or empty.
std::vector<std::string> namesOf(const Plexa::MemberDescription& member)
{
    std::vector<std::string> names;
    for (const char* name : { member.name, member.terminologyName, member.comName })
        if (name && *name)
            names.emplace_back(name);
    return names;
}

bool haveNameInCommon(const std::vector<std::string>& names, const std::vector<std::string>& others)
{
    // Case does not count, so the rows "length" and "Length" pass as one member.
    return std::ranges::any_of(names, [&](const std::string& name) {
        return std::ranges::any_of(
            others, [&](const std::string& other) { return strcasecmp(name.c_str(), other.c_str()) == 0; });
    });
}

// The first of two members with one id would answer for both. One member may have several rows, such as that
// of "length" and that of "Length" for COM.
void requireDifferentMembers(const Plexa::ScriptClass& scriptClass)
{
    for (const Plexa::MemberDescription& member : scriptClass.members) {
        // The row that a search by this id finds. If it is the member itself, there is nothing to
        // compare. A row without any name cannot show a clash and passes.
        const Plexa::MemberDescription& first = *scriptClass.find(member.id);
        const std::vector<std::string> names = namesOf(member), known = namesOf(first);
        if (&first != &member && !names.empty() && !known.empty() && !haveNameInCommon(names, known))
            throw std::runtime_error(std::string(scriptClass.name) + " has the members " + known.front()
                + " and " + names.front() + " with the same id");
    }
}

}

int main(int count, char** arguments)
try {
    requireDifferent(&Plexa::ClassDescription::number, "number");
    requireDifferent(&Plexa::ClassDescription::code, "code");
    for (const Plexa::ScriptClass* each : Plexa::classDictionary())
        requireDifferentMembers(*each);
    // No argument, or more than one, prints the type library.
    if (count != 2) {
        std::cout << describeTypes();
        return 0;
    }
    if (arguments[1] == std::string_view("--scripts")) {
        std::cout << describeForScripts();
        return 0;
    }
    const std::vector<Resource> resources = {
        { "PiPL", 16000, "", kPropertyList },
        { "aete", 16000, "", kTerminology },
        { "TYPELIB", 1, "", describeTypes() },
    };
    std::ofstream file;
    // Set before open, so that a file that cannot be opened throws as well, and does not pass for
    // a success.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(arguments[1]);
    writeResourceSource(file, resources, "resources/vocabulary.h", "vocabularyResources");
    // Closed here because the last bytes may be written only now. A failure then throws and
    // reaches the handler below; the destructor would keep it quiet.
    file.close();
    return 0;
} catch (const std::exception& error) {
    std::cerr << "describe_classes: " << error.what() << '\n';
    return 1;
}
