#pragma once

#include "objectmodel/binding/option_object.h"
#include "objectmodel/colors/color.h"

// What several of the commands for many files have in common.

inline constexpr HostEnumValue kCommandModes[] = {
    { NewDocumentMode::GRAYSCALE, 'Grys' },
    { NewDocumentMode::RGB, 'RGBC' },
    { NewDocumentMode::CMYK, 'ECMY' },
    { NewDocumentMode::LAB, 'LbCl' },
    { NewDocumentMode::BITMAP, 'RGBC' },
};
inline constexpr HostEnumValue kCommandFonts[] = {
    { GalleryFontType::ARIAL, 'Aril' },
    { GalleryFontType::COURIERNEW, 'CrNw' },
    { GalleryFontType::HELVETICA, 'Hvtc' },
    { GalleryFontType::TIMESNEWROMAN, 'TnRm' },
};
inline constexpr HostEnumValue kTextPositions[] = {
    { GallerySecurityTextPositionType::CENTERED, 'ScCt' },
    { GallerySecurityTextPositionType::UPPERLEFT, 'ScUl' },
    { GallerySecurityTextPositionType::LOWERLEFT, 'ScLl' },
    { GallerySecurityTextPositionType::UPPERRIGHT, 'ScUr' },
    { GallerySecurityTextPositionType::LOWERRIGHT, 'ScLr' },
};
inline constexpr HostEnumValue kTextRotations[] = {
    { GallerySecurityTextRotateType::ZERO, 'ScRn' },
    { GallerySecurityTextRotateType::CLOCKWISE45, '45cw' },
    { GallerySecurityTextRotateType::CLOCKWISE90, '90cw' },
    { GallerySecurityTextRotateType::COUNTERCLOCKWISE45, '45cc' },
    { GallerySecurityTextRotateType::COUNTERCLOCKWISE90, '90cc' },
};

inline constexpr OptionMember kCommandResolution = {
    Plexa::property("resolution", 'ResL', Plexa::Kind::ReadWrite, 'doub')
        .help("the resolution of the document (in pixels per inch) ( default: 72.0 )"),
    72
};
inline constexpr OptionMember kCommandMode = {
    Plexa::property("mode", 'OMde', Plexa::Kind::ReadWrite, 'enum', 'e905')
        .help("document mode (Grayscale, RGB, CMYK or Lab) ( default: NewDocumentMode.RGB )"),
    NewDocumentMode::RGB
};
inline constexpr OptionMember kFlattenFinal = {
    Plexa::property("flatten", 'CS04', Plexa::Kind::ReadWrite, 'bool')
        .names("flatten final")
        .help("flatten all layers in the final document ( default: true )"),
    true
};
inline constexpr OptionMember kCommandFont = {
    Plexa::property("font", 'cFnt', Plexa::Kind::ReadWrite, 'enum', 'PGa2'), GalleryFontType::ARIAL
};
inline constexpr OptionMember kTextOpacity = {
    Plexa::property("opacity", 'Opct', Plexa::Kind::ReadWrite, 'long')
        .help("web page security opacity as a percent ( default: 100 )"),
    100
};
inline constexpr OptionMember kTextPosition = {
    Plexa::property("textPosition", 'PG93', Plexa::Kind::ReadWrite, 'enum', 'PGa7').names("text position"),
    GallerySecurityTextPositionType::CENTERED
};
inline constexpr OptionMember kTextRotation = {
    Plexa::property("textRotate", 'PG94', Plexa::Kind::ReadWrite, 'enum', 'PGa8').names("text rotate"),
    GallerySecurityTextRotateType::ZERO
};

// "fontSize", a number of points or of one of the web's seven sizes.
inline constexpr Plexa::MemberDescription kFontSize =
    Plexa::property("fontSize", 'PG74', Plexa::Kind::ReadWrite, 'long').names("font size");

// An RGBColor as a default: newColor<0xFF8000>.
template <uint32_t rgb> LiveRef<VxCore::LiveObject> newColor(const Plexa::MemberDescription&)
{
    const auto color = newProxy<CLxRGBColor>();
    for (int component = 0; component < 3; ++component)
        color->setComponent(component, rgb >> (16 - 8 * component) & 0xFF);
    return color;
}
