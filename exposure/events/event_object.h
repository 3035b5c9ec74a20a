#pragma once

#include "exposure/component_table.h"

namespace VxObjects {

// An event on its way through the listeners of an object and of those around it.
class EventObject : public Plexa::TableObject<EventObject>
{
public:
    static constexpr uint32_t kInterfaceID = ' evu';
    using Row = Plexa::ComponentRow<EventObject>;

    enum class Phase : uint32_t { None, Capture, Target, Bubble };
    struct Flags
    {
        bool captures = true;
        bool bubbles = false;
        bool cancelable = false;
    };

    explicit EventObject(const char* className);
    // For classes with members of their own; getMemberRows gives those that all events have.
    EventObject(const char* className, const Table& table, const VxCore::String& type, Flags flags);
    static std::span<const Row> getMemberRows();

    void* getAs(uint32_t number) const override;
    using LiveObject::getAs;
    int clone(LiveObject*& copy) override;
    // Type, bubbles and cancelable. Nothing changes while the event is on its way.
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;

    // Answers the code of the target's own listeners, or 32 for an object that takes none.
    int dispatchTo(LiveObject& object, VxCore::Error* error);

    const VxCore::String& getType() const { return m_type; }
    using LiveObject::getType;
    const Flags& getFlags() const { return m_flags; }
    Phase getPhase() const { return m_phase; }
    bool isDispatched() const { return m_phase != Phase::None; }
    // As scripts read it.
    virtual VxCore::Variant getPhaseValue() const;
    bool isPropagationStopped() const { return m_isStopped; }
    bool isDefaultPrevented() const { return m_isPrevented; }
    void preventDefault() { m_isPrevented = m_flags.cancelable; }
    // When it is not empty, only listeners in the engine of that name are called.
    const VxCore::String& getEngineFilter() const { return m_engineFilter; }
    void setEngineFilter(const VxCore::String& name) { m_engineFilter = name; }
    // One of the object's listeners has failed, and the sender of the event does not learn of it.
    virtual void listenerFailed(LiveObject&, const VxCore::Error&) { }

protected:
    // Throws error 20 without arguments.
    void initEvent(const VxCore::BasicArray& arguments);

private:
    friend class EventTarget;
    struct Members;

    VxCore::String m_type;
    Flags m_flags;
    Phase m_phase = Phase::None;
    double m_timeStamp;
    VxCore::Ref<LiveObject> m_target;
    VxCore::Ref<LiveObject> m_currentTarget;
    VxCore::String m_engineFilter;
    bool m_isStopped = false;
    bool m_isPrevented = false;
};

}
