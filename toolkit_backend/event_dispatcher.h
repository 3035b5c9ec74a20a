#pragma once

#include "framework/core/process/executable.h"
#include <unordered_map>

namespace Vantix {

class FrameworkWidget;

// The parent of the toolkit's windows. What neither a control nor its window takes arrives here, and goes to
// the widget that watches the sender.
class ZalmoEventDispatcher : public Zalmo::CExecutableMessenger
{
public:
    explicit ZalmoEventDispatcher(Zalmo::CExecutable& host);
    ~ZalmoEventDispatcher() override;

    // A sender that is gone counts as removed, and so does a handler.
    void setHandler(Zalmo::CMessenger& source, FrameworkWidget& handler);
    void removeHandler(const Zalmo::CMessenger& source);
    FrameworkWidget* findHandler(const Zalmo::CMessenger* source) const;

    bool handleCommand(const Zalmo::CCommandMessage& message) override;
    bool handleValue(const Zalmo::CValueMessage& message) override;
    bool handleMenu(const Zalmo::CMenuMessage& message) override;
    // The window's widget lets go of it before it is deleted.
    void onChildStopped(Zalmo::CExecutable& child) override;

private:
    // What it gets goes to the log.
    FrameworkWidget* findHandlerOf(const Zalmo::CMessage& message) const;

    struct Entry
    {
        Zalmo::AliveGuard<Zalmo::CMessenger> source;
        Zalmo::AliveGuard<FrameworkWidget> handler;
    };
    std::unordered_map<const Zalmo::CMessenger*, Entry> m_handlers;
};

}
