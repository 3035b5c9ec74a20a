/*
 * Turns the script options for Targa files into the arguments of 'save'. kOptions declares what
 * scripts can write and the defaults, and kFormatKeys pairs the options of the format itself with
 * host keys. buildDescriptor collects those in an object of their own under 'As  '.
 */
#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    kSaveAlphaChannels,
    { property("resolution", 'ResL', Kind::ReadWrite, 'enum', 'e845'), TargaBitsPerPixels::TWENTYFOUR },
    { property("rleCompression", 'pRLE', Kind::ReadWrite, 'bool').names("RLE compression", "RLECompression"),
        true },
};
constexpr OptionKey kFormatKeys[] = {
    { 'ResL', 'BtDp', {}, valueAsNumber },
    { 'pRLE', 'Cmpr', {}, valueAsNumber },
};

class CLxTargaSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25059;
    static constexpr FourCharID classID = 'cSTg';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::TARGA; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor format;
        putOptions(kFormatKeys, format);
        // Alpha channels have no entry in kFormatKeys, because putCommonOptions writes them into
        // the outer arguments and not into this object.
        arguments.putObject('As  ', 'TrgF', format);
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxTargaSaveOptions> kClass(
    { "TargaSaveOptions", "Settings related to saving a Target document" }, kOptions, kOptionMembers<'cSTg'>);

}
