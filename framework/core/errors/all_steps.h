#pragma once

#include "framework/core/errors/reporter.h"
#include <exception>
#include <utility>

namespace Zalmo {

// For what has to come to its end, such as the closing of a window: a step that fails keeps none of the
// others back. After the last one `end` throws the first failure, or `report` shows it to the user.
class AllSteps
{
public:
    AllSteps() = default;
    AllSteps(const AllSteps&) = delete;
    AllSteps& operator=(const AllSteps&) = delete;

    template <class Step> void take(Step step)
    {
        try {
            step();
        } catch (...) {
            if (!m_failure)
                m_failure = std::current_exception();
        }
    }
    void end()
    {
        if (m_failure)
            std::rethrow_exception(std::exchange(m_failure, nullptr));
    }
    void report()
    {
        try {
            end();
        } catch (...) {
            reportCurrentException();
        }
    }

private:
    std::exception_ptr m_failure;
};

}
