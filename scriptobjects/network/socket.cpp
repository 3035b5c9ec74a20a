#include "scriptobjects/network/socket.h"

#include "standins/engine/error.h"
#include <algorithm>

namespace VxObjects {

using VxCore::Encoding;
using VxCore::String;

namespace {

constexpr std::size_t kLongestPort = 30;
constexpr std::size_t kMostListeners = 64;

struct Addresses
{
    Addresses(const char* host, const char* port, int flags)
    {
        const addrinfo wanted { .ai_flags = flags, .ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM };
        if (getaddrinfo(host, port, &wanted, &first) != 0)
            first = nullptr;
    }
    Addresses(const Addresses&) = delete;
    ~Addresses()
    {
        if (first)
            freeaddrinfo(first);
    }

    addrinfo* first = nullptr;
};

void answerAtOnce(SOCKET socket)
{
    ULONG yes = 1;
    ioctlsocket(socket, FIONBIO, &yes);
    const int keepAlive = 1;
    setsockopt(socket, SOL_SOCKET, SO_KEEPALIVE, &keepAlive, sizeof keepAlive);
}

// Protocols count on the line ends that a script writes for them. Those of the editor's own texts, a carriage
// return alone, become line feeds.
String withLineFeeds(std::u16string text)
{
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == u'\r' && !std::u16string_view(text).substr(i + 1).starts_with(u'\n'))
            text[i] = u'\n';
    return text;
}

// How many bytes at the end begin a character that is not whole.
std::size_t cutBytes(const Encoding& encoding, std::string_view bytes)
{
    if (encoding.form != Encoding::Form::Utf8)
        return encoding.form == Encoding::Form::SingleByte ? 0 : bytes.size() % 2;
    for (std::size_t length = 1; length <= std::min<std::size_t>(bytes.size(), 3); ++length) {
        const auto byte = static_cast<uint8_t>(bytes[bytes.size() - length]);
        if (byte >= 0xC0)
            return length < (byte >= 0xF0 ? 4u : byte >= 0xE0 ? 3u : 2u) ? length : 0;
        if (byte < 0x80)
            break;
    }
    return 0;
}

}

Socket::Socket()
{
    WSAStartup(0x202);
    setEncoding("ASCII");
}

Socket::~Socket()
{
    close();
    WSACleanup();
}

void Socket::setEncoding(const String& name)
{
    const Encoding* const known = Encoding::find(name);
    m_encoding = known ? known : &Encoding::utf8();
    m_encodingName = known ? name : String(m_encoding->name);
}

int Socket::open(const String& address)
{
    close();
    m_text.clear();
    m_host = address;

    const std::string text = address.toUtf8();
    const std::size_t bracket = text.starts_with('[') ? text.find("]:") : std::string::npos;
    if (bracket != std::string::npos)
        return connect(text.substr(1, bracket - 1), text.substr(bracket + 2));
    const std::size_t colon = text.find(':');
    return colon == std::string::npos ? VxCore::kNoConnection
                                      : connect(text.substr(0, colon), text.substr(colon + 1));
}

int Socket::connect(const std::string& host, const std::string& port)
{
    if (port.size() > kLongestPort)
        return VxCore::kNoConnection;
    // A name may have several addresses, and the peer listen at one of them only.
    const Addresses found(host.c_str(), port.c_str(), 0);
    for (const addrinfo* each = found.first; each; each = each->ai_next) {
        const SOCKET socket = winsock::socket(each->ai_family, each->ai_socktype, each->ai_protocol);
        if (socket == INVALID_SOCKET)
            continue;
        if (::connect(socket, each->ai_addr, each->ai_addrlen) == 0) {
            take(socket);
            return VxCore::kDone;
        }
        closesocket(socket);
    }
    return VxCore::kNoConnection;
}

void Socket::take(SOCKET connection)
{
    answerAtOnce(connection);
    m_socket = connection;
}

int Socket::listen(int port)
{
    close();
    m_text.clear();
    const Addresses found(nullptr, std::to_string(port).c_str(), AI_PASSIVE);
    for (const addrinfo* each = found.first; each && m_listeners.size() < kMostListeners;
         each = each->ai_next) {
        if (each->ai_family != AF_INET && each->ai_family != AF_INET6)
            continue;
        const SOCKET socket = winsock::socket(each->ai_family, each->ai_socktype, each->ai_protocol);
        // A machine may have only one of the two families.
        if (socket == INVALID_SOCKET)
            continue;
        m_listeners.push_back(socket);
        constexpr int kWaiting = 5;
        if (bind(socket, each->ai_addr, each->ai_addrlen) != 0 || ::listen(socket, kWaiting) != 0) {
            close();
            return VxCore::kInputOutput;
        }
        answerAtOnce(socket);
    }
    return m_listeners.empty() ? VxCore::kInputOutput : int { VxCore::kDone };
}

int Socket::close()
{
    bool isDone = true;
    const auto end = [&](SOCKET socket) { isDone = closesocket(socket) == 0 && isDone; };
    if (m_socket != INVALID_SOCKET) {
        // A peer that closed first has shut it down already.
        shutdown(m_socket, SD_SEND);
        end(std::exchange(m_socket, INVALID_SOCKET));
    }
    std::ranges::for_each(std::exchange(m_listeners, {}), end);
    m_host.clear();
    m_cutCharacter.clear();
    return isDone ? int { VxCore::kDone } : VxCore::kInputOutput;
}

bool Socket::accept(Socket& connection)
{
    if (m_listeners.empty())
        return false;
    const SOCKET listener = m_listeners[m_nextListener++ % m_listeners.size()];
    sockaddr_storage peer {};
    socklen_t size = sizeof peer;
    const SOCKET accepted = ::accept(listener, reinterpret_cast<sockaddr*>(&peer), &size);
    if (accepted == INVALID_SOCKET)
        return false;

    char name[NI_MAXHOST] = {};
    getnameinfo(reinterpret_cast<const sockaddr*>(&peer), size, name, sizeof name, nullptr, 0, 0);
    m_host = name;
    connection.take(accepted);
    connection.m_host = m_host;
    connection.m_encoding = m_encoding;
    connection.m_encodingName = m_encodingName;
    return true;
}

Socket::Clock::time_point Socket::deadlineAfter(int seconds) const
{
    return Clock::now() + std::chrono::seconds(seconds);
}

bool Socket::waitFor(short event, Clock::time_point deadline) const
{
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - Clock::now()).count();
    WSAPOLLFD socket { .fd = m_socket, .events = event, .revents = 0 };
    return left > 0 && WSAPoll(&socket, 1, static_cast<INT>(std::min<int64_t>(left, INT32_MAX))) != 0;
}

// Takes in what is there. False for an error that is not just that there is nothing.
bool Socket::receive()
{
    char block[1024];
    const auto size = recv(m_socket, block, sizeof block, 0);
    if (size < 0)
        return WSAGetLastError() == WSAEWOULDBLOCK;
    if (size == 0)
        finish();
    else
        decode({ block, static_cast<std::size_t>(size) });
    return true;
}

// Nothing more will come. What never became a whole character still shows.
void Socket::finish()
{
    String rest;
    m_encoding->decode(std::exchange(m_cutCharacter, {}), rest);
    m_text += rest;
    close();
}

void Socket::decode(std::string_view bytes)
{
    m_cutCharacter += bytes;
    const std::size_t whole = m_cutCharacter.size() - cutBytes(*m_encoding, m_cutCharacter);
    String text;
    m_encoding->decode(std::string_view(m_cutCharacter).substr(0, whole), text);
    m_cutCharacter.erase(0, whole);
    m_text += text;
}

String Socket::takeText(std::size_t count)
{
    const String taken = std::u16string_view(m_text).substr(0, count);
    m_text.erase(0, count);
    return taken;
}

int Socket::read(String& text, Amount amount, std::size_t count)
{
    text.clear();
    if (m_text.empty() && m_socket == INVALID_SOCKET)
        return VxCore::kNotOpen;

    // Binary data that follows a line keeps its carriage returns, whatever the encoding was until then.
    const bool isText = amount != Amount::Line && !m_encoding->isBinary();
    const auto dropReturns = [&](std::size_t begin) {
        if (isText)
            m_text.erase(std::remove(m_text.begin() + begin, m_text.end(), u'\r'), m_text.end());
    };
    // As far as was looked for it.
    std::size_t lineEnd = 0;
    const auto isEnough = [&] {
        switch (amount) {
        case Amount::Available:
            return !m_text.empty();
        case Amount::Line:
            lineEnd = std::min(m_text.find(u'\n', lineEnd), m_text.size());
            return lineEnd < m_text.size();
        case Amount::Characters:
            return m_text.size() >= count;
        }
        return true;
    };
    const auto deadline = deadlineAfter(m_timeout);
    int code = VxCore::kDone;
    dropReturns(0);
    while (!isEnough() && m_socket != INVALID_SOCKET && code == VxCore::kDone) {
        const std::size_t before = m_text.size();
        if (!receive())
            code = VxCore::kTransferFailed;
        dropReturns(before);
        if (!isEnough() && m_socket != INVALID_SOCKET && !waitFor(POLLIN, deadline))
            break;
    }

    const bool isComplete = isEnough();
    if (amount == Amount::Line) {
        std::u16string line = m_text.substr(0, lineEnd);
        std::erase(line, u'\r');
        text = std::move(line);
        m_text.erase(0, lineEnd + (isComplete ? 1 : 0));
    } else {
        text = takeText(amount == Amount::Available ? m_text.size() : count);
    }
    if (code == VxCore::kDone && !isComplete && amount != Amount::Available && m_timeout > 0)
        return VxCore::kTimedOut;
    return code;
}

int Socket::write(const String& text, int& sentBytes)
{
    sentBytes = 0;
    if (m_socket == INVALID_SOCKET)
        return VxCore::kNotOpen;
    const std::string bytes =
        m_encoding->encode(m_encoding->isBinary() ? text : withLineFeeds(std::u16string(text.view())));
    const auto deadline = deadlineAfter(m_timeout);
    std::size_t sent = 0;
    while (sent < bytes.size()) {
        const auto size = static_cast<INT>(std::min<std::size_t>(bytes.size() - sent, INT32_MAX));
        const INT count = winsock::send(m_socket, bytes.data() + sent, size, 0);
        if (count < 0 && WSAGetLastError() != WSAEWOULDBLOCK)
            break;
        sent += static_cast<std::size_t>(std::max(count, 0));
        if (sent < bytes.size() && !waitFor(POLLOUT, deadline))
            break;
    }
    sentBytes = static_cast<int>(std::min<std::size_t>(sent, INT32_MAX));
    return sent < bytes.size() && m_timeout > 0 ? VxCore::kTimedOut : int { VxCore::kDone };
}

bool Socket::isAtEnd()
{
    if (!m_text.empty())
        return false;
    if (m_socket == INVALID_SOCKET)
        return true;
    constexpr int kShortestWait = 5;
    waitFor(POLLIN, deadlineAfter(m_timeout < 1 ? kShortestWait : m_timeout));
    char byte = 0;
    if (recv(m_socket, &byte, 1, MSG_PEEK) == 1)
        return false;
    finish();
    return m_text.empty();
}

bool Socket::isConnected()
{
    sockaddr_storage peer {};
    socklen_t size = sizeof peer;
    if (m_socket == INVALID_SOCKET || getpeername(m_socket, reinterpret_cast<sockaddr*>(&peer), &size) == 0)
        return m_socket != INVALID_SOCKET;
    close();
    return false;
}

}
