#include "objectmodel/options/command_options.h"
#include "objectmodel/options/gallery_parts.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("layoutStyle", 'PG38', Kind::ReadWrite, 'utxt').names("layout style"),
        "Centered Frame 1 - Basic" },
    { property("emailAddress", 'PG39', Kind::ReadWrite, 'utxt').names("email address"), "" },
    { property("useShortExtension", 'PG40', Kind::ReadWrite, 'bool').names("short extension"), true },
    { property("useUTF8Encoding", 'PG41', Kind::ReadWrite, 'bool').names("UTF8 encoding"), false },
    { property("includeSubFolders", 'PG42', Kind::ReadWrite, 'bool').names("sub folders"), true },
    { property("addSizeAttributes", 'PG43', Kind::ReadWrite, 'bool').names("size attributes"), true },
    { property("preserveAllMetadata", 'PG53', Kind::ReadWrite, 'bool').names("preserve all metadata"),
        false },
    { property("bannerOptions", 'PG54', Kind::ReadWrite, 'objD', 'PG96').names("banner options"), newObject },
    { property("imagesOptions", 'PG45', Kind::ReadWrite, 'objD', 'PG97').names("images options"), newObject },
    { property("thumbnailOptions", 'PG46', Kind::ReadWrite, 'objD', 'PG98').names("thumbnail options"),
        newObject },
    { property("customColorOptions", 'PG47', Kind::ReadWrite, 'objD', 'PG99').names("custom color options"),
        newObject },
    { property("securityOptions", 'PG48', Kind::ReadWrite, 'objD', 'PGa0').names("security options"),
        newObject },
};

constexpr HostEnumValue kExtensions[] = { { true, 'ehtm' }, { false, 'html' } };
constexpr OptionKey kKeys[] = {
    { 'PG38', 'Stln' },
    { 'PG39', 'emil' },
    { 'PG40', 'Extn', 'Exsn', valueIn<kExtensions> },
    { 'PG41', 'utf8' },
    { 'PG53', 'prmd' },
    { 'PG42', 'InSd' },
    { 'PG43', 'WdHt' },
};

const TScriptClass<CLxGalleryOptions> kClass("GalleryOptions", kOptions, kOptionMembers<'PG95'>);

}

void CLxGalleryOptions::buildGalleryDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kKeys, arguments);
    readObject<CLxGalleryBannerOptions>('PG54')->buildBannerDescriptor(arguments);
    readObject<CLxGalleryImagesOptions>('PG45')->buildImagesDescriptor(arguments);
    readObject<CLxGalleryThumbnailOptions>('PG46')->buildThumbnailDescriptor(arguments);
    readObject<CLxGalleryCustomColorOptions>('PG47')->buildCustomColorDescriptor(arguments);
    readObject<CLxGallerySecurityOptions>('PG48')->buildSecurityDescriptor(arguments);
}
