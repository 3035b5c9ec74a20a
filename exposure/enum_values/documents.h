#pragma once

#include "exposure/script_enums.h"

// Documents, their channels, selections and measurements: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kDocumentMode[] = {
    { "GRAYSCALE", 'e081', DocumentMode::GRAYSCALE },
    { "RGB", 'e082', DocumentMode::RGB },
    { "CMYK", 'e083', DocumentMode::CMYK },
    { "LAB", 'e084', DocumentMode::LAB },
    { "BITMAP", 'e085', DocumentMode::BITMAP },
    { "INDEXEDCOLOR", 'e086', DocumentMode::INDEXEDCOLOR },
    { "MULTICHANNEL", 'e087', DocumentMode::MULTICHANNEL },
    { "DUOTONE", 'e088', DocumentMode::DUOTONE },
};

constexpr EnumValueDescription kChangeMode[] = {
    { "GRAYSCALE", 'e081', ChangeMode::GRAYSCALE },
    { "RGB", 'e082', ChangeMode::RGB },
    { "CMYK", 'e083', ChangeMode::CMYK },
    { "LAB", 'e084', ChangeMode::LAB },
    { "BITMAP", 'e085', ChangeMode::BITMAP },
    { "INDEXEDCOLOR", 'e086', ChangeMode::INDEXEDCOLOR },
    { "MULTICHANNEL", 'e087', ChangeMode::MULTICHANNEL },
};

constexpr EnumValueDescription kNewDocumentMode[] = {
    { "GRAYSCALE", 'e081', NewDocumentMode::GRAYSCALE, nullptr, "NewGray" },
    { "RGB", 'e082', NewDocumentMode::RGB, nullptr, "NewRGB" },
    { "CMYK", 'e083', NewDocumentMode::CMYK, nullptr, "NewCMYK" },
    { "LAB", 'e084', NewDocumentMode::LAB, nullptr, "NewLab" },
    { "BITMAP", 'e085', NewDocumentMode::BITMAP, nullptr, "NewBitmap" },
};

constexpr EnumValueDescription kDocumentFill[] = {
    { "WHITE", 'e111', DocumentFill::WHITE, nullptr, "White" },
    { "BACKGROUNDCOLOR", 'e112', DocumentFill::BACKGROUNDCOLOR },
    { "TRANSPARENT", 'e113', DocumentFill::TRANSPARENT },
};

constexpr EnumValueDescription kBitsPerChannelType[] = {
    { "ONE", 'One ', BitsPerChannelType::ONE, "one", "Document1Bit" },
    { "EIGHT", 'Eigt', BitsPerChannelType::EIGHT, "eight", "Document8Bits" },
    { "SIXTEEN", 'STen', BitsPerChannelType::SIXTEEN, "sixteen", "Document16Bits" },
    { "THIRTYTWO", 'Tty2', BitsPerChannelType::THIRTYTWO, "thirty two", "Document32Bits" },
};

constexpr EnumValueDescription kColorProfile[] = {
    { "NONE", 'DNne', ColorProfile::NONE },
    { "WORKING", 'e091', ColorProfile::WORKING },
    { "CUSTOM", 'e092', ColorProfile::CUSTOM },
};

constexpr EnumValueDescription kIntent[] = {
    { "PERCEPTUAL", 'e131', Intent::PERCEPTUAL },
    { "SATURATION", 'e132', Intent::SATURATION },
    { "RELATIVECOLORIMETRIC", 'e133', Intent::RELATIVECOLORIMETRIC, nullptr, "RelativeColorimetric" },
    { "ABSOLUTECOLORIMETRIC", 'e134', Intent::ABSOLUTECOLORIMETRIC },
};

constexpr EnumValueDescription kDirection[] = {
    { "HORIZONTAL", 'e141', Direction::HORIZONTAL },
    { "VERTICAL", 'e142', Direction::VERTICAL },
};

constexpr EnumValueDescription kAnchorPosition[] = {
    { "TOPLEFT", 'e161', AnchorPosition::TOPLEFT },
    { "TOPCENTER", 'e162', AnchorPosition::TOPCENTER },
    { "TOPRIGHT", 'e163', AnchorPosition::TOPRIGHT },
    { "MIDDLELEFT", 'e164', AnchorPosition::MIDDLELEFT },
    { "MIDDLECENTER", 'e165', AnchorPosition::MIDDLECENTER, nullptr, "MiddleCenter" },
    { "MIDDLERIGHT", 'e166', AnchorPosition::MIDDLERIGHT },
    { "BOTTOMLEFT", 'e167', AnchorPosition::BOTTOMLEFT },
    { "BOTTOMCENTER", 'e168', AnchorPosition::BOTTOMCENTER },
    { "BOTTOMRIGHT", 'e169', AnchorPosition::BOTTOMRIGHT },
};

constexpr EnumValueDescription kResampleMethod[] = {
    { "NONE", 'DNne', ResampleMethod::NONE },
    { "NEARESTNEIGHBOR", 'e176', ResampleMethod::NEARESTNEIGHBOR },
    { "BILINEAR", 'e177', ResampleMethod::BILINEAR },
    { "BICUBIC", 'e178', ResampleMethod::BICUBIC, nullptr, "Bicubic" },
    { "BICUBICSHARPER", 'e179', ResampleMethod::BICUBICSHARPER },
    { "BICUBICSMOOTHER", 'e180', ResampleMethod::BICUBICSMOOTHER },
    { "BICUBICAUTOMATIC", 'e181', ResampleMethod::BICUBICAUTOMATIC },
    { "AUTOMATIC", 'e182', ResampleMethod::AUTOMATIC },
    { "PRESERVEDETAILS", 'e183', ResampleMethod::PRESERVEDETAILS },
};

constexpr EnumValueDescription kTrimType[] = {
    { "TRANSPARENT", 'e351', TrimType::TRANSPARENT },
    { "TOPLEFT", 'e161', TrimType::TOPLEFT, nullptr, "TopLeft" },
    { "BOTTOMRIGHT", 'e169', TrimType::BOTTOMRIGHT },
};

constexpr EnumValueDescription kSaveOptions[] = {
    { "SAVECHANGES", 'yes ', SaveOptions::SAVECHANGES },
    { "DONOTSAVECHANGES", 'no  ', SaveOptions::DONOTSAVECHANGES },
    { "PROMPTTOSAVECHANGES", 'ask ', SaveOptions::PROMPTTOSAVECHANGES, nullptr, "PromptToSaveChanges" },
};

constexpr EnumValueDescription kExtension[] = {
    { "NONE", 'DNne', Extension::NONE },
    { "LOWERCASE", 'e302', Extension::LOWERCASE },
    { "UPPERCASE", 'e303', Extension::UPPERCASE },
};

constexpr EnumValueDescription kExtensionType[] = {
    { "", 'e302', ExtensionType::Lowercase, nullptr, "Lowercase", kOnlyInCom },
    { "", 'e303', ExtensionType::Uppercase, nullptr, "Uppercase", kOnlyInCom },
};

constexpr EnumValueDescription kCopyrightedType[] = {
    { "COPYRIGHTEDWORK", 'e851', CopyrightedType::COPYRIGHTEDWORK },
    { "PUBLICDOMAIN", 'e852', CopyrightedType::PUBLICDOMAIN },
    { "UNMARKED", 'e853', CopyrightedType::UNMARKED },
};

constexpr EnumValueDescription kUrgency[] = {
    { "NONE", 'DNne', Urgency::NONE },
    { "LOW", 'e101', Urgency::LOW },
    { "TWO", 'Two ', Urgency::TWO },
    { "THREE", 'e103', Urgency::THREE },
    { "FOUR", 'Four', Urgency::FOUR },
    { "NORMAL", 'Nrml', Urgency::NORMAL },
    { "SIX", 'e106', Urgency::SIX },
    { "SEVEN", 'e107', Urgency::SEVEN },
    { "HIGH", 'e108', Urgency::HIGH },
};

constexpr EnumValueDescription kDocPositionStyle[] = {
    { "PRINTCENTERED", 'e061', DocPositionStyle::PRINTCENTERED },
    { "SIZETOFIT", 'e062', DocPositionStyle::SIZETOFIT },
    { "USERDEFINED", 'e063', DocPositionStyle::USERDEFINED },
};

constexpr EnumValueDescription kPrintColorHandling[] = {
    { "PRINTERMANAGED", 'e066', PrintColorHandling::PRINTERMANAGED },
    { "LUMIVOREXMANAGED", 'e067', PrintColorHandling::LUMIVOREXMANAGED },
    { "SEPARATIONS", 'e068', PrintColorHandling::SEPARATIONS },
};

constexpr EnumValueDescription kSourceSpaceType[] = {
    { "DOCUMENT", 'e946', SourceSpaceType::DOCUMENT, nullptr, "Document" },
    { "PROOF", 'e947', SourceSpaceType::PROOF },
};

constexpr EnumValueDescription kChannelType[] = {
    { "COMPONENT", 'e661', ChannelType::COMPONENT },
    { "MASKEDAREA", 'e662', ChannelType::MASKEDAREA },
    { "SELECTEDAREA", 'e663', ChannelType::SELECTEDAREA },
    { "SPOTCOLOR", 'e664', ChannelType::SPOTCOLOR },
};

constexpr EnumValueDescription kSelectionType[] = {
    { "REPLACE", 'e631', SelectionType::REPLACE },
    { "EXTEND", 'e632', SelectionType::EXTEND },
    { "DIMINISH", 'e633', SelectionType::DIMINISH },
    { "INTERSECT", 'e634', SelectionType::INTERSECT },
};

constexpr EnumValueDescription kStrokeLocation[] = {
    { "INSIDE", 'e921', StrokeLocation::INSIDE },
    { "CENTER", 'e922', StrokeLocation::CENTER },
    { "OUTSIDE", 'e923', StrokeLocation::OUTSIDE },
};

constexpr EnumValueDescription kMeasurementSource[] = {
    { "MEASURESELECTION", 'ME01', MeasurementSource::MEASURESELECTION },
    { "MEASURECOUNTTOOL", 'ME02', MeasurementSource::MEASURECOUNTTOOL },
    { "MEASURERULERTOOL", 'ME03', MeasurementSource::MEASURERULERTOOL },
};

constexpr EnumValueDescription kMeasurementRange[] = {
    { "ALLMEASUREMENTS", 'ML01', MeasurementRange::ALLMEASUREMENTS },
    { "ACTIVEMEASUREMENTS", 'ML02', MeasurementRange::ACTIVEMEASUREMENTS },
};

}
