#include "hostactions/descriptor_registry.h"
#include "hostactions/events.h"
#include "hostactions/host_reference.h"
#include "tests/hostactions/host_actions_test.h"

using testing::ElementsAre;

using EventsTest = HostActionsTest;

namespace {

// Gives the full error text as UTF-8, or an empty string when the action raises nothing.
std::string textOf(auto action)
{
    try {
        action();
    } catch (const VxCore::Error& error) {
        return error.getFullText().toUtf8();
    }
    return {};
}

}

TEST_F(EventsTest, ExplainWhyTheyFail)
{
    const std::string general =
        "General Lumivorex error occurred. This functionality may not be available in this"
        " version of Lumivorex.";
    const struct
    {
        // A result of -128 becomes 8007 alone and its message is dropped. Other failures push the
        // result first and then 8800, which carries the message or a placeholder when there is
        // none; curly quotes come out straight.
        HostResult result;
        std::u16string message;
        std::vector<int> codes;
        std::string text;
    } cases[] = {
        { -128, u"Ignored.", { 8007 }, "User cancelled the operation" },
        { -50, u"The layer \u201cSky\u201d is locked.", { -50, 8800 },
            general + "\n- The layer \"Sky\" is locked." },
        { 7, {}, { 7, 8800 }, general + "\n- <no additional information available>" },
    };
    for (const auto& [result, message, codes, text] : cases) {
        editor.prepareFailure('Frob', result, message);
        EXPECT_EQ(codesOf([] { playEventNoArgs('Frob'); }), codes);
        editor.prepareFailure('Frob', result, message);
        EXPECT_EQ(textOf([] { playEventNoArgs('Frob'); }), text);
        editor.prepareFailure('Frob', result, message);
        // The trying form hands the result back instead of raising it.
        EXPECT_EQ(tryPlayEvent('Frob', {}), result);
    }
    EXPECT_EQ(getPluginErrorMessage(8003), u"Unknown scripting error occurred.");
}

TEST_F(EventsTest, PlayUnderTheApplicationsDialogMode)
{
    editor.prepare('Frob', { 0, { { 'rslt', 1 } } });
    applicationDialogMode = kAllDialogs;
    CLxHostDescriptor result;
    playEventNoArgsInto(result, 'Frob');
    EXPECT_EQ(result.getInteger('rslt'), 1);

    applicationDialogMode = kErrorDialogs;
    // The prepared answer is used up, so both plays end with 4, and neither raises. The silent
    // form logs "none" although the application's mode is kErrorDialogs.
    tryPlayEvent('Frob', {});
    tryPlayEventSilently('Frob', {});
    EXPECT_THAT(played,
        ElementsAre(R"({"play":"Frob","dialogs":"all","arguments":[],"result":0})",
            R"({"play":"Frob","dialogs":"errors","arguments":[],"result":4})",
            R"({"play":"Frob","dialogs":"none","arguments":[],"result":4})"));
}

TEST_F(EventsTest, DescriptorsAreKeptUnderAText)
{
    CLxHostDescriptor descriptor;
    descriptor.putInteger('long', 1);
    registerHostDescriptor({ u"my options" }, descriptor);

    CLxHostDescriptor found;
    EXPECT_TRUE(getRegisteredHostDescriptor(u"my options", found));
    EXPECT_TRUE(found.isEqual(descriptor));
    eraseRegisteredHostDescriptor(u"my options");
    // The lookup still returns true after the erasure; only the emptied descriptor shows that
    // nothing is kept.
    EXPECT_TRUE(getRegisteredHostDescriptor(u"my options", found));
    EXPECT_TRUE(found.isEmpty());
}

TEST_F(EventsTest, AreReportedUntilTheNotifierIsRemoved)
{
    int count = 0;
    const auto onEvent = [](HostID, CLxHostDescriptorHandle, uint32_t, void* data) {
        ++*static_cast<int*>(data);
    };
    editor.prepare('Frob', {});
    addHostNotifier(nullptr, 'Frob', onEvent, &count);
    playEventNoArgs('Frob');
    // Takes the same four values as the registration. The second play then leaves the count at 1,
    // and removing once more raises an error.
    removeHostNotifier(nullptr, 'Frob', onEvent, &count);
    editor.prepare('Frob', {});
    playEventNoArgs('Frob');
    EXPECT_EQ(count, 1);
    EXPECT_FALSE(codesOf([&] { removeHostNotifier(nullptr, 'Frob', onEvent, &count); }).empty());
}
