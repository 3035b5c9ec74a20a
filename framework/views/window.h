#pragma once

#include "framework/core/com_pointer.h"
#include "framework/core/link.h"
#include "framework/core/process/executable.h"
#include "framework/views/context.h"
#include "framework/views/native_message.h"
#include "framework/views/window_placement.h"
#include <functional>

namespace Zalmo {

class CBuildContext;
class CMagnifyGesture;
class CRotateGesture;
class CSwipeGesture;
class CWinDragTarget;
class WindowButton;
class WindowMenu;
enum class Hear : uint8_t;

// Kinds of windows beside those of the layout constants.
enum FurtherWindowKind : int32_t {
    kWin_Layered = 9,
    kWin_ToolPopup = 10,
    kWin_TopmostTool = 11,
    kWin_Child = 13,
    kWin_PlainPopup = 14,
};

struct WindowParameters
{
    int32_t kind = kWin_Document;
    // WindowFeature bits.
    uint32_t features = kWin_NoFeatures;
    CWindowPlacement placement = {};
    CObjID id = {};
    // Opens together with its parent.
    bool autoOpen = false;
};

// A top-level window: the root of its views, and an executable. Started it opens, stopped it closes; a dialog
// runs its own loop in between (`execute`). It may be opened again.
//
// Panes that hold windows of the system, mnemonics or push buttons are made while the window is open
// (`createContents`), for `open` and `close` empty the lists that they are in.
class CWindow : public CContext, public CExecutable, public CLink<CWindow>
{
public:
    // The supervisor is the executable that the window belongs to; null is allowed.
    CWindow(CExecutable* supervisor, const WindowParameters& parameters);
    CWindow(CExecutable* supervisor, const CBuildContext& context);
    CWindow(CExecutable* supervisor, int32_t kind, const CBuildContext& context);
    ~CWindow() override;
    void dispose() override;

    // Windows of the system and those of the framework (window_handles.cpp). Null or false when it is none.
    static CWindow* fromHandle(HWND handle);
    static bool isFrameworkWindow(HWND handle) { return fromHandle(handle); }
    // Also the window that a control is in.
    static CWindow* findWindowOfHandle(HWND handle);
    static CWindow* findAtScreenPoint(CDoublePoint point);
    // The same, but a popup leaves its user to the window that it was opened from.
    static CWindow* findWindowOfUser(HWND handle);
    static void updateAllWindows();
    // When a popup or a palette is active, the nearest owner that is neither takes over.
    static void activateNextWindow();
    // One that keeps the user from that window, because it belongs to it or to what belongs to it.
    static CWindow* findDialogOver(HWND owner);
    // The code by which windows of the framework are recognised: see CProcess::getWindowKindTag.
    enum class TagKind : int32_t { Window, SystemPane, Control, Popup, ComboBox };
    static uint32_t handleKindTag(TagKind kind);

    HWND getHandle() const override { return m_handle; }
    HDC getDeviceContext() const override { return m_imageContext ? m_imageContext : m_deviceContext; }
    HWND getOwnerHandle() const { return m_parentHandle; }
    CWindow* getOwnerWindow() const { return findWindowOfHandle(m_parentHandle); }
    int32_t getKind() const { return m_kind; }
    uint32_t getFeatures() const { return m_features; }
    void setFeatures(uint32_t features);
    double getUIScale() const;

    // Opening and closing (window.cpp).
    virtual void open();
    virtual void close();
    // Closes it for good.
    void closeWindow();
    bool isOpen() const { return m_handle; }
    // Closing takes all panes out of the window. These are its own all the same: they go with it, or when it
    // gets others.
    void ownPanes(std::vector<AliveGuard<CPane>> panes);
    // Panes that belong to the window, made when it opens.
    virtual void createContents() { }
    virtual void destroyContents() { }
    // Shows the window, brings it to the front and gives it the keyboard.
    virtual void selectWindow();
    void bringToFront();
    // Brings the window to the front, and leaves the keyboard where it is.
    void showAbove();
    CStr getTitle() const;
    // Of an open window.
    void setTitle(const CStr& title);
    void setBigIcon(HICON icon);
    void setSmallIcon(HICON icon);
    // Not the window's own; it may go at any time.
    void setMenuBar(WindowMenu* menu);
    void removeMenuBar();
    void updateMenuBar(bool onlyKeyItems, bool skip);
    void drawMenuBar();
    bool isPopup() const { return hasFlag(kPopup); }
    bool isModal() const { return hasFlag(kModal); }
    void setModal(bool isModal) { keepFlag(kModal | kDisablesOwner, isModal); }
    bool isFloating() const { return hasFlag(kFloating); }
    // Only until the user comes back from another application.
    bool isHiddenWithApp() const { return hasFlag(kHiddenWithApp); }
    // Palettes and the like: they do not look active when the user works in them.
    bool hasFloatingStyle() const { return hasFlag(kFloating | kTopmostTool | kMDIFrame); }
    bool acceptsFocus() const { return !hasFlag(kPopup | kFloating | kTopmostTool | kMDIFrame); }
    // The whole window is put together in an image before it is shown.
    bool isDrawBuffered() const { return hasFlag(kDrawBuffered); }
    void setDrawBuffered(bool isOn);
    bool acceptsDroppedFiles() const { return hasFlag(kDropFiles); }
    void acceptDroppedFiles(bool accepts);
    // The system's look has changed; windows that are shown again show it.
    static void refreshAfterThemeChange();
    // While a tracker follows the mouse, the messages of a pen do not come by themselves.
    static void dispatchPenMessages();
    // Fills the window from a description of a layout, and starts it.
    void buildFromText(const char* text);
    void buildFromString(const CStr& text);
    void buildFromResourceId(uint16_t id);
    void buildFromResourceName(const CStr& name);

    // Place and size (window_geometry.cpp), on the screen, or for an MDI document in the window that it is
    // in. The inner frame is that of the content, the outer one that of the whole window.
    CPoint getScreenOrigin() const;
    CRect getInnerFrame() const;
    CRect getOuterFrame() const;
    // Always on the screen.
    CRect getWindowRect() const;
    CPoint getInnerSize() const;
    CPoint getOuterSize() const;
    // Outer frame minus inner frame, edge by edge.
    CRect getFrameInsets();
    virtual CPoint getMaximumInnerSize() const { return getMaximumSize(); }
    virtual CRect getScreenMargins() const { return { 2, 2, 2, 2 }; }
    CRect getWorkArea() const;
    CRect getMonitorWorkArea(int32_t monitor) const;
    void setInnerFrame(const CRect& frame);
    void setOuterFrame(const CRect& frame);
    void setInnerSize(int32_t width, int32_t height);
    void growInnerSize(int32_t dw, int32_t dh);
    void growInnerFrame(const CRect& delta);
    void moveInnerTo(CPoint point);
    void moveOuterTo(CPoint point);
    void moveBy(CPoint delta);
    enum class CenterOn : int32_t { Screen = 1, Owner = 2 };
    void center(CenterOn place);
    void placeProportionally(double fx, double fy);
    enum class Resize : bool { No, Yes };
    void fitOnScreen(Resize resize);
    void limitSize();
    // Where the window goes when it is maximised by the framework. True when it is there.
    bool getZoomFrame(CRect& frame) const;
    const CWindowPlacement& getPlacement() const { return m_placement; }
    void setPlacement(const CWindowPlacement& placement) { m_placement = placement; }
    void applyPlacement();
    void savePlacement();
    CRect placementToInnerFrame();
    // The views follow the size that the window has.
    void syncContentSize();
    void maximize();
    void minimize();
    void restore();
    void enterFullScreen(bool isPopup);
    void exitFullScreen();
    void toggleFullScreen(bool isPopup);
    bool isFullScreen() const { return hasFlag(kFullScreen); }
    // While the user moves or sizes the window it tells its supervisor with value messages.
    bool isSizing() const { return hasFlag(kSizing); }
    bool isMoving() const { return hasFlag(kMoving); }
    void setSizing(bool isSizing);
    void setMoving(bool isMoving);
    // Whether it is the user who does so, and not a script.
    bool isInSizeMoveLoop() const { return hasFlag(kInSizeMoveLoop); }

    // What fingers do over the window.
    virtual void onMagnify(const CMagnifyGesture& gesture) { }
    virtual void onRotate(const CRotateGesture& gesture) { }
    virtual void onSwipe(const CSwipeGesture& gesture) { }

    // Messages of the system (window_messages.cpp).
    virtual LRESULT dispatch(UINT message, WPARAM wParam, LPARAM lParam);
    virtual LRESULT defaultProc(const CNativeMessage& message);

    // The keyboard (window_keyboard.cpp). Keys come from the window or from a native control in it; true when
    // the key was handled.
    enum class KeySource : bool { Window, Control };
    bool dispatchKeyMessage(const CNativeMessage& message, KeySource source);
    static void resetKeyRepeat();
    // For controls that keep keys for themselves, which show all of them here first: true for what is left of
    // a Return that has pressed a button, and is to be ignored.
    static bool isLeftOfReturn(const CNativeMessage& record);
    // For those who close something at a Return: what is left of it is not for what comes to the front then.
    static void spendReturn();
    // Enter, Escape, shortcuts, mnemonics and the close keys are for the window that has the keyboard, unless
    // a handler in it still works.
    bool takesAnswers() const;
    virtual bool isBusy() const { return false; }
    // Whether it is the one that shows how far a handler is.
    virtual bool showsProgress() const { return false; }
    virtual bool answerKey(const CKeyboardMessage& message);
    // While one of the user's presses or keys is being handled in the window.
    Hear whenToHear(const MSG& input);
    bool handleMnemonic(const CKeyboardMessage& message);
    // In the palettes of the window, or in all.
    bool findFloaterForMnemonic(const CKeyboardMessage& message);
    static bool findAnyFloaterForMnemonic(const CKeyboardMessage& message);
    // Whether mnemonics are underlined and the focus can be seen.
    bool areAcceleratorsShown() const;
    void showAccelerators(bool areShown);
    bool areFocusRectsShown() const;
    void showFocusRects(bool areShown);

    // Panes that the window knows; they add and remove themselves.
    void addMnemonicPane(CPane* pane);
    void removeMnemonicPane(CPane* pane);
    void addNativePane(CPane* pane);
    void removeNativePane(CPane* pane);
    void addButtonPane(WindowButton* button);
    void removeButtonPane(WindowButton* button);
    // It leaves the window.
    void forgetPane(const CPane& pane);

    // Enter presses the button that has the keyboard or else the default one, Escape the cancel button.
    WindowButton* getDefaultButton() const;
    WindowButton* getCancelButton() const;
    WindowButton* getEnterButton() const;
    void setDefaultButton(WindowButton* button);
    void setCancelButton(WindowButton* button);
    void highlightDefault(WindowButton* button);
    void updateDefaultHighlight() { highlightDefault(nullptr); }
    void swapDefaultAndCancel();

    // Activation (window_activation.cpp).
    void setFrameActive(bool isActive);
    // Something in the window gets the keyboard, too.
    void activateAndFocus();
    // The keyboard goes to where the user was, or is going.
    void takeTargetBack();
    void disableOwner();
    void enableOwner();
    void enableFloaters(bool areEnabled);
    // This window has become active, or is no longer; so have those that belong together with it.
    void propagateActivation(UINT state, HWND other);

    // As a view.
    void show() override;
    void hide() override;
    void enable() override;
    void disable() override;
    void activate() override;
    void deactivate() override;
    CPoint getMinimumSize() const override { return { 16, 16 }; }
    Background getBackgroundBrush() const override;
    void drawTreeDirect(const CPaintRecord& record) override;
    CView* getChosenTarget() const override { return m_chosenTarget.get(); }
    void chooseTarget(CView* view) override;
    void returnTargetIn(const CView& around) override;
    CRegion getUpdateRegion() const override;
    void addToUpdateRegion(const CRegion& region) override;
    void removeFromUpdateRegion(const CRegion& region) override;
    void onShow() override;
    void onEnable() override;
    void onDisable() override;
    void onActivate() override;
    void onDeactivate() override;

    // As a messenger: the views first, then the executables.
    CMessenger* findChildByID(CObjID id) override;
    CExecutable* getExecutable() override { return this; }
    HWND getFocusWindowHandle() override;
    HWND getWindowHandle() override;
    CMessenger* findDeepestActiveTarget() override;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;
    void onLeaveTargetChain() override;
    void onNotifyHook1() override;

    // As an executable.
    bool canQuit() override;
    void onStartHook() override;
    void onStopHook() override;
    void onChildrenNotifiedHook() override;
    void onBroadcastHook(bool flag) override;

protected:
    enum Flag : uint32_t {
        kPopup = 0x1,
        kModal = 0x2,
        // Hidden while the application is in the background.
        kFloating = 0x4,
        kTopmostTool = 0x8,
        kLayered = 0x10,
        kClosable = 0x20,
        kMovable = 0x40,
        kSizable = 0x80,
        kHasSizeBox = 0x100,
        kLiveResize = 0x200,
        kHasMaximizeBox = 0x400,
        kHasMinimizeBox = 0x800,
        kMDIFrame = 0x1000,
        kMDIDocument = 0x2000,
        kDisablesOwner = 0x4000,
        kCountedAsModal = 0x8000,
        kOwnerDisablingApplied = 0x10000,
        kSizing = 0x20000,
        kMoving = 0x40000,
        // Inside the system's own loop.
        kInSizeMoveLoop = 0x80000,
        kHiddenWithApp = 0x100000,
        // The next "hide" is for that.
        kHidingWithApp = 0x400000,
        // Until it is opened again: a view that becomes active meanwhile cannot show it any more.
        kClosing = 0x200000,
        kDrawBuffered = 0x2000000,
        kDropFiles = 0x4000000,
        kFullScreen = 0x8000000,
        kFullScreenCounted = 0x10000000,
        kChild = 0x20000000,
        // A document in the place for documents of a frame, which need not have one.
        kInMDIClient = 0x40000000,
    };
    bool hasFlag(uint32_t flags) const { return m_flags & flags; }
    void setFlag(uint32_t flags, bool isOn) { m_flags = isOn ? m_flags | flags : m_flags & ~flags; }

private:
    // Each in the file of its subject, with whatever it needs.
    class Messages;
    struct Kinds;
    class Pen;
    Pen& pen();
    static void noteThemeChange();

    void deleteOwnPanes();
    // Also each time that the window opens again.
    void keepFlag(uint32_t flags, bool isOn);
    void realize();
    void trimSystemMenu(DWORD style);
    struct ActivationChange;
    void updateActivation(const ActivationChange& change);
    void createHandle(DWORD style, DWORD extendedStyle);
    void destroyHandle();
    void passOwnedWindowsOn();
    // All that becomes invalid during the change reaches the windows of the system in this one together: for
    // each region they all have to be asked.
    void invalidateTogether(const std::function<void()>& change);
    void updateFrameInsets();
    CPoint getPlacementOrigin() const;
    void makeSizeBox();
    void forEachFloater(const std::function<void(CWindow& floater)>& visit);
    void setOrder(HWND order);
    // The view that has the keyboard, if it is in this window or in a popup of it.
    CView* getOwnTarget() const;
    CMessenger* findKeyTarget();
    void updateReach();
    void showInactive();
    void sendPlacementMessage(CObjID id, uint32_t value);
    void announce(CObjID id, bool begins);
    void announceStep(CObjID id);
    bool pressButtonFor(const CKeyboardMessage& message);
    WindowButton* findButton(bool (WindowButton::*is)() const) const;
    enum class Candidates : bool { All, Usable };
    WindowButton* findDefaultCandidate(Candidates candidates) const;

    HWND m_handle = nullptr;
    HWND m_parentHandle = nullptr;
    HDC m_deviceContext = nullptr;
    // In place of the window's own while it is put together in an image.
    HDC m_imageContext = nullptr;
    // What is dragged over the open window goes there.
    ComPointer<CWinDragTarget> m_dropTarget;
    int32_t m_kind;
    uint32_t m_features = 0;
    uint32_t m_flags = 0;
    // Whatever the kind and the features say.
    uint32_t m_keptOn = 0;
    uint32_t m_keptOff = 0;
    CWindowPlacement m_placement;
    CRect m_savedFrame;
    CRect m_frameInsets;
    // The windows that a dialog keeps the user from.
    std::vector<HWND> m_disabledOwners;
    std::vector<AliveGuard<CPane>> m_ownPanes;
    // In the order in which they came.
    std::vector<CPane*> m_mnemonicPanes;
    std::vector<CPane*> m_nativePanes;
    std::vector<WindowButton*> m_buttonPanes;
    AliveGuard<WindowMenu> m_menuBar;
    AliveGuard<CView> m_chosenTarget;
    // Or the user is still on the way there.
    bool m_hasReachedTarget = false;
    std::optional<int32_t> m_pendingShowCommand;
    bool m_isInvalidatingTogether = false;
    CRegion m_invalidTogether;
    std::unique_ptr<Pen> m_pen;
};

}
