#include "scriptobjects/debugger/script_evaluation.h"

#include "scriptobjects/debugger/debug_fields.h"

namespace VxObjects {

using VxCore::String;
using VxCore::XML;
using VxScript::Engine;

namespace {

// Sets the engine up for one script and puts everything back.
class EngineSettings
{
public:
    EngineSettings(IDEEngineData& record, const String& id, const EvaluationOptions& options)
        : m_engine(record.engine)
        , m_debugAPI(record.debugAPI)
        , m_parser(*record.engine.getService<VxScript::ParserAPI>())
        , m_debugLevel(record.engine.getDebugLevel())
        , m_profilingLevel(record.debugAPI.getProfilingLevel())
        , m_options(record.engine.getOptions())
        , m_includePath(m_parser.getIncludePath())
    {
        m_engine.setDebugLevel(options.debugLevel);
        setDebugFlags(m_engine, options.flags);
        m_debugAPI.setProfilingLevel(options.profilingLevel);
        if (isFileID(id))
            m_parser.setIncludePath(VxCore::FileSpec(id).getParent().getPath() + u";" + m_includePath);
    }
    EngineSettings(const EngineSettings&) = delete;
    EngineSettings& operator=(const EngineSettings&) = delete;
    ~EngineSettings()
    {
        m_parser.setIncludePath(m_includePath);
        m_engine.setOptions(m_options);
        m_debugAPI.setProfilingLevel(m_profilingLevel);
        m_engine.setDebugLevel(m_debugLevel);
    }

private:
    Engine& m_engine;
    VxScript::DebugAPI& m_debugAPI;
    VxScript::ParserAPI& m_parser;
    int m_debugLevel;
    int m_profilingLevel;
    uint32_t m_options;
    String m_includePath;
};

class Deadline
{
public:
    Deadline(IDEEngineData& record, int32_t timeout)
        : m_record(record)
    {
        m_record.deadline = timeout > 0 ? nowMilliseconds() + timeout : 0;
    }
    Deadline(const Deadline&) = delete;
    Deadline& operator=(const Deadline&) = delete;
    ~Deadline() { m_record.deadline = 0; }

private:
    IDEEngineData& m_record;
};

EvaluationResult evaluateInFrame(IDEEngineData& record, const String& source, const String& id)
{
    XML request(u"eval");
    request.setAttribute(u"file", id).append(XML(u"source")).setText(source);
    VxCore::Error error;
    const auto answer = record.debugAPI.executeXML(request, &error);
    if (!answer)
        throw error;
    return { answer->get(u"@type"), answer->get({}) };
}

}

EvaluationResult evaluateScript(
    IDEEngineData& record, const String& source, const String& id, const EvaluationOptions& options)
{
    const Deadline deadline(record, options.timeout);
    if (record.waiting)
        return evaluateInFrame(record, source, id);

    Engine& engine = record.engine;
    VxCore::Variant result;
    const EngineSettings settings(record, id, options);
    if (engine.evaluate(source, result, -1, 1, nullptr, id))
        return { typeNameOf(result), result.toString() };
    const VxCore::Error error = engine.getError();
    engine.clearError();
    throw error;
}

void setDebugFlags(Engine& engine, uint32_t flags)
{
    constexpr uint32_t kChangeable = 0x1 | 0x2 | 0x400;

    engine.setOptions(flags | (engine.getOptions() & ~kChangeable));
}

bool isFileID(const String& id)
{
    return !id.isEmpty() && (id[0] == u'/' || id[0] == u'~');
}

}
