#include "tests/standins/engine/script_fixture.h"

#include "standins/engine/dialogs.h"
#include "standins/engine/global_dialogs.h"
#include "standins/windows/message_box.h"
#include "standins/windows/windows_driver.h"

using GlobalDialogsTest = ScriptTest;

TEST_F(GlobalDialogsTest, ShowWhatScriptsSay)
{
    auto dialogs = VxCore::Ref<VxScript::GlobalDialogs>::adopt(new VxScript::GlobalDialogs);
    engine->getService<VxScript::LiveObjectAPI>()->getGlobalObject()->addComponent(dialogs.get());

    EXPECT_EQ(run("alert(['a', 1], 'Title', true)"), "undefined");
    WindowsDriver::answerNextMessageBox(IDNO);
    EXPECT_EQ(run("confirm('Sure?')"), "false");
    EXPECT_EQ(run("confirm('Sure?', true)"), "false") << "the default button answers";
    EXPECT_EQ(run("prompt('Name?', 'Ann')"), "null");
    VxCore::Dialogs::setPromptHandler(
        [](const VxCore::String&, const VxCore::String& text, VxCore::String& answer) {
            answer += text;
            return true;
        });
    EXPECT_EQ(run("prompt('Name?', 'Ann')"), "AnnName?");
    VxCore::Dialogs::setPromptHandler(nullptr);

    auto boxes = WindowsDriver::takeShownMessageBoxes();
    ASSERT_GE(boxes.size(), 3u);
    EXPECT_EQ(boxes[0].text, u"a,1");
    EXPECT_EQ(boxes[0].caption, u"Title");
    EXPECT_TRUE(boxes[0].style & MB_ICONERROR);
    EXPECT_EQ(boxes[1].text, u"Sure?");
}
