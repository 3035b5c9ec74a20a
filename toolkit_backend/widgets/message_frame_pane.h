#pragma once

#include "framework/controls/frames/frame_pane.h"

namespace Zalmo {

// Stands where a control would be that there is not, and says so.
class CMessageFramePane : public CFramePane
{
public:
    using CFramePane::CFramePane;

    void setText(const CStr& text, Paint paint);

    CPoint getMinimumSize() const override;
    void drawInterior(const CPaintRecord& record) override;

private:
    CStr m_text;
};

}
