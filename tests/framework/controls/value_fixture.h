#pragma once

#include "framework/core/messages/message.h"
#include "framework/core/process/idler.h"
#include "tests/framework/views/window_fixture.h"
#include <sstream>

namespace Zalmo {

// Hears what the controls in it say about their values: "7: 20 10 0" is a step from 10 to 20 of a change that
// began at 0.
class ValueListener : public CPane
{
public:
    explicit ValueListener(CView& parent)
        : CPane(parent, { .frame = parent.getContentRect(), .options = kView_Target })
    {
    }
    bool handleValue(const CValueMessage& message) override
    {
        std::ostringstream text;
        text << message.value();
        if (const auto* change = dynamic_cast<const CValMsg<CNumber>*>(&message))
            text << ": " << change->values().now << ' ' << change->values().previous << ' '
                 << change->values().start;
        heard.push_back(text.str());
        run(onMessage);
        return true;
    }

    std::vector<std::string> heard;
    Hook onMessage;
};

class ValueControls : public WindowFixture
{
protected:
    ~ValueControls() override { listener.onMessage = {}; }

    std::vector<std::string> takeHeard() { return std::exchange(listener.heard, {}); }
    // The way is in the window.
    std::vector<std::string> drag(const std::vector<CPoint>& way)
    {
        std::vector<POINT> places;
        for (const CPoint place : way)
            places.push_back(onScreen(place.x, place.y));
        WindowsDriver::drag(places);
        pump();
        return takeHeard();
    }
    std::vector<std::string> clickAt(CPoint place)
    {
        click(place.x, place.y);
        return takeHeard();
    }
    // Holds the button for a time.
    std::vector<std::string> hold(CPoint place, DWORD milliseconds)
    {
        struct Holding : CIdler
        {
            Holding(WindowsDriver::FrozenClock& clock, DWORD milliseconds)
                : clock(clock)
                , left(milliseconds)
            {
            }
            bool idle() override
            {
                constexpr DWORD kStep = 10;
                clock.advance(kStep);
                left -= std::min(left, kStep);
                if (left == 0)
                    WindowsDriver::releaseButton(VK_LBUTTON);
                return left > 0;
            }
            WindowsDriver::FrozenClock& clock;
            DWORD left;
        };
        Holding holding(clock, milliseconds);
        holding.start();
        WindowsDriver::moveMouse(onScreen(place.x, place.y));
        WindowsDriver::pressButton(VK_LBUTTON);
        while (holding.isRunning())
            pump();
        pump();
        return takeHeard();
    }
    std::vector<std::string> press(INT key)
    {
        WindowsDriver::pressKeys({ key });
        pump();
        return takeHeard();
    }

    ValueListener& listener = *new ValueListener(*window);
};

}
