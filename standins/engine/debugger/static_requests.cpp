#include "standins/engine/debugger/static_requests.h"

#include "standins/engine/live/live_object_factory.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include <typeinfo>

namespace VxScript {

using VxCore::LiveObject;
using VxCore::String;
using VxCore::XML;

namespace {

constexpr uint32_t kAllClasses = VxCore::kJavaScriptNames | VxCore::kOnlyListed;

XML& appendClass(XML& list, const VxCore::Factory& factory)
{
    XML& description = list.append(XML(u"class")).setAttribute(u"name", factory.prototype->getClassName());
    return *factory.helpText ? description.setAttribute(u"help", factory.helpText) : description;
}

XML listClasses(const XML&)
{
    XML map(u"map");
    for (const VxCore::Factory& factory : VxCore::getFactories(kAllClasses))
        appendClass(map, factory);
    return map;
}

// A signature begins with the type of the value or the result; arguments follow after a comma, a help text
// after "/t".
XML describeMember(const LiveObject& object, uint32_t id)
{
    const uint32_t kind = object.getType(id);
    XML member(kind == VxCore::kMethod ? u"method" : u"property");
    String name;
    String signature;
    object.getNameForID(id, name, VxCore::kJavaScriptNames);
    object.getClassInfo(id, signature);
    std::u16string_view text = signature;
    const std::size_t help = text.find(u"/t");
    const std::u16string_view helpText = help == text.npos ? std::u16string_view() : text.substr(help + 2);
    text = text.substr(0, help);
    const std::u16string_view type = text.substr(0, text.find_first_of(u",;"));
    const std::size_t comma = text.find(u',');
    member.setAttribute(u"name", name);
    if (!type.empty())
        member.setAttribute(u"type", type);
    if (kind == VxCore::kReadOnlyProperty)
        member.setAttribute(u"readonly", u"true");
    if (comma != text.npos)
        member.setAttribute(u"arguments", text.substr(comma + 1));
    if (!helpText.empty())
        member.setAttribute(u"help", helpText);
    return member;
}

XML describeClasses(const XML& request)
{
    constexpr uint32_t kAllMembers =
        VxCore::kJavaScriptNames | VxCore::kListReadWrite | VxCore::kListReadOnly | VxCore::kListMethods;

    const String wanted = request.get(u"@name");
    XML package(u"package");
    for (const VxCore::Factory& factory : VxCore::getFactories(kAllClasses)) {
        const VxCore::Ref<LiveObject>& prototype = factory.prototype;
        if (!wanted.isEmpty() && prototype->getClassName() != wanted)
            continue;
        XML& description = appendClass(package, factory);
        const auto describeMembers = [&](LiveObject& object, bool areStatic) {
            VxCore::SimpleArray<uint32_t> members;
            object.enumerate(members, kAllMembers);
            for (uint32_t id : members) {
                XML& member = description.append(describeMember(object, id));
                if (areStatic)
                    member.setAttribute(u"static", u"true");
            }
        };
        // A class object may be of another kind than the objects that it makes. Its own members are static
        // then.
        LiveObject* copy = nullptr;
        const bool canMake = prototype->clone(copy) == VxCore::kDone;
        const auto object = canMake ? VxCore::Ref<LiveObject>::adopt(copy) : prototype;
        describeMembers(*object, false);
        LiveObject& classObject = *prototype;
        LiveObject& made = *object;
        if (typeid(made) != typeid(classObject))
            describeMembers(classObject, true);
    }
    return package;
}

XML activateProgram(const XML& request)
{
    EnumThreadWindows(
        GetCurrentThreadId(),
        [](HWND window, LPARAM) {
            if (!IsWindowVisible(window) || !IsWindowEnabled(window))
                return TRUE;
            SetForegroundWindow(window);
            return FALSE;
        },
        0);
    return XML(request.getName());
}

}

StaticRequest* findStaticRequest(const String& name)
{
    constexpr std::pair<const char16_t*, StaticRequest*> kRequests[] = {
        { u"get-map", listClasses },
        { u"get-package", describeClasses },
        { u"tofront", activateProgram },
    };
    for (const auto& [known, carryOut] : kRequests)
        if (name == known)
            return carryOut;
    return nullptr;
}

}
