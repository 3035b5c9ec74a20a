#pragma once

#include "exposure/events/event_object.h"
#include "exposure/memory_holder.h"
#include "toolkit/events/key_state.h"
#include "toolkit/events/mouse_state.h"

namespace Vantix {

class ElementBase;
class VantixBase;

// The events that scripts see. Their phase is a number.
class VnEventObject : public VxObjects::EventObject
{
public:
    VnEventObject();

    int clone(LiveObject*& copy) override;
    Variant getPhaseValue() const override { return static_cast<uint32_t>(getPhase()); }
    void listenerFailed(LiveObject& element, const Error& error) override;
    virtual String getLogInfo() const;

protected:
    using EventObject::EventObject;

private:
    friend struct EventMembers;
};

// An event of the interface: it has a view, which is the element, and a number that tells more.
class VnUIEventObject : public Plexa::TMemoryHolder<VnEventObject>
{
public:
    VnUIEventObject();
    VnUIEventObject(const String& type, Flags flags, const Variant& view, int detail);

    void visitReferences(VxCore::ReferenceVisitor& visitor) override { visitor.visit(m_view); }
    int clone(LiveObject*& copy) override;
    int initialize(const BasicArray& arguments, Error* error) override;
    String getLogInfo() const override;

protected:
    VnUIEventObject(const char* className, const Table& table, const String& type, Flags flags,
        const Variant& view, int detail);
    void initUIEvent(const BasicArray& arguments);
    virtual Variant getDetail() const { return m_detail; }

private:
    friend struct EventMembers;

    Variant m_view;
    int m_detail;
};

class W3CKeyboardEventObject : public VnUIEventObject
{
public:
    W3CKeyboardEventObject();
    W3CKeyboardEventObject(const KeyState& key, const Variant& view, Flags flags);

    int clone(LiveObject*& copy) override;
    String getLogInfo() const override;

private:
    friend struct EventMembers;
    void initKeyboardEvent(const BasicArray& arguments);
    Variant getKeyIdentifier() const;
    Variant getModifier(uint32_t modifier) const;

    KeyState m_key;
};

class W3CMouseEventObject : public VnUIEventObject
{
public:
    W3CMouseEventObject();
    W3CMouseEventObject(const MouseState& mouse, KeyModifierState modifiers, KeyModeState modes, Flags flags,
        const Variant& view, int detail);

    String getLogInfo() const override;

private:
    friend struct EventMembers;
    void initMouseEvent(const BasicArray& arguments);
    Variant getDetail() const override;

    MouseState m_mouse;
    KeyModifierState m_modifiers;
    KeyModeState m_modes;
};

// Tell the listeners of the element, and those around it, what the user did. Afterwards it is known whether
// one of them wants the usual answer to it left out.
class KeyboardEventNotifier
{
public:
    KeyboardEventNotifier(const KeyState& key, ElementBase* element);
    bool isDefaultPrevented() const { return m_isPrevented; }

private:
    bool m_isPrevented = false;
};
class MouseEventNotifier
{
public:
    MouseEventNotifier(const MouseState& mouse, KeyModifierState modifiers, KeyModeState modes);
    bool isDefaultPrevented() const { return m_isPrevented; }

private:
    bool m_isPrevented = false;
};

// The event type whose listeners hear what the handler is called for: "change" for "onChange".
bool findEventTypeForHandler(const String& handler, String& type);

// Gives the toolkit object "events".
void registerEventsProperties(VantixBase& toolkit);

// The script classes Event and UIEvent.
void registerEventClasses();
void removeEventClasses();

}
