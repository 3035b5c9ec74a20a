#pragma once

#include "framework/core/messages/message.h"
#include "framework/core/values/point.h"

namespace Zalmo {

// Where the contents of a view are after they have scrolled, in pixels.
struct ScrollState
{
    CPoint delta;
    CPoint position;
    // How far they can scroll, and how much of them is seen.
    CPoint range;
    CPoint page;

    friend bool operator==(const ScrollState&, const ScrollState&) = default;
};

// The contents of a view have scrolled. It goes to handleMessage.
class CScrollMessage : public MessageKind<CScrollMessage>
{
public:
    CScrollMessage(CMessenger* source, CObjID id, const ScrollState& state)
        : MessageKind(source, id)
        , m_state(state)
    {
    }

    const ScrollState& state() const { return m_state; }

private:
    ScrollState m_state;
};

}
