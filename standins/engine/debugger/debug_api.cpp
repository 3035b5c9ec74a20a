#include "standins/engine/debugger/inspector.h"

namespace VxScript {

Debugger::~Debugger() = default;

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
    Engine::Hold hold(m_engine);
    return m_engine.implementation().inspector().execute(request, error);
}

DebugAPI::Script DebugAPI::getScript()
{
    const VxCore::Variant place = m_engine.implementation().inspector().call("place");
    if (!place.getArray() || place.getArray()->isEmpty())
        return {};
    const VxCore::String name = (*place.getArray())[0].toString();
    const VxCore::String* text = m_engine.implementation().sources.find(name.toUtf8());
    return { name, text ? *text : VxCore::String(), (*place.getArray())[1].toInteger() - 1 };
}

int DebugAPI::getStackDepth()
{
    return m_engine.implementation().inspector().call("depth").toInteger();
}

int DebugAPI::setContextLevel(int level)
{
    const bool isThere = m_engine.implementation().inspector().call("select", level).toBoolean();
    return isThere ? int { VxCore::kDone } : int { VxCore::kOutOfRange };
}

}
