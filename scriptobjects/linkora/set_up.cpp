#include "scriptobjects/linkora/set_up.h"

#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "scriptobjects/linkora/transport/ping.h"
#include <cmath>

namespace VxObjects {

namespace {

std::vector<VoString> tokenize(std::string_view text)
{
    constexpr std::string_view kSeparators = " =;\"':";

    std::vector<VoString> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find_first_of(kSeparators), text.size());
        if (end > 0)
            pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

// The program that launches another one tells it its name. One of a further copy is its own already.
Linkora::Specifier launchedAs(const VoString& commandLine, Linkora::Specifier specifier)
{
    if (!specifier.getInstance().empty())
        return specifier;
    const std::vector<VoString> pieces = tokenize(commandLine);
    for (std::size_t i = 0; i + 1 < pieces.size(); ++i) {
        if (pieces[i] == "-specifier")
            return Linkora::Specifier(pieces[i + 1]);
        if (pieces[i] == "-instance") {
            specifier.setInstance(pieces[i + 1]);
            return specifier;
        }
    }
    return specifier;
}

bool doSetup(std::string_view text)
{
    const Linkora::Specifier given = Linkora::Specifier::completed(text);
    if (given.isEmpty())
        return false;
    const VoString commandLine = ownCommandLine();
    const Linkora::Specifier own = launchedAs(commandLine, given);
    adoptDigestSettings(own);
    const VoString claimed = openPingStream(own.getText());
    auto context = std::make_unique<LinkoraContext>(claimed);
    // Who stands in for it may be stopped, and keeps the name then.
    const VoString served = Linkora::Specifier(context->getThread().getStreamName()).getProgram();
    if (!served.empty() && served != claimed)
        openPingStream(served);
    context->getThread().setValue("LAUNCHPARAMS", commandLine);
    LinkoraContext::setDefault(std::move(context));
    return true;
}

// Milliseconds; 0 is not yet.
struct Times
{
    double start = 0;
    double end = 0;
    double firstWait = 0;
};

class LinkoraSetupThread : public Thread
{
public:
    explicit LinkoraSetupThread(std::string_view specifier)
        : Thread(u"Linkora Setup")
        , m_specifier(specifier)
    {
    }

    // After the end.
    const Times& getTimes() const { return m_times; }

private:
    void run() override
    {
        m_times.start = nowMilliseconds();
        doSetup(m_specifier);
        m_times.end = nowMilliseconds();
    }

    VoString m_specifier;
    Times m_times;
};

struct PendingSetup : VoLockable
{
    std::shared_ptr<LinkoraSetupThread> thread;

    static PendingSetup& instance()
    {
        static auto& pending = *new PendingSetup;
        return pending;
    }
};

// Whether the thread was worth it: the main thread came later ("left") or had to wait ("lost").
void reportSetupTime(const Times& times)
{
    const auto milliseconds = [](double span) { return std::to_string(std::llround(span)) + "ms"; };

    LinkoraContext* context = LinkoraContext::getDefault();
    if (!context)
        return;
    const VoString margin = times.firstWait == 0 ? "(synchronous setup)"
        : times.end <= times.firstWait           ? "left=" + milliseconds(times.firstWait - times.end)
                                                 : "lost=" + milliseconds(times.end - times.firstWait);
    context->getThread().setValue(
        "SETUPTIME", "thread=" + milliseconds(times.end - times.start) + ", " + margin);
}

}

VoString toldName(std::string_view usual)
{
    return launchedAs(ownCommandLine(), Linkora::Specifier(usual)).getText();
}

bool setupNow(std::string_view specifier)
{
    if (LinkoraContext::getDefault())
        return false;
    const double start = nowMilliseconds();
    const bool isUp = doSetup(specifier);
    reportSetupTime({ start, nowMilliseconds(), 0 });
    return isUp;
}

bool startSetup(std::string_view specifier)
{
    if (LinkoraContext::getDefault())
        return false;
    PendingSetup& pending = PendingSetup::instance();
    ObjectLock lock(pending);
    pending.thread = std::make_shared<LinkoraSetupThread>(specifier);
    pending.thread->start();
    return true;
}

bool isSetupPending()
{
    PendingSetup& pending = PendingSetup::instance();
    ObjectLock lock(pending);
    return pending.thread && !pending.thread->isDone();
}

void waitForSetup()
{
    // Whatever the set-up calls may come here, too.
    if (Thread::isOnThread())
        return;
    PendingSetup& pending = PendingSetup::instance();
    std::shared_ptr<LinkoraSetupThread> thread;
    {
        ObjectLock lock(pending);
        thread = pending.thread;
    }
    if (!thread)
        return;
    const double firstWait = nowMilliseconds();
    thread->join();
    Times times = thread->getTimes();
    times.firstWait = firstWait;
    {
        ObjectLock lock(pending);
        pending.thread.reset();
    }
    reportSetupTime(times);
}

}
