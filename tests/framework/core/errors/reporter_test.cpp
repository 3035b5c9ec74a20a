#include "framework/core/errors/reporter.h"

#include "framework/core/errors/alert.h"
#include "framework/core/errors/debug_report.h"
#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/message_box.h"
#include "tests/framework/core/process_fixture.h"
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>
#include <thread>

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

constexpr char16_t kTask[] = u"The operation could not be completed.";

class Reports : public testing::Test
{
protected:
    ~Reports() override { WindowsDriver::reset(); }

    static std::vector<std::u16string> shownFor(const std::function<void()>& work)
    {
        try {
            work();
        } catch (...) {
            reportCurrentException();
        }
        std::vector<std::u16string> texts;
        for (const auto& box : WindowsDriver::takeShownMessageBoxes())
            texts.push_back(box.text);
        return texts;
    }
};

TEST_F(Reports, SayWhatWasThrown)
{
    const std::u16string task = kTask;
    const std::pair<std::function<void()>, std::u16string> cases[] = {
        { [] { throw CException(); }, task },
        { [] { throw CError("a", "b"); }, u"a\n\nb" },
        { [] { throw CError("x", Notice::Alert); }, u"x" },
        { [] {
             CError error("old", "old");
             error.setMessage("a");
             error.setExplanation("b");
             throw error;
         },
            u"a\n\nb" },
        { [] { throw CError("a", CSystemError(0)); },
            u"a\n\nAn unknown operating system error has occurred." },
        { [] { throw CError(CDebugError("a", "b.cpp", 7)); }, u"a\n\nFile b.cpp, Line 7." },
        { [] { throw CDebugError(nullptr, nullptr, 7); },
            u"An unknown debugging error was generated.\n\nFile not specified." },
        { [] { throw std::runtime_error("not for users"); }, task },
        { [] { throw 1; }, task },
    };
    for (const auto& [work, text] : cases)
        EXPECT_THAT(shownFor(work), ElementsAre(text));

    const auto denied = shownFor([] { throw CSystemError(ERROR_ACCESS_DENIED); });
    ASSERT_EQ(denied.size(), 1u);
    EXPECT_TRUE(denied[0].starts_with(task + u"\n\nAccess is denied."));
}

TEST_F(Reports, CanBeQuiet)
{
    EXPECT_THAT(shownFor([] { throw CError("a", "b", Notice::None); }), IsEmpty());
    EXPECT_THAT(WindowsDriver::takeBeeps(), IsEmpty());
    EXPECT_THAT(shownFor([] { throw CError(CError("a", "b", Notice::Beep)); }), IsEmpty());
    EXPECT_THAT(WindowsDriver::takeBeeps(), ElementsAre(MB_ICONWARNING));
}

TEST_F(Reports, FailWithoutThrowing)
{
    struct FailingModal : ViewHooks
    {
        int depth = 0;
        void beginModal() override
        {
            ++depth;
            throw std::bad_alloc();
        }
        void endModal() override
        {
            --depth;
            throw std::bad_alloc();
        }
    } views;
    ViewHooks::install(&views);
    EXPECT_NO_THROW(shownFor([] { throw CException(); }));
    EXPECT_THAT(WindowsDriver::takeBeeps(), ElementsAre(MB_ICONERROR));
    EXPECT_EQ(views.depth, 0);
    ViewHooks::install(nullptr);
}

TEST_F(Reports, StandOverEverything)
{
    CReporter().report(CException());
    const auto boxes = WindowsDriver::takeShownMessageBoxes();
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_EQ(boxes[0].caption, u"Error");
    EXPECT_EQ(boxes[0].style, MB_OK | MB_ICONERROR | MB_TASKMODAL | MB_SETFOREGROUND);
}

TEST_F(Reports, AlertAnswersAnId)
{
    struct CountingModal : ViewHooks
    {
        int begun = 0;
        int ended = 0;
        void beginModal() override { ++begun; }
        void endModal() override { ++ended; }
    } views;
    ViewHooks::install(&views);

    const FrameworkIDs& ids = frameworkIDs();
    struct Case
    {
        AlertButtons buttons;
        CObjID defaultButton;
        UINT style;
        INT answer;
        CObjID id;
    };
    const Case cases[] = {
        { AlertButtons::Ok, ids.alertCancel, MB_OK, IDOK, ids.alertOk },
        { AlertButtons::OkCancel, ids.alertCancel, MB_OKCANCEL | MB_DEFBUTTON2, IDCANCEL, ids.alertCancel },
        { AlertButtons::YesNo, ids.alertOk, MB_YESNO, IDYES, ids.alertOk },
        { AlertButtons::YesNo, ids.alertOther, MB_YESNO | MB_DEFBUTTON2, IDNO, ids.alertOther },
        { AlertButtons::YesNoCancel, ids.alertCancel, MB_YESNOCANCEL | MB_DEFBUTTON3, 0, ids.alertCancel },
        { AlertButtons::RetryCancel, {}, MB_RETRYCANCEL, IDRETRY, ids.alertOk },
        { AlertButtons::AbortRetryIgnore, ids.alertOk, MB_ABORTRETRYIGNORE | MB_DEFBUTTON2, IDIGNORE,
            ids.alertOther },
        { AlertButtons::AbortRetryIgnore, ids.alertOther, MB_ABORTRETRYIGNORE | MB_DEFBUTTON3, IDABORT,
            ids.alertCancel },
    };
    for (const Case& c : cases) {
        WindowsDriver::answerNextMessageBox(c.answer);
        EXPECT_EQ(showNativeAlert(c.buttons, AlertIcon::None, AlertModality::Application, "$$$/test/q=a^nb",
                      "", "", c.defaultButton),
            c.id);
        const auto boxes = WindowsDriver::takeShownMessageBoxes();
        ASSERT_EQ(boxes.size(), 1u);
        EXPECT_EQ(boxes[0].style, c.style | MB_SETFOREGROUND);
        EXPECT_EQ(boxes[0].text, u"a\nb");
    }
    ViewHooks::install(nullptr);
    EXPECT_EQ(views.begun, 8);
    EXPECT_EQ(views.ended, 8);
}

DWORD codeOf(const std::function<void()>& check)
{
    try {
        check();
    } catch (const CSystemError& error) {
        return error.code();
    }
    return 0;
}

TEST(SystemErrors, AreThrownForFailures)
{
    const int something = 0;
    const std::pair<std::function<void()>, DWORD> cases[] = {
        { [] { OSThrow(0); }, 0 },
        { [] { OSThrow(5); }, 5 },
        { [] { OSThrowFalse(TRUE, 5); }, 0 },
        { [] { OSThrowFalse(FALSE, 5); }, 5 },
        { [] { OSThrowZero(1, 5); }, 0 },
        { [] { OSThrowZero(0, 5); }, 5 },
        { [&] { OSThrowNull(&something); }, 0 },
        { [] { OSThrowNull(nullptr); }, 14 },
        { [] { OSThrowLast(); }, 6 },
        { [] { OSThrowLastFalse(TRUE); }, 0 },
        { [] { OSThrowLastFalse(FALSE); }, 6 },
        { [] { OSThrowLastZero(1); }, 0 },
        { [] { OSThrowLastZero(0); }, 6 },
        { [&] { OSThrowLastNull(&something); }, 0 },
        { [] { OSThrowLastNull(nullptr); }, 6 },
    };
    int index = 0;
    for (const auto& [check, code] : cases) {
        SetLastError(ERROR_INVALID_HANDLE);
        EXPECT_EQ(codeOf(check), code) << index++;
    }
    SetLastError(0);
    EXPECT_EQ(codeOf([] { OSThrowLastNull(nullptr); }), 14u);
    EXPECT_NO_THROW(OSThrowLast());
}

std::string debugLog()
{
    std::stringstream text;
    text << std::ifstream(toHostPath(u"/tmp/DebugLog.txt")).rdbuf();
    return text.str();
}

TEST(DebugReport, IsWrittenOnTheMainThread)
{
    becomeMainThread();
    CProcess process;
    EXPECT_THROW(OSThrow(5, "a.cpp", 3), CSystemError);
    EXPECT_THROW(reportDebugError("bad", "b.cpp", 4, Then::Throw), CDebugError);
    std::thread([] { reportDebugError("far", "c.cpp", 5, Then::Throw); }).join();

    const std::string before = "Exception thrown: \"CSystemError from OSThrow\".,a.cpp,3\nbad,b.cpp,4\n";
    EXPECT_EQ(debugLog(), before);
    process.processOneEvent(CProcess::kNeverWait);
    EXPECT_EQ(debugLog(), before + "far,c.cpp,5\n");
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
    DeleteFileW(u"/tmp/DebugLog.txt");
    WindowsDriver::reset();
}

}
}
