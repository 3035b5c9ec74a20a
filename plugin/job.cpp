#include "plugin/job.h"

#include "hostactions/borrowed_descriptor.h"
#include "hostactions/events.h"
#include "hostactions/host_suites.h"
#include "hostactions/identifiers.h"
#include "objectmodel/application/argument_hand_over.h"
#include "objectmodel/application/last_message.h"
#include "objectmodel/application/playback.h"
#include "plugin/corvane.h"
#include "plugin/kept_engines.h"
#include "plugin/messaging_endpoint.h"
#include "scriptobjects/linkora/classes/linkora_classes.h"
#include "standins/engine/error.h"
#include "standins/engine/file.h"

namespace {

HostID dontRecordKey()
{
    return hostStringIDToTypeID("dontRecord");
}

HostID forceRecordingKey()
{
    return hostStringIDToTypeID("forceRecording");
}

Job::Mode modeOfFile(const VxCore::FileSpec& file)
{
    VxCore::String extension = file.getExtension().toLower();
    if (extension == u"u3d")
        return Job::Mode::ModelFile;
    return extension == u"m" ? Job::Mode::NumericFile : Job::Mode::ScriptFile;
}

Job::Mode modeOf(const CLxHostDescriptor& descriptor)
{
    if (descriptor.hasKey('jsTx')) {
        bool isQuiet = descriptor.hasKey('PbkO') && descriptor.getInteger('PbkO') == 1;
        return isQuiet ? Job::Mode::QuietScriptText : Job::Mode::ScriptText;
    }
    if (descriptor.hasKey('btpr'))
        return Job::Mode::PendingMessages;
    if (descriptor.hasKey('lini'))
        return Job::Mode::SetUp;
    return descriptor.hasKey('avur') ? Job::Mode::FixedAnswer : Job::Mode::None;
}

int debugLevelOf(const CLxHostDescriptor& descriptor)
{
    constexpr HostID kDebuggerModes[] = { 'hnsd', 'hdoe', 'hbr ', 'hfnd' };
    if (!descriptor.hasKey('XMde'))
        return 0;
    HostID type = descriptor.getType('XMde');
    if (type == 'bool')
        return descriptor.getBoolean('XMde') ? 2 : 0;
    if (type != 'enum')
        return 0;
    HostID mode = descriptor.getEnumeratedOfType('XMde', 'dbex');
    auto found = std::find(std::begin(kDebuggerModes), std::end(kDebuggerModes), mode);
    return found == std::end(kDebuggerModes) ? 0 : static_cast<int>(found - std::begin(kDebuggerModes));
}

std::optional<bool> recordFlag(const CLxHostDescriptor& descriptor, HostID key)
{
    if (!descriptor.hasKey(key))
        return {};
    return descriptor.getBoolean(key);
}

}

void readScript(const VxCore::FileSpec& file, VxCore::String& text)
{
    int result = VxCore::File(file).getContent(text, 0x7FFFFFFF);
    if (result == VxCore::kDone)
        return;
    VxCore::Error error;
    error.pushWithArgument(result, file.getPath());
    throw error;
}

void runScript(const VxCore::String& text, const VxCore::String& includePath,
    const VxCore::BasicArray& arguments, int debugLevel, const VxCore::String& fileName,
    VxCore::String& message)
{
    // The debugger hears of breaks through messages.
    if (debugLevel == 1 || debugLevel == 2)
        setUpMessagingEndpoint();
    auto holder = std::make_unique<EngineHolder>(u"DV main");
    VxScript::Engine& engine = holder->getEngine();
    if (auto* parser = engine.getService<VxScript::ParserAPI>())
        parser->setIncludePath(includePath);

    bool failed = getCorvaneSingleton().runScript(&engine, text, arguments, debugLevel, fileName, message);
    if (VxObjects::hasPendingResponses(engine))
        KeptEngines::instance().keep(std::move(holder));
    if (failed)
        throw VxCore::Error(Fault::ScriptExecutionFailed, message);
}

Job Job::read(const HostActionParameters& parameters)
{
    Job job;
    Playback::current().dialogMode = parameters.playMode;
    if (!parameters.descriptor)
        return job;

    const BorrowedDescriptor borrowed(parameters.descriptor);
    const CLxHostDescriptor& descriptor = *borrowed;
    if (descriptor.hasKey('jsCt')) {
        descriptor.getPath('jsCt', job.file);
        job.file.resolve();
        job.mode = modeOfFile(job.file);
        readScript(job.file, job.text);
    } else {
        job.mode = modeOf(descriptor);
        if (job.runsScript())
            descriptor.getString('jsTx', job.text);
    }
    if (descriptor.hasKey('jsNm'))
        descriptor.getString('jsNm', job.name);
    if (const VxCore::Array* arguments = ArgumentHandOver::find(descriptor))
        job.arguments = *arguments;
    job.dontRecord = recordFlag(descriptor, dontRecordKey());
    job.forceRecording = recordFlag(descriptor, forceRecordingKey());
    job.debugLevel = debugLevelOf(descriptor);
    if (descriptor.hasKey('jsop'))
        descriptor.getObject('jsop', Playback::current().parameters);
    return job;
}

namespace {

// The options come back as an object of their own, and say some things for the whole result.
void writeOptions(CLxHostDescriptor& result, CLxHostDescriptor& options)
{
    if (!options.getHandle())
        return;
    result.putObject('jsop', 'cjsp', options);
    if (options.hasKey('Msge') && options.getType('Msge') == 'TEXT') {
        VxCore::String text;
        options.getString('Msge', text);
        result.putString('Msge', text);
    }
    if (options.hasKey(dontRecordKey()) && options.getType(dontRecordKey()) == 'bool')
        result.putBoolean(dontRecordKey(), options.getBoolean(dontRecordKey()));
}

}

void Job::writeResult(HostActionParameters& parameters, Mode resultMode, const VxCore::String& message) const
{
    CLxHostDescriptor result;
    result.ensureMade();
    if (resultMode == Mode::ScriptFile && !name.isEmpty())
        result.putString('jsNm', name);
    else if (resultMode == Mode::ScriptFile)
        result.putPath('jsCt', file);
    if (resultMode == Mode::ScriptText || resultMode == Mode::QuietScriptText)
        result.putString('jsTx', text);
    if (!message.isEmpty()) {
        result.putString('jsMs', message);
        keepLastMessage(message);
    }
    writeOptions(result, Playback::current().parameters);
    if (dontRecord)
        result.putBoolean(dontRecordKey(), *dontRecord);
    if (forceRecording)
        result.putBoolean(forceRecordingKey(), *forceRecording);

    if (parameters.descriptor)
        hostSuites().descriptor->free(parameters.descriptor);
    parameters.descriptor = result.disown();
    parameters.recordMode = 0;
}
