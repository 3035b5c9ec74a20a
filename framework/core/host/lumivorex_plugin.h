#pragma once

#include "framework/core/host/lumivorex_suites.h"
#include "framework/core/process/process.h"

namespace Zalmo {

// The process of a plug-in that lives inside the host editor: it looks like the host, speaks its language,
// and keeps the host's palettes out of the way while it runs.
class CLumivorexPlugin : public CProcess
{
public:
    enum StateBit : uint32_t { kHidesPalettes = 1, kStateBit1 = 2, kShowsAbout = 0x20 };

    explicit CLumivorexPlugin(uint32_t state = 0);
    ~CLumivorexPlugin() override;

    static CLumivorexPlugin* getCurrent();

    void onStartHook() override;
    void onStopHook() override;
    CStr getProcessName() override;
    const char* getWindowClassName(int32_t kind) const override;
    uint32_t getWindowKindTag(int32_t kind) const override;
    bool localizeThroughHost(CStr& text) override;
    bool processFlag() override { return true; }
    int32_t getUIBrightness() override { return m_brightness; }
    int32_t getHighContrast() override { return m_hasHighContrast; }
    bool getLargeTabs() override { return m_hasLargeTabs; }
    HWND getWindowHandle() override;

    virtual HostID getHostSignature();
    virtual bool isHostEditor() { return getHostSignature() == 'K7VQ'; }
    virtual bool isFeatureEnabled(const char* feature);
    // Null outside a call of the host.
    virtual const HostBasicSuite* getBasicSuite() { return nullptr; }
    virtual HostPluginRef getPluginRef() { return nullptr; }
    // A mark that the plug-in sets when it is made; nothing depends on it.
    virtual bool getStateBit1() const { return m_state & kStateBit1; }
    virtual void setStateBit1(bool isSet) { setState(kStateBit1, isSet); }
    virtual HWND getMainWindowHandle();
    virtual void showHostPalettes();
    virtual void hideHostPalettes();
    // What the host does not say stays as it is.
    virtual void readHostInterfaceValues(HostPropertySuite::Get getProperty);
    // The drives for the host's scratch files (1 is A:); none when it does not say.
    virtual std::vector<uint32_t> readScratchVolumes();
    // Half of the machine's memory for the virtual heap, but 32 MiB at least and 512 MiB at most, and swap
    // files on the host's scratch volumes. The heap asks for it with its first tile; made in
    // framework/pixmaps, where the heap is.
    void setUpVirtualHeap();
    virtual int32_t about();
    virtual void onAbout() { }

protected:
    void setState(StateBit bit, bool isSet) { m_state = isSet ? m_state | bit : m_state & ~bit; }
    template <class Suite> const Suite* suite(LumivorexSuites::Name name)
    {
        m_suites.setBasicSuite(getBasicSuite());
        return m_suites.get<Suite>(name);
    }

private:
    bool wantsToolTips();

    uint32_t m_state;
    HostID m_hostSignature = 0;
    LumivorexSuites m_suites;
    std::vector<HWND> m_hiddenPalettes;
    int32_t m_brightness = 2;
    bool m_hasHighContrast = false;
    bool m_hasLargeTabs = false;
};

}
