/*
 * Shows a picture in place of the label and picks its dark variant when the interface is dim. The
 * setters store a new picture or offset and then redraw with the paint mode they are given.
 * Drawing goes from drawButton() through getCurrentIcon() to drawPicture(), which subclasses can
 * also use for further pictures.
 */
#include "framework/controls/buttons/icon_button.h"

#include "framework/drawing/interface_brightness.h"
#include "framework/drawing/system_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include <cmath>

namespace Zalmo {

namespace {

const CPaneBuilder<CIconButton> builder("CIconButton");

CPicture readDarkIcon(const CBuildContext& context)
{
    // Without this entry the dark picture is empty, and choosePicture() keeps to the normal one.
    return context.getPictureOr("icon_dbg", {});
}

}

CIconButton::CIconButton(CView& parent, const ViewParameters& parameters, const Icon& icon, int32_t style,
    uint32_t kind, EButtonValue value)
    : CButton(parent, parameters, style, kind, value)
    , m_icon(icon)
{
}

CIconButton::CIconButton(CView& parent, const CBuildContext& context)
    : CButton(parent, context)
    , m_icon { readIcon(context), readIconOffset(context, {}), readDarkIcon(context) }
{
}

// The caller gives the picture and its offset, while the dark picture is read from the
// description.
CIconButton::CIconButton(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
    const Icon& icon, int32_t style, uint32_t kind, EButtonValue value)
    : CButton(parent, context, parameters, style, kind, value)
    , m_icon { icon.picture, icon.offset, readDarkIcon(context) }
{
}

void CIconButton::setIcon(const CPicture& picture, Paint paint)
{
    m_icon.picture = picture;
    redraw(paint);
}

void CIconButton::setDarkIcon(const CPicture& picture, Paint paint)
{
    m_icon.darkPicture = picture;
    redraw(paint);
}

void CIconButton::setIconOffset(CPoint offset, Paint paint)
{
    m_icon.offset = offset;
    redraw(paint);
}

const CPicture& CIconButton::choosePicture(const CPicture& picture, const CPicture& darkPicture)
{
    // A width of 0 counts as no dark picture. The result refers to one of the arguments, so both
    // must outlive its use.
    return isInterfaceDim() && darkPicture.getSize().x != 0 ? darkPicture : picture;
}

const CPicture& CIconButton::getCurrentIcon() const
{
    return choosePicture(m_icon.picture, m_icon.darkPicture);
}

void CIconButton::drawPicture(
    CSystemPort& port, const CPicture& picture, const CRect& rect, CPoint offset) const
{
    // The offset moves the centre, not a corner: a rectangle from 2 to 16 has its middle at 9, and
    // an offset of 1 makes it 10.
    const CPoint middle { (rect.left + rect.right) / 2 + offset.x, (rect.top + rect.bottom) / 2 + offset.y };
    // The anchor's rounding cuts fractions off: 7.5 becomes 7.
    port.drawPictureImage(picture.getImageFor(getPictureState()),
        PictureAnchor { middle, 0.5, 0.5, [](double length) { return std::trunc(length); } });
}

void CIconButton::drawButton(const CPaintRecord& record, const CRect& rect)
{
    drawPicture(record.port, getCurrentIcon(), rect, m_icon.offset);
}

}
