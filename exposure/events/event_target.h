#pragma once

#include "exposure/events/event_object.h"
#include "exposure/memory_holder.h"
#include "standins/engine/live_component.h"
#include <memory>

namespace VxObjects {

// What a listener without a handler asks its object for.
struct EventHandlerRequest
{
    VxCore::String type;
    VxCore::Variant handler;
    VxScript::Engine* engine;
};
using EventMessage = VxCore::DataMessage<EventHandlerRequest>;
constexpr uint32_t kAskForHandler = 'evGF';

// Lets scripts listen to the events of the object that it is attached to. One for each object.
class EventTarget : public Plexa::TMemoryHolder<VxCore::LiveComponent>, public VxCore::Listener
{
public:
    static constexpr uint32_t kComponentID = 0x1ff00001;

    // The member gives the object around this one; 0 asks getEventParent. An object that is held lives as
    // long as scripts have listeners on it.
    enum class Owner { Held, Free };
    explicit EventTarget(uint32_t parentMember = 0, Owner owner = Owner::Held);
    ~EventTarget() override;

    static EventTarget* getEventTargetOf(const VxCore::LiveObject& object);

    void visitReferences(VxCore::ReferenceVisitor& visitor) override;
    uint32_t getType(uint32_t id) const override;
    int call(VxCore::LiveObject& owner, uint32_t id, const VxCore::BasicArray& arguments,
        VxCore::Variant& result, VxCore::Error* error) override;
    bool notify(VxCore::Broadcaster* sender, VxCore::Message& message) override;

    virtual int getEventParent(VxCore::LiveObject& owner, VxCore::Variant& parent);
    // They answer whether there was something to do. A function that is no listener itself removes one with
    // the same text.
    virtual bool addListener(const VxCore::String& type, const VxCore::Variant& handler, bool capture,
        const VxCore::String& engineName);
    virtual bool removeListener(const VxCore::String& type, const VxCore::Variant& handler, bool capture,
        const VxCore::String& engineName);
    void removeEngineListeners(const VxCore::String& engineName);

private:
    friend EventObject;
    struct EventHandlerData;
    struct Listeners;
    struct Stop;
    // The functions that one function makes all have the same text.
    enum class Match : bool { Handler, Text };

    int dispatch(EventObject& event, VxCore::Error* error);
    std::vector<Stop> collectPath(const EventObject& event);
    void callMember(
        VxCore::LiveObject& owner, uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result);
    EventHandlerData* find(const VxCore::String& type, const VxCore::Variant& handler, bool capture,
        const VxCore::String& engineName, Match match = Match::Handler);
    template <class Test> void removeListenersOf(Test isMeant);
    void letGoOfOwner();

    uint32_t m_parentMember;
    Owner m_ownerHold;
    // Shared with the dispatches that run, which may outlive the target.
    VxCore::HashTable<std::shared_ptr<Listeners>> m_listeners;
};

}
