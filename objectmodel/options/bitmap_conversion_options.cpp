#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"
#include "hostactions/host_suites.h"
#include "objectmodel/options/document_conversion_options.h"
#include <optional>

using namespace Plexa;
using VxCore::String;

namespace {

constexpr OptionMember kOptions[] = {
    { property("resolution", 'ResL', Kind::ReadWrite, 'doub'), 72 },
    { property("method", 'CvMt', Kind::ReadWrite, 'enum', 'e860')
            .names("conversion method")
            .help("HALFTONESCREEN needs frequency, angle and shape, too"),
        BitmapConversionType::DIFFUSIONDITHER },
    { property("patternName", 'PaNm', Kind::ReadWrite, 'utxt').names("pattern name") },
    { property("frequency", 'Fqcy', Kind::ReadWrite, 'doub') },
    { property("angle", 'Angl', Kind::ReadWrite, 'doub') },
    { property("shape", 'ScSh', Kind::ReadWrite, 'enum', 'e870').names("screen shape") },
};

constexpr HostEnumValue kMethods[] = {
    { BitmapConversionType::HALFTHRESHOLD, 'Thrh' },
    { BitmapConversionType::PATTERNDITHER, 'PtnD' },
    { BitmapConversionType::DIFFUSIONDITHER, 'DfnD' },
    { BitmapConversionType::HALFTONESCREEN, 'HlfS' },
    { BitmapConversionType::CUSTOMPATTERN, 'Cstm' },
};
constexpr HostEnumValue kShapes[] = {
    { BitmapHalfToneType::ROUND, 'Rnd ' },
    { BitmapHalfToneType::DIAMOND, 'Dmnd' },
    { BitmapHalfToneType::ELLIPSE, 'Elps' },
    { BitmapHalfToneType::LINE, 'Ln  ' },
    { BitmapHalfToneType::SQUARE, 'Sqr ' },
    { BitmapHalfToneType::CROSS, 'Crs ' },
};
constexpr OptionKey kMethodKeys[] = {
    { 'ResL', 'Rslt', '#Rsl' },
    { 'CvMt', 'Mthd', 'Mthd', valueIn<kMethods> },
};

// The editor's identifier of the first pattern with this name.
std::optional<std::string> findPattern(const String& name)
{
    const HostPatternsSuite& patterns = *hostSuites().patterns;
    uint32_t count = 0;
    checkHostResult(patterns.getCount(&count));
    for (uint32_t index = 0; index < count; ++index) {
        HostGlossaHandle handle = nullptr;
        if (patterns.getName(index, &handle))
            continue;
        String found;
        readHostText(HostText(handle), found);
        char identifier[HostPatternsSuite::kIdentifierSize] = {};
        if (found == name && !patterns.getIdentifier(index, identifier))
            return identifier;
    }
    return std::nullopt;
}

class CLxBitmapConversionOptions : public CLxDocumentConversionOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25068;
    static constexpr FourCharID classID = 'cBmC';

    using CLxDocumentConversionOptions::CLxDocumentConversionOptions;

    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor bitmap;
        putOptions(kMethodKeys, bitmap);
        const auto method = read<EnumArg<BitmapConversionType>>('CvMt');
        if (method == BitmapConversionType::HALFTONESCREEN)
            putScreen(bitmap);
        if (method == BitmapConversionType::CUSTOMPATTERN)
            putPattern(bitmap);
        arguments.putObject('T   ', 'BtmM', bitmap);
    }

private:
    // A screen needs all three.
    void putScreen(CLxHostDescriptor& bitmap)
    {
        bitmap.putUnitDouble('Frqn', '#Rsl', read<DoubleArg>('Fqcy'));
        bitmap.putUnitDouble('Angl', '#Ang', read<DoubleArg>('Angl'));
        bitmap.putEnumerated('Shp ', 'Shp ', toHostValue(kShapes, read<EnumArg<BitmapHalfToneType>>('ScSh')));
    }

    void putPattern(CLxHostDescriptor& bitmap)
    {
        const String name = read<StringArg>('PaNm');
        const auto identifier = findPattern(name);
        if (!identifier)
            throwError(Fault::IllegalArgument, "There is no pattern " + name);
        CLxHostDescriptor pattern;
        pattern.putString('Nm  ', name);
        pattern.putString('Idnt', identifier->c_str());
        bitmap.putObject('Ptrn', 'Ptrn', pattern);
    }
};

const TScriptClass<CLxBitmapConversionOptions> kClass(
    { "BitmapConversionOptions", "Settings related to changing the document mode to Bitmap" }, kOptions,
    kOptionMembers<'cBmC'>);

}
