#pragma once

#include "scriptobjects/linkora/linkora.h"
#include <atomic>
#include <optional>
#include <vector>

namespace VxObjects {

// What a message is to its receiver.
enum class ReplyKind : uint8_t { Other, Request, Received, Result, Error, Timeout, Log, Idle };

// A script, an answer or a notice on its way from one program to another. A plain value: each owner and each
// queue has its own copy.
struct Linkora::Message
{
    static constexpr uint32_t kNone = 0xFFFFFFFF;
    static constexpr const char* kScriptType = "Corvane";
    // Holds the place of an answer in the queue of the endpoint that waits for it.
    static constexpr const char* kPlaceholderType = "Ignore";

    // What is read from another program has to fit into memory several times.
    static constexpr std::size_t kLargestBody = 128 << 20;

    // In seconds, for a message without a time of its own.
    static constexpr uint64_t kUsualTimeout = 600;

    struct Header
    {
        VoString name;
        VoString value;
    };

    VoString target;
    VoString sender;
    // Seconds that the message lives from its time stamp on; 0 is the usual time.
    uint64_t timeout = 0;
    VoString type = kScriptType;
    // The kinds of answers that the sender wants, with blanks between.
    VoString responseRequest;
    // Seconds since 1970.
    int64_t timestamp;
    // Answers have the serial of the message that they answer.
    uint32_t serial = 0;
    // In answers of old programs: the serial that is answered.
    uint32_t received = kNone;
    uint32_t result = kNone;
    uint32_t error = kNone;
    // The newest first.
    std::vector<Header> headers;
    VoString body;
    VoString version = "2.05";
    // Of a message that was read: empty when the digest is right, "REJECTED" when it is wrong, "NODIGEST"
    // when there is none or it was not checked.
    VoString digestStatus;
    // When a queue gives it up, in milliseconds of the clock for waits.
    double expiry = 0;
    // In the queue of its sender: whether its target was there before, and is to be started anew when it ends
    // without the message.
    bool startsTarget = false;

    Message();

    // Nothing without a target or a sender, or when the body is too large.
    std::optional<VoString> toText() const;
    // Takes any bytes; answers where the next message begins.
    std::size_t fromText(std::string_view text);

    void addHeader(std::string_view name, std::string_view value);
    // Empty when there is none.
    VoString getHeader(std::string_view name) const;
    bool hasHeader(std::string_view name) const;
    void removeHeader(std::string_view name);

    bool isCustomType() const;
    // Whether it is an answer in the form of old programs.
    bool isOldReply() const { return received != kNone || result != kNone || error != kNone; }
    bool isReply() const;
    // Whether it is to be run, and neither an answer nor a notice.
    bool isForScripts() const;
    // A script without text, which is neither sent nor run.
    bool isEmptyScript() const { return type == kScriptType && body.empty() && !isOldReply(); }
    bool wants(std::string_view replyKind) const;
    ReplyKind getReplyKind() const;

    // For logs.
    enum class Body : uint8_t { Omitted, Shown };
    VoString describe(std::string_view title, Body shown) const;
};

// Whether messages are written with a digest, and whether a wrong one is refused: as the registered facts of
// this program say.
struct MessageGlobals
{
    std::atomic<bool> checkDigest = true;
    std::atomic<bool> addDigest = true;

    static MessageGlobals& instance();
};

}
