/*
 * Turns the script options for Save For Web into arguments of an export, and describes the same
 * options a second time for the terminology. Unlike the save formats, buildDescriptor writes its
 * keys straight into the arguments, with no object under 'As  '. Options that map one to one go
 * through the OptionKey tables; the file format, the palette and the matte need more than one
 * option or more than one key and have functions of their own. The second description shares the
 * option ids with the first but has no behaviour behind it.
 */
#include "exposure/arguments.h"
#include "framework/core/values/numbers.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/colors/color.h"
#include "objectmodel/options/export_options.h"

using namespace Plexa;

namespace {

// COM clients and JavaScript know these options, other scripts those of the second class below.
constexpr MemberDescription option(const char* name, int id, int valueType, int valueClass = 0)
{
    // The name counts for scripts only; term() below makes the counterpart, which has a
    // terminology name and an empty script name.
    return property(name, id, Kind::ReadWrite, valueType, valueClass).notInTerminology();
}

// matteColor is the one option here without a default, and putMatte relies on that to tell whether
// a matte is wanted.
constexpr OptionMember kOptions[] = {
    { option("format", 'fltp', 'enum', 'SvFm'), SaveDocumentType::COMPUSERVEGIF },
    { option("PNG8", 'S4W2', 'bool'), true },
    { option("lossy", 'S4W3', 'long'), 0 },
    { option("colorReduction", 'S4W4', 'enum', 'CR38'), ColorReductionType::SELECTIVE },
    { option("colors", 'pPCN', 'long'), 256 },
    { option("dither", 'DtTp', 'enum', 'e230'), Dither::DIFFUSION },
    { option("ditherAmount", 'DtAm', 'long'), 100 },
    { option("transparency", 'Trpc', 'bool'), true },
    { option("transparencyDither", 'S4W5', 'enum', 'e230'), Dither::NONE },
    { option("transparencyAmount", 'S4W6', 'long'), 100 },
    { option("interlaced", 'RwOr', 'bool'), false },
    { option("matteColor", 'Mtte', 'objD', 'cRGv') },
    { option("webSnap", 'S4W7', 'long'), 0 },
    { option("optimized", 'S4W8', 'bool'), true },
    { option("quality", 'Qlty', 'long'), 60 },
    { option("includeProfile", 'S4W9', 'bool'), false },
    { option("blur", 'F001', 'doub'), 0 },
};

// The last four reductions share 'FlBs', so this value alone does not say which colours are meant.
// BLACKWHITE, for example, becomes 'FlBs' here and "Black & White" under 'FBPl'. A reduction added
// with 'FlBs' therefore needs a case in paletteName too.
constexpr HostEnumValue kReductions[] = {
    { ColorReductionType::PERCEPTUAL, 'Prcp' },
    { ColorReductionType::SELECTIVE, 'Sltv' },
    { ColorReductionType::ADAPTIVE, 'Adpt' },
    { ColorReductionType::RESTRICTIVE, 'Web ' },
    { ColorReductionType::CUSTOM, 'Cst ' },
    { ColorReductionType::BLACKWHITE, 'FlBs' },
    { ColorReductionType::GRAYSCALE, 'FlBs' },
    { ColorReductionType::MACINTOSH, 'FlBs' },
    { ColorReductionType::WINDOWS, 'FlBs' },
};
// Serves both the dither of the colours and that of the transparency, which have the same
// enumeration.
constexpr HostEnumValue kDithers[] = {
    { Dither::NONE, 'None' },
    { Dither::DIFFUSION, 'Dfsn' },
    { Dither::PATTERN, 'Ptrn' },
    { Dither::NOISE, 'BNoi' },
};
constexpr OptionKey kReductionKeys[] = { { 'S4W4', 'RedA', 'IRRd', valueIn<kReductions> } };
constexpr OptionKey kColorKeys[] = {
    { 'pPCN', 'NCol' },
    { 'DtTp', 'Dthr', 'IRDt', valueIn<kDithers> },
    { 'DtAm', 'DthA' },
    { 'S4W7', 'WebS' },
    { 'S4W5', 'TDth', 'IRDt', valueIn<kDithers> },
    { 'S4W6', 'TDtA' },
    { 'S4W3', 'Loss' },
    { 'Trpc', 'Trns' },
};
constexpr OptionKey kFileKeys[] = {
    { 'S4W8', 'Optm' },
    { 'Qlty', 'Qlty' },
    { 'S4W9', 'EICC' },
    { 'F001', 'blur' },
};
// Kept apart from kFileKeys because buildDescriptor puts it on a condition.
constexpr OptionKey kInterlaceKeys[] = { { 'RwOr', 'Intr' } };

// The table of colours that the editor is to take, for a reduction that has a ready-made one.
const char* paletteName(ColorReductionType reduction)
{
    // Null means that no 'FBPl' is written, as for SELECTIVE or CUSTOM, whose value in kReductions
    // stands by itself.
    switch (reduction) {
    case ColorReductionType::BLACKWHITE:
        return "Black & White";
    case ColorReductionType::GRAYSCALE:
        return "Grayscale";
    case ColorReductionType::MACINTOSH:
        return "Mac OS";
    case ColorReductionType::WINDOWS:
        return "Windows";
    default:
        return nullptr;
    }
}

class CLxExportOptionsSaveForWeb : public CLxExportOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25065;
    static constexpr FourCharID classID = 'S4WA';

    using CLxExportOptions::CLxExportOptions;

    ExportType getDocumentType() const override { return ExportType::SAVEFORWEB; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        arguments.putEnumerated('Op  ', 'SWOp', 'OpSa');
        arguments.putEnumerated('Fmt ', 'IRFm', fileFormat());
        if (const char* palette = paletteName(read<EnumArg<ColorReductionType>>('S4W4')))
            arguments.putString('FBPl', palette);
        putOptions(kReductionKeys, arguments);
        // No option reaches these three keys; they go out as false with every export.
        for (HostID automatic : { 'RChT', 'RChV', 'AuRd' })
            arguments.putBoolean(automatic, false);
        putOptions(kColorKeys, arguments);
        putMatte(arguments);
        putOptions(kFileKeys, arguments);
        // The other tables are put without this question; interlacing is left out of the arguments
        // unless the object reports it as set.
        if (isPropertySet('RwOr'))
            putOptions(kInterlaceKeys, arguments);
    }

private:
    // The editor says no to what it cannot write for the web.
    HostID fileFormat()
    {
        // PNG8 is looked at only when the format is PNG: with the default format, COMPUSERVEGIF,
        // the result is 'GIFf' whatever PNG8 says. With PNG it decides between 'PNG8' and 'PN24'.
        // Any format without a case gives 0, which is still written under 'Fmt '.
        switch (read<EnumArg<SaveDocumentType>>('fltp')) {
        case SaveDocumentType::COMPUSERVEGIF:
            return 'GIFf';
        case SaveDocumentType::JPEG:
            return 'JPEG';
        case SaveDocumentType::PNG:
            return read<BoolArg>('S4W2') ? 'PNG8' : 'PN24';
        case SaveDocumentType::WIRELESSBITMAP:
            return 'WBMP';
        default:
            return 0;
        }
    }

    void putMatte(CLxHostDescriptor& arguments)
    {
        const bool hasMatte = isPropertySet('Mtte');
        // The flag is written in both cases, so that the absence of a matte is stated too; the
        // three colour keys follow only when there is one.
        arguments.putBoolean('Mtt ', hasMatte);
        if (!hasMatte)
            return;
        const auto color = readObject<CLxRGBColor>('Mtte');
        // The record is converted to RGB before its parts are taken, since the keys below are for
        // red, green and blue. The fourth component has no meaning in that model.
        const auto [red, green, blue, unused] = convertColor(color->getRecord(), ColorModel::RGB).components;
        // The keys take whole numbers and the fraction is dropped, not rounded: a red of 127.9
        // goes out as 127.
        arguments.putInteger('MttR', Zalmo::truncateToInt32(red));
        arguments.putInteger('MttG', Zalmo::truncateToInt32(green));
        arguments.putInteger('MttB', Zalmo::truncateToInt32(blue));
    }
};

const TScriptClass<CLxExportOptionsSaveForWeb> kClass(
    { "ExportOptionsSaveForWeb", "Settings related to exporting Save For Web files" }, kNotInTerminology,
    kOptions, kOptionMembers<'S4WA'>);

// What the terminology says of the same options. Scripts cannot make such an object.

constexpr MemberDescription term(const char* name, int id, int valueType, int valueClass = 0)
{
    return property("", id, Kind::ReadWrite, valueType, valueClass).names(name).onlyInTerminology();
}

// The ids have to stay those of kOptions for both descriptions to mean the same options. The
// format is the exception, with 'S4WB' here and 'fltp' there.
constexpr MemberDescription kTerms[] = {
    term("web format", 'S4WB', 'enum', 'SvFm'),
    term("png eight", 'S4W2', 'bool'),
    term("lossy", 'S4W3', 'long'),
    term("color reduction", 'S4W4', 'enum', 'CR38'),
    term("colors in palette", 'pPCN', 'long'),
    term("dither", 'DtTp', 'enum', 'e230'),
    term("dither amount", 'DtAm', 'long'),
    term("transparency", 'Trpc', 'bool'),
    term("transparency dither", 'S4W5', 'enum', 'e230'),
    term("transparency amount", 'S4W6', 'long'),
    term("interlaced", 'RwOr', 'bool'),
    term("matte", 'Mtte', 'objD', 'cRGv'),
    term("web snap", 'S4W7', 'long'),
    term("optimized size", 'S4W8', 'bool'),
    term("quality", 'Qlty', 'long'),
    term("with profile", 'S4W9', 'bool'),
    term("blur", 'F001', 'doub'),
    kApplicationMember,
    kBestTypeMember.available(kUndescribed, kAbsent, kAbsent),
    kDefaultTypeMember.available(kUndescribed, kAbsent, kAbsent),
    kClassMember.available(kUndescribed, kAbsent, kAbsent),
    objectValueMember('S4WC'),
};

// Carries just the number and the id that TScriptClass asks of its parameter; there is nothing to
// construct.
struct WebExportTerms
{
    static constexpr ClassNumber kClassNumber = 25066;
    static constexpr FourCharID classID = 'S4WC';
};

const TScriptClass<WebExportTerms> kTermsClass(
    { "ExportOptionsSaveForWebMac", "Settings related to exporting Save For Web files" }, kOnlyInTerminology,
    kTerms);

}
