#pragma once

#include "framework/core/process/process_event.h"
#include <memory>

namespace Zalmo {

class CMessage;

// Who gets a posted message.
enum class Route : uint8_t { ToTarget, ToProcess, ToCurrentTarget };

// Delivers a copy of a message later. A receiver that goes before takes its event with it.
class CMessageEvent : public CProcessEvent
{
public:
    CMessageEvent() = default;
    CMessageEvent(const CMessage& message, CMessenger* target, Route route, int8_t priority);
    CMessageEvent(const CMessageEvent& other);
    CMessageEvent& operator=(const CMessageEvent& other);
    ~CMessageEvent() override;

    bool isValid() const override;
    void forget(const CMessenger& messenger) override;
    void execute() override;

private:
    CMessenger* receiver() const;

    std::unique_ptr<CMessage> m_message;
    CMessenger* m_target = nullptr;
    Route m_route = Route::ToTarget;
};

// False when there is no target to post to.
bool postMessageEvent(
    const CMessage& message, CMessenger* target, Route route = Route::ToTarget, int8_t priority = 1);

}
