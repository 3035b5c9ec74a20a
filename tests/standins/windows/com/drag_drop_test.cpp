/*
 * Drags data with the system's drag and drop over windows whose targets write down what they are
 * told, and checks who owns a storage medium. The mouse's way is queued first, the press is
 * dispatched, and DoDragDrop then works off the remaining input until the drop or Escape. The
 * targets share one list of steps, so the order between windows shows as well.
 */
#include "standins/windows/drag_drop.h"

#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "tests/standins/windows/foreign_program.h"
#include "tests/standins/windows/recorder.h"

using testing::ElementsAre;

namespace {

class SystemDrags : public Recorder
{
protected:
    // The button is pressed at the first place, and the drag begins there.
    HRESULT drag(const std::vector<POINT>& way, DWORD allowedEffects)
    {
        WindowsDriver::drag(way);
        // Dispatching is the loop's last act in each round, so the press itself still reaches its
        // window before the loop ends. The moves stay queued for DoDragDrop.
        for (MSG message {}; message.message != WM_LBUTTONDOWN; DispatchMessageW(&message))
            GetMessageW(&message, nullptr, 0, 0);
        return DoDragDrop(&data, &source, allowedEffects, &effect);
    }

    std::vector<std::string> steps;
    ForeignProgram::Target left { "left", steps, DROPEFFECT_COPY };
    ForeignProgram::Target right { "right", steps, DROPEFFECT_MOVE };
    ForeignProgram::Data data;
    ForeignProgram::Source source;
    // None of the effects that the tests expect, so a result that was never written would show.
    DWORD effect = 77;
};

}

TEST_F(SystemDrags, TellTheWindowsBelowTheMouse)
{
    const HWND first = make("first", WS_POPUP | WS_VISIBLE, { 0, 0, 100, 100 });
    const HWND second = make("second", WS_POPUP | WS_VISIBLE, { 100, 0, 200, 100 });
    make("child", WS_CHILD | WS_VISIBLE, { 0, 0, 50, 50 }, second);
    RegisterDragDrop(first, &left);
    RegisterDragDrop(second, &right);

    constexpr DWORD kAll = DROPEFFECT_COPY | DROPEFFECT_MOVE;
    EXPECT_EQ(drag({ { 10, 10 }, { 20, 10 }, { 110, 10 } }, kAll), DRAGDROP_S_DROP);
    // The number is the allowed effects, copy 1 and move 2. The last place lies in the child,
    // which has no target of its own, so its parent's is asked; the way ends there, so a drop
    // follows the enter directly.
    EXPECT_THAT(
        steps, ElementsAre("left enter 3", "left over 3", "left leave", "right enter 3", "right drop 3"));
    EXPECT_EQ(effect, DROPEFFECT_MOVE);

    steps.clear();
    // Letting go where no target is still counts as a drop, only with no effect.
    EXPECT_EQ(drag({ { 10, 10 }, { 500, 500 } }, kAll), DRAGDROP_S_DROP);
    EXPECT_THAT(steps, ElementsAre("left enter 3", "left leave"));
    EXPECT_EQ(effect, DROPEFFECT_NONE);
    EXPECT_EQ(source.lastEffect, DROPEFFECT_NONE);

    EXPECT_EQ(data.references, 1U);
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(SystemDrags, EndWithEscape)
{
    RegisterDragDrop(make("main", WS_POPUP | WS_VISIBLE, { 0, 0, 100, 100 }), &left);
    listenTo({ { WM_KEYDOWN, "key" } });
    WindowsDriver::moveMouse({ 10, 10 });
    WindowsDriver::pressButton(VK_LBUTTON);
    pump();
    WindowsDriver::pressKeys({ VK_ESCAPE });
    EXPECT_EQ(DoDragDrop(&data, &source, DROPEFFECT_COPY, &effect), DRAGDROP_S_CANCEL);
    EXPECT_THAT(steps, ElementsAre("left enter 1", "left leave"));
    EXPECT_EQ(effect, DROPEFFECT_NONE);
    // Escape belongs to the drag and does not reach the window as a key.
    EXPECT_THAT(takeLog(), ElementsAre());
}

TEST(Media, BelongToWhomeverTheySay)
{
    ForeignProgram::Data owner;
    owner.AddRef();
    HGLOBAL shared = ForeignProgram::globalCopy("text", 4);
    STGMEDIUM medium { .tymed = TYMED_HGLOBAL, .hGlobal = shared, .pUnkForRelease = &owner };
    // With an owner named, releasing only takes back the reference added above, 2 to 1, and the
    // memory stays. Without one, the second release below frees the memory itself.
    ReleaseStgMedium(&medium);
    EXPECT_EQ(medium.tymed, TYMED_NULL);
    EXPECT_EQ(owner.references, 1U);
    EXPECT_EQ(GlobalSize(shared), 4U);
    medium = { .tymed = TYMED_HGLOBAL, .hGlobal = shared };
    ReleaseStgMedium(&medium);
    EXPECT_EQ(RegisterClipboardFormatW(u"Mine"), RegisterClipboardFormatW(u"Mine"));
    EXPECT_NE(RegisterClipboardFormatW(u"Mine"), RegisterClipboardFormatW(u"Yours"));
}
