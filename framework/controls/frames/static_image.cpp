/*
 * Shows a picture in the middle of a frame pane's interior. CFramePane::draw calls drawInterior,
 * which paints the background and then the image that fits the pane's present state. The default
 * and the minimum size both add the effective insets to the size inside.
 */
#include "framework/controls/frames/static_image.h"

#include "framework/drawing/system_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CStaticImage> builder("CStaticImage");

}

CStaticImage::CStaticImage(CView& parent, const ViewParameters& parameters, const CPicture& picture,
    uint32_t frameStyle, const CRect& insets)
    : CFramePane(parent, parameters, frameStyle, insets)
    , m_picture(picture)
{
}

CStaticImage::CStaticImage(CView& parent, const CBuildContext& context)
    : CFramePane(parent, context)
    , m_picture(readIcon(context))
{
}

void CStaticImage::fillDefaults(CBuildContext& context)
{
    const CRect insets = readEffectiveInsets(context);
    // With an interior of 32 and insets of 2 on each side, this comes to 36.
    context.attributes.setDefaultSize(readInteriorWidth(context, 32) + insets.left + insets.right,
        readInteriorHeight(context, 32) + insets.top + insets.bottom);
    CFramePane::fillDefaults(context);
}

void CStaticImage::setPicture(const CPicture& picture, Paint paint)
{
    m_picture = picture;
    redrawSelf(paint);
}

void CStaticImage::drawInterior(const CPaintRecord& record)
{
    // The background goes first, since the image lies on it.
    paint(record);
    // Chosen at each drawing, so a change of state shows with the next redraw.
    const CPictureImage& image =
        m_picture.getImageFor({ .isEnabled = isEnabled(), .isActive = isReachable() });
    const CRect interior = getInteriorRect(kInterior_FrameInterior);
    const CPoint size = image.getSize();
    // An interior of 40 puts a picture of 32 at 4. One of 20 puts it at -6, so it sticks out on
    // both sides and the clip cuts it.
    const CPoint corner { interior.left + (widthOf(interior) - size.x) / 2,
        interior.top + (heightOf(interior) - size.y) / 2 };
    record.port.drawPictureImage(image, rectAt(corner, size));
}

CPoint CStaticImage::getMinimumSize() const
{
    const CPoint size = m_picture.getSize();
    const CRect insets = getEffectiveInsets();
    return { size.x + insets.left + insets.right, size.y + insets.top + insets.bottom };
}

}
