#include "toolkit/properties/window_global_properties.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/elements/windows/window_element.h"
#include "toolkit/peers/factory.h"

namespace Vantix {

namespace {

VantixBase& requireToolkit()
{
    if (VantixBase* toolkit = VantixBase::getInstance())
        return *toolkit;
    throw RuntimeError(kNotInitialized);
}

Factory& requireFactory()
{
    if (Factory* factory = Factory::getFactory())
        return *factory;
    throw RuntimeError(kNotInitialized);
}

String textOf(const Variant& argument)
{
    return argument.isUndefined() ? String() : argument.toString();
}

// Boxes that wait for the user.

Variant alert(ElementBase&, const BasicArray& arguments)
{
    requireFactory().alert(arguments[0].toString(), textOf(arguments[1]),
        !arguments[2].isUndefined() && arguments[2].toBoolean());
    return {};
}

Variant confirm(ElementBase&, const BasicArray& arguments)
{
    const bool isNoDefault = !arguments[1].isUndefined() && arguments[1].toBoolean();
    return requireFactory().confirm(arguments[0].toString(), textOf(arguments[2]), !isNoDefault);
}

// Null when the user cancels; an empty text is an answer.
Variant promptUser(ElementBase&, const BasicArray& arguments)
{
    String answer = textOf(arguments[1]);
    if (requireFactory().prompt(arguments[0].toString(), answer, textOf(arguments[2])))
        return answer;
    return nullptr;
}

// By its name; or by type and title, where the type may be left open.
Variant findWindowByTitle(ElementBase& prototype, const BasicArray& arguments)
{
    const String first = getRequiredArgument(arguments, 0).toString();
    const bool isByTitle = arguments.length() > 1;
    const String type = isByTitle && first != "null" ? first : String();
    const String text = isByTitle ? arguments[1].toString() : first;
    const auto has = [](ElementBase& window, uint32_t id, const String& wanted) {
        const Variant value = window.readProperty(id);
        return !value.isUndefined() && value.toString().ucmp(wanted) == 0;
    };
    for (const Ref<ElementBase>& window : prototype.copyOfChildren())
        if (window->isAlive() && has(*window, isByTitle ? kVnProperty_Text : kVnProperty_Name, text)
            && (type.isEmpty() || has(*window, kVnProperty_Type, type)))
            return window;
    LiveObject* found = requireFactory().findFrameworkWindow(type, text);
    return found ? Variant(found) : Variant(nullptr);
}

// What the toolkit object answers.

template <uint32_t ID> void readFromToolkit(ElementBase&, Variant& value)
{
    Error error;
    if (requireToolkit().get(ID, value, &error))
        throw RuntimeError(error);
}

Variant getResourceText(ElementBase&, const BasicArray& arguments)
{
    Variant text;
    Error error;
    if (requireToolkit().call(kVnProperty_WinGetLocTxt, arguments, text, &error))
        throw RuntimeError(error);
    return text;
}

constexpr PropertyRow kMembers[] = {
    { .member = { "alert", 'alrt', kMethodMember, nullptr }, .call = alert },
    { .member = { "compatibility", 'cmpt', kReadOnlyMember | kSecondName, nullptr },
        .read = readFromToolkit<'cmpt'> },
    { .member = { "confirm", 'cnfm', kMethodMember, nullptr }, .call = confirm },
    { .member = { "prompt", 'prmt', kMethodMember, nullptr }, .call = promptUser },
    { .member = { "find", 'find', kMethodMember, nullptr }, .call = findWindowByTitle },
    { .member = { "frameworkName", 'frmw', kReadOnlyMember | kSecondName, nullptr },
        .read = readFromToolkit<'frmw'> },
    { .member = { "getResourceText", 'wglt', kMethodMember | kSecondName, nullptr },
        .call = getResourceText },
    { .member = { "version", 'vers', kReadOnlyMember | kSecondName, nullptr },
        .read = readFromToolkit<'vers'> },
    { .member = { "coreVersion", 'cver', kReadOnlyMember | kSecondName, nullptr },
        .read = readFromToolkit<'cver'> },
};
constinit const PropertyTable kTable(kMembers);

}

WindowGlobalProperties::WindowGlobalProperties()
    : UIElementProperties(kTable)
{
}

}
