#include "objectmodel/options/gallery_parts.h"

#include "hostactions/host_descriptor.h"
#include "objectmodel/options/command_values.h"

using namespace Plexa;

// What several parts have.

namespace {

constexpr OptionMember kWebFontSize = { kFontSize.range(1, 7), 3 };
constexpr HostEnumValue kWebFontSizes[] = {
    { 1, 'Fts1' },
    { 2, 'Fts2' },
    { 3, 'Fts3' },
    { 4, 'Fts4' },
    { 5, 'Fts5' },
    { 6, 'Fts6' },
    { 7, 'Fts7' },
};

constexpr OptionMember kBorder = { property("border", 'PG60', Kind::ReadWrite, 'long').range(0, 99), 0 };
constexpr MemberDescription kDimension = property("dimension", 'PG57', Kind::ReadWrite, 'long');
constexpr MemberDescription kFilename =
    property("includeFilename", 'PG61', Kind::ReadWrite, 'bool').names("include file name");
constexpr OptionMember kCaption = { property("caption", 'Di01', Kind::ReadWrite, 'bool'), false };
constexpr OptionMember kCredits = {
    property("includeCredits", 'PG63', Kind::ReadWrite, 'bool').names("include credits"), false
};
constexpr OptionMember kTitle = {
    property("includeTitle", 'PG64', Kind::ReadWrite, 'bool').names("include title"), false
};
constexpr OptionMember kCopyright = {
    property("includeCopyright", 'PG65', Kind::ReadWrite, 'bool').names("include copyright"), false
};

}

// The banner of each page.

namespace {

constexpr OptionMember kBannerOptions[] = {
    { property("siteName", 'PG49', Kind::ReadWrite, 'utxt')
            .names("site name")
            .help("web photo gallery site name ( default: Oxbel Web Photo Gallery )"),
        "Oxbel Web Photo Gallery" },
    { property("photographer", 'PG50', Kind::ReadWrite, 'utxt')
            .help("web photo gallery photographer ( default:  )"),
        "" },
    { property("contactInfo", 'PG51', Kind::ReadWrite, 'utxt')
            .names("contact info")
            .help("web photo gallery contact info ( default:  )"),
        "" },
    { property("date", 'PG52', Kind::ReadWrite, 'utxt').help("web photo gallery date ( default:  )"), "" },
    kCommandFont.help("the font setting for the banner text ( default: GalleryFontType.ARIAL )"),
    kWebFontSize.help("the size of the font for the banner text ( 1 - 7; default: 3 )"),
};
constexpr OptionKey kBannerKeys[] = {
    { 'PG49', 'Stnm' },
    { 'PG50', 'Ptgf' },
    { 'PG51', 'CtIf' },
    { 'PG52', 'Date' },
    { 'cFnt', 'BnFt', 'Font', valueIn<kCommandFonts> },
    { 'PG74', 'BnFs', 'FtSz', valueIn<kWebFontSizes> },
};
const TScriptClass<CLxGalleryBannerOptions> kBannerClass(
    { "GalleryBannerOptions", "Options for the web photo gallery banner options" }, kBannerOptions,
    kOptionMembers<'PG96'>);

}

void CLxGalleryBannerOptions::buildBannerDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kBannerKeys, arguments);
}

// The pages with one large image each.

namespace {

constexpr OptionMember kImagesOptions[] = {
    { property("numericLinks", 'PG55', Kind::ReadWrite, 'bool')
            .names("numeric links")
            .help("add numeric links ( default: true )"),
        true },
    { property("resizeImages", 'PG56', Kind::ReadWrite, 'bool')
            .names("resize images")
            .help("resize images data ( default: true )"),
        true },
    { kDimension.help("resized image dimensions in pixels ( default: 350 )"), 350 },
    { property("resizeConstraint", 'PG58', Kind::ReadWrite, 'enum', 'PGa3')
            .names("resize constraint")
            .help("how should the image be constrained ( default: GalleryConstrainType.CONSTRAINBOTH )"),
        GalleryConstrainType::CONSTRAINBOTH },
    { property("imageQuality", 'PG59', Kind::ReadWrite, 'long')
            .names("image quality")
            .range(0, 12)
            .help("the quality setting for the JPEG image ( 0 - 12; default: 5 )"),
        5 },
    kBorder.help("the amount of border pixels you want between your images ( 0 - 99; default: 0 )"),
    { kFilename.help("include the file name in the text for the gallery images ( default: true )"), true },
    kCaption.help("generate a caption for the images ( default: false )"),
    kCredits.help("include the credits in the text for the gallery images ( default: false )"),
    kTitle.help("include the title in the text for the gallery images ( default: false )"),
    kCopyright.help("include the copyright in the text for the gallery images ( default: false )"),
    kCommandFont.help("font for the gallery images text ( default: GalleryFontType.ARIAL )"),
    kWebFontSize.help("font size for the gallery images text ( 1 - 7; default: 3 )"),
};
constexpr HostEnumValue kConstraints[] = {
    { GalleryConstrainType::CONSTRAINWIDTH, 'CsWt' },
    { GalleryConstrainType::CONSTRAINHEIGHT, 'CsHt' },
    { GalleryConstrainType::CONSTRAINBOTH, 'CsBt' },
};
constexpr OptionKey kImagesKeys[] = {
    { 'PG55', 'NmLk' },
    { 'PG56', 'RsIm' },
    { 'PG57', 'ImDm' },
    { 'PG58', 'kCst', 'Cstr', valueIn<kConstraints> },
    { 'PG59', 'QEdt' },
    { 'PG60', 'ImBr' },
    { 'PG61', 'NaIm' },
    { 'Di01', 'CtIm' },
    { 'PG63', 'CrIm' },
    { 'PG64', 'TlIm' },
    { 'PG65', 'CpIm' },
    { 'cFnt', 'FtIm', 'Font', valueIn<kCommandFonts> },
    { 'PG74', 'FzIm', 'FtSz', valueIn<kWebFontSizes> },
};
const TScriptClass<CLxGalleryImagesOptions> kImagesClass(
    { "GalleryImagesOptions", "Options for the web photo gallery images" }, kImagesOptions,
    kOptionMembers<'PG97'>);

}

void CLxGalleryImagesOptions::buildImagesDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kImagesKeys, arguments);
}

// The index of thumbnails.

namespace {

constexpr OptionMember kThumbnailOptions[] = {
    { kFilename.help("include file name for thumbnail ( default: false )"), false },
    kCaption.help("with caption ( default: false )"),
    kCredits.help("include credits for thumbnail ( default: false )"),
    kTitle.help("include title for thumbnail ( default: false )"),
    kCopyright.help("include copyright for thumbnail ( default: false )"),
    kCommandFont.help("web photo gallery font ( default: GalleryFontType.ARIAL )"),
    kWebFontSize.help("the size of the font for the thumbnail images text ( 1 - 7; default: 3 )"),
    // The editor is told the dimension only.
    { property("size", 'ptsz', Kind::ReadWrite, 'enum', 'PGa4')
            .help("the size of the thumbnail images ( default: GalleryThumbSizeType.MEDIUM )"),
        GalleryThumbSizeType::MEDIUM },
    { kDimension.help("web photo gallery thumbnail dimension in pixels ( default: 75 )"), 75 },
    { property("columnCount", 'PG77', Kind::ReadWrite, 'long')
            .names("column count")
            .help("web photo gallery thumbnail columns ( default: 5 )"),
        5 },
    { property("rowCount", 'PG78', Kind::ReadWrite, 'long')
            .names("row count")
            .help("web photo gallery thumbnail rows ( default: 3 )"),
        3 },
    kBorder.help("the amount of border pixels you want around your thumbnail images ( 0 - 99; default: 0 )"),
};
constexpr OptionKey kThumbnailTextKeys[] = {
    { 'PG61', 'IndN' },
    { 'Di01', 'InCp' },
    { 'PG63', 'InCr' },
    { 'PG64', 'InTl' },
    { 'PG65', 'InCT' },
    { 'cFnt', 'CnFt', 'Font', valueIn<kCommandFonts> },
    { 'PG74', 'CnFs', 'FtSz', valueIn<kWebFontSizes> },
};
constexpr OptionKey kThumbnailSizeKeys[] = {
    { 'PG57', 'ThDm', '#Pxl' },
    { 'PG77', 'NmCl' },
    { 'PG78', 'NmRw' },
    { 'PG60', 'TbBr' },
};
const TScriptClass<CLxGalleryThumbnailOptions> kThumbnailClass(
    { "GalleryThumbnailOptions", "Options for the web photo gallery thumbnail creation" }, kThumbnailOptions,
    kOptionMembers<'PG98'>);

}

void CLxGalleryThumbnailOptions::buildThumbnailDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kThumbnailTextKeys, arguments);
    arguments.putEnumerated('ThSz', 'ThSz', 'ThCt');
    putOptions(kThumbnailSizeKeys, arguments);
}

// The colours of the pages.

namespace {

constexpr MemberDescription colorOption(const char* name, int id, const char* terminologyName)
{
    return property(name, id, Kind::ReadWrite, 'objD', 'cRGv').names(terminologyName);
}
constexpr OptionMember kColorOptions[] = {
    { colorOption("backgroundColor", 'BgCr', "background color").help("background color"),
        newColor<0xFFFFFF> },
    { colorOption("bannerColor", 'PG81', "banner color").help("banner color"), newColor<0xF0F0F0> },
    { colorOption("textColor", 'PG82', "text color").help("text color"), newColor<0x000000> },
    { colorOption("activeLinkColor", 'PG83', "active link color").help("active link color"),
        newColor<0xFF0000> },
    { colorOption("linkColor", 'PG84', "link color").help("link color"), newColor<0x0000FF> },
    { colorOption("visitedLinkColor", 'PG85', "visited link color").help("visited link color"),
        newColor<0x800080> },
};
constexpr std::pair<FourCharID, HostID> kColorKeys[] = { { 'BgCr', 'BgCl' }, { 'PG81', 'BnCl' },
    { 'PG82', 'TxCl' }, { 'PG83', 'ALCl' }, { 'PG84', 'LkCl' }, { 'PG85', 'VLCl' } };
const TScriptClass<CLxGalleryCustomColorOptions> kColorClass(
    { "GalleryCustomColorOptions", "Options for the web photo gallery colors" }, kColorOptions,
    kOptionMembers<'PG99'>);

}

void CLxGalleryCustomColorOptions::buildCustomColorDescriptor(CLxHostDescriptor& arguments)
{
    for (const auto& [option, key] : kColorKeys)
        arguments.putString(key, "#" + readObject<CLxRGBColor>(option)->getHexValue());
}

// The text over the images, against copying.

namespace {

constexpr OptionMember kSecurityOptions[] = {
    { property("content", 'PG86', Kind::ReadWrite, 'enum', 'PGa5')
            .help("web photo gallery security content ( default: GallerySecurityType.NONE )"),
        GallerySecurityType::NONE },
    { property("text", 'PG87', Kind::ReadWrite, 'utxt')
            .names("custom text")
            .help("web photo gallery security custom text ( default:  )"),
        "" },
    kCommandFont.help("web photo gallery security font ( default: GalleryFontType.ARIAL )"),
    { kFontSize.atLeast(1).help("web photo gallery security font size ( minimum 1; default: 36 )"), 36 },
    { colorOption("textColor", 'PG82', "text color").help("web page security text color"),
        newColor<0xFFFFFF> },
    kTextOpacity,
    kTextPosition.help(
        "web photo gallery security text position ( default: GallerySecurityTextPositionType.CENTERED )"),
    kTextRotation.help(
        "web photo gallery security text rotate ( default: GallerySecurityTextRotateType.ZERO )"),
};
constexpr HostEnumValue kContents[] = {
    { GallerySecurityType::NONE, 'ScNn' },
    { GallerySecurityType::CUSTOMTEXT, 'ScDt' },
    { GallerySecurityType::FILENAME, 'ScFn' },
    { GallerySecurityType::COPYRIGHT, 'ScCr' },
    { GallerySecurityType::CAPTION, 'ScCp' },
    { GallerySecurityType::CREDIT, 'ScCd' },
    { GallerySecurityType::TITLE, 'ScTl' },
};
constexpr OptionKey kSecurityTextKeys[] = {
    { 'PG86', 'kSTt', 'ScTy', valueIn<kContents> },
    { 'PG87', 'kSdt' },
    { 'cFnt', 'kSft', 'Font', valueIn<kCommandFonts> },
    { 'PG74', 'kSfs' },
};
constexpr OptionKey kSecurityPlaceKeys[] = {
    { 'Opct', 'kTOp' },
    { 'PG93', 'kStp', 'ScTp', valueIn<kTextPositions> },
    { 'PG94', 'kStr', 'ScTr', valueIn<kTextRotations> },
};
const TScriptClass<CLxGallerySecurityOptions> kSecurityClass(
    { "GallerySecurityOptions", "Options for the web photo gallery security" }, kSecurityOptions,
    kOptionMembers<'PGa0'>);

}

void CLxGallerySecurityOptions::buildSecurityDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kSecurityTextKeys, arguments);
    const ColorRecord color = readObject<CLxRGBColor>('PG82')->getNearestWebColor();
    arguments.putInteger('kTRd', toByte(color.components[0]));
    arguments.putInteger('kTGn', toByte(color.components[1]));
    arguments.putInteger('kTBl', toByte(color.components[2]));
    putOptions(kSecurityPlaceKeys, arguments);
}
