/*
 * Describes the elements of dialogs from the toolkit's own table of classes and from components
 * made for the purpose. describeElements sorts the classes by rankOf and name, and turns each into
 * an entry with its members, the calls that make it, its creation properties and its handlers.
 * What the elements have in common then moves to an entry "Elements" at the front. That step
 * relies on the sorting, since it leaves out the last entry.
 */
#include "resources/vocabulary/class_sources.h"
#include "toolkit/elements/element_class.h"
#include "toolkit_backend/factory.h"
#include <algorithm>

using namespace Vantix;

namespace {

// What controls and other elements in a window call beside the handlers of their class.
constexpr std::pair<Attribute, const char*> kCommonHandlers[] = { { kTakesFocus, "onActivate,onDeactivate" },
    { kIsControl, "onShortcutKey" }, { kHasGraphics, "onDraw" } };

// Lists are joined by commas without spaces, the form that readList takes apart. Empty parts add
// no comma.
void addTo(std::string& list, const std::string& more)
{
    if (!more.empty())
        list += (list.empty() ? "" : ",") + more;
}

// "Handlers: `onChange`, `onDraw`."
void addList(ClassEntry& entry, const std::string& title, const std::vector<std::string>& parts)
{
    std::string text;
    for (const std::string& part : parts)
        text += (text.empty() ? title + ": `" : ", `") + part + "`";
    if (!text.empty())
        entry.paragraphs.push_back(text + ".");
}

// The handler of the default event comes first, then those of the class, then the common ones. A
// class with "onChange" that takes focus gets "onChange,onActivate,onDeactivate". Windows get none
// of the common ones.
std::string handlersOf(const ElementClass& elementClass)
{
    std::string handlers = elementClass.defaultEvent;
    addTo(handlers, elementClass.help.handlers);
    for (const auto& [attribute, names] : kCommonHandlers)
        if (elementClass.attributes & attribute && !(elementClass.attributes & kIsWindow))
            addTo(handlers, names);
    return handlers;
}

// How containers make one: add("slider", bounds, value, minvalue, maxvalue, properties).
std::vector<std::string> callsFor(const ElementClass& elementClass, const std::string& arguments)
{
    // Starts with the quote that closes the name of the type. Without arguments the call ends in
    // "bounds, properties)", with no stray comma.
    const std::string all = "\", bounds, " + arguments + (arguments.empty() ? "" : ", ") + "properties)";
    std::vector<std::string> calls;
    // Only types with a name whose container is "*" are shown as calls of add.
    for (const ElementType& type : elementClass.types)
        if (type.name && std::string_view(type.container) == "*")
            calls.push_back(std::string("add(\"") + type.name + all);
    return calls;
}

ClassEntry entryOf(const ElementClass& elementClass)
{
    ClassEntry entry { elementClass.name, { elementClass.help.text } };
    std::string arguments = elementClass.help.arguments;
    // A class can have several components, and the entry collects the members of all of them.
    // Places in the table without a maker are skipped.
    for (const ComponentMaker& maker : elementClass.components) {
        if (!maker.make)
            continue;
        const auto component = Ref<UIElementProperties>::adopt(maker.make());
        addMembers(entry, *component);
        // The name that a component has for the argument replaces the one from the help. Ids of 0
        // and those that this component does not know are passed over; if several are found, the
        // last one counts.
        for (const PropertyID id : elementClass.arguments)
            if (const auto* const member = id ? component->getPropertyManager()->findByID(id) : nullptr)
                arguments = member->name.toUtf8();
    }
    addList(entry, "Made with", callsFor(elementClass, arguments));
    addList(entry, "Creation properties", readList(elementClass.help.creationProperties));
    addList(entry, "Handlers", readList(handlersOf(elementClass)));
    return entry;
}

// Windows, what holds other elements, the others, and at last the items of lists.
int rankOf(const ElementClass& elementClass)
{
    constexpr Attribute kOrder[] = { kIsWindow, kIsContainer, kHasGraphics };
    const auto has = [&](Attribute attribute) { return elementClass.attributes & attribute; };
    // The index of the first attribute that fits: 0 for windows, 1 for containers, 2 for others
    // with graphics. If none fits, find_if returns the end and the rank is 3. A container with
    // graphics is still 1.
    return static_cast<int>(std::ranges::find_if(kOrder, has) - std::begin(kOrder));
}

}

std::vector<ClassEntry> describeElements()
{
    std::vector<const ElementClass*> classes = ZalmoVantixFactory::getClasses();
    std::ranges::sort(classes, {},
        [](const ElementClass* each) { return std::pair(rankOf(*each), std::string_view(each->name)); });
    std::vector<ClassEntry> entries;
    for (const ElementClass* each : classes)
        entries.push_back(entryOf(*each));

    ClassEntry all { "Elements",
        { "What all elements of dialogs have, except the items of lists. A `Dimension` is an array of "
          "width and height, a `Point` of x and y, and `Bounds` of left, top, right and bottom.",
            "`orientation` is `\"row\"`, `\"column\"` or `\"stack\"`. An alignment is `\"left\"`, "
            "`\"center\"`, `\"right\"`, `\"top\"`, `\"bottom\"`, `\"fill\"`, or two of them for width and "
            "height: `[\"fill\", \"top\"]`. That of an element goes before the `alignChildren` around it. "
            "`margins` takes a number, or one for each side: `[left, top, right, bottom]`.",
            "Every element can have a `name` among its creation properties. With `{ name: \"words\" }` it is "
            "`parent.words`, and `window.findElement(\"words\")` finds it." } };
    // The last entry is left out because the items of lists have the highest rank and share too
    // little with the others. This must come before the insertion, which moves all entries by one
    // place.
    takeCommon(all, { entries.begin(), entries.end() - 1 });
    entries.insert(entries.begin(), std::move(all));
    return entries;
}
