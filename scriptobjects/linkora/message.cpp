#include "scriptobjects/linkora/message.h"

#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/transport/identity.h"
#include <algorithm>
#include <charconv>
#include <limits>
#include <unordered_map>

namespace VxObjects {

namespace {

using Message = Linkora::Message;

constexpr std::string_view kReservedNames[] = { "Sender", "Sender-ID", "Target", "Timeout", "Type",
    "Response-Request", "Timestamp", "Content-Length", "Serial-Number", "Received", "Result", "Error",
    "Error-Code", "@LK>Version", "@LK>Digest", "@LK>MD5", "Version" };
constexpr std::string_view kBuiltInTypes[] = { "Corvane", "Debug", "Receive", "Received", "Result", "Error",
    "Idle", "Timeout", "Log", "Ignore", "Processed", "Launched" };

constexpr std::string_view kEscape = "@HDR>";
constexpr std::string_view kDigestName = "@LK>MD5";

// The first versions knew no escape for headers with reserved names.
bool escapesHeaders(std::string_view version)
{
    return !version.empty() && version != "1.0" && version != "2.0";
}

// As strtoul reads it, whatever follows. What is too large becomes the largest number.
template <class Number> Number toNumber(std::string_view text)
{
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\v\f"), text.size()));
    Number number = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc::result_out_of_range)
        return std::numeric_limits<Number>::max();
    return number;
}

// A line feed would end the header, and the rest be taken for further headers.
VoString inOneLine(std::string_view text)
{
    VoString line(text);
    std::ranges::replace(line, '\n', ' ');
    return line;
}

// The headers that have a field of their own.
struct TextRow
{
    std::string_view name;
    VoString Message::*field;
};
constexpr TextRow kTextRows[] = {
    { "Sender", &Message::sender },
    { "Target", &Message::target },
    { "Type", &Message::type },
    { "Response-Request", &Message::responseRequest },
};

struct NumberRow
{
    std::string_view name;
    uint32_t Message::*field;
};
constexpr NumberRow kNumberRows[] = {
    { "Serial-Number", &Message::serial },
    { "Received", &Message::received },
    { "Result", &Message::result },
    { "Error", &Message::error },
};

// Takes the headers of a message in one after the other.
class HeaderReader
{
public:
    HeaderReader(Message& message, std::string_view text)
        : m_message(message)
        , m_text(text)
    {
    }

    // Answers where the body begins.
    std::size_t readAll()
    {
        while (m_position < m_text.size() && m_text[m_position] != '\n')
            readLine();
        std::ranges::reverse(m_message.headers);
        return std::min(m_position + 1, m_text.size());
    }

    std::size_t contentLength = 0;
    bool hasTimestamp = false;
    // Where the text begins that the digest is of, and the digest.
    std::size_t digestedFrom = 0;
    std::optional<VoString> digest;

private:
    // A line without a colon becomes part of the next name.
    void readLine()
    {
        const std::size_t colon = std::min(m_text.find(':', m_position), m_text.size());
        const std::size_t end = std::min(m_text.find('\n', colon), m_text.size());
        const std::string_view name = m_text.substr(m_position, colon - m_position);
        const std::string_view value =
            m_text.substr(std::min(colon + 1, end), end - std::min(colon + 1, end));
        m_position = std::min(end + 1, m_text.size());
        take(name, value);
    }

    void take(std::string_view name, std::string_view value)
    {
        if (const auto* row = std::ranges::find(kTextRows, name, &TextRow::name); row != std::end(kTextRows))
            m_message.*row->field = value;
        else if (const auto* row = std::ranges::find(kNumberRows, name, &NumberRow::name);
                 row != std::end(kNumberRows))
            m_message.*row->field = toNumber<uint32_t>(value);
        else if (name == "Timeout")
            m_message.timeout = toNumber<uint64_t>(value);
        else if (name == "Timestamp")
            takeTimestamp(value);
        else if (name == "Content-Length")
            contentLength = toNumber<uint32_t>(value);
        else if (name == "Version")
            takeVersion("@LK>" + VoString(value));
        else if (name == "@LK>Version")
            takeVersion(VoString(value));
        else if (name == "@LK>Digest" || name == kDigestName)
            takeDigest(name, value);
        else
            addHeader(m_isEscaping && name.starts_with(kEscape) ? name.substr(kEscape.size()) : name, value);
    }

    // As the message does it, but quick for any number of headers: their author is not verified yet.
    void addHeader(std::string_view name, std::string_view value)
    {
        if (name.empty())
            return;
        const auto [place, isNew] = m_places.try_emplace(name, m_message.headers.size());
        if (isNew)
            m_message.headers.push_back({ VoString(name), VoString(value) });
        else
            m_message.headers[place->second].value = value;
    }

    void takeTimestamp(std::string_view value)
    {
        m_message.timestamp = toNumber<uint32_t>(value);
        hasTimestamp = m_message.timestamp != 0;
    }

    void takeVersion(VoString version)
    {
        m_message.version = std::move(version);
        m_isEscaping = m_isEscaping && escapesHeaders(m_message.version);
    }

    // A digest of another kind is nothing that can be compared, and hides the one behind it.
    void takeDigest(std::string_view name, std::string_view value)
    {
        if (m_hasOtherDigest)
            return;
        m_hasOtherDigest = name != kDigestName;
        digestedFrom = m_position;
        // Lines before it are not covered, so no digest is right there.
        const bool isFirst = name.data() == m_text.data();
        digest = m_hasOtherDigest ? std::nullopt : std::optional(isFirst ? VoString(value) : VoString());
    }

    Message& m_message;
    std::string_view m_text;
    std::size_t m_position = 0;
    // Of each header in the message, the oldest first.
    std::unordered_map<std::string_view, std::size_t> m_places;
    bool m_isEscaping = true;
    bool m_hasOtherDigest = false;
};

// Old programs answer with the type of the message and a line that names its serial.
void modernise(Message& message)
{
    constexpr NumberRow kOldReplies[] = { { "Received", &Message::received }, { "Result", &Message::result },
        { "Error", &Message::error } };

    if (message.type == "debug")
        return;
    for (const auto& [kind, field] : kOldReplies) {
        if (message.*field == Message::kNone)
            continue;
        message.serial = std::exchange(message.*field, Message::kNone);
        if (message.type != kind)
            message.type = VoString(kind) + (message.isCustomType() ? message.type : VoString());
    }
}

void addLine(VoString& text, std::string_view name, std::string_view value)
{
    text.append(name).append(":").append(value).append("\n");
}

}

MessageGlobals& MessageGlobals::instance()
{
    static MessageGlobals globals;
    return globals;
}

Linkora::Message::Message()
    : timestamp(nowSeconds())
{
}

std::optional<VoString> Linkora::Message::toText() const
{
    if (target.empty() || sender.empty() || body.size() > kLargestBody)
        return {};

    VoString text;
    addLine(text, "@LK>Version", inOneLine(version));
    addLine(text, "Target", inOneLine(target));
    addLine(text, "Sender", inOneLine(sender));
    addLine(text, "Sender-ID", senderId());
    if (timeout != 0)
        addLine(text, "Timeout", std::to_string(timeout));
    if (!type.empty())
        addLine(text, "Type", inOneLine(type));
    if (!responseRequest.empty())
        addLine(text, "Response-Request", inOneLine(responseRequest));
    for (const Header& header : headers) {
        // The reader takes it for the name up to its first colon.
        const std::string_view name = std::string_view(header.name).substr(0, header.name.find(':'));
        const bool isEscaped =
            escapesHeaders(version) && std::ranges::find(kReservedNames, name) != std::end(kReservedNames);
        addLine(text, (isEscaped ? VoString(kEscape) : VoString()) + inOneLine(header.name),
            inOneLine(header.value));
    }
    addLine(text, "Timestamp", " " + std::to_string(nowSeconds()));
    addLine(text, "Serial-Number", std::to_string(serial));
    for (const auto& [name, field] : kNumberRows)
        if (field != &Message::serial && this->*field != kNone)
            addLine(text, name, std::to_string(this->*field));
    addLine(text, "Content-Length", std::to_string(body.size()));
    text += "\n" + body;

    if (!MessageGlobals::instance().addDigest)
        return text;
    VoString signedText;
    addLine(signedText, kDigestName, messageDigest(text));
    return signedText + text;
}

std::size_t Linkora::Message::fromText(std::string_view text)
{
    *this = Message();
    version = "1.0";
    digestStatus = "NODIGEST";

    HeaderReader reader(*this, text);
    const std::size_t bodyStart = reader.readAll();
    body = text.substr(bodyStart, reader.contentLength);
    const std::size_t end = bodyStart + body.size();

    if (reader.digest && MessageGlobals::instance().checkDigest) {
        const std::string_view digested = text.substr(reader.digestedFrom, end - reader.digestedFrom);
        const bool isRight = !reader.digest->empty() && *reader.digest == messageDigest(digested);
        digestStatus = isRight ? "" : "REJECTED";
    }
    if (!reader.hasTimestamp)
        timestamp = timeout > 0 ? nowSeconds() : 0;
    modernise(*this);
    return std::min(text.find_first_not_of('\n', end), text.size());
}

void Linkora::Message::addHeader(std::string_view name, std::string_view value)
{
    if (name.empty())
        return;
    const auto found = std::ranges::find(headers, name, &Header::name);
    if (found == headers.end())
        headers.insert(headers.begin(), { VoString(name), VoString(value) });
    else
        found->value = value;
}

VoString Linkora::Message::getHeader(std::string_view name) const
{
    const auto found = std::ranges::find(headers, name, &Header::name);
    return found == headers.end() ? VoString() : found->value;
}

bool Linkora::Message::hasHeader(std::string_view name) const
{
    return std::ranges::find(headers, name, &Header::name) != headers.end();
}

void Linkora::Message::removeHeader(std::string_view name)
{
    std::erase_if(headers, [&](const Header& header) { return header.name == name; });
}

bool Linkora::Message::isCustomType() const
{
    return std::ranges::find(kBuiltInTypes, type) == std::end(kBuiltInTypes);
}

bool Linkora::Message::isReply() const
{
    constexpr std::string_view kKinds[] = { "Received", "Processed", "Result", "Error", "Timeout" };
    return isOldReply() || std::ranges::find(kKinds, type) != std::end(kKinds);
}

bool Linkora::Message::isForScripts() const
{
    return !isReply() && !isEmptyScript() && type != "Debug" && type != "Log" && type != kPlaceholderType;
}

bool Linkora::Message::wants(std::string_view replyKind) const
{
    return (' ' + responseRequest + ' ').find(' ' + VoString(replyKind) + ' ') != VoString::npos;
}

ReplyKind Linkora::Message::getReplyKind() const
{
    constexpr std::pair<std::string_view, ReplyKind> kKinds[] = { { "Received", ReplyKind::Received },
        { "Result", ReplyKind::Result }, { "Error", ReplyKind::Error }, { "Timeout", ReplyKind::Timeout },
        { "Log", ReplyKind::Log }, { "Idle", ReplyKind::Idle } };

    if (type == kScriptType || type == "Debug")
        return received != kNone ? ReplyKind::Received
            : result != kNone    ? ReplyKind::Result
            : error != kNone     ? ReplyKind::Error
                                 : ReplyKind::Request;
    const auto* found = std::ranges::find(kKinds, type, &std::pair<std::string_view, ReplyKind>::first);
    return found == std::end(kKinds) ? ReplyKind::Other : found->second;
}

VoString Linkora::Message::describe(std::string_view title, Body shown) const
{
    VoString text = "LK " + VoString(title) + "------------------\n";
    const auto line = [&](std::string_view name, std::string_view value) {
        text.append(name).append(value).append("\n");
    };
    line("Target: ", target);
    line("Sender: ", sender);
    if (!type.empty())
        line("Type: ", type);
    line("Response-Request: ", responseRequest);
    if (timeout != 0) {
        line("Timeout: ", std::to_string(timeout));
        line("Deadline: ", std::to_string(timestamp + timeout));
    }
    line("Now: ", std::to_string(nowSeconds()));
    line("Serial-Number:", std::to_string(serial));
    line("Version:", version);
    for (const auto& [name, field] : kNumberRows)
        if (field != &Message::serial && this->*field != kNone)
            line(VoString(name) + ": ", std::to_string(this->*field));
    line("Content-Length: ", std::to_string(body.size()));
    line("Custom Headers:", "");
    for (const Header& header : headers)
        line("   " + header.name + ": ", header.value);
    line("", "");
    return text + (shown == Body::Shown ? body : "<<BODY OMITTED>>");
}

}
