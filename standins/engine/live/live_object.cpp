#include "standins/engine/live_object.h"

#include "standins/engine/live/live_object_extras.h"
#include "standins/engine/script_object.h"
#include "standins/engine/values/notation_reader.h"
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
    // Nobody may reach the object through a weak hold while the destructors of its class run.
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

// Names and ids. The object's own table goes first, then the components from the last one on, then what was
// added to this one object.

int LiveObject::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    auto answer = [&](const LivePropertyManager& manager) {
        const auto* member = manager.findByName(name, flags);
        if (member) {
            id = member->id;
            kind = member->kind();
        }
        return member != nullptr;
    };
    if (getPropertyManager() && answer(*getPropertyManager()))
        return kDone;
    if (m_extras) {
        auto& components = m_extras->components;
        for (auto component = components.rbegin(); component != components.rend(); ++component)
            if ((*component)->getIDForName(name, id, kind, flags) == kDone)
                return kDone;
        if (answer(m_extras->properties))
            return kDone;
    }
    id = 0;
    kind = kUnknownMemberKind;
    return kUnknownMember;
}

int LiveObject::getNameForID(uint32_t id, String& name, uint32_t flags) const
{
    auto answer = [&](const LivePropertyManager& manager) {
        const auto* member = manager.findByID(id);
        if (!member || member->name.isEmpty())
            return false;
        name = member->name;
        return true;
    };
    if (getPropertyManager() && answer(*getPropertyManager()))
        return kDone;
    if (const LiveComponent* component = lookupComponent(id))
        return component->getNameForID(id, name, flags);
    return m_extras && answer(m_extras->properties) ? kDone : kUnknownMember;
}

uint32_t LiveObject::getType(uint32_t id) const
{
    const auto* member = getPropertyManager() ? getPropertyManager()->findByID(id) : nullptr;
    if (member)
        return member->kind();
    if (const LiveComponent* component = lookupComponent(id))
        return component->getType(id);
    member = m_extras ? m_extras->properties.findByID(id) : nullptr;
    return member ? member->kind() : kUnknownMemberKind;
}

int LiveObject::getClassInfo(uint32_t id, String& signature) const
{
    const auto* member = getPropertyManager() ? getPropertyManager()->findByID(id) : nullptr;
    if (!member) {
        if (const LiveComponent* component = lookupComponent(id))
            return component->getServiceInfo(id, signature);
        member = m_extras ? m_extras->properties.findByID(id) : nullptr;
    }
    if (!member)
        return kUnknownMember;
    signature = member->signature;
    return kDone;
}

int LiveObject::enumerate(SimpleArray<uint32_t>& ids, uint32_t flags)
{
    if (getPropertyManager())
        getPropertyManager()->list(ids, flags);
    for (LiveComponent* component : getComponents())
        if (int code = component->enumerate(ids, flags))
            return code;
    if (m_extras)
        m_extras->properties.list(ids, flags);
    return kDone;
}

// Properties added to this one object.

int LiveObject::createProperty(const String& name, const Variant& value, uint32_t flags)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    if (getIDForName(name, id, kind, kJavaScriptNames) != kDone) {
        id = getNextID();
        if (int code = defineIDForName(name, id, flags))
            return code;
    }
    return put(id, value, nullptr);
}

int LiveObject::createIDForName(const String& name, uint32_t& id, uint32_t flags)
{
    uint32_t kind = 0;
    int code = getIDForName(name, id, kind, kJavaScriptNames);
    if (code != kUnknownMember)
        return code;
    if (!m_takesNewProperties)
        return kReadOnly;
    id = getNextID();
    return defineIDForName(name, id, flags);
}

int LiveObject::defineIDForName(const String& name, uint32_t id, uint32_t flags)
{
    if (name.isEmpty())
        return kBadArgument;
    // A property made without a kind can be read and written.
    if ((flags & 0x7) == 0)
        flags |= kReadWriteProperty;
    extras().properties.registerProperty(name, id, flags);
    m_extras->values.resize(m_extras->properties.getMembers().size());
    return kDone;
}

int LiveObject::deleteID(uint32_t id)
{
    if (!m_extras || !m_extras->findValue(id))
        return kUnknownMember;
    // Values go last: they may hold objects whose end comes back here.
    std::vector<Variant> removed;
    while (Variant* value = m_extras->findValue(id)) {
        auto index = value - m_extras->values.data();
        removed.push_back(std::move(*value));
        m_extras->values.erase(m_extras->values.begin() + index);
        m_extras->properties.unregisterAt(static_cast<std::size_t>(index));
    }
    return kDone;
}

void LiveObject::deleteDynamicProperties()
{
    if (!m_extras)
        return;
    std::vector<Variant> removed = std::exchange(m_extras->values, {});
    m_extras->properties = LivePropertyManager();
}

// Access by id. Component and object are held meanwhile: what they do may let go of either.

template <class Access>
int LiveObject::askComponents(LiveComponent& first, uint32_t id, Error* error, Access access)
{
    Ref<LiveObject> keep(this);
    for (Ref<LiveComponent> component = &first;;) {
        Error failure;
        int code = access(*component, error ? &failure : nullptr);
        if (code == kUnknownMember || code == kUnknownMethod)
            component = lookupComponent(id, component.get());
        else
            component.reset();
        if (component)
            continue;
        if (!failure.isEmpty())
            error->push(failure);
        return code;
    }
}

int LiveObject::get(uint32_t id, Variant& value, Error* error)
{
    if (LiveComponent* component = lookupComponent(id))
        return askComponents(*component, id, error,
            [&](LiveComponent& each, Error* failure) { return each.get(*this, id, value, failure); });
    // Without an entry in the error: many classes ask here first and then go on looking.
    const Variant* held = m_extras ? m_extras->findValue(id) : nullptr;
    if (!held)
        return kUnknownMember;
    value = *held;
    return kDone;
}

int LiveObject::put(uint32_t id, const Variant& value, Error* error)
{
    if (LiveComponent* component = lookupComponent(id))
        return askComponents(*component, id, error,
            [&](LiveComponent& each, Error* failure) { return each.put(*this, id, value, failure); });
    if (Variant* held = m_extras ? m_extras->findValue(id) : nullptr) {
        LiveObject* child = value.getLiveObject();
        // A value that is bound to this object and now held by it must not hold it in turn.
        if (child && child->m_extras && child->m_extras->autostore.parent == this)
            child->setAutostore(this, child->m_extras->autostore.id, ParentHold::Weak);
        Variant previous = std::exchange(*held, value);
        return kDone;
    }
    return setError(*this, getType(id) == kUnknownMemberKind ? kUnknownMember : kReadOnly, id, error);
}

int LiveObject::call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    Ref<LiveObject> keep(this);
    if (LiveComponent* component = lookupComponent(id))
        return askComponents(*component, id, error, [&](LiveComponent& each, Error* failure) {
            return each.call(*this, id, arguments, result, failure);
        });
    const Variant* held = m_extras ? m_extras->findValue(id) : nullptr;
    if (!held || !held->isFunction())
        return setError(*this, kUnknownMethod, id, error);
    Ref<ScriptObject> function(held->getScriptObject());
    return function->apply(this, arguments, result, error);
}

int LiveObject::apply(const BasicArray&, Variant&, Error* error)
{
    if (error)
        error->pushWithArgument(kUnknownMethod, getClassName());
    return kUnknownMethod;
}

// Access by name.

namespace {

int refuse(int code, const String& name, Error* error)
{
    if (error && error->getCode() != code)
        error->pushWithArgument(code, name);
    return code;
}

}

int LiveObject::get(const String& name, Variant& value, Error* error)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    int code = getIDForName(name, id, kind, kJavaScriptNames);
    if (code == kDone)
        code = get(id, value, error);
    return code ? refuse(code, name, error) : kDone;
}

int LiveObject::put(const String& name, const Variant& value, Error* error)
{
    uint32_t id = 0;
    int code = createIDForName(name, id, kJavaScriptNames | kReadWriteProperty);
    return code ? refuse(code, name, error) : put(id, value, error);
}

int LiveObject::call(const String& name, const BasicArray& arguments, Variant& result, Error* error)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    if (getIDForName(name, id, kind, kJavaScriptNames) != kDone)
        return refuse(kUnknownMethod, name, error);
    return call(id, arguments, result, error);
}

bool LiveObject::canInvoke(const String& name)
{
    Variant member;
    return get(name, member) == kDone && member.isFunction();
}

int LiveObject::invoke(const String& name, const BasicArray& arguments, Variant& result, Error* error)
{
    Ref<LiveObject> keep(this);
    Variant member;
    if (get(name, member) != kDone || !member.isFunction())
        return refuse(kUnknownMethod, name, error);
    return member.getScriptObject()->apply(this, arguments, result, error);
}

int LiveObject::parse(const String& text, Error* error, uint32_t)
{
    Ref<LiveObject> keep(this);
    return NotationReader(text, error).readObject(*this);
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
