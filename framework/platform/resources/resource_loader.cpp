#include "framework/platform/resources/resource_loader.h"

#include "framework/core/process/environment.h"
#include "framework/platform/resources/resource_data_provider.h"
#include "standins/windows/modules.h"
#include "standins/windows/text.h"

namespace Zalmo {

CResourceLoader::CResourceLoader()
    : CModuleResources(getInstanceHandle())
{
}

bool CResourceLoader::load(CMemoryBlock& block, const char* type, uint16_t id) const
{
    return CResourceDataProvider::instance().findImage(block, type, id)
        || read(block, type, MAKEINTRESOURCEA(id));
}

bool CResourceLoader::loadByName(CMemoryBlock& block, const char* type, const CStr& name) const
{
    return CResourceDataProvider::instance().findImageByName(block, type, name)
        || read(block, type, name.toStdString(CP_ACP).c_str());
}

}
