/*
 * Maps Winsock calls onto POSIX sockets, with errno as the last error. The count that WSAStartup
 * raises and WSACleanup lowers decides whether winsock::socket makes anything: at zero it answers
 * INVALID_SOCKET. The other calls do not look at the count.
 */
#include "standins/windows/sockets.h"

#include <atomic>
#include <cerrno>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <unistd.h>

namespace {

std::atomic<INT> startCount = 0;

}

INT WSAStartup(WORD)
{
    ++startCount;
    return 0;
}

INT WSACleanup()
{
    --startCount;
    return 0;
}

INT WSAGetLastError()
{
    return errno == EWOULDBLOCK || errno == EAGAIN ? WSAEWOULDBLOCK : errno;
}

INT ioctlsocket(SOCKET socket, LONG command, ULONG* argument)
{
    // ioctl reads an int here, not a ULONG, and gets 1 for any value but 0.
    int value = *argument != 0;
    return ioctl(socket, static_cast<unsigned long>(command), &value);
}

INT closesocket(SOCKET socket)
{
    return close(socket);
}

INT WSAPoll(WSAPOLLFD* sockets, ULONG count, INT milliseconds)
{
    return poll(sockets, count, milliseconds);
}

namespace winsock {

SOCKET socket(INT family, INT type, INT protocol)
{
    if (startCount == 0)
        return INVALID_SOCKET;
    const SOCKET made = ::socket(family, type | SOCK_CLOEXEC, protocol);
    if (made == INVALID_SOCKET)
        return made;
    const int yes = 1;
    setsockopt(made, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (family == AF_INET6)
        setsockopt(made, IPPROTO_IPV6, IPV6_V6ONLY, &yes, sizeof yes);
    // Limits an unanswered connect to three repeated SYNs. Sockets that are not TCP refuse this,
    // which is ignored.
    const int repetitions = 3;
    setsockopt(made, IPPROTO_TCP, TCP_SYNCNT, &repetitions, sizeof repetitions);
    return made;
}

INT send(SOCKET socket, const char* bytes, INT size, INT flags)
{
    // Without MSG_NOSIGNAL a closed peer would raise SIGPIPE, which ends the process by default.
    return static_cast<INT>(::send(socket, bytes, static_cast<std::size_t>(size), flags | MSG_NOSIGNAL));
}

}
