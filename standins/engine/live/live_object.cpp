#include "standins/engine/live_object.h"

#include "standins/engine/live/live_object_extras.h"
#include <algorithm>
#include <unordered_set>
#include <utility>

namespace VxCore {

namespace {

// Class names are few and shared by all objects of a class.
const String* internClassName(const char* name)
{
    static auto& names = *new std::unordered_set<String>;
    static const String& plain = *names.insert(u"Object").first;
    return name ? &*names.insert(String(name)).first : &plain;
}

}

LiveObject::LiveObject(const char* className, bool takesNewProperties)
    : m_className(internClassName(className))
    , m_takesNewProperties(takesNewProperties)
{
}

LiveObject::~LiveObject()
{
    if (!m_extras)
        return;
    m_extras->self.reset();
    Message message(kObjectDeleted, this);
    m_extras->broadcaster.send(message);
    // Taken off first, since the end of what it holds may come back here.
    auto extras = std::exchange(m_extras, nullptr);
}

void LiveObject::release()
{
    // The object must not be reached through a weak hold while the destructors of its class run.
    if (m_extras && referenceCount() == 1)
        m_extras->self.reset();
    LiveBase::release();
}

LiveObjectExtras& LiveObject::extras()
{
    if (!m_extras)
        m_extras = std::make_unique<LiveObjectExtras>();
    return *m_extras;
}

void* LiveObject::getAs(uint32_t number) const
{
    if (number == LiveObjectExtras::kInterfaceID)
        return static_cast<MemoryHolder*>(m_extras.get());
    return LiveBase::getAs(number);
}

void* LiveObject::getAs(uint32_t number)
{
    return LiveBase::getAs(number);
}

void LiveObject::invalidate()
{
    if (!isValid())
        return;
    LiveBase::invalidate();
    if (!m_extras)
        return;
    Ref<LiveObject> keep(this);
    setAutostore(nullptr, 0);
    Message message(kObjectInvalidated, this);
    m_extras->broadcaster.send(message);
}

void LiveObject::revalidate()
{
    LiveBase::revalidate();
}

void LiveObject::getErrorText(String& text, int code, uint32_t id, bool) const
{
    String name;
    getNameForID(id, name, kJavaScriptNames);
    getErrorText(text, code, name);
}

const String& LiveObject::getClassName() const
{
    return *m_className;
}

bool LiveObject::operator==(const LiveObject& other) const
{
    return this == &other;
}

void LiveObject::setData(std::unique_ptr<Root> data)
{
    extras().data = std::move(data);
}

Root* LiveObject::getData() const
{
    return m_extras ? m_extras->data.get() : nullptr;
}

int LiveObject::createLocal(const String& className, LiveObject*& object)
{
    LiveObject* prototype = getFactory(className);
    return prototype ? prototype->clone(object) : kUnknownMember;
}

int LiveObject::clone(LiveObject*& copy)
{
    copy = nullptr;
    return kCloneRefused;
}

int LiveObject::initialize(const BasicArray&, Error*)
{
    return kDone;
}

bool LiveObject::hasOperators() const
{
    return false;
}

void LiveObject::valueOf(Variant& value)
{
    value = this;
}

void LiveObject::toString(String& text)
{
    text = u"[object " + getClassName() + u"]";
}

Broadcaster& LiveObject::getBroadcaster()
{
    return extras().broadcaster;
}

// Components.

int LiveObject::addComponent(LiveComponent* component)
{
    if (!component)
        return kNoObject;
    auto& components = extras().components;
    if (std::find(components.begin(), components.end(), component) == components.end())
        components.push_back(component);
    return kDone;
}

int LiveObject::removeComponent(LiveComponent* component)
{
    if (!m_extras)
        return kUnknownMember;
    auto& components = m_extras->components;
    auto found = std::find(components.begin(), components.end(), component);
    if (found == components.end())
        return kUnknownMember;
    Ref<LiveComponent> removed = std::move(*found);
    components.erase(found);
    return kDone;
}

LiveComponent* LiveObject::lookupComponent(uint32_t id, const LiveComponent* after) const
{
    if (!m_extras)
        return nullptr;
    const auto& components = m_extras->components;
    auto begin = components.rbegin();
    if (after)
        begin = std::find(begin, components.rend(), after);
    if (after && begin != components.rend())
        ++begin;
    auto found = std::find_if(begin, components.rend(),
        [id](const Ref<LiveComponent>& component) { return component->getType(id) != kUnknownMemberKind; });
    return found == components.rend() ? nullptr : found->get();
}

SimpleArray<LiveComponent*> LiveObject::getComponents() const
{
    SimpleArray<LiveComponent*> components;
    if (m_extras)
        for (const Ref<LiveComponent>& component : m_extras->components)
            components.push_back(component.get());
    return components;
}

void LiveObject::reset()
{
    for (LiveComponent* component : getComponents())
        component->reset();
}

// Autostore.

void LiveObject::setAutostore(LiveObject* parent, uint32_t id, ParentHold hold)
{
    if (!parent && !m_extras)
        return;
    Autostore& autostore = extras().autostore;
    Ref<LiveObject> previous = std::move(autostore.parent);
    autostore.weakParent.reset();
    autostore.id = id;
    if (!parent)
        return;
    if (hold == ParentHold::Strong) {
        autostore.parent = parent;
        return;
    }
    autostore.weakParent = parent->extras().getSelf(*parent);
}

LiveObject::Origin LiveObject::getAutostore() const
{
    if (!m_extras)
        return {};
    const Autostore& autostore = m_extras->autostore;
    if (autostore.parent)
        return { autostore.parent, autostore.id };
    const auto weakParent = autostore.weakParent.lock();
    return { weakParent ? *weakParent : nullptr, autostore.id };
}

int LiveObject::invokeAutostore(Error* error)
{
    const auto [parent, id] = getAutostore();
    // A parent may write into the value that it is just given.
    if (!parent || m_extras->autostore.isRunning)
        return kDone;
    if (!parent->isValid())
        return parent->setError(*parent, kInvalidObject, id, error);

    Ref<LiveObject> keep(this);
    struct Running
    {
        explicit Running(bool& flag)
            : flag(flag)
        {
            flag = true;
        }
        ~Running() { flag = false; }
        bool& flag;
    } running(m_extras->autostore.isRunning);
    return parent->put(id, this, error);
}

}
