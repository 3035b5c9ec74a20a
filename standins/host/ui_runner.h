#pragma once

#include "standins/host/ui_steps.h"
#include "standins/windows/types.h"

namespace host {

// Carries out the steps of a file, one after the other.
class UiRunner
{
public:
    UiRunner(std::string file, std::vector<UiStep> steps);

    // To be called again and again while the editor looks for input and finds none. Answers whether a step
    // was begun. Throws std::runtime_error, with one line for the user, when a step is not possible within 10
    // seconds, and when the editor waits as long after the last one.
    bool goOn();
    bool isDone() const { return m_current == m_steps.size(); }

    // While a script that works looks for what its user does. It sees one step each time, so that the steps
    // tell how often it has looked before. A dialog that opens meanwhile gets all that it waits for.
    class Glance
    {
    public:
        Glance() { s_innermost = this; }
        ~Glance() { s_innermost = m_outer; }
        Glance(const Glance&) = delete;
        Glance& operator=(const Glance&) = delete;
        static bool isOn() { return s_innermost; }

        // The innermost one has seen its step.
        static bool isOver() { return s_innermost && s_innermost->m_isOver; }
        static void end()
        {
            if (s_innermost)
                s_innermost->m_isOver = true;
        }

    private:
        static inline Glance* s_innermost = nullptr;

        Glance* const m_outer = s_innermost;
        bool m_isOver = false;
    };

private:
    void countTime();
    bool begin(const UiStep& step) const;
    std::string complaint() const;

    const std::string m_file;
    const std::vector<UiStep> m_steps;
    std::size_t m_current = 0;
    bool m_isBegun = false;
    // Since the last step.
    DWORD m_waited = 0;
    DWORD m_lastAsked;
};

}
