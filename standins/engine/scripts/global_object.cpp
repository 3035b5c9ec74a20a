/*
 * Answers for the names that native code gives to scripts. A name is looked for among the ordinary
 * members first and then among the classes, which get ids of their own on demand; get() turns such
 * an id back into the name and finds the class anew. Changes to members empty the known names, so
 * that no outdated answer is used.
 */
#include "standins/engine/scripts/global_object.h"

#include "standins/engine/live_component.h"
#include <algorithm>

namespace VxScript {

using VxCore::LiveObject;
using VxCore::String;

void GlobalObject::addClass(LiveObject* prototype)
{
    m_classes.emplace_back(prototype);
}

LiveObject* GlobalObject::findClass(const String& name) const
{
    for (const auto& prototype : m_classes)
        if (prototype->getClassName() == name)
            return prototype.get();
    // Reached only when this engine has no such class, so its own classes hide those of the same
    // name elsewhere.
    return getFactory(name);
}

int GlobalObject::addComponent(VxCore::LiveComponent* component)
{
    m_knownNames.clear();
    return LiveObject::addComponent(component);
}

int GlobalObject::removeComponent(VxCore::LiveComponent* component)
{
    m_knownNames.clear();
    return LiveObject::removeComponent(component);
}

int GlobalObject::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    int code = LiveObject::getIDForName(name, id, kind, flags);
    if (code != VxCore::kUnknownMember || !findClass(name))
        return code;
    auto known = std::find(m_classNames.begin(), m_classNames.end(), name);
    // Taken before the name is added, as push_back() may invalidate the iterator. With two names
    // known, a third gets 0x1F800002, which is its place once added. Names are never removed, so
    // an id keeps its meaning.
    id = kFirstClassID + static_cast<uint32_t>(known - m_classNames.begin());
    kind = VxCore::kReadOnlyProperty;
    if (known == m_classNames.end())
        m_classNames.push_back(name);
    return VxCore::kDone;
}

int GlobalObject::defineIDForName(const String& name, uint32_t id, uint32_t flags)
{
    m_knownNames.clear();
    if (flags & VxCore::kSharedByEngines)
        m_sharedIDs.push_back(id);
    return LiveObject::defineIDForName(name, id, flags);
}

bool GlobalObject::isShared(const LiveObject& object)
{
    // Compares with the present values, so an id that no longer yields one simply does not match.
    return std::any_of(m_sharedIDs.begin(), m_sharedIDs.end(), [&](uint32_t id) {
        VxCore::Variant value;
        return get(id, value, nullptr) == VxCore::kDone && value.getLiveObject() == &object;
    });
}

void GlobalObject::deleteDynamicProperties()
{
    m_knownNames.clear();
    LiveObject::deleteDynamicProperties();
}

int GlobalObject::deleteID(uint32_t id)
{
    m_knownNames.clear();
    return LiveObject::deleteID(id);
}

int GlobalObject::get(uint32_t id, VxCore::Variant& value, VxCore::Error* error)
{
    if (id < kFirstClassID || id - kFirstClassID >= m_classNames.size())
        return LiveObject::get(id, value, error);
    // The class may have gone since its id was given out; the id then counts as unknown.
    LiveObject* prototype = findClass(m_classNames[id - kFirstClassID]);
    if (!prototype)
        return VxCore::kUnknownMember;
    value = prototype;
    return VxCore::kDone;
}

void GlobalObject::toString(String& text)
{
    text = u"[object global]";
}

void GlobalObject::clear()
{
    deleteDynamicProperties();
    for (VxCore::LiveComponent* component : getComponents())
        removeComponent(component);
    // The list is emptied before its classes are released, so code that runs during their release
    // finds none half gone.
    std::exchange(m_classes, {}).clear();
}

}
