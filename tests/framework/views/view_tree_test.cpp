/*
 * Checks what a tree of views tells its members, who may have the keyboard in it, and what remains
 * when views are moved or fail. Named nodes write each callback into one shared list, so the order
 * across parents and children can be compared as text. The fixture builds one outer node with two
 * children in the window, and the tests run an action and look at what was heard meanwhile. The
 * last test makes a view throw during attachment and removal, and expects the links to be undone
 * all the same.
 */
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"
#include <stdexcept>

using testing::ElementsAre;

namespace Zalmo {
namespace {

class Node : public CPane
{
public:
    Node(CView& parent, std::string name, std::vector<std::string>& heard, uint32_t options = 0)
        : CPane(parent, { .frame = { 0, 0, 20, 10 }, .options = options, .id = CObjID(name.c_str()) })
        , m_name(std::move(name))
        , m_heard(heard)
    {
    }
    void initialize() override { say("begins"); }
    void onShow() override { say("shows"); }
    void onHide() override { say("hides"); }
    void onEnable() override { say("enables"); }
    void onDisable() override { say("disables"); }

private:
    void say(const std::string& what) { m_heard.push_back(m_name + ' ' + what); }

    std::string m_name;
    std::vector<std::string>& m_heard;
};

class ViewTree : public WindowFixture
{
protected:
    std::vector<std::string> heardWhen(const Hook& action)
    {
        // Building the nodes and earlier steps may have written to the list, so it is emptied
        // first, and the exchange leaves it empty again.
        heard.clear();
        action();
        return std::exchange(heard, {});
    }

    // Declared before the nodes, because they are given a reference to it and members are
    // initialized in this order.
    std::vector<std::string> heard;
    Node& outer = *new Node(*window, "outer", heard, kView_Target);
    Node& first = *new Node(outer, "first", heard, kView_TabStop);
    Node& second = *new Node(outer, "second", heard, kView_TabStop);
};

TEST_F(ViewTree, TellsWhatChangesForAView)
{
    EXPECT_THAT(heardWhen([&] { outer.hide(); }), ElementsAre("first hides", "second hides", "outer hides"));
    // The parent is already hidden, so nothing changes for what can be seen. The node still
    // remembers it, which is why showing the parent next leaves it out.
    EXPECT_THAT(heardWhen([&] { first.hide(); }), ElementsAre());
    EXPECT_THAT(heardWhen([&] { outer.show(); }), ElementsAre("outer shows", "second shows"));
    EXPECT_THAT(heardWhen([&] { first.show(); }), ElementsAre("first shows"));
    // Leaving goes from the children up to the parent, and coming back goes from the parent down.
    EXPECT_THAT(heardWhen([&] { outer.disable(); }),
        ElementsAre("first disables", "second disables", "outer disables"));
    EXPECT_THAT(
        heardWhen([&] { outer.enable(); }), ElementsAre("outer enables", "first enables", "second enables"));
}

TEST_F(ViewTree, BeginsEachViewOnce)
{
    // The last child begins first, and a parent begins after its children. A second call reaches
    // only nodes that have not begun yet.
    EXPECT_THAT(heardWhen([&] { outer.initializeTree(); }),
        ElementsAre("second begins", "first begins", "outer begins"));
    Node late(outer, "late", heard);
    EXPECT_THAT(heardWhen([&] { outer.initializeTree(); }), ElementsAre("late begins"));
}

TEST_F(ViewTree, TakesTheKeyboardFromWhatCannotHaveIt)
{
    for (const auto& [leave, comeBack] :
        { std::pair(&CView::hide, &CView::show), { &CView::disable, &CView::enable } }) {
        // In the second round this also shows that coming back has made the node able to take the
        // keyboard again.
        ASSERT_TRUE(first.takeTarget(Resign::Ask));
        (outer.*leave)();
        EXPECT_FALSE(first.isTarget() || first.isInTargetChain());
        EXPECT_FALSE(first.takeTarget(Resign::Ask));
        (outer.*comeBack)();
    }
}

TEST_F(ViewTree, ShowsWhereTheKeyboardIs)
{
    Node ringed(*window, "ringed", heard, kView_TabStop | kView_TargetRing);
    const auto outline = [&] { return ringed.getOuterRegion().getBounds(); };
    EXPECT_EQ(outline(), ringed.getBounds());
    ringed.takeTarget(Resign::Ask);
    // The ring lies 2 units outside the 20 x 10 bounds, so the outer region grows while the bounds
    // stay.
    EXPECT_EQ(outline(), CRect(-2, -2, 22, 12));
    first.takeTarget(Resign::Ask);
    EXPECT_EQ(outline(), ringed.getBounds());

    first.setBorder(std::make_unique<CFrameBorder>(kFrameSolidDark), Paint::Later);
    // Losing the keyboard takes away the ring only, not a border that was set by hand.
    first.deactivate();
    EXPECT_FALSE(first.getBorderRegion().isEmpty()) << "another border stays";
}

TEST_F(ViewTree, MovesViewsWithAllThatIsInThem)
{
    Node other(*window, "other", heard, kView_Invisible);
    other.appendChild(&outer);
    // The child count as an index means that the view is not a child of this window.
    EXPECT_EQ(window->indexOfChild(&outer), window->getChildCount());
    EXPECT_EQ(outer.getParent(), &other);
    EXPECT_FALSE(first.isVisible());
    EXPECT_EQ(window->findChildById("second", Search::AllLevels), &second);
    EXPECT_EQ(window->findChildById("second", Search::OneLevel), nullptr);
    EXPECT_EQ(first.findAncestor("other", Search::AllLevels), &other);
    // Brings the subtree back into the window before the local parent goes out of scope.
    window->appendChild(&outer);
    EXPECT_TRUE(first.isVisible());
}

// Fails at each look at what can be seen of it, and when it loses the keyboard.
class Failing : public Node
{
public:
    using Node::Node;
    CRegion getDrawRegion() const override
    {
        // A throw may stand as one operand of the conditional, whose type is then that of the
        // other operand.
        return fails ? throw std::runtime_error("region") : Node::getDrawRegion();
    }
    void onDeactivated() override { fails ? throw std::runtime_error("keyboard") : Node::onDeactivated(); }
    bool fails = false;
};

TEST_F(ViewTree, KeepsNothingOfAViewThatFailed)
{
    Failing place(*window, "place", heard, kView_Target);
    place.fails = true;
    EXPECT_THROW(Node(place, "new", heard), std::runtime_error);
    // The move fails halfway: the view has left its old parent but must not stay in the new one
    // either.
    EXPECT_THROW(place.appendChild(&outer), std::runtime_error);
    EXPECT_FALSE(place.hasChildren() || outer.getParent() || first.getWindow());

    place.fails = false;
    window->appendChild(&outer);
    outer.appendChild(&place);
    place.fails = true;
    // The failing view sits below the one that is removed, so its exception must not stop the
    // whole branch from leaving the window.
    EXPECT_THROW(window->removeChild(&outer), std::runtime_error);
    EXPECT_FALSE(outer.getParent() || place.getWindow() || first.getWindow());

    place.fails = false;
    window->appendChild(&outer);
    place.fails = true;
    // One child throws, yet its siblings have to be detached as well.
    EXPECT_THROW(outer.removeAllChildren(), std::runtime_error);
    EXPECT_FALSE(outer.hasChildren());
    place.fails = false;
    // Without a parent these two are left to the test, while the failing one is a local and the
    // outer node is still in the window.
    delete &first;
    delete &second;
}

}
}
