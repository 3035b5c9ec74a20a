/*
 * Tries the base class of widgets apart from a real window system. The tests cover when a change
 * of place or size is passed on, how a plain widget hands calls to its delegate, how interfaces
 * and events take the same way, and how widget and element keep each other's properties current.
 * Calls that nobody can answer raise an error, and codeOf turns that into a number to compare.
 */
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/peers/panel_interfaces.h"
#include "toolkit/peers/window_interface.h"

using namespace Vantix;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Peers : public ToolkitTest
{
protected:
    // What a back end has overridden nothing of.
    struct PlainWidget : UIWidget
    {
        using UIWidget::UIWidget;
        explicit PlainWidget(ElementBase& element)
            : UIWidget(element)
        {
        }
    };
    template <class Work> int codeOf(Work work) { return answerCode(nullptr, work); }

    RecordingWidget::Log log;
};

TEST_F(Peers, MoveTheControlOnceAllIsKnown)
{
    RecordingWidget widget(*root, log);
    // Drops what was noted before the test proper, so that the list compared below starts with the
    // first move.
    log.clear();
    // A location without a size makes no bounds yet, so nothing is sent. The size completes them:
    // 1 + 10 and 2 + 20 give 1,2,11,22. Repeating known values sends nothing either.
    widget.setLocation({ 1, 2 });
    EXPECT_THAT(log, IsEmpty());
    widget.setSize({ 10, 20 });
    widget.setSize({ 10, 20 });
    widget.setLocation({ 1, 2 });
    widget.setLocation({ 3, 2 });
    EXPECT_THAT(log, ElementsAre("group: bounds 1,2,11,22", "group: bounds 3,2,13,22"));

    // The place is cut toward zero, -3.2 to -3. The height comes from the exact edges, 6.8 + 3.2 =
    // 10; cut edges would give 6 + 3 = 9.
    widget.bounds = { 10.7, -3.2, 20.7, 6.8 };
    EXPECT_EQ(widget.getLocation(), (Place { 10, -3 }));
    EXPECT_EQ(widget.getSize(), (Size { 10, 10 }));
}

TEST_F(Peers, ForwardToADelegate)
{
    PlainWidget boss(*root);
    // Without a delegate, an operation fails with -36, a missing interface with -33, while the
    // size limits have defaults: the maximum equals the main screen of the test back end.
    EXPECT_EQ(codeOf([&] { boss.setText("a"); }), -36);
    EXPECT_EQ(codeOf([&] { boss.attachEventHandlerToBoss(); }), -36);
    EXPECT_EQ(codeOf([&] { boss.getListInterface(); }), -33);
    EXPECT_EQ(boss.getMinimumSize(), Size());
    EXPECT_EQ(boss.getMaximumSize(), (Size { 1920, 1080 }));

    auto* delegate = new RecordingWidget(*root, log);
    delegate->becomeDelegate(boss);
    EXPECT_TRUE(delegate->isDelegate());
    EXPECT_EQ(boss.getDelegate(), delegate);
    EXPECT_EQ(delegate->getMyBossWidget(), &boss);
    boss.setText("a");
    EXPECT_EQ(delegate->text, "a");
    // The directions are the widget's own.
    boss.setTextDirection(false);
    EXPECT_TRUE(delegate->getTextDirection());

    // A delegate that goes away must also leave its boss; the call after it fails with -36 again
    // and does not reach a deleted widget.
    delete delegate;
    EXPECT_EQ(codeOf([&] { boss.setText("a"); }), -36);
}

// A widget can have a document besides, and handle the events of its window system.
struct DocumentWidget : UIWidget, UIWidgetDocumentInterface
{
    explicit DocumentWidget(ElementBase& element)
        : UIWidget(element)
        , UIWidgetDocumentInterface(element)
    {
    }
    void* getInterface(UIWidgetInterfaceID id) const override
    {
        auto* self = const_cast<DocumentWidget*>(this);
        // The cast has to come before the conversion to void*, since the interface is a second
        // base and lies at another address than the widget.
        return id == kDocument ? static_cast<UIWidgetDocumentInterface*>(self) : nullptr;
    }
    String getFilePath() override { return "C:\\a.txt"; }
    bool dispatchUIEvent(const UIEvent&, int&) override { return false; }
    bool handleUIEvent(const UIEvent& event, int& result) override
    {
        // Leaves a trace of how the event was made: 2 stands for one whose default handler may not
        // be called.
        result = event.mayCallDefaultHandler() ? 1 : 2;
        return true;
    }
};

TEST_F(Peers, ForwardAbilitiesAndEvents)
{
    PlainWidget boss(*root);
    UIWidgetDocumentInterface document(*root);
    UIEvent event(false);
    int result = 0;
    EXPECT_EQ(codeOf([&] { document.getFilePath(); }), -36);
    EXPECT_EQ(codeOf([&] { boss.dispatchUIEvent(event, result); }), -36);

    auto* delegate = new DocumentWidget(*root);
    delegate->becomeDelegate(boss);
    // The free-standing document finds its delegate through the boss, so the boss must have its
    // own delegate by now.
    document.initDocumentInterfaceDelegation(boss);
    EXPECT_EQ(document.getDelegateDocumentInterface(), &boss.getDocumentInterface());
    EXPECT_EQ(document.getFilePath(), "C:\\a.txt");
    EXPECT_EQ(&document.getDocumentUIElement(), root.get());

    // The delegate's dispatchUIEvent returns false, so the true and the 2 come from its
    // handleUIEvent.
    EXPECT_TRUE(boss.dispatchUIEvent(event, result));
    EXPECT_EQ(result, 2);
    EXPECT_TRUE(event.mayCallAppRegisteredHandler());
    event.preventCallingAppRegisteredHandler();
    EXPECT_FALSE(event.mayCallAppRegisteredHandler());
}

TEST_F(Peers, ReportToTheirElement)
{
    run("root.add('sample')");
    makeWidgets();
    RecordingWidget& widget = widgetOf(childAt(0));
    EXPECT_EQ(widget.uiElementGetParent(), root.get());
    EXPECT_THAT(widgetOf(*root).uiElementGetChildren(), ElementsAre(&childAt(0)));

    // The result tells whether the value changed, hence false for the same text again.
    EXPECT_TRUE(widget.uiElementUpdateProperty(kVnProperty_Text, "a"));
    EXPECT_FALSE(widget.uiElementUpdateProperty(kVnProperty_Text, "a"));
    EXPECT_EQ(run("root.children[0].text"), "a");
    // From now on the widget is asked.
    widget.text = "b";
    // Drops the value the element holds, so the next read goes to the widget and finds b.
    widget.uiElementInvalidateProperty(kVnProperty_Text);
    EXPECT_EQ(run("root.children[0].text"), "b");

    // Layout and text direction are separate: turning one around leaves the other left to right.
    widget.setLayoutDirection(false);
    EXPECT_FALSE(widget.getLayoutDirection() || widget.isLayoutDirectionLTR());
    EXPECT_TRUE(widget.isTextDirectionLTR());
    EXPECT_FALSE(
        widgetOf(*root).uiElementAdvanceKeyboardFocus(&widget, ElementBase::Direction::Forward, true));
}

}
