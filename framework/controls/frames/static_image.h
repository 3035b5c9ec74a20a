/*
 * Adds a centred picture to a frame pane by overriding what is drawn inside the frame.
 */
#pragma once

#include "framework/controls/frames/frame_pane.h"
#include "framework/drawing/picture.h"

namespace Zalmo {

// A picture, in the middle of a frame.
class CStaticImage : public CFramePane
{
public:
    CStaticImage(CView& parent, const ViewParameters& parameters, const CPicture& picture,
        uint32_t frameStyle = kFrameEmpty, const CRect& insets = {});
    CStaticImage(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    // Leaves the pane's size alone, though getMinimumSize follows the new picture.
    void setPicture(const CPicture& picture, Paint paint);

    void drawInterior(const CPaintRecord& record) override;
    CPoint getMinimumSize() const override;

private:
    CPicture m_picture;
};

}
