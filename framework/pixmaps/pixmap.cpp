/*
 * Builds bounds, reset and clear from the size and origin setters and the fill driver.
 */
#include "framework/pixmaps/pixmap.h"

#include "framework/pixmaps/pixmap_drivers.h"

namespace Zalmo {

void CPixmap::setBounds(const CRect& bounds)
{
    // The size goes first, so when it throws the origin is still the old one too.
    setSize({ widthOf(bounds), heightOf(bounds) });
    setOrigin(originOf(bounds));
}

void CPixmap::reset()
{
    setBounds({});
}

void CPixmap::clear()
{
    fillPixmap(*this, nullptr);
}

}
