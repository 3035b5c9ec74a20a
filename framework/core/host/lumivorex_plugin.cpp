#include "framework/core/host/lumivorex_plugin.h"

#include "framework/core/host/lumivorex_error.h"
#include "framework/core/process/tip_hooks.h"
#include "framework/core/process/window_kinds.h"
#include "standins/windows/threads.h"

namespace Zalmo {

namespace {

constexpr const char* kWindowClassNames[] = {
    "LXPlugin_WindowClass",
    "LXPlugin_WindowClass",
    "LXPlugin_ModalClass",
    "LXPlugin_FloatingClass",
    "LXPlugin_PopupClass",
    "LXPlugin_LayeredClass",
    "LXPlugin_MDIFrameClass",
    "LXPlugin_MDIChildClass",
};
constexpr uint32_t kWindowKindTags[] = { 'PiWi', 'PiVw', 'PiCo', 'PiRp', 'PiCb' };

// The classes of the host's windows that can be in the way.
constexpr char16_t kPaletteClass[] = u"LUMIVOREX.FLOATINGPALETTE";
constexpr char16_t kBarClass[] = u"LUMIVOREX.BAR";

CLumivorexPlugin* theCurrentPlugin = nullptr;

}

CLumivorexPlugin::CLumivorexPlugin(uint32_t state)
    : m_state(state)
{
    theCurrentPlugin = this;
}

CLumivorexPlugin::~CLumivorexPlugin()
{
    stopForGood();
    theCurrentPlugin = nullptr;
}

CLumivorexPlugin* CLumivorexPlugin::getCurrent()
{
    return theCurrentPlugin;
}

void CLumivorexPlugin::onStartHook()
{
    CProcess::onStartHook();
    if (m_state & kShowsAbout)
        return;
    tipHooks.setEnabled(getSimpleProperty('tltp', 1) != 0);
    if (!(m_state & kHidesPalettes))
        return;
    try {
        hideHostPalettes();
    } catch (...) {
        showHostPalettes();
        CProcess::onStopHook();
        throw;
    }
}

void CLumivorexPlugin::onStopHook()
{
    if (!(m_state & kShowsAbout) && (m_state & kHidesPalettes))
        showHostPalettes();
    CProcess::onStopHook();
}

CStr CLumivorexPlugin::getProcessName()
{
    return "$$$/Zalmo/Lumivorex/Plugin/Process/Name=Lumivorex Plugin";
}

const char* CLumivorexPlugin::getWindowClassName(int32_t kind) const
{
    return rowOfKind(kWindowClassNames, kind);
}

uint32_t CLumivorexPlugin::getWindowKindTag(int32_t kind) const
{
    return rowOfKind(kWindowKindTags, kind);
}

HWND CLumivorexPlugin::getWindowHandle()
{
    HWND mainWindow = getMainWindowHandle();
    return mainWindow ? mainWindow : CProcess::getWindowHandle();
}

HostID CLumivorexPlugin::getHostSignature()
{
    if (m_hostSignature)
        return m_hostSignature;
    const HostID signature = getParamHostSignature();
    if (signature != 0 && signature != kUnknownHost)
        return signature;
    // Between the calls of the host there is no suite to ask, but there will be.
    auto* help = suite<HostHelpSuite>(LumivorexSuites::kHelp);
    m_hostSignature = help && help->getHostSignature ? help->getHostSignature() : 0;
    return m_hostSignature ? m_hostSignature : signature;
}

uint32_t CLumivorexPlugin::getHostVersion()
{
    if (!isHostEditor())
        return 0x100;
    const auto version = static_cast<uint32_t>(getSimpleProperty('vers', 0));
    if (version == 0)
        return 0x700;
    // 0x120101 becomes 0x1211.
    return (version >> 8 & 0xFFFF00) | (version >> 4 & 0xF0) | (version & 0xF);
}

const HostBasicSuite* CLumivorexPlugin::getBasicSuite()
{
    const HostParameterBlock* block = getParameterBlock();
    return block ? block->basicSuite : nullptr;
}

bool CLumivorexPlugin::readProperty(HostID key, int64_t& simple, HostMemoryHandle* complex)
{
    auto* properties = getPropertyProcs();
    return properties && properties->get && properties->get('K7VQ', key, 0, &simple, complex) == 0;
}

int64_t CLumivorexPlugin::getSimpleProperty(HostID key, int64_t absent)
{
    int64_t value = 0;
    return readProperty(key, value, nullptr) ? value : absent;
}

HostMemoryHandle CLumivorexPlugin::getComplexProperty(HostID key)
{
    int64_t simple = 0;
    HostMemoryHandle value = nullptr;
    return readProperty(key, simple, &value) ? value : nullptr;
}

void CLumivorexPlugin::setProperty(HostID key, int64_t simple, HostMemoryHandle complex)
{
    auto* properties = getPropertyProcs();
    if (!properties || !properties->set)
        return;
    if (const HostResult result = properties->set('K7VQ', key, 0, simple, complex))
        throw CLumivorexError(result);
}

bool CLumivorexPlugin::isFeatureEnabled(const char* feature)
{
    auto* features = suite<HostFeatureSuite>(LumivorexSuites::kFeature);
    return features && features->isEnabled && features->isEnabled(feature) != 0;
}

bool CLumivorexPlugin::hasChannelPorts()
{
    return getPictureRecord() && (getChannelPortProcs() || suite<void>(LumivorexSuites::kChannelPorts));
}

bool CLumivorexPlugin::wheelZooms()
{
    int64_t value = 0;
    if (!m_doesWheelZoom && readProperty('whlz', value, nullptr))
        m_doesWheelZoom = value != 0;
    return m_doesWheelZoom.value_or(false);
}

HWND CLumivorexPlugin::getMainWindowHandle()
{
    try {
        if (const HostParameterBlock* block = getParameterBlock())
            return block->mainWindow;
        auto* hooks = suite<HostUIHooksSuite>(LumivorexSuites::kUIHooks);
        return hooks && hooks->getMainWindow ? hooks->getMainWindow() : nullptr;
    } catch (...) {
        // The message that tells of the error asks for this window, too.
        return nullptr;
    }
}

namespace {

bool hasClass(HWND window, const char16_t* upperCaseName)
{
    char16_t buffer[256];
    GetClassNameW(window, buffer, 256);
    CStr name(buffer);
    name.toUpper();
    return name == CStr(upperCaseName);
}

}

void CLumivorexPlugin::hideHostPalettes()
{
    if (auto* palettes = suite<HostPaletteSuite>(LumivorexSuites::kPalette); palettes && palettes->setHidden)
        return palettes->setHidden(true);

    struct Search
    {
        const char16_t* className;
        std::vector<HWND>& hidden;
    };
    auto hide = [](HWND window, LPARAM argument) -> BOOL {
        auto& search = *reinterpret_cast<Search*>(argument);
        if (hasClass(window, search.className) && IsWindowVisible(window)) {
            ShowWindow(window, SW_HIDE);
            search.hidden.push_back(window);
        }
        return TRUE;
    };
    Search palettes { kPaletteClass, m_hiddenPalettes };
    EnumThreadWindows(GetCurrentThreadId(), hide, reinterpret_cast<LPARAM>(&palettes));
    Search bars { kBarClass, m_hiddenPalettes };
    if (HWND mainWindow = getMainWindowHandle())
        EnumChildWindows(mainWindow, hide, reinterpret_cast<LPARAM>(&bars));
}

void CLumivorexPlugin::showHostPalettes()
{
    if (auto* palettes = suite<HostPaletteSuite>(LumivorexSuites::kPalette); palettes && palettes->setHidden)
        return palettes->setHidden(false);

    for (HWND window : std::exchange(m_hiddenPalettes, {})) {
        if (!IsWindowVisible(window))
            ShowWindow(window, SW_SHOWNORMAL);
    }
}

void CLumivorexPlugin::readHostInterfaceValues(HostPropertySuite::Get getProperty)
{
    int64_t value = 0;
    auto read = [&](HostID key) { return getProperty && getProperty('K7VQ', key, 0, &value, nullptr) == 0; };
    if (read('UIBR'))
        m_brightness = value >= 0 && value <= 3 ? static_cast<int32_t>(value) : 2;
    if (read('HLCR'))
        m_hasHighContrast = value == 2;
    if (read('LGTB'))
        m_hasLargeTabs = value == 1;
}

std::vector<uint32_t> CLumivorexPlugin::readScratchVolumes()
{
    auto* handles = suite<HostHandleSuite>(LumivorexSuites::kHandle);
    HostMemoryHandle list = handles ? getComplexProperty('svls') : nullptr;
    if (!list)
        return {};
    // Numbers of four bytes, the highest one first.
    const auto* bytes = static_cast<const uint8_t*>(handles->lock(list));
    std::vector<uint32_t> volumes(bytes ? handles->getSize(list) / sizeof(uint32_t) : 0);
    for (uint32_t& volume : volumes)
        for (std::size_t i = 0; i < sizeof volume; ++i)
            volume = volume << 8 | *bytes++;
    handles->unlock(list);
    handles->dispose(list);
    return volumes;
}

int32_t CLumivorexPlugin::about()
{
    start();
    try {
        onAbout();
    } catch (...) {
        stop();
        throw;
    }
    stop();
    return 0;
}

namespace {

// The dictionary knows its keys; an unknown one falls through to the suites that always answer.
bool translateWithDictionary(CStr& text, const HostGlossaSuite& glossa,
    const HostGlossaDictionarySuite& dictionary, HostPluginRef plugin)
{
    HostGlossaHandle handle = nullptr;
    if (!dictionary.make || dictionary.make(plugin, text.utf8(), &handle) != 0)
        return false;
    uint32_t length = 0;
    bool isFound = glossa.getLength(handle, &length) == 0;
    std::u16string translation(length + 1, u'\0');
    if (isFound && length > 0)
        isFound = glossa.copy(handle, translation.data(), length + 1) == 0;
    glossa.release(handle);
    if (isFound)
        text = CStr(translation.data(), length);
    return isFound;
}

// The host takes 255 bytes and answers an unknown key with its default. Where both do not fit, it is asked
// for the key alone; an empty answer then leaves the default to the caller.
bool translateShortKey(CStr& text, decltype(HostUtilitiesSuite::localize) localize)
{
    constexpr std::size_t kLongestKey = 255;
    constexpr uint32_t kCapacity = 4096;
    std::string key(text.view());
    const bool hasDefault = key.size() <= kLongestKey;
    if (!hasDefault)
        key.resize(key.find('=') + 1);
    if (key.empty() || key.size() > kLongestKey)
        return false;
    key.insert(key.begin(), static_cast<char>(key.size()));

    char16_t translation[kCapacity];
    const uint32_t written =
        std::min(localize(reinterpret_cast<const uint8_t*>(key.data()), kCapacity, translation), kCapacity);
    if (written < 2 && !hasDefault)
        return false;
    text = written < 2 ? CStr() : CStr(translation, written - 1);
    return true;
}

}

bool CLumivorexPlugin::localizeThroughHost(CStr& text)
{
    auto* glossa = suite<HostGlossaSuite>(LumivorexSuites::kGlossa);
    auto* dictionary = suite<HostGlossaDictionarySuite>(LumivorexSuites::kGlossaDictionary);
    if (glossa && dictionary && translateWithDictionary(text, *glossa, *dictionary, getPluginRef()))
        return true;

    auto* utilities = suite<HostUtilitiesSuite>(LumivorexSuites::kUtilities);
    if (utilities && utilities->localize)
        return translateShortKey(text, utilities->localize);
    auto* glanceview = suite<HostGlanceviewSuite>(LumivorexSuites::kGlanceview);
    return glanceview && glanceview->localize && translateShortKey(text, glanceview->localize);
}

}
