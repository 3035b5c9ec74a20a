#include "plugin/suites/javascript_suite.h"

#include "exposure/live_ref.h"
#include "hostactions/errors.h"
#include "plugin/corvane.h"
#include "standins/engine/ob_interface.h"
#include <cstdlib>
#include <map>

namespace Plexa {

namespace {

// An engine that another plug-in has made, and the player it may stand for.
class SuiteEngine : VxCore::Listener
{
public:
    SuiteEngine()
        : m_engine(&getCorvaneSingleton().getEngine())
    {
        m_engine->getBroadcaster().addListener(*this, VxScript::kEngineEnding);
    }
    SuiteEngine(const SuiteEngine&) = delete;
    SuiteEngine& operator=(const SuiteEngine&) = delete;
    ~SuiteEngine() override
    {
        if (m_player)
            m_player->invalidate();
        Corvane::releaseEngine(m_engine);
    }

    void play(uint64_t player)
    {
        m_player = newProxy<VxCore::OBInterface>(player, "com.oxbel.lumivorex", m_engine);
        m_engine->setPlayerInterface(m_player.get());
    }

    VxScript::Engine& get() const
    {
        if (!m_engine)
            throwError(Fault::ScriptsNotInitialized);
        return *m_engine;
    }
    VxScript::ParserAPI& parser() const { return *get().getService<VxScript::ParserAPI>(); }

private:
    // One of the editor's own may go before.
    bool notify(VxCore::Broadcaster*, VxCore::Message&) override
    {
        m_engine = nullptr;
        return true;
    }

    VxScript::Engine* m_engine;
    LiveRef<VxCore::OBInterface> m_player;
};

std::map<uint64_t, std::unique_ptr<SuiteEngine>> engines;
uint64_t nextHandle = 1;

template <class Work> int32_t answer(int32_t failure, Work work)
{
    try {
        return work();
    } catch (...) {
        return failure;
    }
}

SuiteEngine& engineOf(uint64_t handle)
{
    const auto found = engines.find(handle);
    if (found == engines.end())
        throwError(Fault::ScriptsNotInitialized);
    return *found->second;
}

// A failed attempt uses up its handle too.
template <class Prepare> int32_t create(uint64_t* handle, Prepare prepare)
{
    if (!handle)
        return kMissingArgument;
    *handle = 0;
    const uint64_t next = nextHandle++;
    return answer(kNotMade, [&] {
        auto engine = std::make_unique<SuiteEngine>();
        prepare(*engine);
        engines.emplace(next, std::move(engine));
        *handle = next;
        return 0;
    });
}

int32_t createEngine(uint64_t* handle)
{
    return create(handle, [](SuiteEngine&) {});
}

int32_t createEngineForPlayer(uint64_t* handle, uint64_t player)
{
    return player ? create(handle, [&](SuiteEngine& engine) { engine.play(player); }) : kMissingArgument;
}

int32_t deleteEngine(uint64_t handle)
{
    if (!handle)
        return kMissingArgument;
    return answer(kEngineFailed, [&] {
        // The engine's last scripts may call the suite.
        const auto engine = engines.extract(handle);
        return 0;
    });
}

int32_t setIncludePath(uint64_t handle, const char16_t* path)
{
    if (!handle)
        return kMissingArgument;
    return answer(kEngineFailed, [&] {
        engineOf(handle).parser().setIncludePath(path);
        return 0;
    });
}

int32_t getIncludePath(uint64_t handle, char16_t* buffer, uint32_t* capacity)
{
    if (!handle || !capacity)
        return kMissingArgument;
    return answer(kEngineFailed, [&] {
        const VxCore::String& path = engineOf(handle).parser().getIncludePath();
        // Callers rely on this size, though half of it would do.
        const auto wanted = static_cast<uint32_t>(2 * path.length() + 1);
        if (!buffer || wanted > *capacity) {
            *capacity = wanted;
            return kBufferTooSmall;
        }
        buffer[path.view().copy(buffer, path.length())] = u'\0';
        return 0;
    });
}

char16_t* copyForCaller(std::u16string_view text)
{
    constexpr std::size_t kEnd = 3;
    auto* const copy = static_cast<char16_t*>(std::calloc(text.size() + kEnd, sizeof(char16_t)));
    if (!copy)
        throw std::bad_alloc();
    text.copy(copy, text.size());
    return copy;
}

int32_t evaluate(uint64_t handle, const char16_t* text, int32_t debugMode, char16_t** result)
{
    if (!handle || !text || !result)
        return kMissingArgument;
    if (debugMode < JavaScriptSuite::kNoDebugging || debugMode > JavaScriptSuite::kBreakAtStart)
        return kFailedOtherwise;
    return answer(kFailedOtherwise, [&] {
        VxScript::Engine& engine = engineOf(handle).get();
        VxCore::String message;
        const RunningScript running;
        const bool hasFailed = getCorvaneSingleton().runScript(&engine, text, {}, debugMode - 1, {}, message);
        *result = copyForCaller(message);
        return hasFailed ? kScriptFailed : 0;
    });
}

int32_t answerNotImplemented()
{
    return kNotImplemented;
}

constexpr JavaScriptSuite kFunctions { RunningScript::isAny, createEngine, deleteEngine, setIncludePath,
    getIncludePath, evaluate };
constexpr JavaScriptSuite2 kFunctions2 { kFunctions, createEngineForPlayer };
constexpr JavaScriptSuite3 kFunctions3 { kFunctions, { answerNotImplemented, answerNotImplemented } };

}

void publishJavaScriptSuite(const HostBasicSuite* basicSuite)
{
    // The editor keeps it when it unloads the plug-in, and starts that again perhaps.
    static bool isTried = false;
    if (std::exchange(isTried, true))
        return;
    constexpr PublishedVersion kVersions[] = { { 1, 1, &kFunctions }, { 2, 2, &kFunctions2 },
        { 3, 2, &kFunctions3 } };
    publishSuite(basicSuite, JavaScriptSuite::kName, kVersions);
}

void closeJavaScriptSuite()
{
    std::exchange(engines, {});
}

}
