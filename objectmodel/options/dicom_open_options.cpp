#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("anonymize", 'AnYm', Kind::ReadWrite, 'bool').help("Anonymize the patient information") },
    { property("showOverlays", 'OvLy', Kind::ReadWrite, 'bool')
            .names("show_overlays")
            .help("Show Overlays (if present)") },
    { property("rows", 'RoWs', Kind::ReadWrite, 'long').help("The number of rows in n-up configuration") },
    { property("columns", 'ColM', Kind::ReadWrite, 'long')
            .help("The number of columns in n-up configuration") },
    { property("windowWidth", 'WWiT', Kind::ReadWrite, 'long').names("windowwidth").help("Window Width") },
    { property("windowLevel", 'WleV', Kind::ReadWrite, 'long').names("windowlevel").help("Window Level") },
    { property("reverse", 'RvsE', Kind::ReadWrite, 'bool').help("Reverse(Invert) the image") },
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

const TScriptClass<CLxDICOMOpenOptions> kClass(
    { "DICOMOpenOptions", "Settings related to opening a DICOM document" }, kOptions, kOptionMembers<'cDCM'>);

}
