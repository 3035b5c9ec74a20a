#include "objectmodel/options/export_options.h"

#include "exposure/script_enums.h"
#include "hostactions/errors.h"
#include "objectmodel/binding/class_factory.h"

LiveRef<CLxExportOptions> CLxExportOptions::createForType(ExportType type)
{
    LiveRef<VxCore::LiveObject> options;
    if (type == ExportType::GRAVIELPATHS)
        options = createInstance('GvXp');
    else if (type == ExportType::SAVEFORWEB)
        options = createInstance('S4WA');
    if (!options)
        throwPluginError(Fault::FormatNotSupportedForSave);
    return liveCast<CLxExportOptions>(options.get());
}
