#pragma once

#include "standins/host/model/value.h"
#include "standins/host/suites.h"

namespace host {

// Who wants to hear of which event: 'Idle' when the editor waits, 'All ' for every event that was played.
class Notifiers
{
public:
    struct Notifier
    {
        HostPluginRef plugin;
        HostID event;
        HostActionControlSuite::Notification call;
        void* data;

        friend bool operator==(const Notifier&, const Notifier&) = default;
    };

    // The same one is kept once.
    void add(const Notifier& notifier);
    // Refuses one that was not added.
    void remove(const Notifier& notifier);

    void notifyIdle();

    // Events that a notifier plays are told as well. It is for the notifier to come to an end.
    void notifyPlayed(HostID event, const Descriptor& arguments);

private:
    template <class Wanted> void call(HostID event, CLxHostDescriptorHandle arguments, Wanted wanted);

    std::vector<Notifier> m_notifiers;
};

}
