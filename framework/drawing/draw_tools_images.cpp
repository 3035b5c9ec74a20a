/*
 * Supplies the pictures of the interface and the shared images for drawing offscreen. Pictures are
 * looked up in tables that pair a kind with a file name, then cached for each theme by getThemed.
 * Offscreen images are made at the first request, one for each purpose, and from then on only
 * grow; each call sets origin and clip anew for the rectangle at hand. A caller therefore has to
 * finish with such an image before anyone asks for the same one again.
 */
#include "framework/core/process/environment.h"
#include "framework/core/text/string.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/image.h"
#include "framework/platform/temporary_gdi_matrix.h"

namespace Zalmo {

namespace {

// Serves both tables, whose kinds come from different enumerations, hence the plain number. The
// lookups read only the name; the kind is there for the check of the order.
struct PictureRow
{
    uint32_t kind;
    const char* name;
};

// getImagePair takes row kind - 1. A new picture needs its row at the place of its kind, and
// m_imagePairs is sized by the last kind, so adding one at the end means changing that bound too.
constexpr PictureRow kImagePairs[] = {
    { kImagePair_SliderGrooveLeft, "SliderGrooveLeft.png" },
    { kImagePair_SliderGrooveHMid, "SliderGrooveHMid.png" },
    { kImagePair_SliderGrooveRight, "SliderGrooveRight.png" },
    { kImagePair_SliderGrooveTop, "SliderGrooveTop.png" },
    { kImagePair_SliderGrooveVMid, "SliderGrooveVMid.png" },
    { kImagePair_SliderGrooveBottom, "SliderGrooveBottom.png" },
    { kImagePair_Slider2GrooveLeft, "Slider2GrooveLeft.png" },
    { kImagePair_Slider2GrooveHMid, "Slider2GrooveHMid.png" },
    { kImagePair_Slider2GrooveRight, "Slider2GrooveRight.png" },
    { kImagePair_Slider2GrooveTop, "Slider2GrooveTop.png" },
    { kImagePair_Slider2GrooveVMid, "Slider2GrooveVMid.png" },
    { kImagePair_Slider2GrooveBottom, "Slider2GrooveBottom.png" },
    { kImagePair_Slider3GrooveLeft, "Slider3GrooveLeft.png" },
    { kImagePair_Slider3GrooveHMid, "Slider3GrooveHMid.png" },
    { kImagePair_Slider3GrooveRight, "Slider3GrooveRight.png" },
    { kImagePair_Slider3GrooveTop, "Slider3GrooveTop.png" },
    { kImagePair_Slider3GrooveVMid, "Slider3GrooveVMid.png" },
    { kImagePair_Slider3GrooveBottom, "Slider3GrooveBottom.png" },
    { kImagePair_IconTabFillTop, "IconTabFillTop.png" },
    { kImagePair_IconTabFillTopFront, "IconTabFillTopFront.png" },
    { kImagePair_IconTabFillBottom, "IconTabFillBottom.png" },
};

// Numbered separately from the image pairs, again with row kind - 1. The size of m_pictures hangs
// on kPicture_FenTabFlyoutL, the last row here.
constexpr PictureRow kPictures[] = {
    { kPicture_Plus, "Plus.png" },
    { kPicture_Minus, "Minus.png" },
    { kPicture_ZoomInMtn, "ZoomInMtn.png" },
    { kPicture_ZoomOutMtn, "ZoomOutMtn.png" },
    { kPicture_FENFlyout, "FENFlyout.png" },
    { kPicture_FlyoutX, "FlyoutX.png" },
    { kPicture_UpDnPopupArrows, "UpDnPopupArrows.png" },
    { kPicture_FolderClose, "FolderClose.png" },
    { kPicture_FolderOpen, "FolderOpen.png" },
    { kPicture_DiscloseChevronDown, "DiscloseChevronDown.png" },
    { kPicture_DiscloseChevronUp, "DiscloseChevronUp.png" },
    { kPicture_DiscloseRight, "DiscloseRight.png" },
    { kPicture_DiscloseLeft, "DiscloseLeft.png" },
    { kPicture_DiscloseDown, "DiscloseDown.png" },
    { kPicture_Eye, "Eye.png" },
    { kPicture_New, "New.png" },
    { kPicture_Trash, "Trash.png" },
    { kPicture_PopoutRightAqua, "PopoutRightAqua.png" },
    { kPicture_PopoutRightGraphite, "PopoutRightGraphite.png" },
    { kPicture_Tb2FrontLeftNoGrip, "Tb2FrontLeftNoGrip.png" },
    { kPicture_Tb2FrontLeftFill, "Tb2FrontLeftFill.png" },
    { kPicture_Tb2FrontCenter, "Tb2FrontCenter.png" },
    { kPicture_Tb2FrontCenterFill, "Tb2FrontCenterFill.png" },
    { kPicture_Tb2FrontRight, "Tb2FrontRight.png" },
    { kPicture_Tb2FrontRightFill, "Tb2FrontRightFill.png" },
    { kPicture_Tb2BackLeft, "Tb2BackLeft.png" },
    { kPicture_Tb2BackLeftFill, "Tb2BackLeftFill.png" },
    { kPicture_Tb2BackCenter, "Tb2BackCenter.png" },
    { kPicture_Tb2BackCenterFill, "Tb2BackCenterFill.png" },
    { kPicture_Tb2BackRight, "Tb2BackRight.png" },
    { kPicture_Tb2BackRightFill, "Tb2BackRightFill.png" },
    { kPicture_Tb2Cycle, "Tb2Cycle.png" },
    { kPicture_Tb2FlyoutShape, "Tb2FlyoutShape.png" },
    { kPicture_Tb2FlyoutShapeFill, "Tb2FlyoutShapeFill.png" },
    { kPicture_Tb2OptionFlyout, "Tb2OptionFlyout.png" },
    { kPicture_PopupDnArrowLg, "PopupDnArrowLg.png" },
    { kPicture_PopupDnArrowMd, "PopupDnArrowMd.png" },
    { kPicture_PopupDnArrowSm, "PopupDnArrowSm.png" },
    { kPicture_PopupLfArrowLg, "PopupLfArrowLg.png" },
    { kPicture_PopupLfArrowMd, "PopupLfArrowMd.png" },
    { kPicture_PopupLfArrowSm, "PopupLfArrowSm.png" },
    { kPicture_PopupRtArrowLg, "PopupRtArrowLg.png" },
    { kPicture_PopupRtArrowMd, "PopupRtArrowMd.png" },
    { kPicture_PopupRtArrowSm, "PopupRtArrowSm.png" },
    { kPicture_PopupUpArrowLg, "PopupUpArrowLg.png" },
    { kPicture_PopupUpArrowMd, "PopupUpArrowMd.png" },
    { kPicture_PopupUpArrowSm, "PopupUpArrowSm.png" },
    { kPicture_SliderDnButtonLg, "SliderDnButtonLg.png" },
    { kPicture_SliderDnButtonSm, "SliderDnButtonSm.png" },
    { kPicture_SliderLfButtonLg, "SliderLfButtonLg.png" },
    { kPicture_SliderLfButtonSm, "SliderLfButtonSm.png" },
    { kPicture_SliderRtButtonLg, "SliderRtButtonLg.png" },
    { kPicture_SliderRtButtonSm, "SliderRtButtonSm.png" },
    { kPicture_SliderUpButtonLg, "SliderUpButtonLg.png" },
    { kPicture_SliderUpButtonSm, "SliderUpButtonSm.png" },
    { kPicture_Slider2DnButton, "Slider2DnButton.png" },
    { kPicture_Slider2LfButton, "Slider2LfButton.png" },
    { kPicture_Slider2RtButton, "Slider2RtButton.png" },
    { kPicture_Slider2UpButton, "Slider2UpButton.png" },
    { kPicture_Slider3DnButton, "Slider3DnButton.png" },
    { kPicture_Slider3LfButton, "Slider3LfButton.png" },
    { kPicture_Slider3RtButton, "Slider3RtButton.png" },
    { kPicture_Slider3UpButton, "Slider3UpButton.png" },
    { kPicture_Dial, "Dial.png" },
    { kPicture_DialHub, "DialHub.png" },
    { kPicture_BSB1H_Track, "BSB1H_Track.png" },
    { kPicture_BSB1H_ThumbLeft, "BSB1H_ThumbLeft.png" },
    { kPicture_BSB1H_ThumbMid, "BSB1H_ThumbMid.png" },
    { kPicture_BSB1H_ThumbRight, "BSB1H_ThumbRight.png" },
    { kPicture_BSB1H_Grip, "BSB1H_Grip.png" },
    { kPicture_BSB1H_BtnLeft, "BSB1H_BtnLeft.png" },
    { kPicture_BSB1H_BtnRight, "BSB1H_BtnRight.png" },
    { kPicture_BSB1V_Track, "BSB1V_Track.png" },
    { kPicture_BSB1V_ThumbTop, "BSB1V_ThumbTop.png" },
    { kPicture_BSB1V_ThumbMid, "BSB1V_ThumbMid.png" },
    { kPicture_BSB1V_ThumbBottom, "BSB1V_ThumbBottom.png" },
    { kPicture_BSB1V_Grip, "BSB1V_Grip.png" },
    { kPicture_BSB1V_BtnUp, "BSB1V_BtnUp.png" },
    { kPicture_BSB1V_BtnDown, "BSB1V_BtnDown.png" },
    { kPicture_SBH_Background, "SBH_Background.png" },
    { kPicture_SBH_ThumbLeft, "SBH_ThumbLeft.png" },
    { kPicture_SBH_ThumbMid, "SBH_ThumbMid.png" },
    { kPicture_SBH_ThumbRight, "SBH_ThumbRight.png" },
    { kPicture_SBH_BtnLeft, "SBH_BtnLeft.png" },
    { kPicture_SBH_BtnRight, "SBH_BtnRight.png" },
    { kPicture_SBV_Background, "SBV_Background.png" },
    { kPicture_SBV_ThumbTop, "SBV_ThumbTop.png" },
    { kPicture_SBV_ThumbMid, "SBV_ThumbMid.png" },
    { kPicture_SBV_ThumbBottom, "SBV_ThumbBottom.png" },
    { kPicture_SBV_BtnUp, "SBV_BtnUp.png" },
    { kPicture_SBV_BtnDown, "SBV_BtnDown.png" },
    { kPicture_IconTabBox, "IconTabBox.png" },
    { kPicture_IconTabFlyout, "IconTabFlyout.png" },
    { kPicture_FenTabBackCont, "FenTabBackCont.png" },
    { kPicture_FenTabBackEdge, "FenTabBackEdge.png" },
    { kPicture_FenTabFrontCont, "FenTabFrontCont.png" },
    { kPicture_FenTabFrontEdge, "FenTabFrontEdge.png" },
    { kPicture_FenTabDivider, "FenTabDivider.png" },
    { kPicture_FenTabFlyoutD, "FenTabFlyoutD.png" },
    { kPicture_FenTabFlyoutL, "FenTabFlyoutL.png" },
};
// A row that is missing or swapped in the middle would give every kind after it, or both swapped
// ones, the wrong file, with nothing to notice it at run time.
static_assert(isInOrder(kImagePairs) && isInOrder(kPictures));

// These two belong to the look of another system.
constexpr bool isOfOtherSystem(PictureKind kind)
{
    // Both conditions are needed: every other kind is loaded whatever the appearance, and these
    // two are loaded as well when the Mac appearance is in use.
    return (kind == kPicture_PopoutRightAqua || kind == kPicture_PopoutRightGraphite) && !usesMacAppearance();
}

}

// Defined here because the header only declares CImage, while the code that destroys the
// unique_ptr members needs the whole class. A constructor needs it as well, to clean up if it
// fails halfway.
CDrawTools::CDrawTools() = default;
CDrawTools::~CDrawTools() = default;

// The file name does not depend on the theme, yet a change of theme makes the object again from
// the same name.
const CPictureImage& CDrawTools::getImagePair(ImagePairKind kind)
{
    return getThemed(m_imagePairs, kind, [kind] { return CPictureImage(CStr(kImagePairs[kind - 1].name)); });
}

// An empty CPicture counts as made: it fills the entry like any other, so the question of the
// appearance comes up again only after a change of theme.
const CPicture& CDrawTools::getPicture(PictureKind kind)
{
    return getThemed(m_pictures, kind,
        [kind] { return isOfOtherSystem(kind) ? CPicture() : CPicture(CStr(kPictures[kind - 1].name)); });
}

// Size and position are handled apart. The image is made large enough first, and then its origin
// is moved so that the rectangle's top left corner falls on the first pixel.
CImage& CDrawTools::getOffscreenImage(Offscreen which, const CRect& rect)
{
    // Room to spare, so that a little more next time does not need another image.
    constexpr int32_t kMinimum = 128;
    // The margin counts only above the minimum: a width of 100 asks for 128 pixels and so does
    // 124, while 300 asks for 304.
    constexpr int32_t kMargin = 4;
    const CPoint needed { std::max(widthOf(rect) + kMargin, kMinimum),
        std::max(heightOf(rect) + kMargin, kMinimum) };

    // The enumerator is the index, and operator[] does not check it. Another value in Offscreen
    // needs another element in m_offscreens.
    std::unique_ptr<CImage>& image = m_offscreens[static_cast<std::size_t>(which)];
    if (!image) {
        // Only Gray has 8 bits and a palette; the other three are alike in format and differ just
        // in being separate images, so that their users do not draw over each other.
        image = which == Offscreen::Gray
            ? std::make_unique<CImage>(ImagePalette::InvertedGray, 8, needed.x, needed.y)
            : std::make_unique<CImage>(ImagePalette::None, 32, needed.x, needed.y);
    }
    // Code that is drawing there may have given it the scale of a window.
    const stSetTemporaryGDIMatrix pixels(image->getDC(), 1);
    // Measured after the scale is set to 1. That scale holds until the function returns, so the
    // resizing and the new origin and clip are also done in pixels.
    const CPoint size = image->getPixmap()->getSize();
    // Each side keeps the larger of old and new. An image of 304 by 128 that is asked for 128 by
    // 200 becomes 304 by 200; without this, wide and tall requests in turn would resize it every
    // time.
    if (needed.x > size.x || needed.y > size.y) {
        image->resizePixmap(
            rectAt(originOf(rect), { std::max(needed.x, size.x), std::max(needed.y, size.y) }));
    }
    // Needed even when the size was sufficient, because the last caller left its own origin and
    // clip. The clip is the rectangle itself, not the larger pixmap, so drawing cannot spill into
    // the spare room.
    image->setOriginAndClip(originOf(rect), CRegion(rect));
    // m_offscreens keeps ownership. Growing resizes the pixmap within the same CImage, so the
    // address stays the same from call to call while the contents do not.
    return *image;
}

}
