#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/transport/identity.h"
#include <gtest/gtest.h>
#include <random>

using VxObjects::Linkora;
using VxObjects::MessageGlobals;
using VxObjects::ReplyKind;
using Message = Linkora::Message;

namespace {

Message simpleMessage(std::string body = "x=1")
{
    Message message;
    message.target = "b";
    message.sender = "a";
    message.serial = 7;
    message.body = std::move(body);
    return message;
}

Message read(std::string_view text)
{
    Message message;
    message.fromText(text);
    return message;
}

class WithoutDigest
{
public:
    WithoutDigest() { MessageGlobals::instance().addDigest = false; }
    ~WithoutDigest() { MessageGlobals::instance().addDigest = true; }
};

}

TEST(Message, IsWrittenInLines)
{
    const WithoutDigest off;
    const std::string before = std::to_string(VxObjects::nowSeconds());
    const std::string text = *simpleMessage().toText();
    const std::string expected = "@LK>Version:2.05\nTarget:b\nSender:a\nSender-ID:" + VxObjects::senderId()
        + "\nType:Corvane\nTimestamp: " + before + "\nSerial-Number:7\nContent-Length:3\n\nx=1";
    EXPECT_EQ(text, expected);
    EXPECT_FALSE(Message().toText());
}

TEST(Message, ComesBackAsItWas)
{
    Message message = simpleMessage(std::string("\0\n:\xFF", 4));
    message.type = "MyType";
    message.timeout = 12;
    message.responseRequest = "Result Error";
    message.addHeader("Target", "custom");
    message.addHeader("Content-Length:0", "");
    message.addHeader("Colour", "red\nTarget:stranger\n\nbody");
    message.addHeader("Colour", "red\nTarget:c");

    const std::string text = *message.toText();
    std::string two = text + text;
    Message copy;
    two.erase(0, copy.fromText(two));
    EXPECT_EQ(two, text);
    EXPECT_EQ(copy.target, "b");
    EXPECT_EQ(copy.sender, "a");
    EXPECT_EQ(copy.type, "MyType");
    EXPECT_EQ(copy.timeout, 12u);
    EXPECT_EQ(copy.responseRequest, "Result Error");
    EXPECT_EQ(copy.serial, 7u);
    EXPECT_EQ(copy.body, message.body);
    EXPECT_EQ(copy.getHeader("Target"), "custom");
    EXPECT_EQ(copy.getHeader("Colour"), "red Target:c");
    EXPECT_EQ(copy.getHeader("Sender-ID"), VxObjects::senderId());
    EXPECT_EQ(copy.digestStatus, "");
    // A second read leaves nothing of the first.
    copy.fromText("Sender:z\n\n");
    EXPECT_TRUE(copy.target.empty() && copy.headers.empty() && copy.body.empty());
    EXPECT_EQ(copy.type, "Corvane");
}

TEST(Message, IsReadFromOldPrograms)
{
    const Message reply = read("Version:1.0\nType:MyType\nResult:12\n\n");
    EXPECT_EQ(reply.type, "ResultMyType");
    EXPECT_EQ(reply.serial, 12u);
    EXPECT_EQ(reply.result, Message::kNone);
    const Message debug = read("Type:debug\nResult:12\n\n");
    EXPECT_EQ(debug.type, "debug");
    EXPECT_EQ(debug.result, 12u);
    EXPECT_EQ(read("Type:Corvane\nError:3\n\n").getReplyKind(), ReplyKind::Error);
    // Before version 2.05 nothing was escaped.
    Message old = simpleMessage();
    old.version = "2.0";
    old.addHeader("Target", "c");
    EXPECT_EQ(read(*old.toText()).target, "c");
    EXPECT_EQ(read("Content-Length:100\n\n0123456789").body, "0123456789");
    EXPECT_EQ(read("Content-Length:3").body, "");
}

TEST(Message, IsRejectedWhenItWasChanged)
{
    const std::string text = *simpleMessage().toText();
    EXPECT_EQ(read(text).digestStatus, "");
    std::string changed = text;
    changed.back() = '2';
    EXPECT_EQ(read(changed).digestStatus, "REJECTED");
    EXPECT_EQ(read("@LK>MD5:\n" + text.substr(text.find('\n') + 1)).digestStatus, "REJECTED");
    EXPECT_EQ(read(text.substr(text.find('\n') + 1)).digestStatus, "NODIGEST");
    EXPECT_EQ(read("ECHO_REQUEST:x\n" + text).digestStatus, "REJECTED");
    // Digests of another kind say nothing.
    EXPECT_EQ(read("@LK>Digest:1\n" + text).digestStatus, "NODIGEST");
}

// Whatever arrives is read within its bounds, and only what was signed counts as signed.
TEST(Message, TakesAnyBytes)
{
    std::mt19937 random(15);
    const std::string good = *simpleMessage("some text\nfor the body").toText();
    const std::string_view pieces[] = { "\n", ":", "Content-Length:", "99999999999999999999", "@LK>MD5",
        "@HDR>", "Timeout:-1", "Type:", "\n\n", "@LK>Digest:" };
    for (int round = 0; round < 20'000; ++round) {
        std::string text = good;
        for (int change = random() % 4; change >= 0; --change) {
            const std::size_t place = random() % text.size();
            const std::string_view piece = pieces[random() % std::size(pieces)];
            switch (random() % 4) {
            case 0:
                text[place] = static_cast<char>(random());
                break;
            case 1:
                text.resize(place + 1);
                break;
            case 2:
                text.insert(place, piece);
                break;
            default:
                text.erase(place, random() % 20 + 1);
                text += '.';
            }
        }
        Message message;
        const std::size_t end = message.fromText(text);
        ASSERT_LE(end, text.size());
        ASSERT_GT(end, 0u);
        const bool isSigned = message.digestStatus.empty();
        const bool isGood = message.body == "some text\nfor the body" && message.headers.size() == 1;
        ASSERT_TRUE(!isSigned || isGood) << text;
        message.target = message.sender = "a";
        message.version = "2.05";
        Message again;
        const std::string written = *message.toText();
        ASSERT_EQ(again.fromText(written), written.size()) << written;
        ASSERT_EQ(again.body, message.body);
    }
}

// It takes no noticeable time.
TEST(Message, HasAnyNumberOfHeaders)
{
    constexpr int kCount = 300'000;

    std::string text;
    for (int i = 0; i < kCount; ++i)
        text += std::to_string(i) + ":\n";
    const Message message = read(text + "7:seven\n\n");
    ASSERT_EQ(message.headers.size(), kCount);
    EXPECT_EQ(message.headers[0].name, std::to_string(kCount - 1));
    EXPECT_EQ(message.getHeader("7"), "seven");
}

TEST(Message, DescribesItselfForLogs)
{
    Message message = simpleMessage();
    message.timestamp = 100;
    message.timeout = 5;
    message.addHeader("Colour", "red");
    const std::string text = message.describe("sent", Message::Body::Omitted);
    for (const char* line : { "LK sent------------------\nTarget: b\nSender: a\nType: Corvane\n",
             "Deadline: 105\n", "Serial-Number:7\n", "Custom Headers:\n   Colour: red\n\n<<BODY OMITTED>>" })
        EXPECT_NE(text.find(line), text.npos) << line;
}

TEST(Identity, IsTheSameForAllProgramsOfAUser)
{
    const std::string user = VxObjects::getUserID();
    EXPECT_GE(user.size(), 16u);
    EXPECT_LE(user.size(), 32u);
    EXPECT_EQ(user.find_first_not_of("0123456789ABCDEF"), user.npos);
    EXPECT_NE(user, VxObjects::getMD5ID());
    EXPECT_NE(VxObjects::messageDigest("a"), VxObjects::messageDigest("b"));
}
