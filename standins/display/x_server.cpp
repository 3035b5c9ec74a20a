/*
 * Talks to the X server through Xlib, over two kinds of connection. The clipboard, the held keys
 * and the resolution are each read over a short-lived one of their own, so that waiting there
 * takes no events from SDL. The other functions concern SDL's own connection: outliveServer sets
 * the handlers that let the process go on when it breaks, and hasHungUp looks at its socket
 * without reading from it.
 */
#include "standins/display/x_server.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xlib.h>
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <memory>
#include <optional>
#include <poll.h>
#include <thread>

namespace {

using Clock = std::chrono::steady_clock;

struct CloseServer
{
    void operator()(::Display* server) const { XCloseDisplay(server); }
};
using Server = std::unique_ptr<::Display, CloseServer>;

// Null when there is none.
Server connect()
{
    Server server(XOpenDisplay(nullptr));
    // The default handler would end the process if this connection broke.
    if (server)
        XSetIOErrorExitHandler(
            server.get(), [](::Display*, void*) {}, nullptr);
    return server;
}

// Asks the owner of the clipboard for a text. A long one comes in parts: each is a property of our window,
// and the next one is written when we have deleted it.
class Reader
{
public:
    Reader(::Display* server, const std::function<void()>& answer)
        : m_server(server)
        , m_answer(answer)
        , m_window(XCreateSimpleWindow(server, DefaultRootWindow(server), 0, 0, 1, 1, 0, 0, 0))
        , m_property(XInternAtom(server, "DIRIVO_CLIPBOARD", False))
    {
        // Without this mask no PropertyNotify would come, and a text in parts would never get past
        // its first wait.
        XSelectInput(server, m_window, PropertyChangeMask);
    }

    std::optional<std::string> run()
    {
        // The owner writes the text into m_property of our window and then reports with
        // SelectionNotify.
        XConvertSelection(m_server, XInternAtom(m_server, "CLIPBOARD", False),
            XInternAtom(m_server, "UTF8_STRING", False), m_property, m_window, CurrentTime);
        const auto isAnswer = [](const XEvent& event) { return event.type == SelectionNotify; };
        const auto answer = wait(isAnswer);
        // None means that nobody owns the clipboard or that the owner has no such text to give.
        if (!answer || answer->xselection.property == None)
            return std::nullopt;
        std::string text;
        // Reading deletes the property as well, which tells the owner of a long text to begin with
        // the first part.
        if (takePart(text) != XInternAtom(m_server, "INCR", False))
            return text;
        // That was only how long it is.
        text.clear();
        const auto isPart = [](const XEvent& event) {
            return event.type == PropertyNotify && event.xproperty.state == PropertyNewValue;
        };
        // An empty part ends the text: after parts of 3, 2 and 0 bytes the size goes 3, 5, 5, and
        // the last two being equal returns it.
        for (std::size_t length = 0;; length = text.size()) {
            if (!wait(isPart))
                return std::nullopt;
            takePart(text);
            if (text.size() == length)
                return text;
        }
    }

private:
    template <class Test> std::optional<XEvent> wait(Test isWanted)
    {
        constexpr std::chrono::seconds kPatience(1);
        constexpr std::chrono::milliseconds kPause(1);
        // The second starts anew with each call, so a long text may take longer in all as long as
        // its parts keep coming.
        for (const auto start = Clock::now(); Clock::now() - start < kPatience;) {
            XEvent event;
            while (XPending(m_server)) {
                XNextEvent(m_server, &event);
                // Others are dropped. That matters for a long text: the notice of its first write
                // comes before SelectionNotify, and would otherwise pass for a part.
                if (isWanted(event))
                    return event;
            }
            // If this process owns the clipboard, the request waits in its other connection, and
            // nothing would come here without this call.
            m_answer();
            std::this_thread::sleep_for(kPause);
        }
        return std::nullopt;
    }

    // Answers its type.
    Atom takePart(std::string& text)
    {
        // Counted in units of four bytes, so this is just below 2 GB and still fits a signed
        // 32-bit number of bytes.
        constexpr long kAll = 0x1FFFFFFF;
        Atom type = None;
        int format = 0;
        unsigned long count = 0;
        unsigned long rest = 0;
        unsigned char* data = nullptr;
        XGetWindowProperty(m_server, m_window, m_property, 0, kAll, True, AnyPropertyType, &type, &format,
            &count, &rest, &data);
        if (data && format == 8)
            text.append(reinterpret_cast<const char*>(data), count);
        if (data)
            XFree(data);
        return type;
    }

    ::Display* m_server;
    // Only a reference: the function must live as long as the reader.
    const std::function<void()>& m_answer;
    Window m_window;
    Atom m_property;
};

}

std::string XServer::readClipboard(const std::function<void()>& answer)
{
    const Server server = connect();
    return server ? Reader(server.get(), answer).run().value_or("") : "";
}

void XServer::outliveServer(SDL_Window* window, bool& isGone)
{
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info))
        return;
    // Returning lets Xlib go on to the exit handler below, which only sets the flag. The address
    // of isGone is kept, so it must outlive the connection.
    XSetIOErrorHandler([](::Display*) { return 0; });
    XSetIOErrorExitHandler(
        info.info.x11.display, [](::Display*, void* gone) { *static_cast<bool*>(gone) = true; }, &isGone);
    // One request has failed, such as an answer to a program that has ended meanwhile.
    XSetErrorHandler([](::Display*, XErrorEvent*) { return 0; });
    // SDL leaves these events off by default, and tellsOfDestroyedWindow depends on them.
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

bool XServer::hasHungUp(SDL_Window* window)
{
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info))
        return false;
    // With a timeout of 0 this does not wait. Unread data does not count, while errors and a full
    // hang-up are reported without being asked for.
    pollfd connection { ConnectionNumber(info.info.x11.display), POLLRDHUP, 0 };
    return poll(&connection, 1, 0) > 0;
}

bool XServer::tellsOfDestroyedWindow(const SDL_SysWMmsg& message)
{
    return message.msg.x11.event.type == DestroyNotify;
}

std::string XServer::heldKeys()
{
    const Server server = connect();
    char keys[32] = {};
    if (server)
        XQueryKeymap(server.get(), keys);
    // Each of the 256 key codes has one bit. The length is passed along below because most bytes
    // may be zero.
    const bool isAnyHeld = std::ranges::any_of(keys, [](char eight) { return eight != 0; });
    return isAnyHeld ? std::string(keys, sizeof keys) : "";
}

int XServer::dotsPerInch()
{
    const Server server = connect();
    if (!server)
        return 96;
    // What the user has set for fonts, or else what the server takes its screen for.
    if (const char* chosen = XGetDefault(server.get(), "Xft", "dpi"))
        return std::atoi(chosen);
    constexpr double kMillimetresPerInch = 25.4;
    const int screen = DefaultScreen(server.get());
    // A server may give 0 for a width it does not know. As an example, 1920 pixels on 508 mm make
    // 96.
    const int width = std::max(DisplayWidthMM(server.get(), screen), 1);
    return static_cast<int>(DisplayWidth(server.get(), screen) * kMillimetresPerInch / width);
}
