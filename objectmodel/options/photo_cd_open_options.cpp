#include "exposure/arguments.h"
#include "framework/core/values/numbers.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("pixelSize", 'PxlZ', Kind::ReadWrite, 'enum', 'e810').names("pixel size") },
    { property("colorProfileName", 'DcpN', Kind::ReadWrite, 'utxt').names("color profile name") },
    { property("resolution", 'ResL', Kind::ReadWrite, 'doub') },
    { property("colorSpace", 'ClSp', Kind::ReadWrite, 'enum', 'e910').names("color space") },
    { property("orientation", 'Dori', Kind::ReadWrite, 'enum', 'Dori') },
};
constexpr OptionKey kProfileKeys[] = { { 'DcpN', 'srpf' } };

// The editor takes these values by name, in the order of the enumerations, which count from 1.
constexpr const char* kSizes[] = { "64x96", "128x192", "256x384", "512x768", "1024x1536", "2048x3072" };
constexpr const char* kColorSpaces[] = { "RGB 8 Bits/Channel", "RGB 16 Bits/Channel", "LAB 8 Bits/Channel",
    "LAB 16 Bits/Channel" };
constexpr const char* kOrientations[] = { "Landscape", "Portrait" };

class CLxPhotoCDOpenOptions : public CLxOpenOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25040;
    static constexpr FourCharID classID = 'cPCD';

    using CLxOpenOptions::CLxOpenOptions;

    OpenDocumentType getDocumentType() const override { return OpenDocumentType::PHOTOCD; }
    FourCharID getFormatClassID() const override { return toTypeID("Eastman Kodak Company PhotoCD"); }
    void buildDescriptor(CLxHostDescriptor& values) override
    {
        putName<PhotoCDSize>(values, 'PxlZ', 'pxsz', kSizes);
        putOptions(kProfileKeys, values);
        if (isPropertySet('ResL'))
            values.putInteger('tgrs', Zalmo::truncateToInt32(read<DoubleArg>('ResL')));
        putName<PhotoCDColorSpace>(values, 'ClSp', 'tgcs', kColorSpaces);
        putName<Orientation>(values, 'Dori', 'kior', kOrientations);
    }

private:
    template <class Enum>
    void putName(CLxHostDescriptor& values, FourCharID option, HostID key, std::span<const char* const> names)
    {
        if (isPropertySet(option))
            values.putString(key, names[static_cast<std::size_t>(read<EnumArg<Enum>>(option)) - 1]);
    }
};

const TScriptClass<CLxPhotoCDOpenOptions> kClass(
    { "PhotoCDOpenOptions", "Settings related to opening a PhotoCD document" }, kOptions,
    kOptionMembers<'cPCD'>);

}
