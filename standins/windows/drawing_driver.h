#pragma once

#include "standins/windows/gdiplus.h"
#include "standins/windows/windows_driver.h"

// The other side of drawing, for the editor and for tests. Which objects have been left behind is known to
// gdi_object.h.
namespace WindowsDriver {

// Until real fonts are switched on, every text is written in a built-in face whose letters are all 7 wide, 10
// high above the base line and 3 below it, and twice that for twice the usual size.
STANDIN_API void useRealFonts(bool areReal = true);

// All that a device context draws on.
STANDIN_API Picture pictureOf(HDC context);
// False when the file cannot be written. The path is one of the host.
STANDIN_API bool writePng(const Picture& picture, const std::string& file);

// The next call that fills or outlines something with GDI+ answers this and draws nothing.
STANDIN_API void failNextSmoothDrawing(GpStatus status);

}
