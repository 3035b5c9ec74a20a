#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"
#include <netdb.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>

// Connections over the network. What the machine underneath does in the same way under the same name is used
// as it is there: getaddrinfo, connect, bind, listen, accept, recv, shutdown, getpeername, getnameinfo and
// setsockopt.

using SOCKET = int;
constexpr SOCKET INVALID_SOCKET = -1;

constexpr INT WSAEWOULDBLOCK = 10035;
constexpr INT SD_SEND = SHUT_WR;

// Counted; the network can be used between the first start and the last clean-up.
STANDIN_API INT WSAStartup(WORD version);
STANDIN_API INT WSACleanup();
// Of the call that failed last in this thread. Only WSAEWOULDBLOCK has a code of its own.
STANDIN_API INT WSAGetLastError();

// The command is FIONBIO: with an argument other than 0, calls of the socket answer at once.
STANDIN_API INT ioctlsocket(SOCKET socket, LONG command, ULONG* argument);
STANDIN_API INT closesocket(SOCKET socket);

using WSAPOLLFD = pollfd;
STANDIN_API INT WSAPoll(WSAPOLLFD* sockets, ULONG count, INT milliseconds);

// Where the machine's own functions act otherwise.
namespace winsock {

// Its port is free again as soon as it is closed, and an IPv6 one leaves the port to an IPv4 one too. A host
// that does not answer at all is given up after some 15 seconds, not after minutes.
STANDIN_API SOCKET socket(INT family, INT type, INT protocol);
// A peer that is gone is an error like any other.
STANDIN_API INT send(SOCKET socket, const char* bytes, INT size, INT flags);

}
