#include "framework/core/process/environment.h"
#include "framework/core/text/string.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/image.h"

namespace Zalmo {

namespace {

constexpr const char* kImagePairNames[CDrawTools::kImagePairCount] = {
    // 1: the grooves of sliders
    "SliderGrooveLeft.png", "SliderGrooveHMid.png", "SliderGrooveRight.png", "SliderGrooveTop.png",
    "SliderGrooveVMid.png", "SliderGrooveBottom.png", "Slider2GrooveLeft.png", "Slider2GrooveHMid.png",
    "Slider2GrooveRight.png", "Slider2GrooveTop.png", "Slider2GrooveVMid.png", "Slider2GrooveBottom.png",
    "Slider3GrooveLeft.png", "Slider3GrooveHMid.png", "Slider3GrooveRight.png", "Slider3GrooveTop.png",
    "Slider3GrooveVMid.png", "Slider3GrooveBottom.png",
    // 19: tabs
    "IconTabFillTop.png", "IconTabFillTopFront.png", "IconTabFillBottom.png"
};

constexpr const char* kPictureNames[CDrawTools::kPictureCount] = {
    // 1
    "Plus.png",
    "Minus.png",
    "ZoomInMtn.png",
    "ZoomOutMtn.png",
    "FENFlyout.png",
    "FlyoutX.png",
    "UpDnPopupArrows.png",
    "FolderClose.png",
    "FolderOpen.png",
    "DiscloseChevronDown.png",
    // 11
    "DiscloseChevronUp.png",
    "DiscloseRight.png",
    "DiscloseLeft.png",
    "DiscloseDown.png",
    "Eye.png",
    "New.png",
    "Trash.png",
    "PopoutRightAqua.png",
    "PopoutRightGraphite.png",
    "Tb2FrontLeftNoGrip.png",
    // 21
    "Tb2FrontLeftFill.png",
    "Tb2FrontCenter.png",
    "Tb2FrontCenterFill.png",
    "Tb2FrontRight.png",
    "Tb2FrontRightFill.png",
    "Tb2BackLeft.png",
    "Tb2BackLeftFill.png",
    "Tb2BackCenter.png",
    "Tb2BackCenterFill.png",
    "Tb2BackRight.png",
    // 31
    "Tb2BackRightFill.png",
    "Tb2Cycle.png",
    "Tb2FlyoutShape.png",
    "Tb2FlyoutShapeFill.png",
    "Tb2OptionFlyout.png",
    "PopupDnArrowLg.png",
    "PopupDnArrowMd.png",
    "PopupDnArrowSm.png",
    "PopupLfArrowLg.png",
    "PopupLfArrowMd.png",
    // 41
    "PopupLfArrowSm.png",
    "PopupRtArrowLg.png",
    "PopupRtArrowMd.png",
    "PopupRtArrowSm.png",
    "PopupUpArrowLg.png",
    "PopupUpArrowMd.png",
    "PopupUpArrowSm.png",
    "SliderDnButtonLg.png",
    "SliderDnButtonSm.png",
    "SliderLfButtonLg.png",
    // 51
    "SliderLfButtonSm.png",
    "SliderRtButtonLg.png",
    "SliderRtButtonSm.png",
    "SliderUpButtonLg.png",
    "SliderUpButtonSm.png",
    "Slider2DnButton.png",
    "Slider2LfButton.png",
    "Slider2RtButton.png",
    "Slider2UpButton.png",
    "Slider3DnButton.png",
    // 61
    "Slider3LfButton.png",
    "Slider3RtButton.png",
    "Slider3UpButton.png",
    "Dial.png",
    "DialHub.png",
    "BSB1H_Track.png",
    "BSB1H_ThumbLeft.png",
    "BSB1H_ThumbMid.png",
    "BSB1H_ThumbRight.png",
    "BSB1H_Grip.png",
    // 71
    "BSB1H_BtnLeft.png",
    "BSB1H_BtnRight.png",
    "BSB1V_Track.png",
    "BSB1V_ThumbTop.png",
    "BSB1V_ThumbMid.png",
    "BSB1V_ThumbBottom.png",
    "BSB1V_Grip.png",
    "BSB1V_BtnUp.png",
    "BSB1V_BtnDown.png",
    "SBH_Background.png",
    // 81
    "SBH_ThumbLeft.png",
    "SBH_ThumbMid.png",
    "SBH_ThumbRight.png",
    "SBH_BtnLeft.png",
    "SBH_BtnRight.png",
    "SBV_Background.png",
    "SBV_ThumbTop.png",
    "SBV_ThumbMid.png",
    "SBV_ThumbBottom.png",
    "SBV_BtnUp.png",
    // 91
    "SBV_BtnDown.png",
    "IconTabBox.png",
    "IconTabFlyout.png",
    "FenTabBackCont.png",
    "FenTabBackEdge.png",
    "FenTabFrontCont.png",
    "FenTabFrontEdge.png",
    "FenTabDivider.png",
    "FenTabFlyoutD.png",
    "FenTabFlyoutL.png",
};

// These two belong to the look of another system.
constexpr bool isOfOtherSystem(int picture)
{
    return (picture == 18 || picture == 19) && !usesMacAppearance();
}

}

CDrawTools::CDrawTools() = default;
CDrawTools::~CDrawTools() = default;

const CPictureImage& CDrawTools::getImagePair(int number)
{
    return getThemed(
        m_imagePairs, number, [number] { return CPictureImage(CStr(kImagePairNames[number - 1])); });
}

const CPicture& CDrawTools::getPicture(int number)
{
    return getThemed(m_pictures, number, [number] {
        return isOfOtherSystem(number) ? CPicture() : CPicture(CStr(kPictureNames[number - 1]));
    });
}

CImage& CDrawTools::getOffscreenImage(Offscreen which, const CRect& rect)
{
    // Room to spare, so that a little more next time does not need another image.
    constexpr int32_t kMinimum = 128;
    constexpr int32_t kMargin = 4;
    const CPoint needed { std::max(widthOf(rect) + kMargin, kMinimum),
        std::max(heightOf(rect) + kMargin, kMinimum) };

    std::unique_ptr<CImage>& image = m_offscreens[static_cast<std::size_t>(which)];
    if (!image) {
        image = which == Offscreen::Gray
            ? std::make_unique<CImage>(ImagePalette::InvertedGray, 8, needed.x, needed.y)
            : std::make_unique<CImage>(ImagePalette::None, 32, needed.x, needed.y);
    }
    const CPoint size = image->getPixmap()->getSize();
    if (needed.x > size.x || needed.y > size.y) {
        image->resizePixmap(
            rectAt(originOf(rect), { std::max(needed.x, size.x), std::max(needed.y, size.y) }));
    }
    image->setOriginAndClip(originOf(rect), CRegion(rect));
    return *image;
}

}
