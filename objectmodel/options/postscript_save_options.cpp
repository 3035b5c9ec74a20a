#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

// COM clients know a preview type of their own, with fewer values.
constexpr OptionMember kComPreview = {
    property("", 'PwTC', Kind::ReadWrite, 'enum', 'e256').names(nullptr, "Preview").onlyInCom(),
    PreviewType::MonochromeTIFF
};
constexpr MemberDescription kPreview = property("preview", 'PwTp', Kind::ReadWrite, 'enum', 'e250')
                                           .names("preview type")
                                           .available(kListed, kAbsent, kListed);
constexpr OptionMember kEncoding = { property("encoding", 'EnCd', Kind::ReadWrite, 'enum', 'e260'),
    SaveEncoding::BINARY };
constexpr OptionMember kHalftoneScreen = {
    property("halftoneScreen", 'HfTn', Kind::ReadWrite, 'bool').names("halftone screen"), false
};
constexpr OptionMember kTransferFunction = {
    property("transferFunction", 'Tsfr', Kind::ReadWrite, 'bool').names("transfer function"), false
};
constexpr OptionMember kVectorData = {
    property("vectorData", 'VcDt', Kind::ReadWrite, 'bool').names("vector data")
};
constexpr OptionMember kInterpolation = {
    property("interpolation", 'ImIP', Kind::ReadWrite, 'bool').names("image interpolation"), false
};
constexpr MemberDescription kComposite =
    property("dCS", 'DCsc', Kind::ReadWrite, 'enum', 'e340').names("DCS", "DCS");

constexpr HostEnumValue kEncodings[] = {
    { SaveEncoding::ASCII, 'ASCI' },
    { SaveEncoding::BINARY, 'Bnry' },
    { SaveEncoding::JPEGLOW, 'JPEG' },
    { SaveEncoding::JPEGMEDIUM, 'JPEG' },
    { SaveEncoding::JPEGHIGH, 'JPEG' },
    { SaveEncoding::JPEGMAXIMUM, 'JPEG' },
};
constexpr HostEnumValue kQualities[] = {
    { SaveEncoding::ASCII, 0 },
    { SaveEncoding::BINARY, 0 },
    { SaveEncoding::JPEGLOW, 'Lw  ' },
    { SaveEncoding::JPEGMEDIUM, 'Mdm ' },
    { SaveEncoding::JPEGHIGH, 'Hgh ' },
    { SaveEncoding::JPEGMAXIMUM, 'Mxm ' },
};
constexpr OptionKey kEncodingKeys[] = {
    { 'EnCd', 'Encd', 'Encd', valueIn<kEncodings> },
    { 'EnCd', 'Qlty', 'Qlty', valueIn<kQualities> },
    { 'HfTn', 'HlfS' },
    { 'Tsfr', 'TrnF' },
};

class PostScriptSaveOptions : public CLxSaveOptions
{
protected:
    using CLxSaveOptions::CLxSaveOptions;

    Preview comPreview() { return static_cast<Preview>(read<EnumArg<PreviewType>>('PwTC')); }

    // The editor writes previews as TIFF only.
    static bool isTIFF(Preview preview)
    {
        return preview == Preview::MONOCHROMETIFF || preview == Preview::EIGHTBITTIFF;
    }
    static void putPreview(CLxHostDescriptor& format, Preview preview)
    {
        if (!isTIFF(preview))
            return;
        format.putEnumerated('Prvw', 'EPSP', 'TIFF');
        format.putEnumerated('Dpth', 'Dpth', preview == Preview::MONOCHROMETIFF ? 'OnBt' : 'EghB');
    }
};

constexpr OptionMember kEPSOptions[] = {
    kEmbedColorProfile,
    { kPreview, Preview::MONOCHROMETIFF },
    kComPreview,
    kEncoding,
    kHalftoneScreen,
    kTransferFunction,
    { property("psColorManagement", 'PsCM', Kind::ReadWrite, 'bool')
            .names("PostScript color management", "PSColorManagement"),
        false },
    kVectorData,
    kInterpolation,
    { property("transparentWhites", 'TpWh', Kind::ReadWrite, 'bool').names("transparent whites") },
};
constexpr OptionKey kEPSKeys[] = {
    { 'PsCM', 'ClMg' },
    { 'VcDt', "vectorData" },
    { 'TpWh', 'TrnW' },
    { 'ImIP', 'Intr' },
};

class CLxEPSSaveOptions : public PostScriptSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25050;
    static constexpr FourCharID classID = 'cSSP';

    using PostScriptSaveOptions::PostScriptSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::LUMIVOREXEPS; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor format;
        putPreview(format, isPropertySet('PwTp') ? read<EnumArg<Preview>>('PwTp') : comPreview());
        putOptions(kEncodingKeys, format);
        putOptions(kEPSKeys, format);
        arguments.putObject('As  ', 'LmxE', format);
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxEPSSaveOptions> kEPSClass(
    { "EPSSaveOptions", "Settings related to saving an EPS document" }, kEPSOptions, kOptionMembers<'cSSP'>);

constexpr OptionKey kInterpolationKeys[] = { { 'ImIP', 'Intr' } };
constexpr OptionKey kVectorKeys[] = { { 'VcDt', "vectorData" } };

// Colour separations.
class DCSSaveOptions : public PostScriptSaveOptions
{
protected:
    using PostScriptSaveOptions::PostScriptSaveOptions;

    void putFormat(CLxHostDescriptor& arguments, HostID formatClass, std::span<const OptionKey> compositeKeys)
    {
        CLxHostDescriptor format;
        putPreview(format, wantedPreview());
        putOptions(compositeKeys, format);
        putOptions(kEncodingKeys, format);
        putOptions(kInterpolationKeys, format);
        format.putBoolean('ClMg', false);
        putOptions(kVectorKeys, format);
        arguments.putObject('As  ', formatClass, format);
        putCommonOptions(arguments);
    }

private:
    // A script that has only read "preview" has set it to a Mac OS preview, which must not cost it the usual
    // one.
    Preview wantedPreview()
    {
        if (isPropertySet('PwTp')) {
            const auto preview = read<EnumArg<Preview>>('PwTp');
            if (preview == Preview::NONE || isTIFF(preview))
                return preview;
        }
        return comPreview();
    }
};

constexpr OptionMember kDCS1Options[] = {
    kEmbedColorProfile,
    { kPreview, Preview::MACOSEIGHTBIT },
    kComPreview,
    { kComposite, DCSType::COLORCOMPOSITE },
    kEncoding,
    kHalftoneScreen,
    kTransferFunction,
    kVectorData,
    kInterpolation,
};
constexpr HostEnumValue kDCS1Composites[] = {
    { DCSType::NOCOMPOSITE, 'NCmp' },
    { DCSType::GRAYSCALECOMPOSITE, '72Gr' },
    { DCSType::COLORCOMPOSITE, '72Cl' },
};
constexpr OptionKey kDCS1Keys[] = { { 'DCsc', 'DCS ', 'DCS ', valueIn<kDCS1Composites> } };

class CLxDCS1_SaveOptions : public DCSSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25061;
    static constexpr FourCharID classID = 'cSD1';

    using DCSSaveOptions::DCSSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::LUMIVOREXDCS_1; }
    void buildDescriptor(CLxHostDescriptor& arguments) override { putFormat(arguments, 'LvD1', kDCS1Keys); }
};

const TScriptClass<CLxDCS1_SaveOptions> kDCS1Class(
    { "DCS1_SaveOptions", "Settings related to saving a Lumivorex DCS 1.0 document" }, kDCS1Options,
    kOptionMembers<'cSD1'>);

constexpr OptionMember kDCS2Options[] = {
    kSaveSpotColors,
    kEmbedColorProfile,
    { kPreview, Preview::MACOSEIGHTBIT },
    kComPreview,
    { kComposite, DCSType::NOCOMPOSITE },
    { property("multiFileDCS", 'DCmf', Kind::ReadWrite, 'bool').names("multifile DCS"), false },
    kEncoding,
    kHalftoneScreen,
    kTransferFunction,
    kVectorData,
    kInterpolation,
};
constexpr HostEnumValue kSingleFileComposites[] = {
    { DCSType::NOCOMPOSITE, 'NCmS' },
    { DCSType::GRAYSCALECOMPOSITE, '72GS' },
    { DCSType::COLORCOMPOSITE, '72CS' },
};
constexpr HostEnumValue kMultiFileComposites[] = {
    { DCSType::NOCOMPOSITE, 'NCmM' },
    { DCSType::GRAYSCALECOMPOSITE, '72GM' },
    { DCSType::COLORCOMPOSITE, '72CM' },
};
constexpr OptionKey kSingleFileKeys[] = { { 'DCsc', 'DCS ', 'DCS ', valueIn<kSingleFileComposites> } };
constexpr OptionKey kMultiFileKeys[] = { { 'DCsc', 'DCS ', 'DCS ', valueIn<kMultiFileComposites> } };

class CLxDCS2_SaveOptions : public DCSSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25062;
    static constexpr FourCharID classID = 'cSD2';

    using DCSSaveOptions::DCSSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::LUMIVOREXDCS_2; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        putFormat(arguments, 'LvD2', read<BoolArg>('DCmf') ? kMultiFileKeys : kSingleFileKeys);
    }
};

const TScriptClass<CLxDCS2_SaveOptions> kDCS2Class(
    { "DCS2_SaveOptions", "Settings related to saving a Lumivorex DCS 2.0 document" }, kDCS2Options,
    kOptionMembers<'cSD2'>);

}
