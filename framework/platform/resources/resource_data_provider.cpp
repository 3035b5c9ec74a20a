#include "framework/platform/resources/resource_data_provider.h"

#include "framework/core/module_resources.h"
#include "framework/core/process/environment.h"
#include "framework/platform/resources/resource_conversion_thunk.h"

namespace Zalmo {

namespace {

std::string keyOf(const CStr& name)
{
    return ResourceConversionThunk::stripPngExtension(name).toStdString();
}

}

CResourceDataProvider& CResourceDataProvider::instance()
{
    static CResourceDataProvider provider;
    return provider;
}

bool CResourceDataProvider::findImage(CMemoryBlock& block, const char* type, uint16_t id)
{
    return findImageByName(block, type, CStr::fromInteger(id));
}

bool CResourceDataProvider::findImageByName(CMemoryBlock& block, const char* type, const CStr& name)
{
    const auto place = ResourceConversionThunk::toStateAndResolution(type);
    if (!place)
        return false;
    const std::span<const uint8_t> image = getImageData(keyOf(name), place->resolution, place->state);
    if (image.empty())
        return false;
    block.setData(image.data(), 0, image.size());
    return true;
}

std::optional<CPoint> CResourceDataProvider::getHotSpotFor(const char* type, uint16_t id)
{
    return getHotSpotForName(type, CStr::fromInteger(id));
}

std::optional<CPoint> CResourceDataProvider::getHotSpotForName(const char* type, const CStr& name)
{
    if (!ResourceConversionThunk::toStateAndResolution(type))
        return std::nullopt;
    return getHotSpot(keyOf(name));
}

std::optional<CPoint> CResourceDataProvider::getImageSizeFor(const char* type, uint16_t id)
{
    return getImageSizeForName(type, CStr::fromInteger(id));
}

std::optional<CPoint> CResourceDataProvider::getImageSizeForName(const char* type, const CStr& name)
{
    const auto place = ResourceConversionThunk::toStateAndResolution(type);
    if (!place)
        return std::nullopt;
    return getImageSize(keyOf(name), place->resolution, place->state);
}

bool CResourceDataProvider::loadIndex()
{
    // A caller that asked before there was a module has found none.
    const HINSTANCE module = getInstanceHandle();
    if (m_index == Index::Unread || (m_index == Index::Unusable && module != m_module)) {
        m_module = module;
        CMemoryBlock bytes;
        const CModuleResources resources(module);
        const bool isRead = resources.read(bytes, "IDXF", "IconResources.idx") && parseIndex(bytes);
        m_index = isRead ? Index::Ready : Index::Unusable;
    }
    return m_index == Index::Ready;
}

std::span<const uint8_t> CResourceDataProvider::getDataFile(uint32_t resolution)
{
    CMemoryBlock& file = m_dataFiles[resolution];
    const std::string name = getDataFileName(resolution);
    if (file.isEmpty() && !name.empty())
        CModuleResources(getInstanceHandle()).read(file, "IDXD", name.c_str());
    return { file.data(), file.size() };
}

}
