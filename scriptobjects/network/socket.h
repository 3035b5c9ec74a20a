#pragma once

#include "standins/engine/encoding.h"
#include "standins/windows/sockets.h"
#include <chrono>
#include <optional>
#include <vector>

namespace VxObjects {

// One end of a TCP connection that carries text, or a port that waits for connections. What can fail answers
// an error code of the engine, 0 for success.
class Socket
{
public:
    Socket();
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;
    ~Socket();

    // The address is "host:port", with an IPv6 host in "[]".
    int open(const VxCore::String& address);
    int listen(int port);
    int close();

    // The next connection that waits at the port, taken over by the other socket; false when there is none.
    bool accept(Socket& connection);

    enum class Amount { Available, Line, Characters };
    // What came before an error is given all the same.
    int read(VxCore::String& text, Amount amount, std::size_t count = 0);
    int write(const VxCore::String& text, int& sentBytes);

    // Waits until the peer sends something or closes.
    bool isAtEnd();
    bool isConnected();

    const VxCore::String& getHost() const { return m_host; }
    const VxCore::String& getEncoding() const { return m_encodingName; }
    void setEncoding(const VxCore::String& name);
    int getTimeout() const { return m_timeout; }
    void setTimeout(int seconds) { m_timeout = std::max(seconds, 0); }

private:
    using Clock = std::chrono::steady_clock;

    int connect(const std::string& host, const std::string& port);
    void take(SOCKET connection);
    bool receive();
    void finish();
    void decode(std::string_view bytes);
    VxCore::String takeText(std::size_t count);
    bool waitFor(short event, Clock::time_point deadline) const;
    Clock::time_point deadlineAfter(int seconds) const;

    VxCore::String m_host;
    const VxCore::Encoding* m_encoding;
    VxCore::String m_encodingName;
    // Text that has arrived and was not read, and the first bytes of a character that has not arrived whole.
    std::u16string m_text;
    std::string m_cutCharacter;
    SOCKET m_socket = INVALID_SOCKET;
    std::vector<SOCKET> m_listeners;
    std::size_t m_nextListener = 0;
    int m_timeout = 10;
};

}
