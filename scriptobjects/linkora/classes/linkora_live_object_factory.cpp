#include "scriptobjects/linkora/classes/linkora_live_object_factory.h"

#include "scriptobjects/linkora/classes/generic_msg_handler.h"
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/startup_scripts.h"
#include "scriptobjects/linkora/targets/installed_targets.h"
#include "scriptobjects/linkora/targets/target_registry.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::kSecondName;
using VxCore::kSharedMethod;
using VxCore::kSharedReadOnly;
using VxCore::kSharedReadWrite;
using VxCore::String;
using VxCore::Variant;
using Specifier = Linkora::Specifier;

namespace {

VoString textOf(const Variant& value, const VoString& byDefault = {})
{
    return value.isMissing() ? byDefault : value.toString().toUtf8();
}

Variant textOrNull(const VoString& text)
{
    return text.empty() ? Variant(nullptr) : Variant(String(text));
}

Specifier ownSpecifier()
{
    const LinkoraContext* context = LinkoraContext::getDefault();
    if (context && context->hasPlainName())
        return Specifier(context->plainName);
    const Linkora* main = Linkora::mainEndpoint();
    return Specifier(main ? main->getName() : Linkora::mainEndpointName());
}

bool isOwn(const VoString& target)
{
    return Specifier::completed(target).getText() == ownSpecifier().getText();
}

std::optional<LKConnectorAppInfo> recordOf(const VoString& target)
{
    Specifier program = Specifier::completed(target);
    program.setEndpoint({});
    const auto registry = getTargetRegistry();
    return registry && !program.isEmpty() ? registry->find(program) : std::nullopt;
}

}

struct LinkoraLiveObjectFactory::Members
{
    using Self = LinkoraLiveObjectFactory;

    static void isLogging(Self&, Variant& value)
    {
        const LinkoraContext* context = LinkoraContext::getDefault();
        value = context && context->isLogging();
    }
    static void setLogging(Self&, const Variant& value)
    {
        if (LinkoraContext* context = LinkoraContext::getDefault())
            context->setLogging(value.toBoolean());
    }

    template <auto Part> static void readSpecifier(Self&, Variant& value)
    {
        value = String(std::invoke(Part, ownSpecifier()));
    }
    static void listenAs(Self&, const Variant& value)
    {
        Linkora* main = Linkora::mainEndpoint();
        if (!main)
            return;
        const VoString former = main->getName();
        main->listenAs(value.toString().toUtf8());
        if (main->getName() != former)
            LinkoraContext::getDefault()->isRenamed = true;
    }
    static void readStatus(Self&, Variant& value)
    {
        value = String(Linkora::queryStatus(ownSpecifier().getText(), "STATUS", 2));
    }
    static void readDiagnostics(Self&, Variant& value)
    {
        value = String(Linkora::diagnostics(Linkora::Form::Human));
    }
    static void readVersion(Self&, Variant& value) { value = LinkoraContext::kVersion; }
    static void readEngineVersion(Self&, Variant& value) { value = LinkoraContext::kEngineVersion; }
    static void countPending(Self&, Variant& value)
    {
        if (const VxScript::Engine* engine = VxScript::Engine::getCurrent())
            value = LinkoraLiveObject::GenericMsgHandler::countOf(*engine);
    }

    static void launch(Self&, const BasicArray& arguments, Variant& result)
    {
        const VoString target = textOf(arguments[0]);
        const bool isInBackground = textOf(arguments[1]) == "background";
        result = !isOwn(target)
            && Linkora::launch(target, {}, isInBackground ? Linkora::Activate::No : Linkora::Activate::Yes);
    }
    static void isRunning(Self&, const BasicArray& arguments, Variant& result)
    {
        const VoString target = textOf(arguments[0]);
        result = isOwn(target) || Linkora::isRunning(target);
    }
    static void pump(Self&, const BasicArray&, Variant& result)
    {
        result = LinkoraLiveObject::pumpForScript();
    }
    static void getStatus(Self&, const BasicArray& arguments, Variant& result)
    {
        result = String(Linkora::queryStatus(textOf(arguments[0], Linkora::mainEndpointName()), "STATUS", 2));
    }
    static void ping(Self&, const BasicArray& arguments, Variant& result)
    {
        const int32_t seconds = arguments[2].isUndefined() ? 2 : arguments[2].toInteger();
        result = String(Linkora::queryStatus(
            textOf(arguments[0], Linkora::mainEndpointName()), textOf(arguments[1], "STATUS"), seconds));
    }
    static void getInfo(Self&, const BasicArray& arguments, Variant& result)
    {
        const VoString target = textOf(arguments[0], Linkora::mainEndpointName());
        const VoString wanted = textOf(arguments[1], "all");
        if (!target.empty() && !wanted.empty())
            result = String(Linkora::queryStatus(target, "INFO", 10, wanted));
    }

    // What the registry of programs knows.

    static void getSpecifier(Self&, const BasicArray& arguments, Variant& result)
    {
        const bool hasVersion = !arguments[1].isUndefined() && arguments[1].toNumber() != 0;
        result = textOrNull(findInstalled(
            textOf(arguments[0]), hasVersion ? textOf(arguments[1]) : VoString(), textOf(arguments[2])));
    }
    static void getTargets(Self&, const BasicArray& arguments, Variant& result)
    {
        VxCore::Array texts;
        for (const VoString& text : listInstalled(arguments[0], arguments[1]))
            texts.append(String(text));
        result = texts;
    }
    static void getDisplayName(Self&, const BasicArray& arguments, Variant& result)
    {
        const auto record = recordOf(textOf(arguments[0]));
        result = textOrNull(record ? displayNameOf(*record) : VoString());
    }
    static void bringToFront(Self&, const BasicArray& arguments, Variant&)
    {
        if (const auto record = recordOf(textOf(arguments[0], ownSpecifier().getName())))
            VxObjects::bringToFront(record->windowClass, FrontWindow::Main);
    }
    // Answers the code of the script's error.
    static void loadAppScript(Self&, const BasicArray& arguments, Variant& result)
    {
        VxScript::Engine* engine = VxScript::Engine::getCurrent();
        result = engine ? Variant(runAppScript(textOf(arguments[0]), *engine)) : Variant(false);
    }
    static void getAppPath(Self&, const BasicArray& arguments, Variant& result)
    {
        const auto record = recordOf(textOf(arguments[0], Linkora::mainEndpointName()));
        result = String(record ? record->path : VoString());
    }
    static void isInstalled(Self&, const BasicArray& arguments, Variant& result)
    {
        const auto record = recordOf(textOf(arguments[0]));
        result = record && !record->path.empty();
    }
    static void getPreferredApp(Self&, const BasicArray& arguments, Variant& result)
    {
        const VoString sender = textOf(arguments[0]);
        const VoString target = textOf(arguments[1]);
        const VoString group = textOf(arguments[2]);
        const auto registry = getTargetRegistry();
        if (registry && !sender.empty() && !target.empty() && !group.empty())
            result = String(
                registry->getPreferredApplication(Specifier::completed(sender).getText(), target, group));
    }
    static void supportsCVST(Self&, const BasicArray& arguments, Variant& result)
    {
        if (arguments[0].isUndefined() || !getTargetRegistry())
            return;
        const auto record = recordOf(textOf(arguments[0]));
        result = record && !record->path.empty() && record->supportsCVST;
    }
    static void getDictionary(Self&, const BasicArray& arguments, Variant& result)
    {
        if (arguments[0].isUndefined() || !getTargetRegistry())
            return;
        const auto record = recordOf(textOf(arguments[0]));
        result = String(record && !record->omvDictionary.empty() ? record->omvDictionary : "none");
    }
    static void refresh(Self&, const BasicArray&, Variant&)
    {
        if (const auto registry = getTargetRegistry())
            registry->refresh();
    }
    static void getGroup(Self&, const BasicArray& arguments, Variant& result)
    {
        const auto registry = getTargetRegistry();
        if (arguments.length() != 1 || !registry)
            return;
        const Specifier specifier = Specifier::completed(textOf(arguments[0]));
        const VoString group = registry->getGroup(specifier);
        const VoString version = registry->getGroupVersion(specifier);
        result = String(group.empty() || version.empty() ? group : group + "/" + version);
    }
    static void getSpecifierForGroup(Self&, const BasicArray& arguments, Variant& result)
    {
        const auto registry = getTargetRegistry();
        if (arguments.length() == 3 && registry)
            result = String(registry->getSpecifierForGroup(
                textOf(arguments[0]), textOf(arguments[1]), textOf(arguments[2])));
    }

    static constexpr Plexa::ComponentRow<Self> kRows[] = {
        { "__log__", 21, kSharedReadWrite | kSecondName, "boolean", isLogging, setLogging },
        { "appSpecifier", 22, kSharedReadWrite, "string", readSpecifier<&Specifier::getText>, listenAs },
        { "appName", 23, kSharedReadOnly, "string", readSpecifier<&Specifier::getName> },
        { "appVersion", 24, kSharedReadOnly, "string", readSpecifier<&Specifier::getVersion> },
        { "appLocale", 25, kSharedReadOnly, "string", readSpecifier<&Specifier::getLocale> },
        { "appInfo", 26, kSharedReadOnly, "string", readSpecifier<&Specifier::getEndpoint> },
        { "appInstance", 27, kSharedReadOnly, "string", readSpecifier<&Specifier::getInstance> },
        { "appStatus", 28, kSharedReadOnly, "string", readStatus },
        { "launch", 201, kSharedMethod, "undefined,target:string,background:string", launch },
        { "isRunning", 202, kSharedMethod, "boolean,target:string", isRunning },
        { "pump", 103, kSharedMethod, "boolean", pump },
        { "getSpecifier", 204, kSharedMethod, "string,app:string,version:number,locale:string",
            getSpecifier },
        { "getTargets", 205, kSharedMethod, "Collection,version:number,locale:string", getTargets },
        { "getDisplayName", 206, kSharedMethod, "string,target:string", getDisplayName },
        { "bringToFront", 207, kSharedMethod, "undefined,target:string", bringToFront },
        { "loadAppScript", 208, kSharedMethod, "boolean,target:string", loadAppScript },
        { "getStatus", 210, kSharedMethod, "string,target:string", getStatus },
        { "ping", 209, kSharedMethod, "string,target:string,key:string", ping },
        { "__version__", 30, kSharedReadOnly | kSecondName, "string", readVersion },
        { "getAppPath", 213, kSharedMethod | kSecondName, "string,target:string,caller:string", getAppPath },
        { "getPreferredApp", 217, kSharedMethod | kSecondName,
            "string,sender:string,target:string,groupname:string", getPreferredApp },
        { "pendingResponses", 219, kSharedReadOnly | kSecondName, "number", countPending },
        { "supportsCVST", 224, kSharedMethod | kSecondName, "boolean,target:string", supportsCVST },
        { "getOMVDictionaryType", 227, kSharedMethod | kSecondName, "boolean,target:string", getDictionary },
        { "__diagnostics__", 29, kSharedReadOnly | kSecondName, "string", readDiagnostics },
        { "getInfo", 218, kSharedMethod | kSecondName, "string,target:string,whichinfo:string", getInfo },
        { "isInstalled", 228, kSharedMethod, "boolean,target:string", isInstalled },
        { "updateConnectorCache", 229, kSharedMethod, "boolean,scanRunningApps:bool", refresh },
        { "__cvversion__", 231, kSharedReadOnly | kSecondName, "string", readEngineVersion },
        { "getGroupForSpecifier", 232, kSharedMethod | kSecondName,
            "string,senderSpec:string,groupVersion:string", getGroup },
        { "getSpecifierForGroup", 233, kSharedMethod | kSecondName,
            "string,bareTargetSpec:string,groupName:string,groupVersion:string", getSpecifierForGroup },
    };
    static const Table kTable;
};
constinit const LinkoraLiveObjectFactory::Table LinkoraLiveObjectFactory::Members::kTable(kRows);

LinkoraLiveObjectFactory::LinkoraLiveObjectFactory()
    : TableObject("Linkora", Members::kTable)
{
}

int LinkoraLiveObjectFactory::clone(LiveObject*& copy)
{
    copy = new LinkoraLiveObject;
    return VxCore::kDone;
}

}
