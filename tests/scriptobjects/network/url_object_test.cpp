#include "scriptobjects/network/url_object.h"
#include "tests/standins/engine/script_fixture.h"

namespace {

class UrlTest : public ScriptTest
{
};

TEST_F(UrlTest, TakesUrlsApart)
{
    engine->getService<VxScript::LiveObjectAPI>()->addClass(
        VxCore::Ref<VxObjects::URLObject>::adopt(new VxObjects::URLObject).get());
    run("function parts(text) { var u = new URL(text);"
        " return [u.valid, u.scheme, u.user, u.host, u.port, u.path, u.query, u.fragment, "
        "u.location].join('|') }");
    const std::pair<const char*, const char*> cases[] = {
        { "http://ann:secret@example.com:8080/a/b.html?x=1&y=?#part",
            "true|http|ann|example.com|8080|/a/b.html|x=1&y=?|part|" },
        { "http://[::1]:65535/", "true|http||[::1]|65535|/|||" },
        { "oxbel-linkora://lumivorex/run?6*7", "true|oxbel-linkora||lumivorex||/run|6*7||" },
        { "mailto:ann@example.com", "true|mailto||||ann@example.com|||" },
        { "C:\\pictures", "false||||||||" },
        { "", "false||||||||" },
    };
    for (auto [text, parts] : cases) {
        VxCore::Variant answer;
        engine->callFunction({}, "parts", { VxCore::String(text) }, answer);
        EXPECT_EQ(answer.toString().toUtf8(), parts) << text;
    }
}

}
