/*
 * Gives window tests a class of windows whose shared procedure keeps a log. A test makes its
 * windows, calls listenTo() for the messages of interest, causes some input, runs pump() and
 * compares takeLog() with what it expects. The state is static because a window procedure receives
 * no pointer to the test, so SetUp() has to empty it each time.
 */
#pragma once

#include "standins/windows/modules.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>
#include <initializer_list>
#include <map>
#include <string>

// Makes windows that write down which messages they get: "dialog activate 1".
class Recorder : public testing::Test
{
protected:
    struct Listened
    {
        UINT message;
        const char* name;
    };

    void SetUp() override
    {
        log.clear();
        names.clear();
        listened.clear();
        const WNDCLASSW description { .lpfnWndProc = procedure,
            .cbWndExtra = 8,
            .hInstance = GetModuleHandleW(nullptr),
            .lpszClassName = u"Recorder" };
        RegisterClassW(&description);
    }

    void TearDown() override
    {
        // Comes first, as a class cannot be unregistered while it has windows.
        WindowsDriver::reset();
        UnregisterClassW(u"Recorder", nullptr);
    }

    // Adds to what is listened to already. Called after the windows are made, it keeps the
    // messages of their creation out of the log.
    static void listenTo(std::initializer_list<Listened> messages)
    {
        for (const auto& [message, name] : messages)
            listened[message] = name;
    }

    // The place is given by its edges, so the default is a window of 200 by 150. For a child it is
    // relative to the parent's client area.
    static HWND make(const std::string& name, DWORD style, RECT place = { 100, 100, 300, 250 },
        HWND parent = nullptr, DWORD extendedStyle = 0)
    {
        // Must be set before the window is made, because its first messages arrive during that
        // call.
        nextName = name;
        const HWND window = CreateWindowExW(extendedStyle, u"Recorder", u"", style, place.left, place.top,
            place.right - place.left, place.bottom - place.top, parent, nullptr, nullptr, nullptr);
        return window;
    }

    // Empties the log, so that the next check sees just what came after this one.
    static std::vector<std::string> takeLog() { return std::exchange(log, {}); }

    // Runs until nothing is left to do.
    static void pump()
    {
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);) {
            TranslateMessage(&message);
            DispatchMessageW(&message);
        }
    }

    static inline std::vector<std::string> log;
    static inline std::map<HWND, std::string> names;

private:
    static LRESULT procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        // Has an effect only at the first message of a window. Later ones keep the name although
        // nextName has changed.
        names.try_emplace(window, nextName);
        // Just the low half of wParam is written, enough for states and commands but not for a
        // whole handle.
        if (const auto found = listened.find(message); found != listened.end())
            log.push_back(names[window] + " " + found->second + " " + std::to_string(LOWORD(wParam)));
        return DefWindowProcW(window, message, wParam, lParam);
    }

    static inline std::map<UINT, const char*> listened;
    static inline std::string nextName;
};
