#include "framework/views/window.h"

#include <stdexcept>

// Windows cannot be built from descriptions yet.

namespace Zalmo {

namespace {

[[noreturn]] void toCome(const char* what)
{
    throw std::logic_error(what);
}

}

// to come, with the layout language
void CWindow::buildFromText(const char*)
{
    toCome("buildFromText");
}

void CWindow::buildFromString(const CStr&)
{
    toCome("buildFromString");
}

void CWindow::buildFromResourceId(uint16_t)
{
    toCome("buildFromResourceId");
}

void CWindow::buildFromResourceName(const CStr&)
{
    toCome("buildFromResourceName");
}

}
