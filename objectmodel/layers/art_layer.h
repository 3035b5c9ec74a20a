#pragma once

#include "objectmodel/layers/layer.h"

class CLxTextItem;
enum class LayerKind;
enum class RasterizeType;

// One of the masks that a layer may have, by what the editor calls its properties.
struct LayerMask
{
    const char* presence;
    const char* density;
    const char* feather;
    uint32_t errorWithout;
};

// A layer with content of its own: pixels, text, a fill, an adjustment, a smart object, and the background.
class CLxArtLayer : public TElementProxy<CLxArtLayer, CLxLayerKey, CLxLayer>
{
public:
    static constexpr ClassNumber kClassNumber = 25007;
    static constexpr FourCharID classID = 'cCLr';

    // Error 1302 for the background layer of a document that has none.
    static LiveRef<CLxArtLayer> getOrCreate(const CLxLayerKey& key);
    explicit CLxArtLayer(const Key& key);

    bool isArtLayer() const override { return true; }

    Plexa::UnitRect getBounds(TypeID hostKey) const override;
    // In percent.
    double getFillOpacity() const;
    void setFillOpacity(double opacity);
    double getMaskDensity(const LayerMask& mask) const;
    void setMaskDensity(const LayerMask& mask, double density);
    // In pixels.
    double getMaskFeather(const LayerMask& mask) const;
    void setMaskFeather(const LayerMask& mask, double feather);

    // Clipped to the layer below.
    void setGrouped(bool isGrouped);
    void setIsBackgroundLayer(bool isBackground);

    // What is locked in the layer set around the layer is locked here, too.
    bool getAllLocked() const override { return isLocked(Lock::All); }
    bool getPixelsLocked() const;
    void setPixelsLocked(bool isLocked);
    bool getTransparentPixelsLocked() const;
    void setTransparentPixelsLocked(bool isLocked);
    bool getPositionLocked() const { return isLocked(Lock::Position); }
    void setPositionLocked(bool isLocked) { setLock(Lock::Position, isLocked); }

    LayerKind getKind() const;
    bool isTextLayer() const;
    // An empty layer may become a text layer, and text may become pixels.
    void setKind(LayerKind kind);
    // Error 8177 for a layer without text.
    LiveRef<CLxTextItem> getTextItem() const;

    // Into the layer below, which is the answer.
    LiveRef<CLxArtLayer> merge() override;
    void rasterize(RasterizeType target);

private:
    bool isLocked(Lock lock) const;
    void setPixelLock(Lock lock, bool isLocked);
    // Both give the mask's error to a layer without it.
    CLxHostDescriptor getMaskProperty(const LayerMask& mask, TypeID key) const;
    void setMaskProperty(const LayerMask& mask, TypeID key, TypeID unit, double value);
    // The layer's property, when it has one of the name.
    std::optional<CLxHostDescriptor> findProperty(TypeID key) const;
    void becomeText();
};
