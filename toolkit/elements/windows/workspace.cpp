/*
 * Gives scripts the host's window area as a "Workspace" object. The table functions check
 * arguments and wrap results, while the class hands work on elements to a proxy window that is
 * made on first use and held until cleanup(). If there can be no proxy, these calls throw an error
 * that carries the workspace's name. Place and size do not come from the proxy: by default they
 * are those of the main screen.
 */
#include "toolkit/elements/windows/workspace.h"

#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/framework_info.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

// The members of scripts.

void readLocation(UIWorkspace& workspace, Variant& value)
{
    const VxCore::Rect bounds = workspace.getBounds();
    value = newObject<Point>(bounds.left, bounds.top);
}

void readSize(UIWorkspace& workspace, Variant& value)
{
    const VxCore::Rect bounds = workspace.getBounds();
    // Edges become lengths: left 100 and right 900 give a width of 800.
    value = newObject<Dimension>(bounds.right - bounds.left, bounds.bottom - bounds.top);
}

// Turns a null result into an error that names the script's first argument. Scripts therefore get
// an object or an exception, while C++ callers of the same lookups get the null.
Variant requireResult(LiveObject* found, const BasicArray& arguments)
{
    if (!found)
        throw RuntimeError(kUnknownType, arguments[0]);
    return found;
}

void add(UIWorkspace& workspace, const BasicArray& arguments, Variant& result)
{
    // Called for its check alone: without a type, the call ends here and the proxy window is not
    // touched.
    getRequiredArgument(arguments, 0);
    result = requireResult(workspace.addElement(arguments), arguments);
}

void findElement(UIWorkspace& workspace, const BasicArray& arguments, Variant& result)
{
    const String name = getRequiredArgument(arguments, 0).toString();
    result = requireResult(workspace.findElementForName(name), arguments);
}

void remove(UIWorkspace& workspace, const BasicArray& arguments, Variant&)
{
    workspace.removeElement(getRequiredArgument(arguments, 0));
}

constexpr Plexa::ComponentRow<UIWorkspace> kMembers[] = {
    { "add", 'add ', kSharedMethod, "object,type:string,title:string,optional:any", add },
    { "bounds", 'bnds', kSharedReadOnly, "Bounds",
        [](UIWorkspace& workspace, Variant& value) { value = newObject<Bounds>(workspace.getBounds()); } },
    { "findElement", 'fdel', kSharedMethod, "object,name:string", findElement },
    { "location", 'locn', kSharedReadOnly, "Point", readLocation },
    { "name", 'name', kSharedReadOnly, "string",
        [](UIWorkspace& workspace, Variant& value) { value = workspace.getName(); } },
    { "remove", 'remv', kSharedMethod, "undefined,object", remove },
    { "size", 'size', kSharedReadOnly, "Dimension", readSize },
};
constinit const UIWorkspace::Table kTable(kMembers);

}

UIWorkspace::UIWorkspace(const String& name)
    : NativeObject("Workspace", kTable)
    , m_name(name)
{
}

void UIWorkspace::cleanup()
{
    NativeObject::cleanup();
    m_name = {};
    m_proxyWindow.reset();
}

VxCore::Rect UIWorkspace::getBounds() const
{
    return frameworkInfo().getMainScreenBounds();
}

ProxyWindowElement* UIWorkspace::getProxyWindow()
{
    // A null answer is not remembered, so each call tries again until the host can supply a
    // window.
    if (!m_proxyWindow)
        m_proxyWindow = createProxyWindow();
    return m_proxyWindow.get();
}

ProxyWindowElement& UIWorkspace::requireProxyWindow(int code)
{
    if (ProxyWindowElement* window = getProxyWindow())
        return *window;
    throw RuntimeError(code, m_name);
}

// Elements.

LiveObject* UIWorkspace::addElement(const BasicArray& arguments)
{
    // The window takes bounds after the type.
    Array all { arguments[0], Variant() };
    // Starts at 1 because the type is already in place. The arguments ("panel", "Tools", options)
    // become ("panel", undefined, "Tools", options), which leaves the bounds open.
    for (std::size_t i = 1; i < arguments.length(); ++i)
        all.append(arguments[i]);
    return requireProxyWindow(VxCore::kNotAvailable).callMethod(kVnProperty_Add, all).getLiveObject();
}

void UIWorkspace::removeElement(const Variant& element)
{
    requireProxyWindow(VxCore::kNotAvailable).callMethod(kVnProperty_Remove, { element });
}

LiveObject* UIWorkspace::findElementForName(const String& name)
{
    // The same id as the "findElement" row above, here used to call the proxy window's member.
    constexpr PropertyID kFindElement = 'fdel';
    return requireProxyWindow(VxCore::kInternalError).callMethod(kFindElement, { name }).getLiveObject();
}

LiveObject* UIWorkspace::findElementForControl(const void* frameworkControl)
{
    // Looks at direct children only and compares addresses, so the pointer is not followed.
    for (ElementBase* child : requireProxyWindow(VxCore::kInternalError).getChildren())
        if (child->getAs(ElementBase::kFrameworkControlID) == frameworkControl)
            return child;
    return nullptr;
}

std::vector<UIWorkspace::ElementStatus> UIWorkspace::getStatusForElements(const String& type)
{
    std::vector<ElementStatus> all;
    // The type must match exactly. The entries hold plain pointers, which do not keep the elements
    // alive.
    for (ElementBase* child : requireProxyWindow(VxCore::kInternalError).getChildren())
        if (type.isEmpty() || child->getElementType() == type)
            all.push_back({ child, child->getName() });
    return all;
}

bool UIWorkspace::elementExists(const LiveObject& object)
{
    const ElementBase* element = elementOf(&object);
    // An object that is no element is turned down first, so asking about it does not need a proxy
    // window and cannot throw for lack of one.
    return element && requireProxyWindow(VxCore::kInternalError).containsElement(*element);
}

String UIWorkspace::readText(LiveObject& object, uint32_t id)
{
    // An object outside the workspace and a property without a value both end as the empty text.
    const Variant value = elementExists(object) ? elementOf(&object)->readProperty(id) : Variant();
    return value.isUndefined() ? String() : value.toString();
}

String UIWorkspace::getElementType(LiveObject& object)
{
    return readText(object, kVnProperty_Type);
}

String UIWorkspace::getElementTitle(LiveObject& object)
{
    return readText(object, kVnProperty_Text);
}

void UIWorkspace::setElementConfiguration(LiveObject& element, const String& configuration)
{
    Variant result;
    Error error;
    // A nonzero code means that the script call failed; its error goes on to the caller as an
    // exception.
    if (element.call("setConfiguration", { configuration }, result, &error))
        throw RuntimeError(error);
}

}
