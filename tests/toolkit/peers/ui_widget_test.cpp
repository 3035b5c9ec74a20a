#include "tests/toolkit/toolkit_test.h"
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
    log.clear();
    widget.setLocation({ 1, 2 });
    EXPECT_THAT(log, IsEmpty());
    widget.setSize({ 10, 20 });
    widget.setSize({ 10, 20 });
    widget.setLocation({ 1, 2 });
    widget.setLocation({ 3, 2 });
    EXPECT_THAT(log, ElementsAre("group: bounds 1,2,11,22", "group: bounds 3,2,13,22"));

    widget.bounds = { 10.7, -3.2, 20.7, 6.8 };
    EXPECT_EQ(widget.getLocation(), (Place { 10, -3 }));
    EXPECT_EQ(widget.getSize(), (Size { 10, 10 }));
}

TEST_F(Peers, ForwardToADelegate)
{
    PlainWidget boss(*root);
    EXPECT_EQ(codeOf([&] { boss.setText("a"); }), -36);
    EXPECT_EQ(codeOf([&] { boss.getListInterface(); }), -33);
    EXPECT_EQ(boss.getMinimumSize(), Size());
    EXPECT_EQ(boss.getMaximumSize(), (Size { 1920, 1080 }));

    auto* delegate = new RecordingWidget(*root, log);
    delegate->becomeDelegate(boss);
    boss.setText("a");
    EXPECT_EQ(delegate->text, "a");
    // The directions are the widget's own.
    boss.setTextDirection(false);
    EXPECT_TRUE(delegate->getTextDirection());

    delete delegate;
    EXPECT_EQ(codeOf([&] { boss.setText("a"); }), -36);
}

}
