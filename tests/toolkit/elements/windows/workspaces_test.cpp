/*
 * Checks workspaces, through which scripts add elements to a window that belongs to the host. The
 * workspace asks createProxyWindow for an element standing for that window, and what scripts add
 * becomes its child. A workspace without such a window refuses these calls.
 */
#include "tests/toolkit/window_test.h"
#include "toolkit/elements/windows/workspace.h"

using namespace Vantix;
using testing::StartsWith;

namespace {

// Only its address counts, as the mark of the host's window. It stands out here because the local
// class below cannot use a function's local variables.
int theControl = 0;

// The host's window is made as soon as it is needed.
class EditorWorkspace : public UIWorkspace
{
public:
    using UIWorkspace::UIWorkspace;

protected:
    // Passes the workspace itself along, so that the window is tied to it.
    Ref<ProxyWindowElement> createProxyWindow() override
    {
        const auto attach = [](ProxyWindowElement& window, void*) -> std::unique_ptr<UIWidget> {
            struct HostWindow : RecordingWindow
            {
                using RecordingWindow::RecordingWindow;
                void* getFrameworkControl() const override { return &theControl; }
            };
            return std::make_unique<HostWindow>(
                window, static_cast<RecordingBackEnd*>(Factory::getFactory())->log());
        };
        return ProxyWindowElement::findOrMakeProxyWindow(this, &theControl, attach, nullptr);
    }
};

class Workspaces : public WindowTest
{
};

TEST_F(Workspaces, HoldWhatScriptsAdd)
{
    const auto workspace = newObject<EditorWorkspace>("editor");
    toolkit->registerWorkspace(workspace.get(), "editor", nullptr);
    // Makes 'panel' a type that can be added in a workspace. 'gadget' is not registered and fails
    // below.
    elementOf(LiveObject::getFactory("Panel"))->registerTypeInScope("panel", "Workspace", nullptr, nullptr);
    // The bounds are those of the whole screen, not of the window. 'editor' finds the window
    // itself, the parent of the panel. An unknown name is an error here, while findElement of a
    // window answers null.
    expectAnswers({
        { "var w = toolkit.workspaces.editor; [w.name, w.bounds, w.location, w.size].join(';')",
            "editor;0,0,1920,1080;0,0;1920,1080" },
        { "var p = w.add('panel', 'Tools', { name: 'tools' }); [p.text, p.type, p === w.findElement('tools'),"
          " p.parent === w.findElement('editor')].join()",
            "Tools,panel,true,true" },
        { "w.add('gadget')", "502: UI element type 'gadget' is unknown" },
        { "w.findElement('nobody')", "502: UI element type 'nobody'" },
        { "w.add()", "20" },
        { "w.findElement()", "20" },
        { "w.remove()", "20" },
    });
    // An empty type lists all elements; "tab" fits none of them.
    const auto all = workspace->getStatusForElements({});
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0].name, "tools");
    EXPECT_TRUE(workspace->getStatusForElements("tab").empty());
    EXPECT_EQ(workspace->getElementTitle(*all[0].element), "Tools");
    EXPECT_EQ(workspace->getElementTitle(*root), "");
    makeWidgets();
    // The control belongs to the window, which does not count as an element of the workspace.
    EXPECT_EQ(workspace->findElementForControl(&theControl), nullptr);
    run("p.setConfiguration = function (text) { this.text = text }");
    // Reaches the script function set just before, which writes the text and thereby the title.
    workspace->setElementConfiguration(*all[0].element, "Brushes");
    EXPECT_EQ(workspace->getElementTitle(*all[0].element), "Brushes");
    EXPECT_EQ(workspace->getDockingLocation("tools", "left"), (std::pair<void*, void*>()));
    EXPECT_EQ(run("w.remove(p); w.findElement('editor').children.length"), "0");

    // The toolkit's end lets go of the window.
    run("p = null");
    toolkit->exit(nullptr);
    // The test still holds the workspace, so the object is there to be asked, but its name and
    // window are gone.
    EXPECT_EQ(workspace->getName(), "");
    EXPECT_EQ(workspace->getProxyWindow(), nullptr);
}

TEST_F(Workspaces, NeedAWindow)
{
    // The default workspace has no window, so adding, removing and finding all fail, even with
    // good arguments.
    expectAnswers({
        { "toolkit.workspace === toolkit.workspaces['default']", "true" },
        { "toolkit.workspace.add('panel')", "-36" },
        { "toolkit.workspace.remove(1)", "-36" },
        { "toolkit.workspace.findElement('x')", "-33" },
    });
}

}
