#include "toolkit_backend/widgets/message_frame_pane.h"

#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"

namespace Zalmo {

void CMessageFramePane::setText(const CStr& text, Paint paint)
{
    m_text = text;
    redraw(paint);
}

CPoint CMessageFramePane::getMinimumSize() const
{
    CDesktopPort port;
    const CFont font = getLabelFont();
    return { port.getTextWidth(m_text, font), port.getFontMetrics(font).lineHeight() };
}

void CMessageFramePane::drawInterior(const CPaintRecord& record)
{
    paint(record);
    CFont font = getLabelFont();
    font.setTextColor(CDrawTools::instance(true)->getColor(isEnabled() ? kColor_Text : kColor_DisabledText));
    record.port.drawAlignedText(m_text, getInteriorRect(kInterior_FrameInterior), font,
        HorizontalAlignment::Center, VerticalAlignment::Center);
}

}
