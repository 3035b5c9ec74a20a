/*
 * Turns debugger commands and queries into calls on the engine's inspector. A numeric command
 * becomes a one-element XML request and takes the same path as a request given as XML: static
 * requests are answered without the engine, the rest go to the inspector under a hold. The other
 * queries call functions of the inspector's script by name and convert the loose values they
 * return.
 */
#include "standins/engine/debugger/inspector.h"
#include "standins/engine/debugger/static_requests.h"
#include <iostream>

namespace VxScript {

Debugger::~Debugger() = default;

void Debugger::print(Engine&, const VxCore::String& text)
{
    printToConsole(text);
}

void Debugger::printToConsole(const VxCore::String& text)
{
    std::cerr << VxCore::String(text).convertLF(3).toUtf8() + '\n' << std::flush;
}

int DebugAPI::command(uint32_t command, bool ignoresErrors)
{
    constexpr std::pair<uint32_t, const char*> kCommands[] = {
        { Halt, "halt" },
        { Break, "break" },
        { StepOut, "stepout" },
        { StepOver, "stepover" },
        { Continue, "continue" },
        { StepInto, "stepinto" },
    };
    for (auto [code, name] : kCommands) {
        if (code != command)
            continue;
        VxCore::XML request(name);
        // Left out, the attribute counts as false: the script sets its flag anew with each command
        // and compares it with the text "true".
        if (ignoresErrors)
            request.setAttribute(u"ignoreerrors", u"true");
        VxCore::Error error;
        executeXML(request, &error);
        return error.getCode();
    }
    return VxCore::kBadArgument;
}

std::optional<VxCore::XML> DebugAPI::executeXML(const VxCore::XML& request, VxCore::Error* error)
{
    if (findStaticRequest(request.getName()))
        return executeStaticXML(request, error);
    Engine::Hold hold(m_engine);
    return m_engine.implementation().inspector().execute(request, error);
}

std::optional<VxCore::XML> DebugAPI::executeStaticXML(const VxCore::XML& request, VxCore::Error* error)
{
    if (StaticRequest* const carryOut = findStaticRequest(request.getName()))
        return carryOut(request);
    if (error)
        error->push(VxCore::kFailed, u"Unknown request: " + request.getName());
    return {};
}

DebugAPI::Script DebugAPI::getScript()
{
    const VxCore::Variant place = m_engine.implementation().inspector().call("place");
    // A failed call gives no array, and an empty one means that no script is on the stack.
    if (!place.getArray() || place.getArray()->isEmpty())
        return {};
    const VxCore::Array& facts = *place.getArray();
    return { facts[0].toString(), facts[2].toString(), facts[1].toInteger() - 1 };
}

int DebugAPI::getStackDepth()
{
    return m_engine.implementation().inspector().call("depth").toInteger();
}

int DebugAPI::setContextLevel(int level)
{
    // Level 0 is the innermost frame; with three frames 0 to 2 are accepted, and none while no
    // script stands still.
    const bool isThere = m_engine.implementation().inspector().call("select", level).toBoolean();
    return isThere ? int { VxCore::kDone } : int { VxCore::kOutOfRange };
}

void DebugAPI::setProfilingLevel(int level)
{
    // Only a change between off and on is passed on. Going from 1 to 2 makes no call, since
    // "profile" would drop the list of running functions and build it again.
    if ((level > 0) != (m_profilingLevel > 0))
        m_engine.implementation().inspector().call("profile", level > 0);
    m_profilingLevel = level;
}

std::vector<DebugAPI::ProfilerRecord> DebugAPI::getProfilerData()
{
    constexpr std::size_t kFields = 5;

    std::vector<ProfilerRecord> records;
    const VxCore::Variant data = m_engine.implementation().inspector().call("profilerData");
    const VxCore::Array* fields = data.getArray();
    // The list is flat, with line, time, calls, name and file in turn; ten values make two
    // records, and an incomplete rest is ignored.
    for (std::size_t i = 0; fields && i + kFields <= fields->length(); i += kFields)
        records.push_back({ static_cast<uint32_t>((*fields)[i].toInteger()), (*fields)[i + 1].toNumber(),
            static_cast<uint32_t>((*fields)[i + 2].toInteger()), (*fields)[i + 3].toString(),
            (*fields)[i + 4].toString() });
    return records;
}

void DebugAPI::resetProfilerData()
{
    m_engine.implementation().inspector().call("resetProfiler");
}

}
