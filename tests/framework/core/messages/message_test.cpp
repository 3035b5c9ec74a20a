#include "framework/core/messages/message.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/messages/messenger.h"
#include "framework/core/messages/scroll_message.h"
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

TEST(Message, CopiesAsWhatItIs)
{
    const CMessage& slid = CValMsg<CNumber>(nullptr, "test/slider", CValueMessage::kTracked, { 3, 2, 1 });
    const std::unique_ptr<CMessage> slidLater = slid.clone();
    EXPECT_EQ(dynamic_cast<CValMsg<uint32_t>*>(slidLater.get()), nullptr);
    const auto& values = dynamic_cast<const CValMsg<CNumber>&>(*slidLater);
    EXPECT_EQ(values.values(), (ValueChange<CNumber> { .now = 3, .previous = 2, .start = 1 }));
    EXPECT_EQ(values.value(), 7u);

    const ScrollState state { { 0, 5 }, { 0, 5 }, { 0, 150 }, { 100, 50 } };
    const std::unique_ptr<CMessage> scrolledLater = CScrollMessage(nullptr, "test/pane", state).clone();
    EXPECT_EQ(dynamic_cast<const CScrollMessage&>(*scrolledLater).state(), state);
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

    auto button = std::make_unique<CMessenger>();
    const CCommandMessage click(button.get(), "test/go");
    button.reset();
    EXPECT_EQ(click.source(), nullptr);
}

struct Item final : MenuMessageItem
{
    CStr log;
    void note(const CStr& what) { log += what + ";"; }

    CObjID getID() const override { return "test/item"; }
    void setEnabled(bool on) override { note(on ? "on" : "off"); }
    void setChecked(bool on) override { note(on ? "mark" : "clear"); }
    CStr getTitle() const override { return "text"; }
    void setTitle(const CStr& title) override { note(title); }
    CObjID getTag() const override { return CObjID::fromNumber(3); }
    void setTag(CObjID tag) override { note(CStr::fromUInt32(tag.number()) + "="); }
};

TEST(MenuMessage, ReachesItsItem)
{
    Item item;
    const CMenuMessage message("test/item", &item, true);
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
    EXPECT_EQ(item.log, "on;clear;new;9=;");
}

TEST(MenuCommand, OutlivesItsItem)
{
    auto item = std::make_unique<Item>();
    const CMenuCommand command(*item);
    const std::unique_ptr<CMessage> later = command.clone();
    const auto& copy = dynamic_cast<const CMenuCommand&>(*later);
    EXPECT_EQ(copy.item(), item.get());
    item.reset();
    EXPECT_EQ(copy.item(), nullptr);
    EXPECT_EQ(copy.id(), CObjID("test/item"));
}

}
}
