#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include "hostactions/host_descriptor.h"
#include "hostactions/host_reference.h"
#include "objectmodel/options/export_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("path", 'TgPt', Kind::ReadWrite, 'enum', 'e650').names("target path"),
        GravielPathType::DOCUMENTBOUNDS },
    { property("pathName", 'TPnm', Kind::ReadWrite, 'utxt')
            .names("path name")
            .help("name of path to export. Only valid if you are exporting a named path") },
};

// The paths of a document, for a vector drawing application.
class CLxExportOptionsGraviel : public CLxExportOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25064;
    static constexpr FourCharID classID = 'GvXp';

    using CLxExportOptions::CLxExportOptions;

    ExportType getDocumentType() const override { return ExportType::GRAVIELPATHS; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        const auto paths = read<EnumArg<GravielPathType>>('TgPt');
        const bool isNamed = paths == GravielPathType::NAMEDPATH;
        if (!isNamed && isPropertySet('TPnm'))
            throwPluginError(Fault::GvExportNameAndNoNamedPath);
        arguments.putEnumerated('PthS', 'PtSl', paths == GravielPathType::DOCUMENTBOUNDS ? 'DcBn' : 'AllP');
        if (!isNamed)
            return;
        CLxHostReference path;
        path.putName('Path', read<StringArg>('TPnm'));
        arguments.putReference('WhcP', path);
    }
};

const TScriptClass<CLxExportOptionsGraviel> kClass(
    { "ExportOptionsGraviel", "Settings related to exporting Graviel paths" }, kOptions,
    kOptionMembers<'GvXp'>);

}
