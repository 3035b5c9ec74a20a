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
    { property("siteName", 'PG49', Kind::ReadWrite, 'utxt').names("site name"), "Oxbel Web Photo Gallery" },
    { property("photographer", 'PG50', Kind::ReadWrite, 'utxt'), "" },
    { property("contactInfo", 'PG51', Kind::ReadWrite, 'utxt').names("contact info"), "" },
    { property("date", 'PG52', Kind::ReadWrite, 'utxt'), "" },
    kCommandFont,
    kWebFontSize,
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
    "GalleryBannerOptions", kBannerOptions, kOptionMembers<'PG96'>);

}

void CLxGalleryBannerOptions::buildBannerDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kBannerKeys, arguments);
}

// The pages with one large image each.

namespace {

constexpr OptionMember kImagesOptions[] = {
    { property("numericLinks", 'PG55', Kind::ReadWrite, 'bool').names("numeric links"), true },
    { property("resizeImages", 'PG56', Kind::ReadWrite, 'bool').names("resize images"), true },
    { kDimension, 350 },
    { property("resizeConstraint", 'PG58', Kind::ReadWrite, 'enum', 'PGa3').names("resize constraint"),
        GalleryConstrainType::CONSTRAINBOTH },
    { property("imageQuality", 'PG59', Kind::ReadWrite, 'long').names("image quality").range(0, 12), 5 },
    kBorder,
    { kFilename, true },
    kCaption,
    kCredits,
    kTitle,
    kCopyright,
    kCommandFont,
    kWebFontSize,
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
    "GalleryImagesOptions", kImagesOptions, kOptionMembers<'PG97'>);

}

void CLxGalleryImagesOptions::buildImagesDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kImagesKeys, arguments);
}

// The index of thumbnails.

namespace {

constexpr OptionMember kThumbnailOptions[] = {
    { kFilename, false },
    kCaption,
    kCredits,
    kTitle,
    kCopyright,
    kCommandFont,
    kWebFontSize,
    // The editor is told the dimension only.
    { property("size", 'ptsz', Kind::ReadWrite, 'enum', 'PGa4'), GalleryThumbSizeType::MEDIUM },
    { kDimension, 75 },
    { property("columnCount", 'PG77', Kind::ReadWrite, 'long').names("column count"), 5 },
    { property("rowCount", 'PG78', Kind::ReadWrite, 'long').names("row count"), 3 },
    kBorder,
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
    "GalleryThumbnailOptions", kThumbnailOptions, kOptionMembers<'PG98'>);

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
    { colorOption("backgroundColor", 'BgCr', "background color"), newColor<0xFFFFFF> },
    { colorOption("bannerColor", 'PG81', "banner color"), newColor<0xF0F0F0> },
    { colorOption("textColor", 'PG82', "text color"), newColor<0x000000> },
    { colorOption("activeLinkColor", 'PG83', "active link color"), newColor<0xFF0000> },
    { colorOption("linkColor", 'PG84', "link color"), newColor<0x0000FF> },
    { colorOption("visitedLinkColor", 'PG85', "visited link color"), newColor<0x800080> },
};
constexpr std::pair<FourCharID, HostID> kColorKeys[] = { { 'BgCr', 'BgCl' }, { 'PG81', 'BnCl' },
    { 'PG82', 'TxCl' }, { 'PG83', 'ALCl' }, { 'PG84', 'LkCl' }, { 'PG85', 'VLCl' } };
const TScriptClass<CLxGalleryCustomColorOptions> kColorClass(
    "GalleryCustomColorOptions", kColorOptions, kOptionMembers<'PG99'>);

}

void CLxGalleryCustomColorOptions::buildCustomColorDescriptor(CLxHostDescriptor& arguments)
{
    for (const auto& [option, key] : kColorKeys)
        arguments.putString(key, "#" + readObject<CLxRGBColor>(option)->getHexValue());
}

// The text over the images, against copying.

namespace {

constexpr OptionMember kSecurityOptions[] = {
    { property("content", 'PG86', Kind::ReadWrite, 'enum', 'PGa5'), GallerySecurityType::NONE },
    { property("text", 'PG87', Kind::ReadWrite, 'utxt').names("custom text"), "" },
    kCommandFont,
    { kFontSize.atLeast(1), 36 },
    { colorOption("textColor", 'PG82', "text color"), newColor<0xFFFFFF> },
    kTextOpacity,
    kTextPosition,
    kTextRotation,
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
    "GallerySecurityOptions", kSecurityOptions, kOptionMembers<'PGa0'>);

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
