#pragma once

#include "exposure/script_enums.h"

// Automation commands: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kBatchDestinationType[] = {
    { "NODESTINATION", 'DNne', BatchDestinationType::NODESTINATION, "none", "NoDestination" },
    { "SAVEANDCLOSE", 'BT15', BatchDestinationType::SAVEANDCLOSE, "save and close", "SaveAndClose" },
    { "FOLDER", 'BT16', BatchDestinationType::FOLDER, "folder", "Folder" },
};

constexpr EnumValueDescription kFileNamingType[] = {
    { "DOCUMENTNAMEMIXED", 'BT18', FileNamingType::DOCUMENTNAMEMIXED, "document name mixed",
        "DocumentNameMixed" },
    { "DOCUMENTNAMELOWER", 'BT19', FileNamingType::DOCUMENTNAMELOWER, "document name lower",
        "DocumentNameLower" },
    { "DOCUMENTNAMEUPPER", 'BT20', FileNamingType::DOCUMENTNAMEUPPER, "document name 3",
        "DocumentNameUpper" },
    { "SERIALNUMBER1", 'BT21', FileNamingType::SERIALNUMBER1, "serial number one", "SerialNumber1" },
    { "SERIALNUMBER2", 'BT22', FileNamingType::SERIALNUMBER2, "serial number two", "SerialNumber2" },
    { "SERIALNUMBER3", 'BT23', FileNamingType::SERIALNUMBER3, "serial number three", "SerialNumber3" },
    { "SERIALNUMBER4", 'BT24', FileNamingType::SERIALNUMBER4, "serial number four", "SerialNumber4" },
    { "SERIALLETTERLOWER", 'BT25', FileNamingType::SERIALLETTERLOWER, "serial letter lower",
        "SerialLetterLower" },
    { "SERIALLETTERUPPER", 'BT26', FileNamingType::SERIALLETTERUPPER, "serial letter upper",
        "SerialLetterUpper" },
    { "MMDDYY", 'BT27', FileNamingType::MMDDYY, "mmddyy", "Mmddyy" },
    { "MMDD", 'BT28', FileNamingType::MMDD, "mmdd", "Mmdd" },
    { "YYYYMMDD", 'BT29', FileNamingType::YYYYMMDD, "yyyymmdd", "Yyyymmdd" },
    { "YYMMDD", 'BT30', FileNamingType::YYMMDD, "yymmdd", "Yymmdd" },
    { "YYDDMM", 'BT31', FileNamingType::YYDDMM, "yyddmm", "Yyddmm" },
    { "DDMMYY", 'BT32', FileNamingType::DDMMYY, "ddmmyy", "Ddmmyy" },
    { "DDMM", 'BT33', FileNamingType::DDMM, "ddmm", "Ddmm" },
    { "EXTENSIONLOWER", 'BT34', FileNamingType::EXTENSIONLOWER, "extension lower", "ExtensionLower" },
    { "EXTENSIONUPPER", 'BT35', FileNamingType::EXTENSIONUPPER, "extension upper", "ExtensionUpper" },
};

constexpr EnumValueDescription kTransitionType[] = {
    { "BLINDSHORIZONTAL", 'PDFc', TransitionType::BLINDSHORIZONTAL, "blinds horizontal", "BlindsHorizontal" },
    { "BLINDSVERTICAL", 'PDFd', TransitionType::BLINDSVERTICAL, "blinds vertical", "BlindsVertical" },
    { "DISSOLVE", 'e490', TransitionType::DISSOLVE, "dissolve", "DissolveTransition" },
    { "BOXIN", 'PDFe', TransitionType::BOXIN, "box in", "BoxIn" },
    { "BOXOUT", 'PDFf', TransitionType::BOXOUT, "box out", "BoxOut" },
    { "GLITTERDOWN", 'PDFg', TransitionType::GLITTERDOWN, "glitter down", "GlitterDown" },
    { "GLITTERRIGHT", 'PDFh', TransitionType::GLITTERRIGHT, "glitter right", "GlitterRight" },
    { "GLITTERRIGHTDOWN", 'PDFi', TransitionType::GLITTERRIGHTDOWN, "glitter right down",
        "GlitterRightDown" },
    { "NONE", 'DNne', TransitionType::NONE, "none", "NoTrasition" },
    { "RANDOM", 'PDFj', TransitionType::RANDOM, "random", "Random" },
    { "SPLITHORIZONTALIN", 'PDFk', TransitionType::SPLITHORIZONTALIN, "split horizontal in",
        "SplitHorizontalIn" },
    { "SPLITHORIZONTALOUT", 'PDFl', TransitionType::SPLITHORIZONTALOUT, "split horizontal out",
        "SplitHorizontalOut" },
    { "SPLITVERTICALIN", 'PDFm', TransitionType::SPLITVERTICALIN, "split vertical in", "SplitVerticalIn" },
    { "SPLITVERTICALOUT", 'PDFn', TransitionType::SPLITVERTICALOUT, "split vertical out",
        "SplitVerticalOut" },
    { "WIPEDOWN", 'PDFo', TransitionType::WIPEDOWN, "wipe down", "WipeDown" },
    { "WIPELEFT", 'PDFp', TransitionType::WIPELEFT, "wipe left", "WipeLeft" },
    { "WIPERIGHT", 'PDFq', TransitionType::WIPERIGHT, "wipe right", "WipeRight" },
    { "WIPEUP", 'PDFr', TransitionType::WIPEUP, "wipe up", "WipeUp" },
};

constexpr EnumValueDescription kMagnificationType[] = {
    { "ACTUALSIZE", 'PDFy', MagnificationType::ACTUALSIZE, "actual size", "ActualSize" },
    { "FITPAGE", 'PDFz', MagnificationType::FITPAGE, "fit page", "FitPage" },
};

constexpr EnumValueDescription kGalleryFontType[] = {
    { "ARIAL", 'PG03', GalleryFontType::ARIAL, "Arial", "Arial" },
    { "COURIERNEW", 'PG04', GalleryFontType::COURIERNEW, "Courier New", "CourierNew" },
    { "HELVETICA", 'PG05', GalleryFontType::HELVETICA, "Helvetica", "Helvetica" },
    { "TIMESNEWROMAN", 'PG07', GalleryFontType::TIMESNEWROMAN, "Times New Roman", "TimesNewRoman" },
};

constexpr EnumValueDescription kGalleryConstrainType[] = {
    { "CONSTRAINWIDTH", 'PG08', GalleryConstrainType::CONSTRAINWIDTH, "constrain width", "ConstrainWidth" },
    { "CONSTRAINHEIGHT", 'PG09', GalleryConstrainType::CONSTRAINHEIGHT, "constrain height",
        "ConstrainHeight" },
    { "CONSTRAINBOTH", 'PG10', GalleryConstrainType::CONSTRAINBOTH, "constrain both", "ConstrainBoth" },
};

constexpr EnumValueDescription kGalleryThumbSizeType[] = {
    { "SMALL", 'PG11', GalleryThumbSizeType::SMALL, "gallery small", "Small" },
    { "MEDIUM", 'PG12', GalleryThumbSizeType::MEDIUM, "gallery medium", "Medium" },
    { "LARGE", 'PG13', GalleryThumbSizeType::LARGE, "gallery large", "Large" },
    { "CUSTOM", 'PG14', GalleryThumbSizeType::CUSTOM, "gallery custom", "CustomThumbnail" },
};

constexpr EnumValueDescription kGallerySecurityType[] = {
    { "NONE", 'PG15', GallerySecurityType::NONE, "gallery none", "NoSecurity" },
    { "CUSTOMTEXT", 'PG16', GallerySecurityType::CUSTOMTEXT, "gallery custom text", "CustomSecurityText" },
    { "FILENAME", 'PG17', GallerySecurityType::FILENAME, "gallery filename", "Filename" },
    { "COPYRIGHT", 'PG18', GallerySecurityType::COPYRIGHT, "gallery copyright", "Copyright" },
    { "CAPTION", 'PG19', GallerySecurityType::CAPTION, "gallery caption", "Caption" },
    { "CREDIT", 'PG20', GallerySecurityType::CREDIT, "gallery credit", "Credit" },
    { "TITLE", 'PG21', GallerySecurityType::TITLE, "gallery title", "Title" },
};

constexpr EnumValueDescription kGallerySecurityTextColorType[] = {
    { "BLACK", 'PG22', GallerySecurityTextColorType::BLACK, "gallery security black", "BlackText" },
    { "WHITE", 'PG23', GallerySecurityTextColorType::WHITE, "gallery security white", "WhiteText" },
    { "CUSTOM", 'PG24', GallerySecurityTextColorType::CUSTOM, "gallery security custom", "CustomText" },
};

constexpr EnumValueDescription kGallerySecurityTextPositionType[] = {
    { "CENTERED", 'PG25', GallerySecurityTextPositionType::CENTERED, "gallery centered", "Centered" },
    { "UPPERLEFT", 'PG26', GallerySecurityTextPositionType::UPPERLEFT, "gallery upper left", "UpperLeft" },
    { "LOWERLEFT", 'PG27', GallerySecurityTextPositionType::LOWERLEFT, "gallery lower left", "LowerLeft" },
    { "UPPERRIGHT", 'PG28', GallerySecurityTextPositionType::UPPERRIGHT, "gallery upper right",
        "UpperRight" },
    { "LOWERRIGHT", 'PG29', GallerySecurityTextPositionType::LOWERRIGHT, "gallery lower right",
        "LowerRight" },
};

constexpr EnumValueDescription kGallerySecurityTextRotateType[] = {
    { "ZERO", 'PG30', GallerySecurityTextRotateType::ZERO, "zero", "Zero" },
    { "CLOCKWISE45", 'PG31', GallerySecurityTextRotateType::CLOCKWISE45, "clock wise 45", "Clockwise45" },
    { "CLOCKWISE90", 'PG32', GallerySecurityTextRotateType::CLOCKWISE90, "clock wise 90", "Clockwise90" },
    { "COUNTERCLOCKWISE45", 'PG33', GallerySecurityTextRotateType::COUNTERCLOCKWISE45,
        "counter clock wise 45", "CounterClockwise45" },
    { "COUNTERCLOCKWISE90", 'PG34', GallerySecurityTextRotateType::COUNTERCLOCKWISE90,
        "counter clock wise 90", "CounterClockwise90" },
};

constexpr EnumValueDescription kPicturePackageTextType[] = {
    { "NONE", 'PP02', PicturePackageTextType::NONE, "no text", "NoText" },
    { "USER", 'PP08', PicturePackageTextType::USER, "user text", "UserText" },
    { "FILENAME", 'PP03', PicturePackageTextType::FILENAME, "filename text", "FilenameText" },
    { "COPYRIGHT", 'PP04', PicturePackageTextType::COPYRIGHT, "copyright text", "CopyrightText" },
    { "CAPTION", 'PP05', PicturePackageTextType::CAPTION, "caption text", "CaptionText" },
    { "CREDIT", 'PP06', PicturePackageTextType::CREDIT, "credit text", "CreditText" },
    { "ORIGIN", 'PP07', PicturePackageTextType::ORIGIN, "origin text", "OriginText" },
};

}
