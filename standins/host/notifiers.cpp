#include "standins/host/notifiers.h"

#include "standins/host/suites/suite_calls.h"
#include <algorithm>

namespace host {

namespace {

// The arguments stand behind a handle of the editor's own while the notifiers run.
class Telling
{
public:
    explicit Telling(const Descriptor& told)
        : arguments(handles().descriptors.add(told))
    {
    }
    ~Telling() { freeHandle(arguments); }
    Telling(const Telling&) = delete;
    Telling& operator=(const Telling&) = delete;

    const CLxHostDescriptorHandle arguments;
};

}

void Notifiers::add(const Notifier& notifier)
{
    if (std::ranges::find(m_notifiers, notifier) == m_notifiers.end())
        m_notifiers.push_back(notifier);
}

void Notifiers::remove(const Notifier& notifier)
{
    if (!std::erase(m_notifiers, notifier))
        throw Refusal { kNoSuchValue };
}

// A notifier may add and remove notifiers while it runs.
template <class Wanted> void Notifiers::call(HostID event, CLxHostDescriptorHandle arguments, Wanted wanted)
{
    const std::vector<Notifier> before = m_notifiers;
    for (const Notifier& notifier : before) {
        if (wanted(notifier) && std::ranges::find(m_notifiers, notifier) != m_notifiers.end())
            notifier.call(event, arguments, 0, notifier.data);
    }
}

void Notifiers::notifyIdle()
{
    call('Idle', nullptr, [](const Notifier& notifier) { return notifier.event == 'Idle'; });
}

void Notifiers::notifyPlayed(HostID event, const Descriptor& arguments)
{
    const auto wanted = [event](const Notifier& notifier) {
        return notifier.event == event || notifier.event == 'All ';
    };
    if (std::ranges::none_of(m_notifiers, wanted))
        return;
    const Telling telling(arguments);
    call(event, telling.arguments, wanted);
}

}
