#pragma once

#include "scriptobjects/linkora/linkora.h"
#include "scriptobjects/linkora/vo_lock.h"
#include <atomic>
#include <functional>
#include <vector>

namespace VxObjects {

class LinkoraThread;

// The endpoints of a process with their messaging thread and the numbers of their messages. There is one
// default context.
class LinkoraContext : public VoLockable, public Zalmo::Guarded
{
public:
    static constexpr const char* kVersion = "2.0";
    static constexpr const char* kEngineVersion = "4.5.6";

    // Waits for a set-up that runs on another thread. Null when messaging is down.
    static LinkoraContext* getDefault();
    // The same without waiting.
    static bool isThereDefault();
    // The name of its main endpoint.
    static VoString getDefaultName();
    // The endpoints of the former one move on to the new one; null ends messaging.
    static void setDefault(std::unique_ptr<LinkoraContext> context);

    explicit LinkoraContext(std::string_view specifier);
    // Endpoints that are left have no context then.
    ~LinkoraContext();
    LinkoraContext(const LinkoraContext&) = delete;
    LinkoraContext& operator=(const LinkoraContext&) = delete;

    std::vector<Linkora*> getEndpoints() const;
    Linkora* findEndpoint(std::string_view name) const;
    Linkora* getMainEndpoint() const;
    VoString getMainEndpointName() const;
    void setMainEndpoint(Linkora* endpoint);

    // Numbers are never used twice in a process.
    uint32_t nextSerialNumber();
    // This program's name without an endpoint.
    VoString getOwnSpecifier() const;
    LinkoraThread& getThread() const { return *m_thread; }

    // While it says so, the program has work of its own, and what others want it to run waits in the queues.
    // Asked on the main thread.
    std::function<bool()> holdsRequests;
    // Whether it works for others, so that it may stand in for another program: always, or until the end of a
    // script that has asked for messages.
    bool worksForOthers() const;
    std::atomic<bool> staysForOthers = false;
    std::atomic<bool> isListening = false;
    // The usual name of its kind. One that has no user is also the program of that name while there is no
    // other, unless its script has given it another name.
    VoString plainName;
    std::atomic<bool> isRenamed = false;
    bool hasPlainName() const;

    // A flag that scripts keep here.
    bool isLogging() const;
    void setLogging(bool logging);

    void writeInfo(VoString& out, std::string_view prefix) const;

private:
    friend Linkora;
    friend LinkoraThread;
    // The messaging thread does not work on the endpoint any more when it is gone.
    void addEndpoint(Linkora& endpoint);
    void removeEndpoint(Linkora& endpoint);
    void takeEndpointsOf(LinkoraContext& other);

    std::vector<Linkora*> m_endpoints;
    Linkora* m_mainEndpoint = nullptr;
    bool m_logging = false;
    // Made for the first endpoint, and gone with the last one.
    std::atomic<bool> m_endsWithEndpoints = false;
    std::unique_ptr<LinkoraThread> m_thread;
};

}
