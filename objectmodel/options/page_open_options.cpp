#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"

using namespace Plexa;

// EPS and PDF files have no pixels of their own: the options say into which the editor turns them.

namespace {

constexpr OptionMember kHeight = { property("height", 'Hght', Kind::ReadWrite, 'Ulen') };
constexpr OptionMember kWidth = { property("width", 'Wdth', Kind::ReadWrite, 'Ulen') };
constexpr OptionMember kResolution = { property("resolution", 'ResL', Kind::ReadWrite, 'doub') };
constexpr OptionMember kMode = { property("mode", 'OMde', Kind::ReadWrite, 'enum', 'e900') };
constexpr OptionMember kAntiAlias = {
    property("antiAlias", 'AnAl', Kind::ReadWrite, 'bool').names("use antialias")
};
constexpr OptionMember kConstrainProportions = {
    property("constrainProportions", 'CPrP', Kind::ReadWrite, 'bool').names("constrain proportions")
};

constexpr HostEnumValue kModes[] = {
    { OpenDocumentMode::GRAYSCALE, 'Grys' },
    { OpenDocumentMode::RGB, 'RGBC' },
    { OpenDocumentMode::CMYK, 'ECMY' },
    { OpenDocumentMode::LAB, 'LbCl' },
};

constexpr OptionMember kEPSOptions[] = { kHeight, kWidth, kResolution, kMode, kAntiAlias,
    kConstrainProportions };
constexpr OptionKey kEPSKeys[] = {
    { 'ResL', 'Rslt', '#Rsl' },
    { 'Wdth', 'Wdth' },
    { 'Hght', 'Hght' },
    { 'OMde', 'Md  ', 'ClrS', valueIn<kModes> },
    { 'AnAl', 'AntA' },
    { 'CPrP', 'CnsP' },
};

class CLxGenericEPSOpenOptions : public CLxOpenOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25043;
    static constexpr FourCharID classID = 'cGES';

    using CLxOpenOptions::CLxOpenOptions;

    OpenDocumentType getDocumentType() const override { return OpenDocumentType::EPS; }
    FourCharID getFormatClassID() const override { return 'EPSG'; }
    void buildDescriptor(CLxHostDescriptor& values) override { putOptions(kEPSKeys, values); }
};

const TScriptClass<CLxGenericEPSOpenOptions> kEPSClass(
    { "EPSOpenOptions", "Settings related to opening a generic EPS document" }, kEPSOptions,
    kOptionMembers<'cGES'>);

constexpr OptionMember kPDFOptions[] = {
    kResolution,
    kMode,
    kAntiAlias,
    { property("page", 'pPgN', Kind::ReadWrite, 'long') },
    { property("object", 'pPTd', Kind::ReadWrite, 'long') },
    // Older scripts write these three; the editor is told nothing of them.
    kConstrainProportions,
    kHeight,
    kWidth,
    { property("bitsPerChannel", 'DBch', Kind::ReadWrite, 'enum', 'e815').names("bits per channel") },
    { property("usePageNumber", 'pUPg', Kind::ReadWrite, 'bool').names("use page number") },
    { property("use3DObjectNumber", 'pUTd', Kind::ReadWrite, 'bool').names("use 3d object number") },
    { property("name", 'pnam', Kind::ReadWrite, 'utxt') },
    { property("cropPage", 'crto', Kind::ReadWrite, 'enum', 'crtO').names("crop page") },
    { property("suppressWarnings", 'spwr', Kind::ReadWrite, 'bool').names("suppress warnings") },
};

constexpr HostEnumValue kDepths[] = {
    { BitsPerChannelType::ONE, 8 },
    { BitsPerChannelType::EIGHT, 8 },
    { BitsPerChannelType::SIXTEEN, 16 },
    { BitsPerChannelType::THIRTYTWO, 8 },
};
constexpr HostEnumValue kSelections[] = { { true, "page" }, { false, "image" } };
constexpr HostEnumValue kObjectSelections[] = { { true, "3dobject" }, { false, 0 } };
constexpr HostEnumValue kCrops[] = {
    { CropToType::BOUNDINGBOX, "boundingBox" },
    { CropToType::MEDIABOX, "mediaBox" },
    { CropToType::CROPBOX, "cropBox" },
    { CropToType::BLEEDBOX, "bleedBox" },
    { CropToType::TRIMBOX, "trimBox" },
    { CropToType::ARTBOX, "artBox" },
};
constexpr OptionKey kPixelKeys[] = {
    { 'ResL', 'Rslt', '#Rsl' },
    { 'OMde', 'Md  ', 'ClrS', valueIn<kModes> },
    { 'AnAl', 'AntA' },
};
constexpr OptionKey kPageKeys[] = {
    { 'pPTd', "page3DNumber" },
    { 'DBch', "depth", {}, valueIn<kDepths> },
    { 'pUPg', "selection", "pdfSelection", valueIn<kSelections> },
    { 'pUTd', "selection", "pdfSelection", valueIn<kObjectSelections> },
    { 'pnam', "name" },
    { 'crto', "crop", "cropTo", valueIn<kCrops> },
    { 'spwr', "suppressWarnings" },
};

class CLxGenericPDFOpenOptions : public CLxOpenOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25042;
    static constexpr FourCharID classID = 'cGPF';

    using CLxOpenOptions::CLxOpenOptions;

    OpenDocumentType getDocumentType() const override { return OpenDocumentType::PDF; }
    FourCharID getFormatClassID() const override { return 'PDFG'; }
    void buildDescriptor(CLxHostDescriptor& values) override
    {
        putOptions(kPixelKeys, values);
        values.putInteger('PgNm', isPropertySet('pPgN') ? read<IntegerArg>('pPgN') : 1);
        putOptions(kPageKeys, values);
    }
};

const TScriptClass<CLxGenericPDFOpenOptions> kPDFClass(
    { "PDFOpenOptions", "Settings related to opening a generic PDF document" }, kPDFOptions,
    kOptionMembers<'cGPF'>);

}
