#pragma once

#include "framework/core/memory/block.h"
#include "framework/core/text/string.h"
#include "framework/platform/resources/icon_index.h"
#include "standins/windows/types.h"

namespace Zalmo {

// The icon index that the plug-in's module carries in its resources. An image is asked for by a resource type
// and by its number or its name, which may end in ".png".
class CResourceDataProvider : public ResourceDataProvider
{
public:
    static CResourceDataProvider& instance();

    // A copy of the PNG file. False leaves the block as it was.
    bool findImage(CMemoryBlock& block, const char* type, uint16_t id);
    bool findImageByName(CMemoryBlock& block, const char* type, const CStr& name);
    std::optional<CPoint> getHotSpotFor(const char* type, uint16_t id);
    std::optional<CPoint> getHotSpotForName(const char* type, const CStr& name);
    std::optional<CPoint> getImageSizeFor(const char* type, uint16_t id);
    std::optional<CPoint> getImageSizeForName(const char* type, const CStr& name);

protected:
    bool loadIndex() override;
    std::span<const uint8_t> getDataFile(uint32_t resolution) override;

private:
    enum class Index : uint8_t { Unread, Ready, Unusable };

    Index m_index = Index::Unread;
    // Where it was looked for.
    HINSTANCE m_module = nullptr;
    std::array<CMemoryBlock, kResolutions> m_dataFiles;
};

}
