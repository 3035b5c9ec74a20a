#include "scriptobjects/linkora/targets/target_registry.h"

#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/vo_lock.h"

namespace VxObjects {

namespace {

struct CurrentRegistry : VoLockable
{
    std::shared_ptr<TargetRegistry> registry;

    static CurrentRegistry& instance()
    {
        static auto& current = *new CurrentRegistry;
        return current;
    }
};

}

std::shared_ptr<TargetRegistry> getTargetRegistry()
{
    CurrentRegistry& current = CurrentRegistry::instance();
    ObjectLock lock(current);
    return current.registry;
}

void setTargetRegistry(std::shared_ptr<TargetRegistry> registry)
{
    CurrentRegistry& current = CurrentRegistry::instance();
    // The former one goes after the lock.
    ObjectLock lock(current);
    current.registry.swap(registry);
}

void adoptDigestSettings(const Linkora::Specifier& own)
{
    const auto registry = getTargetRegistry();
    const auto record = registry ? registry->find(own) : std::nullopt;
    MessageGlobals::instance().checkDigest = !record || record->messageAuthentication;
    MessageGlobals::instance().addDigest = !record || record->messageDigest;
}

bool isAuthentic(const Linkora::Message& message)
{
    if (!MessageGlobals::instance().checkDigest || message.digestStatus.empty())
        return true;
    if (message.digestStatus == "REJECTED")
        return false;
    const auto registry = getTargetRegistry();
    const auto sender = registry ? registry->find(Linkora::Specifier(message.sender)) : std::nullopt;
    return sender && !sender->messageDigest;
}

}
