#include "plugin/suites/script_host_suite.h"

#include "standins/engine/file.h"
#include "standins/windows/active_script.h"
#include "standins/windows/com_servers.h"
#include "standins/windows/registry.h"
#include "tests/objectmodel/script_fixture.h"

namespace {

constexpr GUID kLanguage { 0x54455354, 0x4C41, 0x4E47, { 1, 2, 3, 4, 5, 6, 7, 8 } };

// A language whose scripts are one word: "good", "bad", "leave" or what does not parse.
class OneWordLanguage final : public IClassFactory,
                              public IActiveScript,
                              public IActiveScriptParse,
                              public IActiveScriptError
{
public:
    HRESULT QueryInterface(const GUID& interface, void** object) override
    {
        *object = interface == IID_IActiveScriptParse
            ? static_cast<void*>(static_cast<IActiveScriptParse*>(this))
            : interface == IID_IActiveScript ? static_cast<void*>(static_cast<IActiveScript*>(this))
                                             : static_cast<void*>(static_cast<IClassFactory*>(this));
        return S_OK;
    }
    ULONG AddRef() override { return 2; }
    ULONG Release() override { return 1; }
    HRESULT CreateInstance(IUnknown*, const GUID& interface, void** object) override
    {
        return QueryInterface(interface, object);
    }
    HRESULT LockServer(BOOL) override { return S_OK; }

    HRESULT SetScriptSite(IActiveScriptSite* site) override
    {
        m_site = site;
        return S_OK;
    }
    HRESULT SetScriptState(DWORD) override
    {
        if (m_text == u"leave")
            whenLeaving();
        if (m_text != u"good")
            m_site->OnScriptError(this);
        return S_OK;
    }
    HRESULT AddTypeLib(const GUID&, DWORD, DWORD, DWORD) override { return S_OK; }
    HRESULT InterruptScriptThread(DWORD, const EXCEPINFO*, DWORD) override { return S_OK; }
    HRESULT Close() override { return S_OK; }
    HRESULT InitNew() override { return S_OK; }
    HRESULT ParseScriptText(const WCHAR* text, const WCHAR*, IUnknown*, const WCHAR*, uint64_t, ULONG, DWORD,
        VARIANT*, EXCEPINFO*) override
    {
        m_text = text;
        if (m_text == u"good" || m_text == u"bad" || m_text == u"leave")
            return S_OK;
        m_site->OnScriptError(this);
        return E_FAIL;
    }
    HRESULT GetExceptionInfo(EXCEPINFO* information) override
    {
        *information = { .wCode = 7,
            .bstrDescription = SysAllocString((u"What is " + m_text + u"?").c_str()) };
        return S_OK;
    }

    std::function<void()> whenLeaving;

private:
    IActiveScriptSite* m_site = nullptr;
    std::u16string m_text;
};

void writeKey(const char16_t* path, std::u16string_view value)
{
    HKEY key = nullptr;
    RegCreateKeyExW(HKEY_CLASSES_ROOT, path, 0, nullptr, 0, KEY_WRITE, nullptr, &key, nullptr);
    RegSetValueExW(key, nullptr, 0, REG_SZ, reinterpret_cast<const BYTE*>(value.data()),
        static_cast<DWORD>((value.size() + 1) * sizeof(char16_t)));
    RegCloseKey(key);
}

TEST_F(ScriptTest, OtherPluginsRunScriptsOfTheSystem)
{
    OneWordLanguage language;
    DWORD cookie = 0;
    CoRegisterClassObject(
        kLanguage, static_cast<IClassFactory*>(&language), CLSCTX_INPROC_SERVER, 0, &cookie);
    WCHAR id[kGuidTextSize];
    StringFromGUID2(kLanguage, id, kGuidTextSize);
    writeKey(u".vbs", u"OneWordFile");
    writeKey(u"OneWordFile\\ScriptEngine", u"OneWord");
    writeKey(u"OneWord\\CLSID", id);

    Plexa::publishScriptHostSuite(getBasicSuite());
    const void* found = nullptr;
    ASSERT_EQ(getBasicSuite()->acquire(Plexa::ScriptHostSuite::kName, 1, &found), 0);
    const auto& scripts = *static_cast<const Plexa::ScriptHostSuite*>(found);
    uint64_t runner = 0;
    ASSERT_EQ(scripts.createRunner(&runner), 0);

    language.whenLeaving = [&] { scripts.deleteRunner(runner); };

    const struct
    {
        const char* file;
        const char* text;
        int32_t code;
        const char16_t* error = u"";
    } cases[] = {
        { "C:\\first.vbs", "good", 0 },
        { "C:\\second.VBS", "bad", 'VxEr', u"What is bad?" },
        { "C:\\third.vbs", "gibberish", 'VxEr', u"What is gibberish?" },
        // What failed before is forgotten.
        { "C:\\fourth.js", "good", 'VxIE' },
        { "C:\\fifth.vbs", "bad", 'VxEr', u"What is bad?" },
        { "C:\\sixth.vbs", "good", 0 },
        { "C:\\seventh.vbs", "caf\u00E9", 'VxEr', u"What is caf\u00E9?" },
        { "C:\\eighth.vbs", "", 'VxEr', u"What is ?" },
        // The script's own runner goes while it runs.
        { "C:\\last.vbs", "leave", 'VxEr' },
    };
    for (const auto& [file, text, code, error] : cases) {
        VxCore::File script { VxCore::FileSpec(file) };
        script.open("w", "Windows-1252");
        script.write(text);
        script.close();
        const char16_t* said = nullptr;
        EXPECT_EQ(scripts.runFile(runner, file, &said), code) << file;
        EXPECT_EQ(std::u16string(said), error) << file;
    }
    const char16_t* said = nullptr;
    EXPECT_EQ(scripts.runFileW(runner, u"C:\\Windows", &said), 'Parm');
    EXPECT_FALSE(scripts.isBusy());
    CoRevokeClassObject(cookie);
}

}
