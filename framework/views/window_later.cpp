#include "framework/views/window.h"

#include <stdexcept>

// What windows do with things that do not exist yet.

namespace Zalmo {

namespace {

[[noreturn]] void toCome(const char* what)
{
    throw std::logic_error(what);
}

}

// to come, with the menus
void CWindow::setMenuBar(CMenu* menu)
{
    if (menu)
        toCome("menu bars");
}

void CWindow::removeMenuBar() { }

void CWindow::updateMenuBar(bool, bool) { }

void CWindow::drawMenuBar() { }

// to come, with the windows
void CWindow::setFeatures(uint32_t)
{
    toCome("setFeatures");
}

void CWindow::refreshAfterThemeChange() { }

// to come, with drag and drop
void CWindow::acceptDroppedFiles(bool)
{
    toCome("acceptDroppedFiles");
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
