#include "plugin/suites/active_script_runner.h"

#include "framework/core/com_object.h"
#include "hostactions/error_codes.h"
#include "plugin/com/class_registry.h"
#include "plugin/com/com_ids.h"
#include "plugin/com/com_values.h"
#include "standins/engine/error.h"
#include "standins/engine/file.h"
#include "standins/windows/com_servers.h"
#include "standins/windows/shell.h"
#include "standins/windows/text.h"
#include <memory>

namespace Plexa {

using VxCore::FileSpec;
using VxCore::String;

namespace {

struct Releaser
{
    void operator()(IUnknown* object) const { object->Release(); }
};

}

// Offers no items by name, and keeps what the language says of an error.
class ActiveScriptRunner::ActiveScriptSite final
    : public Zalmo::ComObject<IActiveScriptSite, IID_IActiveScriptSite>
{
public:
    HRESULT GetLCID(LCID* locale) override
    {
        if (!locale)
            return E_POINTER;
        *locale = GetUserDefaultLCID();
        return S_OK;
    }
    HRESULT GetItemInfo(const WCHAR*, DWORD, IUnknown**, ITypeInfo**) override
    {
        constexpr HRESULT kNoSuchItem = static_cast<HRESULT>(0x8002802B);
        return kNoSuchItem;
    }
    HRESULT GetDocVersionString(BSTR* version) override { return version ? E_NOTIMPL : E_POINTER; }
    HRESULT OnScriptTerminate(const VARIANT*, const EXCEPINFO*) override { return S_OK; }
    HRESULT OnStateChange(DWORD) override { return S_OK; }
    HRESULT OnScriptError(IActiveScriptError* error) override
    {
        EXCEPINFO information;
        if (!error || !SUCCEEDED(error->GetExceptionInfo(&information)))
            return S_OK;
        errorCode = information.wCode ? information.wCode : information.scode;
        errorText = fromBstr(information.bstrDescription);
        for (const BSTR text :
            { information.bstrSource, information.bstrDescription, information.bstrHelpFile })
            SysFreeString(text);
        return S_OK;
    }
    HRESULT OnEnterScript() override { return S_OK; }
    HRESULT OnLeaveScript() override { return S_OK; }

    int32_t errorCode = 0;
    String errorText;
};

ActiveScriptRunner::ActiveScriptRunner()
    : m_site(new ActiveScriptSite)
{
}

ActiveScriptRunner::~ActiveScriptRunner()
{
    close();
    m_site->Release();
}

const String& ActiveScriptRunner::getErrorText() const
{
    return m_site->errorText;
}

void ActiveScriptRunner::close()
{
    if (IActiveScript* const script = std::exchange(m_script, nullptr)) {
        script->Close();
        script->Release();
    }
}

HRESULT ActiveScriptRunner::stop()
{
    if (!m_script)
        return Fault::Internal;
    m_script->InterruptScriptThread(SCRIPTTHREADID_ALL, nullptr, 0);
    close();
    return S_OK;
}

int ActiveScriptRunner::runWindowsScriptFile(const FileSpec& file)
{
    m_site->errorCode = 0;
    m_site->errorText.clear();
    const String extension = file.getExtension();
    if (extension.ucmp("vbs") == 0)
        return runActiveScript(file);
    if (extension.ucmp("exe") != 0)
        return Fault::ShellFailed;
    constexpr INT kNormalWindow = 1;
    constexpr UINT_PTR kLastShellError = 32;
    const HINSTANCE started =
        ShellExecuteW(nullptr, u"open", file.getPath().data(), nullptr, nullptr, kNormalWindow);
    return reinterpret_cast<UINT_PTR>(started) > kLastShellError ? 0 : Fault::Internal;
}

namespace {

// The registry leads from the ending over the kind of file and the language's name to its class.
bool findScriptEngineCLSID(GUID& id)
{
    const String fileType = readDefault(".vbs");
    const String language = fileType.isEmpty() ? String() : readDefault(fileType + "\\ScriptEngine");
    const String text = language.isEmpty() ? String() : readDefault(language + "\\CLSID");
    return !text.isEmpty() && SUCCEEDED(CLSIDFromString(text.data(), &id));
}

}

int ActiveScriptRunner::runActiveScript(const FileSpec& file)
{
    close();
    GUID id;
    if (!findScriptEngineCLSID(id)
        || !SUCCEEDED(CoCreateInstance(
            id, nullptr, CLSCTX_INPROC_SERVER, IID_IActiveScript, reinterpret_cast<void**>(&m_script))))
        return Fault::Internal;
    // The script may stop itself, or have the runner run another one.
    m_script->AddRef();
    const std::unique_ptr<IActiveScript, Releaser> script(m_script);
    const auto finish = [this](int code) {
        close();
        return code;
    };
    void* found = nullptr;
    if (!SUCCEEDED(script->QueryInterface(IID_IActiveScriptParse, &found)))
        return finish(Fault::Internal);
    const std::unique_ptr<IActiveScriptParse, Releaser> parser(static_cast<IActiveScriptParse*>(found));
    String text;
    if (!SUCCEEDED(script->SetScriptSite(m_site)) || !SUCCEEDED(parser->InitNew())
        || VxCore::File(file).getContent(text, SIZE_MAX) != VxCore::kDone)
        return finish(Fault::Internal);

    const auto source = reinterpret_cast<uint64_t>(this);
    if (!SUCCEEDED(parser->ParseScriptText(
            text.data(), nullptr, nullptr, nullptr, source, 0, SCRIPTTEXT_ISVISIBLE, nullptr, nullptr)))
        return finish(Fault::ScriptExecutionFailed);
    if (!SUCCEEDED(script->AddTypeLib(kTypeLibraryID, 1, 0, 0)))
        return finish(Fault::Internal);
    const HRESULT result = script->SetScriptState(SCRIPTSTATE_CONNECTED);
    return finish(SUCCEEDED(result) && m_site->errorCode == 0 ? 0 : Fault::ScriptExecutionFailed);
}

}
