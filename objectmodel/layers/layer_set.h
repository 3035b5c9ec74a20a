#pragma once

#include "objectmodel/layers/layer.h"

// A group of layers.
class CLxLayerSet : public TElementProxy<CLxLayerSet, CLxLayerKey, CLxLayer>
{
public:
    static constexpr ClassNumber kClassNumber = 25006;
    static constexpr FourCharID classID = 'cLZt';

    explicit CLxLayerSet(const Key& key);

    bool isArtLayer() const override { return false; }

    Plexa::UnitRect getBounds(TypeID hostKey) const override;
    // Leaves one art layer in place of the group.
    LiveRef<CLxArtLayer> merge() override;

    // The component channels that the group changes.
    VxCore::Array getEnabledChannels() const;
    void setEnabledChannels(const VxCore::Array& channels);

    // The style of a file goes to the current layer, whichever that is.
    void applyStyleFile(const VxCore::FileSpec& file);
    void saveStyleFile(const VxCore::FileSpec& file, const std::optional<VxCore::FileSpec>& thumbnail,
        std::optional<int32_t> thumbnailSize);
};
