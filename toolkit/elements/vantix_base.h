#pragma once

#include "exposure/component_table.h"
#include "standins/engine/file.h"
#include "toolkit/engine_types.h"
#include "toolkit/graphics/ui_font.h"
#include "toolkit/peers/resource_name_service.h"
#include "toolkit/script_values.h"

namespace Vantix {

class UIWorkspace;

// Kinds of log lines.
enum LogKind {
    kLogWarnings = 2,
    kLogErrors = 4,
    kLogLifecycle = 8,
    kLogProperties = 16,
    kLogScriptEvents = 32,
    kLogFrameworkEvents = 64,
};

// Told to the listeners of the toolkit object: the toolkit ends, and other kinds of log lines are wanted.
constexpr uint32_t kVnMsgExit = 'VnXt';
constexpr uint32_t kVnMsgLogging = 'VnLc';

// The toolkit object, the scripts' "Vantix": starts and stops the toolkit, and holds what belongs to no
// single element.
class VantixBase : public Plexa::TableObject<VantixBase>
{
public:
    static constexpr const char* compatibilityModeVn1PanelCoordinates = "vn1PanelCoordinates";
    static constexpr const char* compatibilityModeVn2LayoutManager = "vn2LayoutManager";

    // The ids of the members that back ends add to the toolkit object begin here.
    static constexpr uint32_t kPropertyIDStartRange_Image = 0x1000;
    static constexpr uint32_t kPropertyIDStartRange_Font = 0x2000;
    static constexpr uint32_t kPropertyIDStartRange_Graphics = 0x3000;
    static constexpr uint32_t kPropertyIDStartRange_Layout = 0x4000;
    static constexpr uint32_t kPropertyIDStartRange_TitleMgr = 0x5000;
    static constexpr uint32_t kPropertyIDStartRange_Env = 0x6000;
    static constexpr uint32_t kPropertyIDStartRange_Event = 0x7000;

    VantixBase();
    ~VantixBase() override;

    // Null before the toolkit's start.
    static VantixBase* getInstance();

    int clone(LiveObject*& copy) override;

    // Start and end. What needs the toolkit answers 501 outside of them.
    using ModalCallback = void (*)(uint32_t depth, void* context);
    int init(ModalCallback callback, void* context, Error* error);
    int exit(Error* error);
    virtual bool isInitialized() const { return m_isInitialized; }

    // What the host brings.
    int registerResources(const ResourceDictionary& resources, Error* error);
    // Also for a bad specification there is a font afterwards.
    int registerApplicationFont(const String& name, const String& specification, Error* error);
    int registerTheme(const String& theme, const String& key, const Variant& value);
    int registerInvokeScriptObjMethod(InvokeScriptObjectMethod callback, void* context);
    // Null takes the workspace of that name away.
    int registerWorkspace(UIWorkspace* workspace, const String& name, Error* error);

    // By names in small letters. Palettes and other windows have that of "dialog" unless they have their own.
    HashTable<Ref<UIFont>> getApplicationFonts() const;
    // The font of "dialog" stands in for an unknown name. Null when that is missing too.
    UIFont* getApplicationFont(const String& name) const;
    // False, and the value as it was, when there is none.
    bool getTheme(const String& theme, const String& key, Variant& value) const;
    UIWorkspace* getCurrentWorkspace() const { return m_currentWorkspace.get(); }
    int setCurrentWorkspace(UIWorkspace* workspace, Error* error);
    // From now on scripts may change the host's menus. It knows their entries by ids with that prefix.
    virtual int allowMenuAccess(const String& idPrefix, Error* error);
    static const ResourceDictionary& getDefaultResourceDictionary();
    uint32_t getVersion(bool isCore) const;

    // Ways in which earlier versions behaved. Once set, a mode stays.
    int setCompatibilityMode(const String& mode, Error* error);
    bool isCompatibilityModeSet(const String& mode) const;

    // Called around each modal loop, with 1 and -1.
    void changeModalDepth(int delta);

    // The log. Lines go to a file, to a callback, or to both.
    using LogCallback = void (*)(const String& line, void* context);
    struct LogListener
    {
        LogCallback callback = nullptr;
        void* context = nullptr;
    };
    // Gives the one before.
    LogListener registerMakeLogEntryCallback(LogListener listener);
    // In place of a file that is there already.
    int createLogFile(const String& path);
    // Behind what the file holds. Null ends the log.
    int setLogFileSpec(const VxCore::FileSpec* file);
    VxCore::File* getLogFile() const { return m_logFile.get(); }
    // Gives the kinds before.
    int enableLogging(int kinds);
    virtual bool isLoggingEnabled(int kind) const;
    int changeLogNesting(bool isDeeper);
    virtual int log(int kind, const String& text);

protected:
    void registerResourceNameService(ResourceNameService& service) { m_resourceNames = &service; }

private:
    struct Members;

    int openLog(const VxCore::FileSpec& file, const char* mode);
    Ref<UIFont> makeFont(const String& specification, int& code, Error* error);

    bool m_isInitialized = false;
    int m_modalDepth = 0;
    ResourceNameService* m_resourceNames = nullptr;
    ModalCallback m_modalCallback = nullptr;
    void* m_modalContext = nullptr;
    // By names in small letters.
    HashTable<Ref<UIFont>> m_fonts;
    // By "theme:key".
    HashTable<Variant> m_themes;
    HashTable<Ref<UIWorkspace>> m_workspaces;
    Ref<UIWorkspace> m_currentWorkspace;
    Ref<LiveObject> m_compatibility;

    uint64_t m_startTime = 0;
    uint64_t m_logCount = 0;
    LogListener m_logListener;
    std::unique_ptr<VxCore::File> m_logFile;
    int m_logKinds = 0;
    int m_logNesting = 0;
};

}
