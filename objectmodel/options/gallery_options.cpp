#include "objectmodel/options/command_options.h"
#include "objectmodel/options/gallery_parts.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("layoutStyle", 'PG38', Kind::ReadWrite, 'utxt')
            .names("layout style")
            .help("the style to use for laying out the web page ( default: Centered Frame 1 - Basic )"),
        "Centered Frame 1 - Basic" },
    { property("emailAddress", 'PG39', Kind::ReadWrite, 'utxt')
            .names("email address")
            .help("the email address to show on the web page ( default:  )"),
        "" },
    { property("useShortExtension", 'PG40', Kind::ReadWrite, 'bool')
            .names("short extension")
            .help("short web page extension .htm or long web page extension .html ( default: true )"),
        true },
    { property("useUTF8Encoding", 'PG41', Kind::ReadWrite, 'bool')
            .names("UTF8 encoding")
            .help("web page should use UTF-8 encoding ( default: false )"),
        false },
    { property("includeSubFolders", 'PG42', Kind::ReadWrite, 'bool')
            .names("sub folders")
            .help("include all files found in sub folders of the input folder ( default: true )"),
        true },
    { property("addSizeAttributes", 'PG43', Kind::ReadWrite, 'bool')
            .names("size attributes")
            .help("add width and height attributes for images ( default: true )"),
        true },
    { property("preserveAllMetadata", 'PG53', Kind::ReadWrite, 'bool')
            .names("preserve all metadata")
            .help("save all of the metadata in the JPEG files ( default: false )"),
        false },
    { property("bannerOptions", 'PG54', Kind::ReadWrite, 'objD', 'PG96')
            .names("banner options")
            .help("options related to banner settings"),
        newObject },
    { property("imagesOptions", 'PG45', Kind::ReadWrite, 'objD', 'PG97')
            .names("images options")
            .help("options related to images settings"),
        newObject },
    { property("thumbnailOptions", 'PG46', Kind::ReadWrite, 'objD', 'PG98')
            .names("thumbnail options")
            .help("options related to thumbnail settings"),
        newObject },
    { property("customColorOptions", 'PG47', Kind::ReadWrite, 'objD', 'PG99')
            .names("custom color options")
            .help("options related to custom color settings"),
        newObject },
    { property("securityOptions", 'PG48', Kind::ReadWrite, 'objD', 'PGa0')
            .names("security options")
            .help("options related to security settings"),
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

const TScriptClass<CLxGalleryOptions> kClass(
    { "GalleryOptions", "Options for the web photo gallery command" }, kOptions, kOptionMembers<'PG95'>);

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
