#include "toolkit/elements/vantix_base.h"

#include "standins/engine/values/time.h"
#include "toolkit/elements/element_base.h"
#include "toolkit/elements/environment.h"
#include "toolkit/elements/menu_element.h"
#include "toolkit/elements/windows/workspace.h"
#include "toolkit/events/event_objects.h"
#include "toolkit/graphics/ui_image.h"
#include "toolkit/layout/alignment.h"
#include "toolkit/peers/factory.h"
#include <charconv>

namespace Vantix {

namespace {

constinit VantixBase* theInstance = nullptr;

constexpr const char* kDialogFont = "dialog";

// Gives the code, after it has become an entry of the error.
int answer(int code, Error* error)
{
    if (code && error)
        error->push(code);
    return code;
}

// 0x30209 is "3.2.9". The sign marks a version in development.
String versionText(uint32_t version)
{
    const auto part = [](uint32_t number) { return String::fromNumber(number); };
    return part((version >> 16) & 0x7fff) + "." + part((version >> 8) & 0xff) + "." + part(version & 0xff)
        + (version >> 31 ? "d" : "");
}

// The modes that are set, each with the value true.
class CompatibilityDict : public LiveObject
{
public:
    using LiveObject::put;
    int put(uint32_t id, const Variant& value, Error* error) override
    {
        Variant present;
        if (get(id, present, nullptr) || present.isUndefined())
            return LiveObject::put(id, value, error);
        String name;
        getNameForID(id, name, VxCore::kJavaScriptNames);
        if (error)
            error->push(VxCore::kFailed, "Cannot redefine " + name);
        return VxCore::kFailed;
    }
};

template <class Objects> Variant listByName(const Objects& objects)
{
    const auto list = newObject<LiveObject>();
    for (const auto& [name, object] : objects)
        throwIfFailed(
            list->createProperty(name, object, VxCore::kJavaScriptNames | VxCore::kReadWriteProperty));
    return list;
}

ElementBase* findWindowPrototype()
{
    return elementOf(LiveObject::getFactory("Window"));
}

}

// The members of scripts.

struct VantixBase::Members
{
    static void readApplicationFonts(VantixBase& toolkit, Variant& value)
    {
        value = listByName(toolkit.getApplicationFonts());
    }
    static void readCompatibility(VantixBase& toolkit, Variant& value) { value = toolkit.m_compatibility; }
    template <bool IsCore> static void readVersion(VantixBase& toolkit, Variant& value)
    {
        value = versionText(toolkit.getVersion(IsCore));
    }
    static void readFrameworkName(VantixBase&, Variant& value) { value = frameworkInfo().getFrameworkName(); }
    static void getResourceText(VantixBase&, const BasicArray& arguments, Variant& result)
    {
        String text;
        const String name = getRequiredArgument(arguments, 0).toString();
        if (Factory* factory = Factory::getFactory())
            factory->getResourceNameService().getResourceText(name, text);
        result = text;
    }
    static void readLogFile(VantixBase& toolkit, Variant& value)
    {
        value = toolkit.m_logFile ? Variant(toolkit.m_logFile->getFileSpec()) : Variant(nullptr);
    }
    static void writeLogFile(VantixBase& toolkit, const Variant& value)
    {
        const VxCore::FileSpec* file = value.getFileSpec();
        if (!file && !value.isNull())
            throw RuntimeError(VxCore::kUnknownMember, "logFile");
        throwIfFailed(toolkit.setLogFileSpec(file), value);
    }
    static void readLogKinds(VantixBase& toolkit, Variant& value) { value = toolkit.m_logKinds; }
    static void writeLogKinds(VantixBase& toolkit, const Variant& value)
    {
        toolkit.enableLogging(value.toInteger());
    }
    static void readWorkspace(VantixBase& toolkit, Variant& value) { value = toolkit.m_currentWorkspace; }
    static void readWorkspaces(VantixBase& toolkit, Variant& value)
    {
        value = listByName(toolkit.m_workspaces);
    }

    static constexpr Plexa::ComponentRow<VantixBase> kRows[] = {
        { "applicationFonts", 3, kReadOnlyMember, nullptr, readApplicationFonts },
        { "compatibility", kVnProperty_WinCompatibility, kReadOnlyMember, nullptr, readCompatibility },
        { "coreVersion", kVnProperty_WinCoreVersion, kReadOnlyMember, nullptr, readVersion<true> },
        { "frameworkName", kVnProperty_WinUIFrameworkName, kReadOnlyMember, nullptr, readFrameworkName },
        { "getResourceText", kVnProperty_WinGetLocTxt, kMethodMember, nullptr, getResourceText },
        { "logFile", 1, kReadWriteMember, nullptr, readLogFile, writeLogFile },
        { "enableLogging", 2, kReadWriteMember, nullptr, readLogKinds, writeLogKinds },
        { "version", kVnProperty_WinVersion, kReadOnlyMember, nullptr, readVersion<false> },
        { "workspace", 4, kReadOnlyMember, nullptr, readWorkspace },
        { "workspaces", 5, kReadOnlyMember, nullptr, readWorkspaces },
    };
    static constinit const Table kTable;
};
constinit const VantixBase::Table VantixBase::Members::kTable(kRows);

// Life.

VantixBase::VantixBase()
    : TableObject("Vantix", Members::kTable)
{
    if (!theInstance)
        theInstance = this;
}

VantixBase::~VantixBase()
{
    if (theInstance == this)
        theInstance = nullptr;
}

VantixBase* VantixBase::getInstance()
{
    return theInstance;
}

int VantixBase::clone(LiveObject*&)
{
    return VxCore::kCloneRefused;
}

// The factory may not be there yet: nothing here may ask it.
int VantixBase::init(ModalCallback callback, void* context, Error* error)
{
    if (isInitialized())
        return VxCore::kDone;
    m_compatibility = newObject<CompatibilityDict>();
    m_modalCallback = callback;
    m_modalContext = context;
    m_startTime = VxCore::Time::getHiResTimer();
    if (int code = addFactory(this, VxCore::kJavaScriptNames))
        return answer(code, error);
    registerLayoutProperties(*this);
    registerFontProperties(*this);
    registerImageProperties(*this);
    registerEnvironment(*this);
    registerEventsProperties(*this);
    const auto workspace = newObject<UIWorkspace>("default");
    registerWorkspace(workspace.get(), workspace->getName(), error);
    setCurrentWorkspace(workspace.get(), error);
    m_isInitialized = true;
    return VxCore::kDone;
}

int VantixBase::exit(Error*)
{
    if (!isInitialized())
        return VxCore::kDone;
    const Ref<VantixBase> self(this);
    m_isInitialized = false;
    m_fonts.clear();
    m_themes.clear();
    m_workspaces.clear();
    m_currentWorkspace.reset();
    if (ElementBase* prototype = findWindowPrototype()) {
        // It does not hold its windows, and their handlers may let go of them.
        const auto windows = prototype->copyOfChildren();
        prototype->invalidate();
    }
    MenuElement::closeMenuAccess();
    removeFactory(getClassName());
    VxCore::Message message(kVnMsgExit, this);
    getBroadcaster().send(message);
    invalidate();
    // The next start brings them again.
    for (VxCore::LiveComponent* component : getComponents())
        removeComponent(component);
    m_compatibility.reset();
    return VxCore::kDone;
}

// What the host brings.

int VantixBase::registerResources(const ResourceDictionary& resources, Error* error)
{
    if (!isInitialized() || !m_resourceNames)
        return answer(kNotInitialized, error);
    return m_resourceNames->addNameTable(resources);
}

Ref<UIFont> VantixBase::makeFont(const String& specification, int& code, Error* error)
{
    Variant argument = specification;
    if (specification.view().find(u'{') != std::u16string_view::npos) {
        const auto description = newObject<LiveObject>("ApplicationFont");
        code = description->parse(specification, error);
        if (code)
            return nullptr;
        argument = description;
    }
    Variant font;
    code = call("newFont", { argument }, font, error);
    return code ? nullptr : dynamic_cast<UIFont*>(font.getLiveObject());
}

int VantixBase::registerApplicationFont(const String& name, const String& specification, Error* error)
{
    int code = VxCore::kDone;
    Error problem;
    Ref<UIFont> font = makeFont(specification, code, &problem);
    if (code) {
        int second = VxCore::kDone;
        font = makeFont("Courier New:14", second, nullptr);
        if (error)
            error->push(problem.isEmpty() ? Error(code) : problem);
    }
    if (font)
        m_fonts[name.toLower()] = font;
    return code;
}

int VantixBase::registerTheme(const String& theme, const String& key, const Variant& value)
{
    m_themes[theme + ":" + key] = value;
    return VxCore::kDone;
}

int VantixBase::registerInvokeScriptObjMethod(InvokeScriptObjectMethod callback, void* context)
{
    if (!isInitialized())
        return kNotInitialized;
    setInvokeScriptObjectMethodCallback(callback, context);
    return VxCore::kDone;
}

int VantixBase::registerWorkspace(UIWorkspace* workspace, const String& name, Error*)
{
    const Ref<UIWorkspace> previous = std::exchange(m_workspaces[name], workspace);
    if (!workspace)
        m_workspaces.erase(name);
    if (previous && previous == m_currentWorkspace)
        m_currentWorkspace.reset();
    return VxCore::kDone;
}

HashTable<Ref<UIFont>> VantixBase::getApplicationFonts() const
{
    HashTable<Ref<UIFont>> fonts = m_fonts;
    if (const auto dialog = m_fonts.find(kDialogFont); dialog != m_fonts.end()) {
        fonts.try_emplace("palette", dialog->second);
        fonts.try_emplace("window", dialog->second);
    }
    return fonts;
}

UIFont* VantixBase::getApplicationFont(const String& name) const
{
    for (const String& each : { name.toLower(), String(kDialogFont) })
        if (const auto found = m_fonts.find(each); found != m_fonts.end())
            return found->second.get();
    return nullptr;
}

bool VantixBase::getTheme(const String& theme, const String& key, Variant& value) const
{
    const auto found = m_themes.find(theme + ":" + key);
    if (found == m_themes.end())
        return false;
    value = found->second;
    return true;
}

int VantixBase::setCurrentWorkspace(UIWorkspace* workspace, Error*)
{
    m_currentWorkspace = workspace;
    return VxCore::kDone;
}

int VantixBase::allowMenuAccess(const String& idPrefix, Error* error)
{
    if (!isInitialized())
        return answer(kNotInitialized, error);
    MenuElement::enableMenuAccess(idPrefix);
    return VxCore::kDone;
}

const ResourceDictionary& VantixBase::getDefaultResourceDictionary()
{
    static constexpr ResourceDictionary::NamedEntry* kNoEntries[] = { nullptr };
    static constexpr ResourceDictionary kEmpty { .namedEntries = kNoEntries };
    return kEmpty;
}

uint32_t VantixBase::getVersion(bool isCore) const
{
    const Factory* factory = isInitialized() ? Factory::getFactory() : nullptr;
    return factory ? factory->getVersion(isCore ? Factory::Version::Core : Factory::Version::Toolkit) : 0;
}

// Compatibility.

int VantixBase::setCompatibilityMode(const String& mode, Error* error)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    const bool isReady = isInitialized() && findWindowPrototype() && m_compatibility;
    if (!isReady
        || m_compatibility->getIDForName(mode, id, kind, VxCore::kJavaScriptNames) != VxCore::kUnknownMember)
        return answer(kNotInitialized, error);
    return m_compatibility->createProperty(mode, true, VxCore::kJavaScriptNames | VxCore::kReadWriteProperty);
}

bool VantixBase::isCompatibilityModeSet(const String& mode) const
{
    Variant value;
    return m_compatibility && m_compatibility->get(mode, value) == VxCore::kDone && value.toBoolean();
}

void VantixBase::changeModalDepth(int delta)
{
    m_modalDepth += delta;
    if (delta == 0)
        return;
    if (ElementBase* prototype = findWindowPrototype())
        prototype->modalDepthChanged(delta);
    if (m_modalCallback)
        m_modalCallback(static_cast<uint32_t>(m_modalDepth), m_modalContext);
}

// The log.

VantixBase::LogListener VantixBase::registerMakeLogEntryCallback(LogListener listener)
{
    return std::exchange(m_logListener, listener);
}

int VantixBase::createLogFile(const String& path)
{
    // It may be the one that is open.
    m_logFile.reset();
    return openLog(VxCore::FileSpec(path), "w");
}

int VantixBase::setLogFileSpec(const VxCore::FileSpec* file)
{
    if (file)
        return openLog(*file, file->exists() ? "e" : "w");
    m_logFile.reset();
    m_logCount = 0;
    return VxCore::kDone;
}

int VantixBase::openLog(const VxCore::FileSpec& file, const char* mode)
{
    if (file.isEmpty() || (file.exists() && !file.isFile()))
        return VxCore::kFileNotFound;
    if (file.getAttributes() & VxCore::FileSpec::ReadOnly)
        return VxCore::kAccessDenied;
    auto opened = std::make_unique<VxCore::File>(file);
    if (int code = opened->open(mode))
        return code;
    m_logFile = std::move(opened);
    return VxCore::kDone;
}

int VantixBase::enableLogging(int kinds)
{
    const int previous = std::exchange(m_logKinds, kinds);
    VxCore::Message message(kVnMsgLogging, this);
    getBroadcaster().send(message);
    return previous;
}

bool VantixBase::isLoggingEnabled(int kind) const
{
    return (m_logKinds & kind) == kind && (m_logFile || m_logListener.callback);
}

int VantixBase::changeLogNesting(bool isDeeper)
{
    return m_logNesting += isDeeper ? 1 : -1;
}

int VantixBase::log(int kind, const String& text)
{
    // Lines of kinds that are off count too.
    ++m_logCount;
    if (!isLoggingEnabled(kind))
        return VxCore::kDone;

    const double seconds = static_cast<double>(VxCore::Time::getHiResTimer() - m_startTime) / 1000000;
    char digits[64];
    const auto end = std::to_chars(digits, std::end(digits), seconds, std::chars_format::fixed, 6).ptr;
    const String line = std::string(2 * static_cast<std::size_t>(std::max(m_logNesting, 0)), ' ')
        + std::to_string(m_logCount) + "[" + std::to_string(m_logNesting) + "]: " + std::string(digits, end)
        + " " + text.toUtf8() + "\n";
    if (m_logListener.callback)
        m_logListener.callback(line, m_logListener.context);
    if (!m_logFile)
        return VxCore::kDone;
    int code = m_logFile->flush();
    if (!code)
        code = m_logFile->seek(0, VxCore::File::From::End);
    return code ? code : m_logFile->write(line, true);
}

}
