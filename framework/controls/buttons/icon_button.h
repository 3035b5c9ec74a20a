#pragma once

#include "framework/controls/buttons/button.h"

namespace Zalmo {

// A button with a picture in the middle.
class CIconButton : public CButton
{
public:
    struct Icon
    {
        CPicture picture;
        // From the middle.
        CPoint offset = {};
        // For dark interfaces.
        CPicture darkPicture = {};
    };

    CIconButton(CView& parent, const ViewParameters& parameters, const Icon& icon,
        int32_t style = kButtonStyle_Default, uint32_t kind = kPushButton, EButtonValue value = kOff);
    CIconButton(CView& parent, const CBuildContext& context);
    CIconButton(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        const Icon& icon, int32_t style, uint32_t kind, EButtonValue value = kOff);

    void setIcon(const CPicture& picture, Paint paint);
    void setDarkIcon(const CPicture& picture, Paint paint);
    void setIconOffset(CPoint offset, Paint paint);
    const CPicture& getCurrentIcon() const;

    void drawButton(const CPaintRecord& record, const CRect& rect) override;

    // The dark one, where there is one and the interface is dark.
    static const CPicture& choosePicture(const CPicture& picture, const CPicture& darkPicture);

protected:
    CPoint getFaceSize() const override { return getCurrentIcon().getSize(); }
    // In the middle of the rectangle, as the button's state wants it.
    void drawPicture(CSystemPort& port, const CPicture& picture, const CRect& rect, CPoint offset = {}) const;

private:
    Icon m_icon;
};

}
