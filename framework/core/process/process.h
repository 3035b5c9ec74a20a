#pragma once

#include "framework/core/critical_section.h"
#include "framework/core/process/executable.h"
#include "framework/core/process/key_modifiers.h"
#include "framework/core/process/timer.h"
#include "framework/core/text/string.h"
#include "standins/windows/messages.h"
#include <memory>
#include <optional>

namespace Zalmo {

class CContainer;
class CFont;
class CGesture;
class CKeyHandler;
class CPointerEvent;
class CProcessEvent;
class CUndoHandler;
class PointerFollower;
class WindowMenu;

enum class PreferenceStore : uint8_t { Registry, File };

// The one process object: the root of the executables and the top of every chain of messengers. It takes the
// system's messages one at a time, so that any loop can drive it, and runs what was posted, timers and idle
// work between them.
class CProcess : public CExecutableMessenger
{
public:
    enum PumpFlag : uint32_t {
        kNeverWait = 1,
        kNoIdlers = 2,
        kNoPointer = 4,
        // What the user does where a press or a key of his is being handled waits for its end.
        kLook = 8,
    };

    CProcess();
    ~CProcess() override;

    // Null before the first call of the host and after its last.
    static CProcess* getCurrent();

    virtual bool isAppActive() const { return m_isAppActive; }
    virtual void bringToFront();

    virtual bool hasPendingWork();
    // Handles one event or message, or does a piece of idle work, and answers false after the latter. What is
    // thrown is reported.
    virtual bool processOneEvent(uint32_t pumpFlags = 0);
    // For code that looks in between at what the user has done: handles all that does not wait for its end.
    void processWaiting();
    // The same as one event while a mouse button is held and followed.
    virtual bool trackerStep(PointerFollower& follower);
    // The only operation for other threads.
    virtual void postEvent(std::unique_ptr<CProcessEvent> event);
    // The event that runs next, or null.
    virtual CProcessEvent* peekEvent();
    virtual void runOneEvent();
    // For a messenger that is about to go.
    virtual void forgetMessenger(const CMessenger& messenger);

    virtual CStr getProcessName() { return {}; }
    // By the kind of window, the names under which windows are registered and the codes that mark them.
    virtual const char* getWindowClassName(int32_t kind) const;
    virtual uint32_t getWindowKindTag(int32_t kind) const;

    virtual bool skipsHostLocalization();
    // Replaces a "$$$/" text by the host's translation, if it has one.
    virtual bool localizeThroughHost(CStr& text) { return false; }
    virtual double getScale() { return 1; }
    // The view's window shows a text about the view.
    virtual void forwardToWindow(const CStr& helpText, CView* view);

    virtual CStr getPreferencesFolder();
    // Preferences as bytes: a value of a key of the registry, or a file of the preferences folder. A failure
    // answers false and empties what was to be read.
    virtual bool readPreferenceBlob(const CStr& key, const CStr& valueName, const CStr& fileName,
        CContainer& container, PreferenceStore store);
    virtual bool writePreferenceBlob(const CStr& key, const CStr& valueName, const CStr& fileName,
        CContainer& container, PreferenceStore store);

    virtual CKeyHandler* getKeyHandler();
    virtual void notifyKeyHandler(bool isKey, bool isStateChange);
    virtual CStr getUILanguage();
    // Whether the interface's fonts start from the framework's face for dialogs, not from the system's fonts.
    virtual bool processFlag() { return false; }
    // The theme, from 0 (the lightest) to 3.
    virtual int32_t getUIBrightness() { return 2; }
    // From 0 to 1: whether pictures for dark interfaces are shown.
    virtual float getInterfaceBrightness() const { return 1; }
    virtual int32_t getHighContrast() { return 0; }
    virtual bool getLargeTabs() { return false; }
    // May change a fresh font of the interface.
    virtual void onProcessHook(uint32_t kind, CFont& font) { }
    virtual CUndoHandler* getUndoHandler();

    // The path of the library and that of its folder.
    virtual CStr getModuleFile();
    virtual CStr getModuleFolder();
    virtual CProcess* getSelf() { return this; }

    // Gives the keyboard back to the current target.
    virtual void refocusTarget();
    virtual void routeGestureA(const CGesture& magnification);
    virtual void routeGestureB(const CGesture& rotation);
    virtual void routeGestureC(const CGesture& swipe);
    // The message that the pump looked at last.
    virtual MSG getLastMessage() const { return m_lastMessage; }
    virtual CTime getLastMessageTime() const;
    virtual CKeyModifiers getCurrentModifiers() const;
    virtual bool getStartupShowCommand(int32_t& command) { return false; }
    virtual void onPointerDown(uint32_t pointer, float x, float y) { }
    virtual void onPointerUp(uint32_t pointer) { }
    virtual void handlePointerEvent(const CPointerEvent& event);
    // Seconds between two rounds of work that can wait, longer in the background.
    virtual double getIntervalByActivity(bool isShort) const;

    virtual std::unique_ptr<CKeyHandler> makeKeyHandler();
    virtual std::unique_ptr<CUndoHandler> makeUndoHandler();
    virtual bool shouldSkipHostLocalization() { return false; }
    // False keeps the message from its window.
    virtual bool filterMessage(const MSG& message);
    virtual bool translateKey(const MSG& message);
    virtual HWND getMDIClientWindow() { return nullptr; }
    // For frames with documents inside.
    virtual WindowMenu* getSharedMenuBar() { return nullptr; }
    // May give a table of accelerators, and another window for their commands.
    virtual void getAcceleratorTable(HACCEL& table, HWND& window) { }

    void deactivateTree() override;
    void activateTree(bool flag) override;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;
    bool handleMenu(const CMenuMessage& message) override;

private:
    bool pump(uint32_t flags);
    bool isEventNext(uint32_t flags);
    bool takeMessage(MSG& message, uint32_t flags);
    bool deliverMessage(MSG& message);
    std::unique_ptr<CProcessEvent> takeEvent();
    CStr preferenceFile(const CStr& fileName);

    bool m_isAppActive = true;
    // The event that runs next is the last one.
    std::vector<std::unique_ptr<CProcessEvent>> m_events;
    CCriticalSection m_eventLock;
    std::unique_ptr<CKeyHandler> m_keyHandler;
    std::unique_ptr<CUndoHandler> m_undoHandler;
    MSG m_lastMessage {};
    // When the last look at what waits was over.
    CTime m_lastLook;
    std::optional<bool> m_skipsHostLocalization;
    // Wakes a waiting pump, for timers without a window and for events that were posted meanwhile.
    CTimer m_timer { 0.1 };
};

}
