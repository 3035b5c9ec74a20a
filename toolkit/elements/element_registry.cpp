#include "toolkit/elements/element_registry.h"

#include "framework/core/lasting.h"
#include "toolkit/elements/element_base.h"
#include <algorithm>
#include <utility>

namespace Vantix {

namespace {

String keyOf(const String& scope, const String& name)
{
    return scope + ":" + name;
}

bool isClassName(const String& key)
{
    return !key.isEmpty() && key[0] >= u'A' && key[0] <= u'Z';
}

}

ElementRegistry& ElementRegistry::get()
{
    return Zalmo::lasting<[] { return ElementRegistry(); }>();
}

void ElementRegistry::addClass(const String& className, ElementBase& prototype)
{
    m_prototypes[className] = &prototype;
    throwIfFailed(
        LiveObject::addFactory(&prototype, VxCore::kJavaScriptNames, prototype.getClass().help.text));
}

void ElementRegistry::requireOwnInterface(const ElementClass& elementClass) const
{
    if (!elementClass.interfaceID)
        return;
    if (std::ranges::count(ElementBase::kSharedIDs, elementClass.interfaceID))
        throw RuntimeError(
            VxCore::kInternalError, String(elementClass.name) + " has an interfaceID of all elements");
    for (const auto& [key, prototype] : m_prototypes) {
        const ElementClass& other = prototype->getClass();
        if (&other != &elementClass && other.interfaceID == elementClass.interfaceID)
            throw RuntimeError(
                VxCore::kInternalError, String(elementClass.name) + " has the interfaceID of " + other.name);
    }
}

void ElementRegistry::requireNewType(const String& type, const String& container) const
{
    if (findType(type, container))
        throw RuntimeError(kTypeRegistered, type);
}

void ElementRegistry::addType(
    const String& type, const String& className, const String& container, VxCore::Listener* listener)
{
    const Ref<ElementBase> prototype = elementOf(LiveObject::getFactory(className));
    if (!prototype)
        throw RuntimeError(VxCore::kUnknownMember, className);
    requireNewType(type, container);
    const String key = keyOf(container, type);
    m_prototypes.emplace(key, prototype);
    if (listener)
        m_listeners[key] = listener;
}

void ElementRegistry::removeType(const String& type, const String& container)
{
    const String key = keyOf(container, type);
    m_listeners.erase(key);
    const auto removed = m_prototypes.extract(key);
    if (removed.empty())
        throw RuntimeError(VxCore::kUnknownMember, type);
}

ElementBase* ElementRegistry::find(const String& key) const
{
    const bool isType = key.view().find(u':') != std::u16string_view::npos;
    if (!isType && !isClassName(key))
        return nullptr;
    const auto found = m_prototypes.find(key);
    return found == m_prototypes.end() ? nullptr : found->second.get();
}

ElementBase* ElementRegistry::findType(const String& type, const String& container) const
{
    return find(keyOf(container, type));
}

VxCore::Listener* ElementRegistry::findListener(
    const String& type, const String& container, const String& className) const
{
    for (const String& key : { keyOf(container, type), keyOf("*", type), className })
        if (auto found = m_listeners.find(key); found != m_listeners.end())
            return found->second;
    return nullptr;
}

WidgetCreator ElementRegistry::setWidgetCreator(
    const String& className, const String& theme, WidgetCreator creator)
{
    return std::exchange(m_widgetCreators[keyOf(className, theme)], creator);
}

WidgetCreator ElementRegistry::findWidgetCreator(const String& className, const String& theme) const
{
    const auto found = m_widgetCreators.find(keyOf(className, theme));
    return found == m_widgetCreators.end() ? nullptr : found->second;
}

void ElementRegistry::clear()
{
    // The end of a prototype may come back here.
    const auto prototypes = std::exchange(m_prototypes, {});
    for (const auto& [key, prototype] : prototypes) {
        if (!isClassName(key) || LiveObject::getFactory(key) != prototype.get())
            continue;
        LiveObject::removeFactory(key);
        prototype->invalidate();
    }
    m_listeners.clear();
    m_widgetCreators.clear();
}

}
