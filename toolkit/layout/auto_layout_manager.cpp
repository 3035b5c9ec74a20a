#include "toolkit/layout/auto_layout_manager.h"

#include "standins/engine/script_object.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/layout/layout_pass.h"
#include "toolkit/recursion_level.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

BadWords badWordsOf(const Variant& isStrict)
{
    return isStrict.toBoolean() ? BadWords::Refuse : BadWords::Repair;
}

void layout(AutoLayoutManager& manager, const BasicArray& arguments, Variant&)
{
    const int level = arguments[0].toInteger();
    const bool isKnown = level == 1 || level == 2;
    manager.layout(isKnown ? static_cast<LayoutMode>(level) : LayoutMode::Auto, badWordsOf(arguments[1]));
}

void resize(AutoLayoutManager& manager, const BasicArray& arguments, Variant&)
{
    manager.resize(badWordsOf(arguments[0]));
}

constexpr Plexa::ComponentRow<AutoLayoutManager> kMembers[] = {
    { "layout", kVnProperty_Layout, kSharedMethod, nullptr, layout },
    { "resize", kVnProperty_Resize, kSharedMethod, nullptr, resize },
};
constinit const AutoLayoutManager::Table kTable(kMembers);

// Both the application and the window have to ask for it.
bool isCompatible(const ElementBase& container)
{
    constexpr const char* kMode = VantixBase::compatibilityModeVn2LayoutManager;
    const VantixBase* toolkit = VantixBase::getInstance();
    const ElementBase* window = container.getWindow();
    return toolkit && window && toolkit->isCompatibilityModeSet(kMode)
        && window->getCreationProperty(kMode).toBoolean();
}

}

AutoLayoutManager::AutoLayoutManager(ElementBase& container)
    : TableObject("AutoLayoutManager", kTable)
    , m_container(container)
{
}

// Says whose layout it was that failed.
template <class Work> void AutoLayoutManager::run(const char* name, Work work)
{
    // A script can give a container the manager of one around it, which would then never come to an end.
    constexpr int kDeepest = 20;
    const Ref<AutoLayoutManager> self(this);
    const Ref<ElementBase> container(m_container.get());
    if (!container || !container->isAlive())
        throw RuntimeError(VxCore::kInternalError);
    const RecursionLevel level(m_depth);
    try {
        if (m_depth > kDeepest)
            throw RuntimeError(VxCore::kBadArgument, "layout");
        work(*container);
    } catch (const Error& error) {
        RuntimeError failure(error);
        failure.push(error.getCode(), container->getClassName() + " " + name + " failed");
        throw failure;
    }
}

void AutoLayoutManager::layout(LayoutMode mode, BadWords badWords)
{
    m_isSettled = false;
    run("layout", [=, this](ElementBase& container) {
        if (mode == LayoutMode::Auto && container.hasOwnBounds())
            return;
        m_resizedChildren.clear();
        LayoutPass pass(container, mode, badWords);
        if (isCompatible(container))
            pass.layOutCompatible();
        else
            pass.layOut();
        m_isSettled = mode == LayoutMode::Refit && pass.isSettled();
    });
}

void AutoLayoutManager::resize(BadWords badWords)
{
    m_isSettled = false;
    run("resize", [=, this](ElementBase& container) {
        m_resizedChildren = LayoutPass(container, LayoutMode::Resize, badWords).resize(m_resizedChildren);
    });
}

Ref<LiveObject> newAutoLayoutManager(ElementBase& container)
{
    return newObject<AutoLayoutManager>(container);
}

namespace {

// Managers that scripts write know of no strictness.
void callManager(ElementBase& element, const char* method, Array arguments, BadWords badWords)
{
    Variant manager = element.readProperty(kVnProperty_Layout);
    if (manager.isNull())
        return;
    Error error;
    Variant result;
    int code = VxCore::kDone;
    if (LiveObject* object = manager.getLiveObject()) {
        arguments.append(badWords == BadWords::Refuse);
        code = object->call(method, arguments, result, &error);
    } else if (manager.isScriptObject()) {
        code = invokeScriptObjectMethod(manager, method, arguments, result, &error);
    } else {
        throw RuntimeError(VxCore::kNotSupported, method);
    }
    if (code)
        throw error.isEmpty() ? RuntimeError(code) : RuntimeError(error);
}

}

void layoutElement(ElementBase& element, LayoutMode mode, BadWords badWords)
{
    callManager(element, "layout", { static_cast<int>(mode) }, badWords);
}

void resizeElement(ElementBase& element, BadWords badWords)
{
    callManager(element, "resize", {}, badWords);
}

bool isLayoutSettled(ElementBase& element)
{
    const Variant layout = element.getPropertyValue(kVnProperty_Layout);
    const auto* manager = dynamic_cast<const AutoLayoutManager*>(layout.getLiveObject());
    return manager && manager->isSettledFor(element);
}

}
