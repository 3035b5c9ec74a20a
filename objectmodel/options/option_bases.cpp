#include "objectmodel/options/document_conversion_options.h"
#include "objectmodel/options/export_options.h"
#include "objectmodel/options/open_options.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

// Scripts make none of these, but methods take options of any class that derives from them.
const ScriptClass kClasses[] = {
    { { "OpenOptions", "Settings related to opening a document" }, 'cOpO', CLxOpenOptions::kClassNumber,
        kUsualMembers },
    { { "SaveOptions", "Settings related to saving a document" }, 'BSop', CLxSaveOptions::kClassNumber,
        kUsualMembers },
    { { "ExportOptions", "Settings related to exporting" }, 'EOB ', CLxExportOptions::kClassNumber,
        kUsualMembers },
    { { "DocumentConversionOptions", "Settings related to changing the document mode" }, 'cBCO',
        CLxDocumentConversionOptions::kClassNumber, kUsualMembers },
};

}
