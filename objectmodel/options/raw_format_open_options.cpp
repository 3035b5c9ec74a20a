#include "exposure/script_enums.h"
#include "hostactions/errors.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"
#include <algorithm>

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("height", 'Hght', Kind::ReadWrite, 'long') },
    { property("width", 'Wdth', Kind::ReadWrite, 'long') },
    { property("channelNumber", 'ChNm', Kind::ReadWrite, 'long').names("number of channels") },
    { property("interleaveChannels", 'cOdr', Kind::ReadWrite, 'bool').names("interleave channels") },
    { property("bitsPerChannel", 'DBch', Kind::ReadWrite, 'long').names("bits per channel") },
    { property("byteOrder", 'TfBo', Kind::ReadWrite, 'enum', 'e330').names("byte order") },
    { property("headerSize", 'HdSz', Kind::ReadWrite, 'long').names("header size") },
    { property("retainHeader", 'RtHd', Kind::ReadWrite, 'bool').names("retain header") },
};

constexpr OptionKey kRequiredKeys[] = {
    { 'Wdth', 'Wdth' },
    { 'Hght', 'Hght' },
    { 'ChNm', 'Chns' },
    { 'cOdr', 'ChnI' },
    { 'DBch', 'Dpth' },
};
constexpr HostEnumValue kByteOrders[] = { { ByteOrder::IBM, 'IBMP' }, { ByteOrder::MACOS, 'Mcnt' } };
constexpr OptionKey kOptionalKeys[] = {
    { 'HdSz', 'Hdr ' },
    { 'RtHd', 'RtnH' },
    { 'TfBo', 'BytO', 'Pltf', valueIn<kByteOrders> },
};

// Raw pixels say nothing about themselves, so the script has to.
class CLxRawFormatOpenOptions : public CLxOpenOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25041;
    static constexpr FourCharID classID = 'cRwF';

    using CLxOpenOptions::CLxOpenOptions;

    OpenDocumentType getDocumentType() const override { return OpenDocumentType::RAW; }
    FourCharID getFormatClassID() const override { return 'Rw  '; }
    void buildDescriptor(CLxHostDescriptor& values) override
    {
        if (!std::ranges::all_of(
                kRequiredKeys, [this](const OptionKey& key) { return isPropertySet(key.option); }))
            throwPluginError(Fault::MissingRAWOpenOptions);
        putOptions(kRequiredKeys, values);
        putOptions(kOptionalKeys, values);
    }
};

const TScriptClass<CLxRawFormatOpenOptions> kClass(
    { "RawFormatOpenOptions", "Settings related to opening a document in raw format" }, kOptions,
    kOptionMembers<'cRwF'>);

}
