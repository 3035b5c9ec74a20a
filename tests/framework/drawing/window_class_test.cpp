/*
 * Tests how window classes are registered, shared and given up, and where the messages of their
 * windows go. Each class is a service that is created by get(true). The fixture installs itself as
 * ViewHooks, and a message for frameworkWindow goes through handleWindowMessage to the handler
 * that the test has set; for other windows an empty answer leaves the message to the default.
 */
#include "framework/drawing/window_class.h"

#include "../core/process_fixture.h"
#include "framework/core/errors/exception.h"
#include "framework/core/process/service.h"
#include "framework/core/process/view_hooks.h"
#include "standins/windows/device_context.h"
#include "standins/windows/errors.h"
#include "standins/windows/mdi.h"
#include "standins/windows/modules.h"
#include "standins/windows/window.h"
#include <stdexcept>

using testing::IsEmpty;
using testing::SizeIs;

namespace Zalmo {
namespace {

using TopLevel = CServiceT<CWindowClass>;
using Child = CServiceT<CChildWindowClass>;
using Layered = CServiceT<CLayeredWindowClass>;
using MDIDocument = CServiceT<CMDIDocClass>;

// One window of the framework, which does what the test says with its messages.
class WindowClasses : public ProcessFixture, protected ViewHooks
{
protected:
    WindowClasses() { install(this); }
    ~WindowClasses() override
    {
        // The hooks go first, so that messages sent while the services are destroyed no longer
        // reach this object.
        install(nullptr);
        CService::destroyAll();
    }

    static HWND open(const char16_t* className, HWND parent = nullptr)
    {
        return CreateWindowExW(0, className, u"", parent ? WS_CHILD : WS_POPUP, 0, 0, 9, 9, parent, nullptr,
            GetModuleHandleW(nullptr), nullptr);
    }

    std::optional<LRESULT> handleWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM) override
    {
        // Messages sent during creation also end here, because frameworkWindow is set after open
        // has returned. The handler has to be set before the next message, since calling an empty
        // function throws.
        if (window != frameworkWindow)
            return {};
        return handler(message, wParam);
    }

    HWND frameworkWindow = nullptr;
    std::function<LRESULT(UINT, WPARAM)> handler;
};

TEST(WindowClassNames, AreTheFrameworksWithoutAProcess)
{
    EXPECT_STREQ(windowClassName(1), "Zalmo_WindowClass");
    EXPECT_STREQ(windowClassName(8), "Zalmo_ChildClass");
    EXPECT_STREQ(windowClassName(9), "Zalmo_WindowClass");
}

TEST_F(WindowClasses, FitTheirWindows)
{
    const struct
    {
        const CWinClass& windowClass;
        std::u16string name;
        bool keepsContext;
    } cases[] = {
        { *TopLevel::get(true), u"Zalmo_WindowClass", true },
        { *Child::get(true), u"Zalmo_WindowClass", true },
        { *Layered::get(true), u"Zalmo_LayeredClass", false },
        { *MDIDocument::get(true), u"Zalmo_MDIChildClass", true },
    };
    for (const auto& [windowClass, name, keepsContext] : cases) {
        EXPECT_EQ(windowClass.getName(), name);
        const HWND window = open(windowClass.getName());
        ASSERT_TRUE(window);
        // This needs room for a pointer in the window's extra bytes; without it the value would
        // not be kept.
        SetWindowLongPtrW(window, 0, INTPTR_MAX);
        EXPECT_EQ(GetWindowLongPtrW(window, 0), INTPTR_MAX);

        const HDC context = GetDC(window);
        // A context that belongs to the window keeps its colour after release, while a shared one
        // comes back with the defaults.
        SetTextColor(context, 0x123456);
        ReleaseDC(window, context);
        const HDC next = GetDC(window);
        EXPECT_EQ(GetTextColor(next) == 0x123456, keepsContext);
        ReleaseDC(window, next);
        DestroyWindow(window);
    }
}

TEST_F(WindowClasses, OfOneNameAreRegisteredUntilTheLastIsGone)
{
    const std::u16string name = TopLevel::get(true)->getName();
    EXPECT_EQ(Child::get(true)->getAtom(), TopLevel::get(true)->getAtom());

    TopLevel::holder().destroy();
    // Child still holds the name, so windows can be opened. The second one stays open, and a class
    // that has a window cannot be unregistered.
    DestroyWindow(open(name.c_str()));
    EXPECT_TRUE(open(name.c_str()));
    // The system keeps the class for that window, so the next user finds it again.
    Child::holder().destroy();
    EXPECT_TRUE(TopLevel::get(true)->getAtom());

    WindowsDriver::reset();
    TopLevel::holder().destroy();
    EXPECT_FALSE(open(name.c_str()));
}

TEST_F(WindowClasses, AreTriedAgainAfterAFailure)
{
    const WNDCLASSW foreign { .lpfnWndProc = &DefWindowProcW, .lpszClassName = u"Zalmo_LayeredClass" };
    ASSERT_TRUE(RegisterClassW(&foreign));
    try {
        Layered::get(true);
        ADD_FAILURE() << "registered twice";
    } catch (const CSystemError& error) {
        EXPECT_EQ(error.code(), ERROR_CLASS_ALREADY_EXISTS);
    }
    // get(false) creates nothing, so null shows that the failed attempt left no service behind.
    EXPECT_FALSE(Layered::get(false));

    UnregisterClassW(foreign.lpszClassName, nullptr);
    EXPECT_TRUE(Layered::get(true));
}

TEST_F(WindowClasses, PassMessagesToTheFrameworksWindow)
{
    frameworkWindow = open(TopLevel::get(true)->getName());
    handler = [](UINT message, WPARAM wParam) { return message + static_cast<LRESULT>(wParam); };
    EXPECT_EQ(SendMessageW(frameworkWindow, WM_USER, 5, 0), WM_USER + 5);

    handler = [](UINT, WPARAM) -> LRESULT { throw std::runtime_error("in a handler"); };
    // An exception must not pass through the system's frames: the sender gets 0 and the user one
    // message box.
    EXPECT_EQ(SendMessageW(frameworkWindow, WM_USER, 5, 0), 0);
    EXPECT_THAT(WindowsDriver::takeShownMessageBoxes(), SizeIs(1));
    // Later messages, such as those on destruction, must not reach the handler that throws.
    frameworkWindow = nullptr;
}

TEST_F(WindowClasses, LeaveOtherMessagesToTheSystem)
{
    // Static because the lambda captures nothing, and cleared because it outlives a repeated run.
    static std::vector<HWND> closedDocuments;
    closedDocuments.clear();
    const HWND parent = openTestWindow([](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
        if (message == WM_MDIDESTROY)
            closedDocuments.push_back(reinterpret_cast<HWND>(wParam));
        return DefWindowProcW(window, message, wParam, lParam);
    });
    const HWND child = open(Child::get(true)->getName(), parent);
    const HWND document = open(MDIDocument::get(true)->getName(), parent);

    SendMessageW(child, WM_CLOSE, 0, 0);
    EXPECT_FALSE(IsWindow(child));
    EXPECT_THAT(closedDocuments, IsEmpty());
    // The default for an MDI document asks the parent with WM_MDIDESTROY and gives the window in
    // wParam; a plain child is destroyed directly.
    SendMessageW(document, WM_CLOSE, 0, 0);
    EXPECT_THAT(closedDocuments, testing::ElementsAre(document));
}

}
}
