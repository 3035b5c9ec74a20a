#include "scriptobjects/linkora/context.h"

#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/private_data.h"
#include "scriptobjects/linkora/set_up.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "scriptobjects/linkora/transport/ping.h"
#include <algorithm>
#include <random>

namespace VxObjects {

namespace {

// A program may get the name of an earlier one, to which answers are still on their way: they must not fit.
std::atomic<uint32_t> nextSerial = std::random_device()() % 90'000'000 + 1;

struct DefaultContext : VoLockable
{
    std::unique_ptr<LinkoraContext> context;

    static DefaultContext& instance()
    {
        static auto& current = *new DefaultContext;
        return current;
    }
};

}

LinkoraContext* LinkoraContext::getDefault()
{
    waitForSetup();
    DefaultContext& current = DefaultContext::instance();
    ObjectLock lock(current);
    return current.context.get();
}

bool LinkoraContext::isThereDefault()
{
    DefaultContext& current = DefaultContext::instance();
    ObjectLock lock(current);
    return current.context != nullptr;
}

VoString LinkoraContext::getDefaultName()
{
    DefaultContext& current = DefaultContext::instance();
    ObjectLock lock(current);
    return current.context ? current.context->getMainEndpointName() : VoString();
}

void LinkoraContext::setDefault(std::unique_ptr<LinkoraContext> context)
{
    DefaultContext& current = DefaultContext::instance();
    LinkoraContext* const successor = context.get();
    {
        ObjectLock lock(current);
        current.context.swap(context);
    }
    if (!successor)
        closePingStream();
    else if (context)
        successor->takeEndpointsOf(*context);
}

LinkoraContext::LinkoraContext(std::string_view specifier)
    : m_thread(std::make_unique<LinkoraThread>(*this, specifier))
{
    m_thread->start();
}

LinkoraContext::~LinkoraContext()
{
    if (!m_thread->stop())
        static_cast<void>(m_thread.release());
    for (Linkora* endpoint : m_endpoints)
        endpoint->m_data->setContext(nullptr);
}

void LinkoraContext::takeEndpointsOf(LinkoraContext& other)
{
    other.m_thread->stop();
    ObjectLock pass(m_thread->getPass());
    ObjectLock lock(*this);
    for (Linkora* endpoint : std::exchange(other.m_endpoints, {})) {
        endpoint->m_data->setContext(this);
        m_endpoints.push_back(endpoint);
    }
    m_mainEndpoint = other.m_mainEndpoint;
    m_endsWithEndpoints = other.m_endsWithEndpoints.load();
}

void LinkoraContext::addEndpoint(Linkora& endpoint)
{
    ObjectLock lock(*this);
    m_endpoints.push_back(&endpoint);
}

void LinkoraContext::removeEndpoint(Linkora& endpoint)
{
    ObjectLock pass(m_thread->getPass());
    ObjectLock lock(*this);
    std::erase(m_endpoints, &endpoint);
    if (m_mainEndpoint == &endpoint)
        m_mainEndpoint = nullptr;
}

std::vector<Linkora*> LinkoraContext::getEndpoints() const
{
    ObjectLock lock(*this);
    return m_endpoints;
}

Linkora* LinkoraContext::findEndpoint(std::string_view name) const
{
    ObjectLock lock(*this);
    const auto found = std::ranges::find(m_endpoints, name, &Linkora::getName);
    return found == m_endpoints.end() ? nullptr : *found;
}

Linkora* LinkoraContext::getMainEndpoint() const
{
    ObjectLock lock(*this);
    return m_mainEndpoint;
}

void LinkoraContext::setMainEndpoint(Linkora* endpoint)
{
    ObjectLock lock(*this);
    m_mainEndpoint = endpoint;
}

uint32_t LinkoraContext::nextSerialNumber()
{
    return nextSerial++;
}

VoString LinkoraContext::getMainEndpointName() const
{
    ObjectLock lock(*this);
    return m_mainEndpoint ? m_mainEndpoint->getName() : VoString();
}

VoString LinkoraContext::getOwnSpecifier() const
{
    const VoString mainName = getMainEndpointName();
    Linkora::Specifier own = mainName.empty() ? Linkora::Specifier::completed(m_thread->getStreamName())
                                              : Linkora::Specifier(mainName);
    own.setEndpoint({});
    return own.getText();
}

bool LinkoraContext::worksForOthers() const
{
    return staysForOthers || isListening;
}

bool LinkoraContext::hasPlainName() const
{
    const Linkora* main = getMainEndpoint();
    if (plainName.empty() || isRenamed || !main || !main->isReachable())
        return false;
    return findEndpoint(plainName)
        || !(InterAppStream::isServed(plainName) || InterAppStream::isServed(pingStreamName(plainName)));
}

bool LinkoraContext::isLogging() const
{
    ObjectLock lock(*this);
    return m_logging;
}

void LinkoraContext::setLogging(bool logging)
{
    ObjectLock lock(*this);
    m_logging = logging;
}

void LinkoraContext::writeInfo(VoString& out, std::string_view prefix) const
{
    const auto onOrOff = [](bool on) { return on ? "ON" : "OFF"; };

    const Linkora::Specifier own(getOwnSpecifier());
    const auto registry = getTargetRegistry();
    const auto record = registry ? registry->find(own) : std::nullopt;
    const VoString group = registry ? registry->getGroup(own) : VoString();
    const MessageGlobals& globals = MessageGlobals::instance();

    const VoString path = VoString(prefix) + "/context";
    addSection(out, path, "Info", "");
    addLeaf(out, path + "/name", "Name", own.getText());
    addLeaf(out, path + "/status", "Status", m_thread->getValue("STATUS"));
    if (!group.empty())
        addLeaf(out, path + "/group", "Group", group);
    addLeaf(out, path + "/path", "Path", record ? record->path : VoString());
    addLeaf(out, path + "/version", "Version", kVersion);
    addLeaf(out, path + "/build", "Build", VoString("CV ") + kEngineVersion);
    addLeaf(out, path + "/nextsnr", "Next serial number", std::to_string(nextSerial));
    addLeaf(out, path + "/logging", "Logging:", onOrOff(isLogging()));
    addLeaf(out, path + "/now", "Now", timeText(nowSeconds()));
    addSection(out, path + "/messages", "Messages", "");
    addLeaf(out, path + "/messages/version", "Message Version", Linkora::Message().version);
    addLeaf(out, path + "/messages/authentication", "Authentication", onOrOff(globals.checkDigest));
    addLeaf(out, path + "/messages/digest", "Digest", onOrOff(globals.addDigest));
}

}
