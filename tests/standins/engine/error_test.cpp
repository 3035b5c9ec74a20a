#include "standins/engine/error.h"
#include "standins/engine/live_object.h"
#include "standins/engine/localizer.h"
#include <gmock/gmock.h>

using namespace VxCore;

TEST(Error, TellsTheLastEntryFirst)
{
    Error error(41, "too big");
    error.push(1242, "Illegal argument - argument 1");
    EXPECT_EQ(error.getCode(), 1242);
    EXPECT_EQ(error.getFullText(), "Illegal argument - argument 1\n- too big");

    error.push(error);
    EXPECT_EQ(error.getCount(), 4u);
}

TEST(Error, PutsTheValueIntoTheText)
{
    Error::defineError(502, "Type '%1' is unknown");
    const struct
    {
        int code;
        Variant value;
        const char* with;
        const char* without;
    } cases[] = {
        { 24, "open", "open is not a function", "Value is not a function" },
        { 19, 5, "Bad argument: 5", "Bad argument" },
        { 1, ": Not a container", "Failed: Not a container", "Failed" },
        { 502, "Box", "Type 'Box' is unknown", "Type '' is unknown" },
    };
    for (const auto& [code, value, with, without] : cases) {
        Error error;
        error.pushWithArgument(code, value);
        EXPECT_EQ(error.getFullText(), with);
        EXPECT_EQ(Error(code).getFullText(), without);
    }
    Error::undefineError(502);
    EXPECT_EQ(Error(502).getFullText(), "Unknown error");
}

TEST(Error, IsRecordedOnceForAnOperation)
{
    LiveObject object;
    uint32_t id = 0;
    ASSERT_EQ(object.createIDForName("size", id, kReadWriteProperty), kDone);

    Error error;
    EXPECT_EQ(object.setError(object, kDone, id, &error), kDone);
    EXPECT_TRUE(error.isEmpty());
    EXPECT_EQ(object.setError(object, kOutOfRange, id, &error), kOutOfRange);
    EXPECT_EQ(object.setError(object, kOutOfRange, id, &error), kOutOfRange);
    EXPECT_EQ(error.getFullText(), "size is out of range");
}

namespace {
struct French : Localizer
{
    bool getGlossa(String& text, const String& locale, const String&) override
    {
        if (!text.view().starts_with(u"$$$/Word=") || locale != "fr_FR")
            return false;
        text = "mot";
        return true;
    }
    bool getLocale(String& locale) override
    {
        locale = "fr_FR";
        return true;
    }
    bool getErrorMsg(int code, String& message) override
    {
        if (code != 1200)
            return Localizer::getErrorMsg(code, message);
        message = "$$$/Word=word";
        return true;
    }
};
}

TEST(Localizers, AnswerFromTheTopAndLeaveWhenDestroyed)
{
    EXPECT_EQ(String("$$$/Word=a=b").localize(), "a=b");
    {
        French base;
        Localizer::set(&base);
        Localizer silent;
        Localizer::push(&silent);
        EXPECT_EQ(String("$$$/Word=word").localize(), "mot");
        EXPECT_EQ(String("$$$/Other=other").localize(), "other");
        EXPECT_EQ(String("Word=word").localize(), "Word=word");
        EXPECT_EQ(Error(1200).getFullText(), "mot");
        EXPECT_EQ(Error(46).getFullText(), "Value is read-only");
    }
    EXPECT_EQ(String("$$$/Word=word").localize(), "word");
    EXPECT_EQ(Localizer::currentLocale(), "en_US");
}
