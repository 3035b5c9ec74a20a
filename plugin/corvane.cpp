#include "plugin/corvane.h"

#include "exposure/class_description.h"
#include "exposure/live_ref.h"
#include "hostactions/errors.h"
#include "plugin/arguments_object.h"
#include "plugin/engine_globals.h"
#include <cstdlib>

Plexa::Corvane& getCorvaneSingleton()
{
    static Plexa::Corvane corvane;
    return corvane;
}

namespace Plexa {

namespace {

const VxCore::String kHostFeatureEngine(u"OrnixEngine");

}

VxScript::Engine& Corvane::getEngine()
{
    VxScript::Engine* engine = VxScript::Engine::findEngine(kHostFeatureEngine);
    if (!engine)
        engine = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    if (!engine)
        throwError(1200);

    engine->addDispatcher(&m_fileDispatcher);
    engine->addDispatcher(&m_socketDispatcher);
    installEngineGlobals(*engine);
    return *engine;
}

bool Corvane::isHostFeatureEngine(const VxScript::Engine& engine)
{
    return engine.getName() == kHostFeatureEngine;
}

void Corvane::releaseEngine(VxScript::Engine* engine)
{
    if (engine && !isHostFeatureEngine(*engine))
        engine->destroy();
}

namespace {

void putArguments(VxScript::Engine& engine, const VxCore::BasicArray& arguments)
{
    auto list = newProxy<ArgumentsObject>(arguments);
    VxCore::LiveObject* global = engine.getService<VxScript::LiveObjectAPI>()->getGlobalObject();
    uint32_t id = 0;
    uint32_t kind = 0;
    if (global->getIDForName(u"arguments", id, kind, kJavaScript) != VxCore::kDone) {
        if (int result = global->createIDForName(u"arguments", id, VxCore::kReadWriteProperty))
            throwError(result);
    }
    global->put(id, list, nullptr);
}

}

bool Corvane::runScript(VxScript::Engine* engine, const VxCore::String& text,
    const VxCore::BasicArray& arguments, int debugLevel, const VxCore::String& fileName,
    VxCore::String& message)
{
    if (!engine)
        throwError(1251);
    if (text.isEmpty())
        throwError(1252);

    // While the script waits for a dialog, somebody may give the engine back.
    VxScript::Engine::Hold hold(*engine);
    putArguments(*engine, arguments);
    engine->clearError();
    if (debugLevel >= 0 && debugLevel <= 3)
        engine->setDebugLevel(debugLevel == 3 ? 0 : debugLevel);

    VxCore::Variant result = false;
    bool evaluated = false;
    try {
        engine->evaluate(text, result, -1, 1, nullptr, fileName);
        evaluated = true;
    } catch (...) {
        // The engine's own error tells more, when there is one.
    }
    engine->resetRunState();

    VxCore::Error error = engine->getError();
    if (error.isEmpty()) {
        if (!evaluated)
            throwError(1200);
        try {
            message = result.toString();
            return false;
        } catch (const VxCore::Error& thrown) {
            error = thrown;
        }
    }
    engine->clearError();
    formatErrorAlert(error, message);
    // The feature that raised this one has told the user already.
    return !(error.getTop().message == u"OrnixShowedTheErrorAlready");
}

namespace {

VxCore::String localized(const char* text)
{
    VxCore::String result(text);
    localizeString(result);
    return result;
}

// The characters by which the engine counts lines.
bool isLineTerminator(char16_t unit)
{
    return unit == u'\n' || unit == u'\r' || unit == u'\u2028' || unit == u'\u2029';
}

std::u16string_view lineOf(std::u16string_view source, int line)
{
    std::size_t begin = 0;
    for (std::size_t i = 0; i <= source.size(); i++) {
        if (i < source.size() && !isLineTerminator(source[i]))
            continue;
        if (line-- == 0)
            return source.substr(begin, i - begin);
        if (i + 1 < source.size() && source[i] == u'\r' && source[i + 1] == u'\n')
            i++;
        begin = i + 1;
    }
    return {};
}

}

void Corvane::formatErrorAlert(const VxCore::Error& error, VxCore::String& text)
{
    const VxCore::Error::Entry& entry = error.getTop();
    text = localized("$$$/OxbelPlugin/Shared/Error=Error");
    text += u" ";
    text += VxCore::String::fromNumber(entry.code);
    text += u": ";
    text += entry.message;
    if (std::abs(entry.code) < 501)
        text += u".";
    text += u"\r";
    text += localized("$$$/Menu/Prefs/CanvasFrame/Line=Line");
    text += u": ";
    text += VxCore::String::fromNumber(entry.line + 1);
    text += u"\r->  ";
    text += lineOf(entry.source, entry.line);
}

}
