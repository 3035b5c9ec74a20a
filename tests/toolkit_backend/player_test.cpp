#include "tests/toolkit_backend/dialog_fixture.h"

// There is none, and dialogs with one work all the same.
TEST_F(DialogTest, DoesWithoutAPlayer)
{
    run("d = new Window(\"dialog { text: 'Ask', p: MoviraPlayer { title: 'Film' }, ok: Button { text: 'OK' } "
        "}\");"
        "d.p.loadMovie('http://example.com/film.swf'); d.p.enabled = false;"
        "answer = [d.p.invokePlayerFunction('f', 1), d.p.enabled, d.p.preferredSize.width > 100].join()");
    WindowsDriver::waitForWindow(u"Ask");
    WindowsDriver::clickText(u"OK");
    EXPECT_EQ(run("d.show() + answer"), "1,false,true");
}
