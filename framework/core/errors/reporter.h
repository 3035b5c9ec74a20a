#pragma once

namespace Zalmo {

class CException;

// Shows failures to the user: an alert, a beep, or nothing, as the exception wishes.
class CReporter
{
public:
    virtual ~CReporter() = default;
    virtual void report(const CException& exception);
    // For what is neither a framework exception nor one of the standard library.
    virtual void reportUnknown();
};

// The exception barrier: the last thing that every entry from the system does.
//
//     catch (...) {
//         reportCurrentException();
//     }
void reportCurrentException();

}
