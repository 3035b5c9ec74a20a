#pragma once

#include "standins/export.h"
#include "standins/windows/messages.h"
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The other side of the window system, for the editor and for tests: who sits at the screen, what is on it,
// and what time it is. Nothing of this is known to the programs that run on the system.
namespace WindowsDriver {

// Message boxes and beeps. Answers are used in the order in which they were prepared; without one the box
// answers with its default button.
struct ShownMessageBox
{
    std::u16string text;
    std::u16string caption;
    UINT style;
    HWND owner;
    INT answer;
};

STANDIN_API void answerNextMessageBox(INT button);
STANDIN_API std::vector<ShownMessageBox> takeShownMessageBoxes();
STANDIN_API std::vector<UINT> takeBeeps();

// Called for each message box that has no prepared answer; 0 leaves it to the default button.
STANDIN_API void setMessageBoxHandler(std::function<INT(const ShownMessageBox&)> handler);

// Handlers for a screen with a user: the box is a window, and its user presses a button. A prompt has a field
// too; it gives nothing when it is cancelled.
STANDIN_API INT showMessageBox(const ShownMessageBox& box);
// What it answers for a user who has left: Cancel, or else No.
STANDIN_API INT declineMessageBox(const ShownMessageBox& box);
STANDIN_API std::optional<std::u16string> showPrompt(
    const std::u16string& text, const std::u16string& caption, const std::u16string& answer);

// Opens files for ShellExecuteA and ShellExecuteW, which fail without a handler or when the handler says no.
STANDIN_API void setShellHandler(
    std::function<bool(const std::string& verb, const std::string& file)> handler);

// The screen: one monitor of 1920 x 1080 until others are set; the first one is the primary one. The
// interface scale is the resolution divided by 96.
struct Monitor
{
    RECT area = { 0, 0, 1920, 1080 };
    RECT workArea = { 0, 0, 1920, 1040 };
    SIZE dotsPerInch = { 96, 96 };
    INT bitsPerPixel = 32;
    std::u16string deviceName = u"\\\\.\\DISPLAY1";
};

// Open windows that no longer lie on a monitor as a whole come back as far as they fit.
STANDIN_API void setMonitors(std::vector<Monitor> monitors);

struct MouseSettings
{
    bool areButtonsSwapped = false;
    // For one notch of the wheel; WHEEL_PAGESCROLL (monitor.h) for a page.
    UINT wheelLines = 3;
};

STANDIN_API void setMouseSettings(const MouseSettings& settings);

// What the system's own controls cut, copy and paste.
STANDIN_API const std::u16string& textOfClipboard();
STANDIN_API void setTextOfClipboard(std::u16string text);
// How often they have copied something, be it the same text again.
STANDIN_API uint32_t countCopies();
// Called before a control looks at what there is to paste: other programs copy too. An empty function takes
// it away.
STANDIN_API void setClipboardHandler(std::function<void()> handler);

// What there is at this moment, so that a test can see what was left behind. The system's own objects do not
// count.
struct LiveObjects
{
    std::size_t windows;
    std::size_t menus;
    std::size_t icons;
    std::size_t drawingObjects;

    friend bool operator==(const LiveObjects&, const LiveObjects&) = default;
};

STANDIN_API LiveObjects liveObjects();

// Windows without a life of their own: enough for a main window and for the palettes of an editor. A new
// window is the front one. The procedure is asked from the moment when the window stands.
struct WindowDescription
{
    std::u16string className;
    HWND parent = nullptr;
    bool visible = true;
    bool enabled = true;
    WNDPROC procedure = nullptr;
    std::u16string title;
    RECT place = { 0, 0, 400, 300 };
};

STANDIN_API HWND openWindow(const WindowDescription& description);
STANDIN_API void closeWindow(HWND window);

// Everything there is to know about a window.
struct WindowState
{
    std::u16string className;
    std::u16string title;
    HWND parent;
    HWND owner;
    DWORD style;
    DWORD extendedStyle;
    // The whole window and its client area, on the screen.
    RECT place;
    RECT clientArea;
    bool isVisible;
    bool isEnabled;
    bool isActive;
    bool hasFocus;
    // 255 is opaque.
    BYTE opacity;
    // What of the client area has to be drawn again.
    std::vector<RECT> update;
};

STANDIN_API WindowState stateOf(HWND window);
// Top-level windows from the front to the back, hidden ones too.
STANDIN_API std::vector<HWND> topLevelWindows();
// The front visible window with the title; null when there is none.
STANDIN_API HWND findWindow(std::u16string_view title);

// What can be read and clicked: the items of open menus, the controls of the window that have a text, and the
// texts that were drawn. An "&" before a letter is not part of a label.
struct Label
{
    std::u16string text;
    POINT place;
};

STANDIN_API std::vector<Label> labelsOf(HWND window);
// Where to click to hit what is labelled so: the first of these.
STANDIN_API std::optional<POINT> findText(HWND window, std::u16string_view text);
STANDIN_API std::optional<POINT> findCloseBox(HWND window);
// The title and the labels, each once and in the order in which one reads them. A text with several lines is
// left out.
STANDIN_API std::u16string describeWindow(HWND window);

// Where the next letter of the field that has the focus appears, on the screen; empty without such a field.
STANDIN_API RECT placeOfCaret();

// Input that happens at this moment. Keys go to the window that has the focus when they are taken, a mouse
// message to the window given; the position is on the screen.
STANDIN_API void pressKey(INT key);
STANDIN_API void releaseKey(INT key);
STANDIN_API void moveCursor(POINT position);
// What a mouse reports; the system finds the window that it is for.
STANDIN_API void moveMouse(POINT position);
STANDIN_API void pressButton(INT button);
STANDIN_API void releaseButton(INT button);
STANDIN_API void putMouseMessage(HWND window, UINT message, WPARAM wParam, POINT position);
// Another program comes to the front, or leaves it to this one again.
STANDIN_API void switchApplication(bool toThisOne);

// A WM_POINTER message about a pen, and where it was since the one before, in the order of time. The mouse
// messages that follow a pen are up to the caller.
struct PenSample
{
    POINT place;
    DWORD time = 0;
    // Up to 1024.
    UINT pressure = 512;
    bool isEraser = false;
};
STANDIN_API void putPenMessage(HWND window, UINT message, const std::vector<PenSample>& samples);

// A user at the screen, who does one thing after the other: the next key or button is pressed when the
// program has taken the messages of the one before and asks for more. So a whole drag, or all that it takes
// to fill in a dialog, can be given before the program begins to listen. Places are on the screen; two calls
// of `click` are never a double click.
STANDIN_API void click(POINT place, INT button = VK_LBUTTON, INT times = 1);
STANDIN_API void drag(const std::vector<POINT>& way, INT button = VK_LBUTTON);
STANDIN_API void turnWheel(POINT place, INT delta);
// Any text; what no key gives arrives as a character alone.
STANDIN_API void type(std::u16string_view text);
// Held down one after the other, then released: { VK_SHIFT, VK_TAB }.
STANDIN_API void pressKeys(const std::vector<INT>& keys);
// These wait for what they need: that a window with the title is active, that the active window shows the
// text (see `findText`) or has a close box. When it does not come within the user's patience, the process
// ends and says what is missing, since a program that waits for its user cannot be told that he has left.
STANDIN_API void waitForWindow(std::u16string title);
STANDIN_API void clickText(std::u16string text, INT button = VK_LBUTTON, INT times = 1);
STANDIN_API void clickCloseBox();
// Anything else, in its turn. What is asked of the user meanwhile comes next.
STANDIN_API void afterThat(std::function<void()> action);
// Whether there is something left to do.
STANDIN_API bool isUserBusy();
// Whether the program has yet to take some of what the user has done.
STANDIN_API bool hasUserInput();
constexpr DWORD kPatienceOfUser = 10000;
// How long he has waited since he asked last, which is now. What a program computes between two questions is
// no waiting, however long it takes.
STANDIN_API DWORD countWaiting(DWORD& lastAsked);
// Where the user's next input comes from, such as a real screen: asked each time a program looks for input
// and finds none, and again and again while it waits. Answers whether there was something. An empty function
// takes it away.
STANDIN_API void setUserGuide(std::function<bool()> guide);
// For the guide: whether the program that asks for input goes on to wait for it, or only looks.
STANDIN_API bool isWaitingForUser();

// Popup menus. A prepared answer is the label of an item, without "&", or an empty text for nothing; without
// one the user clicks in the menu, and it closes when the user has nothing more to do.
struct ShownMenu
{
    struct Item
    {
        UINT id;
        // With the shortcut behind a TAB, if it has one.
        std::u16string text;
        bool isEnabled;
        bool isChecked;
        bool isSeparator;
    };

    std::vector<Item> items;
    POINT place;
    HWND owner;
    UINT chosen;
};

STANDIN_API void chooseFromNextMenu(std::u16string text);
STANDIN_API std::vector<ShownMenu> takeShownMenus();
// The items of any menu, those of submenus after the item that opens them.
STANDIN_API std::vector<ShownMenu::Item> itemsOf(HMENU menu);

// What can be seen of a window, covered or not, or of the whole screen for no window, or of a part of it:
// 0xAARRGGBB from the top.
struct Picture
{
    INT width;
    INT height;
    std::vector<uint32_t> pixels;
};

STANDIN_API Picture pictureOf(HWND window, const std::optional<RECT>& part = {});
// The part of the screen, from its corner, that has another picture than at the last call.
STANDIN_API RECT takeScreenChanges();
// Called when a program wants what it has drawn to be seen at once: it may not look for input for a long
// time. An empty function takes it away.
STANDIN_API void setScreenHandler(std::function<void()> handler);

// Called on the waiting thread each time GetMessageW has nothing to answer and is about to wait, so that a
// test can press the next key of a dialog. An empty function takes it away.
STANDIN_API void setWaitHandler(std::function<void()> handler);

// What the user has chosen for language and numbers; US English until then.
struct UserLocale
{
    LANGID language = 0x0409;
    std::u16string decimalSeparator = u".";
    std::u16string thousandsSeparator = u",";
    std::u16string positiveSign;
    std::u16string negativeSign = u"-";
    // By the standards' codes.
    std::u16string languageCode = u"en";
    std::u16string countryCode = u"US";
};

STANDIN_API void setUserLocale(const UserLocale& locale);

// While one lives, the system's clock stands still. It moves by `advance`, by the time that the user takes
// between two clicks, and when GetMessageW waits for a timer or for the user's guide: then at once to the
// moment when that is due.
class STANDIN_API FrozenClock
{
public:
    FrozenClock();
    explicit FrozenClock(DWORD now);
    ~FrozenClock();
    FrozenClock(const FrozenClock&) = delete;
    FrozenClock& operator=(const FrozenClock&) = delete;

    void advance(DWORD milliseconds);
};

// Forgets what a test has left behind: messages, timers, windows, keys, prepared answers and records.
STANDIN_API void reset();

}
