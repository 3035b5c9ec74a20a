/*
 * Decides on the fonts of the interface: the current process, if there is one, says where they
 * start and may alter them, and descriptions given as texts are turned into fonts.
 */
#include "framework/platform/ui_fonts.h"

#include "framework/core/process/process.h"
#include <algorithm>

namespace Zalmo {

bool getUIFontSource()
{
    CProcess* process = CProcess::getCurrent();
    return process && process->processFlag();
}

void adjustUIFont(FontKind kind, CFont& font)
{
    if (CProcess* process = CProcess::getCurrent())
        process->onProcessHook(kind, font);
}

CFont fontFromDescription(const CStr& faceText, const CStr& sizeText, uint32_t style, const CFont& fallback)
{
    const CStr face = CStr(faceText).localize();
    const CStr size = CStr(sizeText).localize();
    const bool hasFace = !face.equalsText("<default>");
    const bool hasSize = !size.equalsText("<default>");
    // A size is at least 1 pixel, so a text of "0" gives 1.
    const int32_t pixels = hasSize ? std::max(size.toInt32(), 1) : fallback.getSize();
    if (hasFace)
        return CFont(face, pixels, style);
    CFont font = fallback;
    if (hasSize)
        font.setSize(pixels);
    return font;
}

}
