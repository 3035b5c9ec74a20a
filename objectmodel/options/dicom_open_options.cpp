#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("anonymize", 'AnYm', Kind::ReadWrite, 'bool') },
    { property("showOverlays", 'OvLy', Kind::ReadWrite, 'bool').names("show_overlays") },
    { property("rows", 'RoWs', Kind::ReadWrite, 'long') },
    { property("columns", 'ColM', Kind::ReadWrite, 'long') },
    { property("windowWidth", 'WWiT', Kind::ReadWrite, 'long').names("windowwidth") },
    { property("windowLevel", 'WleV', Kind::ReadWrite, 'long').names("windowlevel") },
    { property("reverse", 'RvsE', Kind::ReadWrite, 'bool') },
};
constexpr OptionKey kKeys[] = {
    { 'AnYm', 'AnYm' },
    { 'OvLy', 'OvLy' },
    { 'RoWs', 'RoWs' },
    { 'ColM', 'ColM' },
    { 'WWiT', 'WWiT' },
    { 'WleV', 'WleV' },
    { 'RvsE', 'RvsE' },
};

class CLxDICOMOpenOptions : public CLxOpenOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25044;
    static constexpr FourCharID classID = 'cDCM';

    using CLxOpenOptions::CLxOpenOptions;

    OpenDocumentType getDocumentType() const override { return OpenDocumentType::DICOM; }
    FourCharID getFormatClassID() const override { return 'Dicm'; }
    void buildDescriptor(CLxHostDescriptor& values) override { putOptions(kKeys, values); }
};

const TScriptClass<CLxDICOMOpenOptions> kClass("DICOMOpenOptions", kOptions, kOptionMembers<'cDCM'>);

}
