#include "framework/core/messages/message.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/messages/messenger.h"
#include "framework/core/text/string.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

TEST(Message, CopyWasNotPosted)
{
    CMessenger source;
    CValueMessage posted(&source, CKeyModifiers(CKeyModifiers::kShift), CTime { 5 }, "test/changed", 7);
    posted.setPosted(true);
    CValueMessage assigned;
    EXPECT_EQ(assigned.value(), 1u);
    assigned.setPosted(true);
    assigned = posted;
    const std::unique_ptr<CMessage> clone = posted.clone();

    for (const CMessage* copy : std::initializer_list<const CMessage*> { &assigned, clone.get() }) {
        EXPECT_FALSE(copy->isPosted());
        EXPECT_EQ(copy->source(), &source);
        EXPECT_TRUE(copy->modifiers().has(CKeyModifiers::kShift));
        EXPECT_EQ(copy->time(), CTime { 5 });
        EXPECT_EQ(copy->id(), CObjID("test/changed"));
        EXPECT_EQ(dynamic_cast<const CValueMessage&>(*copy).value(), 7u);
    }
}

TEST(Message, ForgetsItsSource)
{
    CMessenger source;
    CMessenger other;
    CCommandMessage message(&source, "test/go");
    message.forgetSource(other);
    EXPECT_EQ(message.source(), &source);
    message.forgetSource(source);
    EXPECT_EQ(message.source(), nullptr);
}

struct Item : MenuMessageItem
{
    CStr log;
    void note(const CStr& what, uint32_t position) { log += what + CStr::fromUInt32(position) + ";"; }

    void setEnabled(bool on, CMenu*, uint32_t position) override { note(on ? "on" : "off", position); }
    void setChecked(bool on, CMenu*, uint32_t position) override { note(on ? "mark" : "clear", position); }
    CStr getText() const override { return "text"; }
    void setText(const CStr& text, CMenu*, uint32_t position) override { note(text, position); }
    uint32_t getValue() const override { return 3; }
    void setValue(uint32_t value, CMenu*, uint32_t position) override
    {
        note(CStr::fromUInt32(value) + "=", position);
    }
};

TEST(MenuMessage, ReachesItsItem)
{
    Item item;
    const CMenuMessage message("test/item", &item, nullptr, 4, true);
    const CMenuMessage withoutItem;
    for (const CMenuMessage* used : { &message, &withoutItem }) {
        const bool hasItem = used == &message;
        used->enableItem(true);
        used->checkItem(false);
        used->setItemText("new");
        used->setItemValue(9);
        used->setShortcut({ 10, {} });
        EXPECT_EQ(used->getItemText(), hasItem ? "text" : "");
        EXPECT_EQ(used->getItemValue(), hasItem ? 3u : 0u);
        EXPECT_EQ(used->getShortcut(), MenuShortcut());
    }
    EXPECT_EQ(item.log, "on4;clear4;new4;9=4;");
}

}
}
