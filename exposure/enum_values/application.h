#pragma once

#include "exposure/script_enums.h"

// The application and its preferences: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kDialogModes[] = {
    { "ALL", 'e051', DialogModes::ALL },
    { "ERROR", 'e052', DialogModes::ERROR },
    { "NO", 'e053', DialogModes::NO },
};

constexpr EnumValueDescription kPurgeTarget[] = {
    { "UNDOCACHES", 'e151', PurgeTarget::UNDOCACHES },
    { "HISTORYCACHES", 'e152', PurgeTarget::HISTORYCACHES },
    { "CLIPBOARDCACHE", 'e153', PurgeTarget::CLIPBOARDCACHE },
    { "ALLCACHES", 'e154', PurgeTarget::ALLCACHES },
};

constexpr EnumValueDescription kResetTarget[] = {
    { "TOOLS", 'e391', ResetTarget::TOOLS },
    { "WARNINGS", 'e392', ResetTarget::WARNINGS },
    { "ALL", 'e393', ResetTarget::ALL },
};

constexpr EnumValueDescription kJavaScriptExecutionMode[] = {
    { "NEVER", 'e941', JavaScriptExecutionMode::NEVER },
    { "ONRUNTIMEERROR", 'e942', JavaScriptExecutionMode::ONRUNTIMEERROR },
    { "BEFORERUNNING", 'e943', JavaScriptExecutionMode::BEFORERUNNING },
};

constexpr EnumValueDescription kColorPicker[] = {
    { "OXBEL", 'e361', ColorPicker::OXBEL },
    { "APPLE", 'e362', ColorPicker::APPLE },
    { "WINDOWS", 'e363', ColorPicker::WINDOWS },
    { "PLUGIN", 'e364', ColorPicker::PLUGIN },
};

constexpr EnumValueDescription kFontSize[] = {
    { "SMALL", 'Smll', FontSize::SMALL },
    { "MEDIUM", 'Mdum', FontSize::MEDIUM },
    { "LARGE", 'Lrge', FontSize::LARGE },
};

constexpr EnumValueDescription kFontPreviewType[] = {
    { "NONE", 'DNne', FontPreviewType::NONE },
    { "SMALL", 'Smll', FontPreviewType::SMALL },
    { "MEDIUM", 'Mdum', FontPreviewType::MEDIUM },
    { "LARGE", 'Lrge', FontPreviewType::LARGE },
    { "EXTRALARGE", 'e811', FontPreviewType::EXTRALARGE },
    { "HUGE", 'FP01', FontPreviewType::HUGE },
};

constexpr EnumValueDescription kSaveBehavior[] = {
    { "NEVERSAVE", 'e401', SaveBehavior::NEVERSAVE },
    { "ALWAYSSAVE", 'e402', SaveBehavior::ALWAYSSAVE },
    { "ASKWHENSAVING", 'e403', SaveBehavior::ASKWHENSAVING },
};

constexpr EnumValueDescription kQueryStateType[] = {
    { "ALWAYS", 'MX01', QueryStateType::ALWAYS },
    { "ASK", 'MX02', QueryStateType::ASK },
    { "NEVER", 'MX03', QueryStateType::NEVER },
};

constexpr EnumValueDescription kPaintingCursors[] = {
    { "STANDARD", 'e411', PaintingCursors::STANDARD },
    { "PRECISE", 'e412', PaintingCursors::PRECISE },
    { "BRUSHSIZE", 'e413', PaintingCursors::BRUSHSIZE },
};

constexpr EnumValueDescription kOtherPaintingCursors[] = {
    { "STANDARDOTHER", 'e416', OtherPaintingCursors::STANDARDOTHER },
    { "PRECISEOTHER", 'e417', OtherPaintingCursors::PRECISEOTHER },
};

constexpr EnumValueDescription kGridSize[] = {
    { "NONE", 'DNne', GridSize::NONE },
    { "SMALL", 'Smll', GridSize::SMALL },
    { "MEDIUM", 'Mdum', GridSize::MEDIUM },
    { "LARGE", 'Lrge', GridSize::LARGE },
};

constexpr EnumValueDescription kUnits[] = {
    { "PIXELS", 'e441', Units::PIXELS },
    { "INCHES", 'e442', Units::INCHES },
    { "CM", 'e443', Units::CM },
    { "MM", 'e444', Units::MM },
    { "POINTS", 'e446', Units::POINTS },
    { "PICAS", 'e447', Units::PICAS },
    { "PERCENT", 'e448', Units::PERCENT },
};

constexpr EnumValueDescription kTypeUnits[] = {
    { "PIXELS", 'e441', TypeUnits::PIXELS },
    { "MM", 'e444', TypeUnits::MM },
    { "POINTS", 'e446', TypeUnits::POINTS },
};

constexpr EnumValueDescription kPointType[] = {
    { "POSTSCRIPT", 'e451', PointType::POSTSCRIPT },
    { "TRADITIONAL", 'e452', PointType::TRADITIONAL },
};

constexpr EnumValueDescription kGridLineStyle[] = {
    { "SOLID", 'e461', GridLineStyle::SOLID },
    { "DASHED", 'e462', GridLineStyle::DASHED },
    { "DOTTED", 'e463', GridLineStyle::DOTTED },
};

constexpr EnumValueDescription kGuideLineStyle[] = {
    { "SOLID", 'e461', GuideLineStyle::SOLID },
    { "DASHED", 'e462', GuideLineStyle::DASHED },
};

constexpr EnumValueDescription kSaveLogItemsType[] = {
    { "METADATA", 'Pr50', SaveLogItemsType::METADATA },
    { "LOGFILE", 'Pr51', SaveLogItemsType::LOGFILE },
    { "LOGFILEANDMETADATA", 'Pr52', SaveLogItemsType::LOGFILEANDMETADATA },
};

constexpr EnumValueDescription kEditLogItemsType[] = {
    { "SESSIONONLY", 'Pr54', EditLogItemsType::SESSIONONLY },
    { "CONCISE", 'Pr55', EditLogItemsType::CONCISE },
    { "DETAILED", 'Pr56', EditLogItemsType::DETAILED },
};

}
