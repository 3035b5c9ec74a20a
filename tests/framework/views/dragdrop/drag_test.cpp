#include "framework/views/dragdrop/drag.h"

#include "framework/core/values/framework_ids.h"
#include "framework/views/dragdrop/drag_object.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"
#include "tests/standins/windows/foreign_program.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

std::string at(const CDrop& drop, const CView& view)
{
    const CPoint point(drop.getPointIn(view));
    return " " + std::to_string(point.x) + "," + std::to_string(point.y);
}

// Takes what is dragged over it, and writes down what it hears.
class Taker : public CPane
{
public:
    Taker(CView& parent, std::string name, const CRect& frame, std::vector<std::string>& log)
        : CPane(parent, { .frame = frame })
        , m_name(std::move(name))
        , m_log(log)
    {
    }

    CView* acceptsDrop(const CDrop&) override { return this; }
    void dragEnter(const CDrop& drop) override { note("enter", drop); }
    void dragWithin(const CDrop& drop) override { note("within", drop); }
    void dragLeave(const CDrop& drop) override { note("leave", drop); }
    void drop(const CDrop& drop) override { note("drop", drop); }

    Hook onEnter;

private:
    void note(const std::string& step, const CDrop& drop)
    {
        m_log.push_back(m_name + " " + step + at(drop, *this));
        if (step == "enter")
            run(onEnter);
    }

    std::string m_name;
    std::vector<std::string>& m_log;
};

class Drag : public CDrag
{
public:
    Drag(CView& source, uint32_t options, std::vector<std::string>& log)
        : CDrag(source, options)
        , m_log(log)
    {
    }

    void droppedOutside() override
    {
        const CPoint place(getLatestEvent().position);
        m_log.push_back("outside " + std::to_string(place.x));
    }
    void droppedOnRecycleBin() override { m_log.push_back("recycled"); }
    HRESULT getData(const FORMATETC& format, STGMEDIUM& medium) override
    {
        if (format.cfFormat != 500)
            return CDrag::getData(format, medium);
        medium = { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy("made", 4) };
        return S_OK;
    }
    HRESULT queryContinueDrag(bool isEscapePressed, uint32_t keyState) override
    {
        run(onQuestion);
        return CDrag::queryContinueDrag(isEscapePressed, keyState);
    }

    Hook onQuestion;

private:
    std::vector<std::string>& m_log;
};

class Drags : public WindowFixture
{
protected:
    // Presses the button in the source, and lets the user do the rest while the drag goes on.
    CMouseEvent press(const std::vector<POINT>& way)
    {
        std::vector<POINT> places;
        for (const POINT place : way)
            places.push_back(onScreen(place.x, place.y));
        WindowsDriver::drag(places);
        return takePress(way.front());
    }
    CMouseEvent takePress(POINT place)
    {
        for (MSG message {}; message.message != WM_LBUTTONDOWN; DispatchMessageW(&message))
            GetMessageW(&message, nullptr, 0, 0);
        const FrameworkIDs& ids = frameworkIDs();
        return { source->windowToLocal(CPoint(place.x, place.y)), {}, CTime::now(), ids.primaryButton,
            ids.mouseDown };
    }

    std::vector<std::string> log;
    CPane* source = new CPane(*window, { .frame = { 0, 60, 100, 80 } });
    Taker* left = new Taker(*window, "left", { 0, 0, 50, 60 }, log);
    Taker* right = new Taker(*window, "right", { 50, 0, 100, 60 }, log);
};

TEST_F(Drags, StartBehindTheThreshold)
{
    struct Case
    {
        std::vector<POINT> way;
        CDoublePoint threshold;
        bool starts;
    };
    for (const Case& drag : {
             Case { { { 10, 70 }, { 13, 73 } }, { 4, 4 }, false },
             { { { 10, 70 }, { 14, 70 } }, { 4, 4 }, true },
             { { { 10, 70 }, { 10, 66 } }, { 50, 4 }, true },
             { { { 10, 70 } }, { 0, 5 }, true },
         })
        EXPECT_EQ(Drag(*source, 0, log).track(press(drag.way), drag.threshold), drag.starts)
            << drag.way.size();
}

TEST_F(Drags, TellTheViewsBelowTheMouse)
{
    Drag drag(*source, CDrag::kAllowsMove, log);
    EXPECT_TRUE(drag.track(press({ { 10, 70 }, { 10, 10 }, { 20, 10 }, { 60, 10 } }), { 4, 4 }));
    EXPECT_THAT(log,
        ElementsAre("left enter 10,10", "left within 10,10", "left within 20,10", "left leave 60,10",
            "right enter 10,10", "right within 10,10", "right drop 10,10"));

    log.clear();
    drag.track(press({ { 10, 70 }, { 10, 10 }, { 10, 75 } }), { 4, 4 });
    drag.track(press({ { 10, 70 }, { 150, 10 } }), { 4, 4 });
    EXPECT_THAT(log,
        ElementsAre(
            "left enter 10,10", "left within 10,10", "left leave 10,75", "outside 210", "outside 350"));
}

TEST_F(Drags, AreCancelledByEscape)
{
    WindowsDriver::moveMouse(onScreen(10, 70));
    WindowsDriver::pressButton(VK_LBUTTON);
    const CMouseEvent down = takePress({ 10, 70 });
    WindowsDriver::afterThat([&] { WindowsDriver::moveMouse(onScreen(10, 10)); });
    WindowsDriver::pressKeys({ VK_ESCAPE });
    EXPECT_TRUE(Drag(*source, 0, log).track(down, { 4, 4 }));
    EXPECT_THAT(log, ElementsAre("left enter 10,10", "left within 10,10", "left leave 10,10"));
}

TEST_F(Drags, OutlastWhatTheirHooksDelete)
{
    left->onEnter = [&] { delete left; };
    Drag drag(*source, 0, log);
    drag.track(press({ { 10, 70 }, { 10, 10 }, { 60, 10 } }), { 4, 4 });
    EXPECT_THAT(
        log, ElementsAre("left enter 10,10", "right enter 10,10", "right within 10,10", "right drop 10,10"));

    log.clear();
    right->onEnter = [&] { window.reset(); };
    drag.track(press({ { 10, 70 }, { 60, 10 } }), { 4, 4 });
    EXPECT_THAT(log, ElementsAre("right enter 10,10"));
    EXPECT_FALSE(drag.track({}, {}));
}

TEST_F(Drags, TakeAnOutlineAlong)
{
    const auto picture = [] { return WindowsDriver::pictureOf(nullptr, RECT { 180, 80, 420, 200 }).pixels; };
    pump();
    const auto before = picture();
    std::vector<std::size_t> changes;
    const auto count = [&] {
        const auto now = picture();
        std::size_t different = 0;
        for (std::size_t i = 0; i < now.size(); ++i)
            different += now[i] != before[i];
        changes.push_back(different);
    };
    left->onEnter = count;

    Drag drag(*source, 0, log);
    const auto fly = [&] {
        WindowsDriver::moveMouse(onScreen(10, 70));
        WindowsDriver::pressButton(VK_LBUTTON);
        const CMouseEvent down = takePress({ 10, 70 });
        for (const POINT place : { POINT { 10, 10 }, { 150, 40 }, { 160, 40 } }) {
            WindowsDriver::afterThat([=] { WindowsDriver::moveMouse(onScreen(place.x, place.y)); });
            WindowsDriver::afterThat(count);
        }
        WindowsDriver::afterThat([] { WindowsDriver::releaseButton(VK_LBUTTON); });
        drag.track(down, { 4, 4 });
        count();
        return std::exchange(changes, {});
    };
    // Every other point of a square that is 33 wide with lines of 2. Views never see it.
    EXPECT_THAT(fly(), ElementsAre(0, 124, 124, 124, 0));

    drag.updateFeedback(CRegion(10, 60, 20, 70));
    EXPECT_THAT(fly(), ElementsAre(0, 50, 50, 50, 0));
}

// Drags through the system.

class SystemDrags : public Drags
{
protected:
    SystemDrags()
    {
        other = openTestWindow();
        SetWindowPos(other, nullptr, 600, 100, 100, 100, 0);
        RegisterDragDrop(other, &target);
    }

    bool dragToOther(CDrag& drag) { return drag.track(press({ { 10, 70 }, { 450, 50 } }), { 4, 4 }); }

    static HRESULT setValue(IDataObject& data, const WCHAR* format, const void* value, std::size_t size)
    {
        FORMATETC description { .cfFormat = static_cast<WORD>(RegisterClipboardFormatW(format)),
            .tymed = TYMED_HGLOBAL };
        STGMEDIUM medium { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy(value, size) };
        return data.SetData(&description, &medium, TRUE);
    }
    static std::string get(IDataObject& data, WORD format)
    {
        FORMATETC description { .cfFormat = format, .tymed = TYMED_HGLOBAL };
        STGMEDIUM medium;
        const HRESULT result = data.GetData(&description, &medium);
        const std::string text = result == S_OK ? ForeignProgram::textIn(medium) : std::to_string(result);
        ReleaseStgMedium(&medium);
        return text;
    }

    HWND other;
    ForeignProgram::Target target { "other", log, DROPEFFECT_COPY };
};

TEST_F(SystemDrags, HandOverTheirData)
{
    ComPointer<IDataObject> kept;
    std::vector<std::string> taken;
    const auto takeAll = [&] {
        taken.clear();
        for (const WORD format : { 500, 501, 502, 503 })
            taken.push_back(get(*kept, format));
    };
    target.onDrop = [&](IDataObject& data) {
        kept = ComPointer(&data);
        takeAll();
    };
    const std::string none = std::to_string(DV_E_FORMATETC);
    {
        Drag drag(*source, CDrag::kThroughSystem | CDrag::kAllowsCopy | CDrag::kAllowsMove, log);
        drag.offerFormats(
            { { .cfFormat = 500, .tymed = TYMED_HGLOBAL }, { .cfFormat = 501, .tymed = TYMED_HGLOBAL } });
        FORMATETC stored { .cfFormat = 502, .tymed = TYMED_HGLOBAL };
        STGMEDIUM medium { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy("kept", 4) };
        EXPECT_EQ(drag.getDataObject().SetData(&stored, &medium, FALSE), E_NOTIMPL);
        EXPECT_EQ(drag.getDataObject().SetData(&stored, &medium, TRUE), S_OK);

        EXPECT_TRUE(dragToOther(drag));
        EXPECT_THAT(log, ElementsAre("other enter 3", "other drop 3"));
        EXPECT_THAT(taken, ElementsAre("made", none, "kept", none));
        EXPECT_TRUE(drag.wasDropped());
        EXPECT_EQ(drag.getDropResult(), DropResult::Copied);
    }
    // What was made on request went with the drag.
    takeAll();
    EXPECT_THAT(taken, ElementsAre(none, none, "kept", none));
}

TEST_F(SystemDrags, TakeBackWhatTheyHandedOut)
{
    Drag drag(*source, CDrag::kThroughSystem, log);
    IDataObject& data = drag.getDataObject();
    FORMATETC first { .cfFormat = 501, .tymed = TYMED_HGLOBAL };
    FORMATETC second { .cfFormat = 502, .tymed = TYMED_HGLOBAL };
    STGMEDIUM medium { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy("text", 4) };
    data.SetData(&first, &medium, TRUE);
    for (FORMATETC* format : { &first, &second }) {
        ASSERT_EQ(data.GetData(&first, &medium), S_OK);
        EXPECT_EQ(data.SetData(format, &medium, TRUE), S_OK);
        EXPECT_EQ(get(data, format->cfFormat), "text");
    }

    // What is replaced stays good for receivers that have it.
    ASSERT_EQ(data.GetData(&first, &medium), S_OK);
    for (FORMATETC* format : { &first, &second }) {
        STGMEDIUM other { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy("else", 4) };
        data.SetData(format, &other, TRUE);
    }
    EXPECT_EQ(ForeignProgram::textIn(medium), "text");
    EXPECT_EQ(data.SetData(&first, &medium, TRUE), S_OK);
    EXPECT_EQ(get(data, 501), "text");
    EXPECT_EQ(get(data, 502), "else");

    first.tymed = TYMED_ISTREAM;
    EXPECT_EQ(data.QueryGetData(&first), DV_E_TYMED);
    EXPECT_EQ(data.QueryGetData(&second), S_OK);
}

TEST_F(SystemDrags, StoreWhateverTheyAreGiven)
{
    // Stores more when its data are replaced.
    struct Owner : ForeignProgram::Object<IUnknown, IID_IUnknown>
    {
        explicit Owner(IDataObject& data)
            : data(data)
        {
        }
        ULONG Release() override
        {
            for (WORD format = 600; format < 620; ++format)
                store(format, { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy("more", 4) });
            return Object::Release();
        }
        HRESULT store(WORD format, STGMEDIUM medium)
        {
            FORMATETC description { .cfFormat = format, .tymed = medium.tymed };
            return data.SetData(&description, &medium, TRUE);
        }

        IDataObject& data;
    };
    Drag drag(*source, CDrag::kThroughSystem, log);
    IDataObject& data = drag.getDataObject();
    Owner owner(data);
    char bytes[4] {};
    owner.store(501, { .tymed = TYMED_HGLOBAL, .hGlobal = bytes, .pUnkForRelease = &owner });
    owner.store(501, { .tymed = TYMED_HGLOBAL, .hGlobal = ForeignProgram::globalCopy("text", 4) });
    EXPECT_EQ(get(data, 501), "text");
    EXPECT_EQ(get(data, 619), "more");

    EXPECT_EQ(owner.store(502, { .tymed = TYMED_ISTREAM }), S_OK);
    FORMATETC missing { .cfFormat = 502, .tymed = TYMED_ISTREAM };
    STGMEDIUM medium;
    EXPECT_EQ(data.GetData(&missing, &medium), DV_E_FORMATETC);
}

TEST_F(SystemDrags, CountUpTheirFormats)
{
    Drag drag(*source, CDrag::kThroughSystem, log);
    drag.offerFormats({ { .cfFormat = 1 }, { .cfFormat = 2 }, { .cfFormat = 3 } });
    IEnumFORMATETC* found = nullptr;
    ASSERT_EQ(drag.getDataObject().EnumFormatEtc(DATADIR_GET, &found), S_OK);
    const auto formats = ComPointer<IEnumFORMATETC>::adopt(found);
    FORMATETC taken[3];
    ULONG count = 7;
    EXPECT_EQ(formats->Next(1, taken, nullptr), S_OK);
    EXPECT_EQ(formats->Next(2, taken, nullptr), E_POINTER);
    ASSERT_EQ(formats->Clone(&found), S_OK);
    const auto copy = ComPointer<IEnumFORMATETC>::adopt(found);
    EXPECT_EQ(formats->Next(3, taken, &count), S_FALSE);
    EXPECT_EQ(count, 2U);
    EXPECT_EQ(taken[1].cfFormat, 3);
    EXPECT_EQ(copy->Skip(3), S_FALSE);
    EXPECT_EQ(copy->Skip(2), S_OK);
    EXPECT_EQ(copy->Next(1, taken, &count), S_FALSE);
    EXPECT_EQ(count, 0U);
}

TEST_F(SystemDrags, KnowWhatTheTargetHasDone)
{
    constexpr GUID kRecycleBin { 0x645FF040, 0x5081, 0x101B,
        { 0x9F, 0x08, 0x00, 0xAA, 0x00, 0x2F, 0x95, 0x4E } };
    constexpr DWORD kMoved = DROPEFFECT_MOVE;
    struct Case
    {
        const WCHAR* format;
        const void* value;
        std::size_t size;
        DWORD answer;
        DropResult result;
        const char* lastStep;
    };
    // One after the other with the same drag: nothing is left of the one before.
    Drag drag(*source, CDrag::kThroughSystem, log);
    drag.setAllowMove(true);
    drag.setAllowLink(true);
    EXPECT_TRUE(!drag.allowsCopy() && drag.allowsMove() && drag.allowsLink());
    drag.setAllowCopy(true);
    drag.setAllowMove(false);
    drag.setAllowLink(false);
    EXPECT_TRUE(drag.allowsCopy() && !drag.allowsMove() && !drag.allowsLink());
    for (const Case& drop : {
             Case { u"Performed DropEffect", &kMoved, 4, 0, DropResult::Moved, "other drop 1" },
             { u"Performed DropEffect", &kMoved, 1, 0, DropResult::None, "outside 650" },
             { u"Other", &kMoved, 4, DROPEFFECT_LINK, DropResult::Linked, "other drop 1" },
             { u"Other", &kMoved, 4, 8, DropResult::Other, "other drop 1" },
             { u"TargetCLSID", &kRecycleBin, 15, 0, DropResult::None, "outside 650" },
             { u"TargetCLSID", &kRecycleBin, 16, 0, DropResult::None, "recycled" },
         }) {
        log.clear();
        target.answer = DROPEFFECT_COPY;
        target.onDrop = [&](IDataObject& data) {
            EXPECT_EQ(setValue(data, drop.format, drop.value, drop.size), S_OK);
            target.answer = drop.answer;
        };
        dragToOther(drag);
        EXPECT_EQ(drag.getDropResult(), drop.result) << drop.lastStep;
        EXPECT_THAT(log, testing::Contains(drop.lastStep));
    }
}

TEST_F(SystemDrags, EndWithTheFirstFailure)
{
    Drag drag(*source, CDrag::kThroughSystem | CDrag::kAllowsCopy, log);
    drag.onQuestion = [&] {
        if (!log.empty())
            throw std::runtime_error("broken");
    };
    EXPECT_TRUE(dragToOther(drag));
    EXPECT_THAT(log, ElementsAre("other enter 1", "other leave"));
    EXPECT_FALSE(drag.wasDropped());
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1U);
}

TEST_F(SystemDrags, GiveTheirPictureToTheShell)
{
    struct Helper : ForeignProgram::Object<IDragSourceHelper, IID_IDragSourceHelper>
    {
        HRESULT InitializeFromBitmap(SHDRAGIMAGE* image, IDataObject*) override
        {
            given = image->hbmpDragImage;
            return result;
        }

        HBITMAP given = nullptr;
        HRESULT result = S_OK;
    } helper;
    const auto before = WindowsDriver::liveObjects().drawingObjects;
    const auto dragWithPicture = [&] {
        Drag drag(*source, CDrag::kThroughSystem | CDrag::kAllowsCopy, log);
        drag.setDragImage({ .sizeDragImage = { 8, 8 }, .hbmpDragImage = CreateBitmap(8, 8, 1, 32, nullptr) });
        dragToOther(drag);
        return WindowsDriver::liveObjects().drawingObjects - before;
    };
    EXPECT_EQ(dragWithPicture(), 0U);
    const ForeignProgram::OfferedClass offered(CLSID_DragDropHelper, helper);
    EXPECT_EQ(dragWithPicture(), 1U);
    DeleteObject(helper.given);
    helper.result = E_FAIL;
    EXPECT_EQ(dragWithPicture(), 0U);
    EXPECT_EQ(helper.references, 1U);
}

}
}
