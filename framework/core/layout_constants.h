#pragma once

#include <cstdint>

namespace Zalmo {

// The words and numbers that views, windows and controls are made with. Descriptions of layouts use them
// under the same names. (Frame styles and font numbers stand beside their tables, in frame_graphic.h and
// ui_fonts.h.)

// How a view follows its parent. The edges that it keeps its distance from; whether it grows with the parent,
// and whether it stays in the middle; to which edges its contents are pinned when it grows, and where
// contents that are smaller than the view go. With port coordinates the view counts from the corner of its
// window.
enum Binding : uint32_t {
    kBind_XSizeable = 0x1,
    kBind_YSizeable = 0x2,
    kBind_XCenter = 0x4,
    kBind_YCenter = 0x8,
    kBind_Left = 0x10,
    kBind_Top = 0x20,
    kBind_Right = 0x40,
    kBind_Bottom = 0x80,
    kBind_XScrollable = 0x100,
    kBind_YScrollable = 0x200,
    kBind_PinLeft = 0x400,
    kBind_PinTop = 0x800,
    kBind_PinRight = 0x1000,
    kBind_PinBottom = 0x2000,
    kBind_LimitLeft = 0x4000,
    kBind_LimitTop = 0x8000,
    kBind_LimitRight = 0x10000,
    kBind_LimitBottom = 0x20000,
    kBind_PortCoordinates = 0x40000,

    kBind_FixedLeft = kBind_Left,
    kBind_FixedMidX = kBind_XCenter,
    kBind_FixedRight = kBind_Right,
    kBind_FixedTop = kBind_Top,
    kBind_FixedMidY = kBind_YCenter,
    kBind_FixedBottom = kBind_Bottom,
    kBind_FixedCenterLeft = kBind_XCenter | kBind_Left,
    kBind_FixedCenterTop = kBind_YCenter | kBind_Top,
    kBind_FixedCenterRight = kBind_XCenter | kBind_Right,
    kBind_FixedCenterBottom = kBind_YCenter | kBind_Bottom,
    kBind_SizeLeft = kBind_XSizeable | kBind_Left,
    kBind_SizeMidX = kBind_XSizeable | kBind_XCenter,
    kBind_SizeRight = kBind_XSizeable | kBind_Right,
    kBind_SizeTop = kBind_YSizeable | kBind_Top,
    kBind_SizeMidY = kBind_YSizeable | kBind_YCenter,
    kBind_SizeBottom = kBind_YSizeable | kBind_Bottom,
    kBind_SizeCenterLeft = kBind_XSizeable | kBind_XCenter | kBind_Left,
    kBind_SizeCenterTop = kBind_YSizeable | kBind_YCenter | kBind_Top,
    kBind_SizeCenterRight = kBind_XSizeable | kBind_XCenter | kBind_Right,
    kBind_SizeCenterBottom = kBind_YSizeable | kBind_YCenter | kBind_Bottom,
    kBind_Fixed = 0,
    kBind_Sizeable = kBind_XSizeable | kBind_YSizeable,
    kBind_FixedTopLeft = kBind_Left | kBind_Top,
    kBind_FixedTopMiddle = kBind_XCenter | kBind_Top,
    kBind_FixedTopRight = kBind_Top | kBind_Right,
    kBind_FixedMiddleLeft = kBind_YCenter | kBind_Left,
    kBind_FixedMiddle = kBind_XCenter | kBind_YCenter,
    kBind_FixedMiddleRight = kBind_YCenter | kBind_Right,
    kBind_FixedBottomLeft = kBind_Left | kBind_Bottom,
    kBind_FixedBottomMiddle = kBind_XCenter | kBind_Bottom,
    kBind_FixedBottomRight = kBind_Right | kBind_Bottom,
    kBind_XNoPin = kBind_PinLeft | kBind_PinRight,
    kBind_YNoPin = kBind_PinTop | kBind_PinBottom,
    kBind_Scrollable = kBind_XScrollable | kBind_YScrollable,
    kBind_PinTopLeft = kBind_PinLeft | kBind_PinTop,
    kBind_PinTopRight = kBind_PinTop | kBind_PinRight,
    kBind_PinBottomLeft = kBind_PinLeft | kBind_PinBottom,
    kBind_PinBottomRight = kBind_PinRight | kBind_PinBottom,
    kBind_NoPin = kBind_PinLeft | kBind_PinTop | kBind_PinRight | kBind_PinBottom,
    kBind_LimitTopLeft = kBind_LimitLeft | kBind_LimitTop,
    kBind_LimitTopMiddle = kBind_LimitTop,
    kBind_LimitTopRight = kBind_LimitTop | kBind_LimitRight,
    kBind_LimitMiddleLeft = kBind_LimitLeft,
    kBind_LimitMiddle = 0,
    kBind_LimitMiddleRight = kBind_LimitRight,
    kBind_LimitBottomLeft = kBind_LimitLeft | kBind_LimitBottom,
    kBind_LimitBottomMiddle = kBind_LimitBottom,
    kBind_LimitBottomRight = kBind_LimitRight | kBind_LimitBottom,
    kBind_ScrollTopLeft = kBind_XScrollable | kBind_YScrollable | kBind_PinLeft | kBind_PinTop,
    kBind_ScrollTopRight = kBind_XScrollable | kBind_YScrollable | kBind_PinTop | kBind_PinRight,
    kBind_ScrollBottomLeft = kBind_XScrollable | kBind_YScrollable | kBind_PinLeft | kBind_PinBottom,
    kBind_ScrollBottomRight = kBind_XScrollable | kBind_YScrollable | kBind_PinRight | kBind_PinBottom,
};

// What a view is made with. (It keeps its state in another word, with bits of its own.)
enum ViewOption : uint32_t {
    kView_NoOptions = 0,
    kView_Invisible = 1,
    kView_Disabled = 2,
    kView_Target = 4,
    kView_Bullseye = 8,
    kView_TabStop = 0x10,
    kView_TargetRing = 0x20,
    kView_ContextClick = 0x40,
    kView_InvalidOnActivate = 0x80,
    kView_DrawBuffer = 0x100,
    kView_DrawParts = 0x200,
    kView_ChunkyScroll = 0x400,
    kView_EntireScroll = 0x800,
    kView_BigCoordinates = 0x1000,
    kView_IgnoreMouseEvents = 0x2000,
    kView_MultiOnMouseUp = 0x4000,
    kView_NoFocusOnClick = 0x8000,
    kView_NoTabNavigate = 0x10000,
    kView_SupressSurrenders = 0x20000,
};

enum TipPlacement : int32_t {
    kTip_PlaceDefault = 0,
    kTip_PlaceAbsoluteCenter = 1,
    kTip_PlaceAbove = 2,
    kTip_PlaceBelow = 3,
    kTip_PlaceLeft = 4,
    kTip_PlaceRight = 5,
};

enum WindowKind : int32_t {
    kWin_Document = 1,
    kWin_Alert = 2,
    kWin_Dialog = 3,
    kWin_Palette = 4,
    kWin_Toolbar = 5,
    kWin_Popup = 6,
    kWin_MDIFrame = 7,
    kWin_MDIDocument = 8,
    kWin_DocumentSeamless = 12,
};

enum WindowFeature : uint32_t {
    kWin_CanClose = 1,
    kWin_CanMove = 2,
    kWin_CanSize = 4,
    kWin_HasSizeBox = 8,
    kWin_LiveResize = 0x10,
    kWin_CanZoom = 0x20,
    kWin_CanCollapse = 0x40,
    kWin_CanMaximize = 0x20,
    kWin_CanMinimize = 0x40,
    kWin_CanTarget = 0x80,
    kWin_CanBullseye = 0x100,
    kWin_CanTabStop = 0x200,
    kWin_OpenHidden = 0x400,
    kWin_AutoDelete = 0x800,
    kWin_DisableOwner = 0x1000,
    kWin_DropFiles = 0x2000,
    kWin_ResolutionIndependent = 0x4000,
    kWin_NoFeatures = 0,
    kWin_AllFeatures = kWin_CanClose | kWin_CanMove | kWin_CanSize | kWin_HasSizeBox | kWin_LiveResize
        | kWin_CanZoom | kWin_CanCollapse,
    kWin_AllTargeting = kWin_CanTarget | kWin_CanBullseye | kWin_CanTabStop,
};

enum WindowState : int32_t {
    kWinState_Default = 0,
    kWinState_Normal = 1,
    kWinState_Minimized = 2,
    kWinState_Maximized = 3,
};

enum MonitorKind : int32_t {
    kMonitor_Main = 0,
    kMonitor_Big = 1,
    kMonitor_Small = 2,
    kMonitor_Deep = 3,
    kMonitor_Shallow = 4,
    kMonitor_Tall = 5,
    kMonitor_Short = 6,
    kMonitor_Wide = 7,
    kMonitor_Thin = 8,
};

// The parts of scrollers and frames that other panes can be put into.
enum InteriorPart : int32_t {
    kInterior_ScrollerPane = 0,
    kInterior_ScrollerGapLeft = 5,
    kInterior_ScrollerGapTop = 6,
    kInterior_ScrollerGapRight = 7,
    kInterior_ScrollerGapBottom = 8,
    kInterior_FrameInterior = 0,
    kInterior_FrameInsertTop = 1,
    kInterior_FrameInsertLeft = 2,
    kInterior_FrameInsertBottom = 3,
    kInterior_FrameInsertRight = 4,
};

enum TextAlignment : int32_t {
    kAlign_Default = 0,
    kAlign_Left = 1,
    kAlign_Top = 1,
    kAlign_Center = 2,
    kAlign_Right = 3,
    kAlign_Bottom = 3,
    kAlign_Full = 4,
};

enum TextTrim : int32_t {
    kTrim_None = 0,
    kTrim_Start = 1,
    kTrim_Middle = 2,
    kTrim_End = 3,
};

enum NumberFormat : uint32_t {
    kNumber_Default = 0,
    kNumber_Integer = 0,
    kNumber_Decimal = 1,
    kNumber_FixedDecimal = 2,
    kNumber_PadInteger = 4,
    kNumber_ShowPlus = 8,
    kNumber_WrapAround = 0x10,
};

enum ScrollerAttribute : uint32_t {
    kScroller_XBar = 1,
    kScroller_YBar = 2,
    kScroller_SizeBox = 4,
    kScroller_WellFrame = 8,
    kScroller_AutoHideScrollBars = 0x10,
    kScroller_NoControls = 0,
    kScroller_AllControls = kScroller_XBar | kScroller_YBar | kScroller_SizeBox,
};

enum ControlSize : int32_t {
    kControlSize_Normal = 0,
    kControlSize_Small = 1,
    kControlSize_Large = 2,
};

enum ControlOrient : int32_t {
    kControlOrient_Default = 0,
    kControlOrient_Horizontal = 1,
    kControlOrient_Vertical = 2,
    kControlOrient_Left = 3,
    kControlOrient_Right = 4,
    kControlOrient_Up = 5,
    kControlOrient_Down = 6,
};

enum ButtonKind : uint32_t {
    kPushButton = 0,
    kCheckButton = 1,
    kRadioButton = 2,
    kCTAGroupButton = 3,
};

enum EButtonValue : uint32_t {
    kOff = 0,
    kOn = 1,
    kNeutral = 2,
};

enum ButtonStyle : uint32_t {
    kButtonStyle_Default = 0,
    kButtonStyle_Bevel = 1,
    kButtonStyle_Push = 2,
    kButtonStyle_Check = 3,
    kButtonStyle_Radio = 4,
    kButtonStyle_Round = 5,
    kButtonStyle_SmallCheck = 6,
    kButtonStyle_SmallRadio = 7,
    kButtonStyle_SmallRound = 8,
    kButtonStyle_Disclosure = 9,
    kButtonStyle_Tool = 10,
    kButtonStyle_None = 11,
};

enum EditOption : uint32_t {
    kEdit_NoOptions = 0,
    kEdit_MultiLine = 1,
    kEdit_AutoGrow = 2,
    kEdit_NoFrame = 4,
    kEdit_ReadOnly = 8,
    kEdit_Password = 0x10,
    kEdit_CanScroll = 0x20,
    kEdit_ReturnIsEnter = 0x40,
    kEdit_IgnoreFKeys = 0x80,
    kEdit_NoRangeAlert = 0x100,
};

enum StaticOption : uint32_t {
    kStatic_NoOptions = 0,
    kStatic_Wrap = 1,
    kStatic_GroupTitle = 2,
};

enum SliderStyle : int32_t {
    kSlider_Standard = 0,
    kSlider_Block = 1,
    kSlider_Brightvale = 2,
};

enum SliderOrientation : int32_t {
    kSlider_AutoOrient = 0,
    kSlider_Horizontal = 1,
    kSlider_Vertical = 2,
};

enum SliderTicks : int32_t {
    kTicks_None = 0,
    kTicks_OneLoc = 1,
};

enum SliderFill : int32_t {
    kSliderFill_None = 0,
    kSliderFill_Custom = 1,
    kSliderFill_SolidRGB = 2,
    kSliderFill_SolidCMY = 3,
    kSliderFill_SolidHSV = 4,
    kSliderFill_GradientRGB = 5,
    kSliderFill_GradientCMY = 6,
    kSliderFill_GradientHSV = 7,
};

enum AngleSliderOption : uint32_t {
    kAngleSlider_Default = 0,
    kAngleSlider_CCW = 0,
    kAngleSlider_CW = 1,
    kAngleSlider_BiDirectional = 2,
    kAngleSlider_PinValue = 4,
};

enum ScrollbarStyle : int32_t {
    kScrollbarStyle_Default = 0,
    kScrollbarStyle_Outline = 1,
    kScrollbarStyle_Ferrymark = 2,
    kScrollbarStyle_FerrymarkMini = 3,
};

enum TabStyle : int32_t {
    kTabStyle_Default = 0,
    kTabStyle_IconBar = 1,
};

enum CellSheetOption : uint32_t {
    kCellSheet_NoOptions = 0,
    kCellSheet_FlowRight = 1,
    kCellSheet_OneDimension = 2,
    kCellSheet_SizeVariable = 4,
    kCellSheet_VariableResizes = 8,
    kCellSheet_FillEmpty = 0x10,
    kCellSheet_MultiSelect = 0x20,
    kCellSheet_ContiguousSelect = 0x40,
    kCellSheet_TrackSelect = 0x80,
    kCellSheet_TrackRange = 0x100,
    kCellSheet_DeselectOutside = 0x200,
};

enum RadioOption : uint32_t {
    kRadio_NoOptions = 0,
    kRadio_CustomItems = 1,
    kRadio_ReportAll = 2,
};

enum ComboOption : uint32_t {
    kCombo_NoOptions = 0,
    kCombo_Editable = 1,
    kCombo_CustomItems = 2,
};

enum ListBoxOption : uint32_t {
    kListBox_NoOptions = 0,
    kListBox_MultiSelect = 1,
    kListBox_ContiguousSelect = 2,
    kListBox_TrackSelect = 4,
    kListBox_TrackRange = 8,
    kListBox_DeselectOutside = 0x10,
};

enum WindowPosition : int32_t {
    kPos_TopLeft = 0,
    kPos_TopMiddle = 1,
    kPos_TopRight = 2,
    kPos_MiddleLeft = 3,
    kPos_Center = 4,
    kPos_MiddleRight = 5,
    kPos_BottomLeft = 6,
    kPos_BottomMiddle = 7,
    kPos_BottomRight = 8,
};

}
