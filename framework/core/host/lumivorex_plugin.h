#pragma once

#include "framework/core/host/lumivorex_suites.h"
#include "framework/core/process/process.h"
#include "standins/host/routines.h"

namespace Zalmo {

class CPixmap;
class CSystemPort;
struct CPoint;
struct CRect;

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
    // The maker's other applications, none of which runs this plug-in.
    virtual bool isOtherHostA() { return false; }
    virtual bool isOtherHostB() { return false; }
    virtual bool isOtherHostC() { return false; }
    virtual bool isOtherHostD() { return false; }
    // 0x1211 is 18.1.1.
    virtual uint32_t getHostVersion();
    virtual int64_t getHostTileSize() { return getSimpleProperty('TSiz', 16384); }
    virtual bool isPluginPanelMode() { return getSimpleProperty('plip', 0) != 0; }
    virtual void setBusy() { setSimpleProperty('wtch', 1); }
    virtual void clearBusy() { setSimpleProperty('wtch', 0); }
    virtual bool isFeatureEnabled(const char* feature);
    // Whether the user has the wheel zoom in the host's windows. Asked once.
    virtual bool wheelZooms();

    // What the host hands to plug-ins of other kinds. Their classes override these; host_routines.h calls
    // what is in the records.
    virtual const HostParameterBlock* getParameterBlock() { return nullptr; }
    virtual HostID getParamHostSignature() { return kUnknownHost; }
    virtual const HostRoutineRecord* getBufferProcs() { return nullptr; }
    virtual const HostRoutineRecord* getResourceProcs() { return nullptr; }
    virtual const HostRoutineRecord* getHandleProcs() { return nullptr; }
    virtual const HostRoutineRecord* getChannelPortProcs() { return nullptr; }
    virtual HostDisplayPixels getDisplayPixelsProc() { return nullptr; }
    // The picture that the plug-in works on; one that only automates gets none.
    virtual const void* getPictureRecord() { return nullptr; }
    // Whether the plug-in can read the channels of its picture.
    virtual bool hasChannelPorts();

    // Null outside a call of the host.
    virtual const HostBasicSuite* getBasicSuite();
    virtual HostPluginRef getPluginRef() { return nullptr; }
    virtual const HostListSuite* getListSuite() { return suite<HostListSuite>(LumivorexSuites::kList); }
    virtual const HostDescriptorSuite* getDescriptorSuite()
    {
        return suite<HostDescriptorSuite>(LumivorexSuites::kDescriptor);
    }
    virtual const HostReferenceSuite* getReferenceSuite()
    {
        return suite<HostReferenceSuite>(LumivorexSuites::kReference);
    }
    // The host that this plug-in is made for has none.
    virtual const void* getGuidNamedSuite() { return nullptr; }
    virtual const HostPropertySuite* getPropertyProcs()
    {
        return suite<HostPropertySuite>(LumivorexSuites::kProperty);
    }

    // Properties of the host. Where it has none by that key, the answer is what the caller gives for that, or
    // null. What it refuses to set is thrown.
    virtual int64_t getSimpleProperty(HostID key, int64_t absent);
    virtual void setSimpleProperty(HostID key, int64_t value) { setProperty(key, value, nullptr); }
    virtual HostMemoryHandle getComplexProperty(HostID key);
    virtual void setComplexProperty(HostID key, HostMemoryHandle value) { setProperty(key, 0, value); }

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

    // Made in framework/drawing. The host draws pixels at that place of the port, if it does so for plug-ins
    // of this kind.
    void drawThroughHost(CSystemPort& port, HostPixels pixels, CPoint place);
    // A part of a pixmap of any kind, in pieces that the host can take.
    void drawTiledThroughHost(CSystemPort& port, CPixmap& pixmap, const CRect& rect, CPoint place);
    // Squares of samples of 32 and of 8 bits, with what the host shows where nothing is; made once, with the
    // edge that is asked for first.
    CPixmap& getPixmap32(int32_t edge);
    CPixmap& getPixmap8(int32_t edge);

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
    static constexpr HostID kUnknownHost = 0x3F3F3F3F; // four question marks

    bool readProperty(HostID key, int64_t& simple, HostMemoryHandle* complex);
    void setProperty(HostID key, int64_t simple, HostMemoryHandle complex);

    uint32_t m_state;
    HostID m_hostSignature = 0;
    LumivorexSuites m_suites;
    std::vector<HWND> m_hiddenPalettes;
    int32_t m_brightness = 2;
    bool m_hasHighContrast = false;
    bool m_hasLargeTabs = false;
    std::optional<bool> m_doesWheelZoom;
    std::shared_ptr<CPixmap> m_pixmap32;
    std::shared_ptr<CPixmap> m_pixmap8;
};

}
