#pragma once

#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/layers/layer_target.h"
#include <optional>
#include <vector>

class CLxArtLayer;
class CLxLayerSet;
enum class AnchorPosition;
enum class BlendMode;
enum class ElementPlacement;
enum class LayerType;
struct Transform;

namespace Plexa {
struct UnitRect;
}

// What art layers and layer sets have in common. A layer knows only its key and asks the editor for
// everything else. Reading works in any open document, and so does moving. Whatever else changes a layer
// requires that its document is the active one (see layer_change.h).
class CLxLayer : public TKeyedProxy<CLxLayerKey>, public CLxDocumentObjectBase, public CLxTargetGenerator
{
    using String = VxCore::String;
    using UnitValue = VxCore::UnitValue;

public:
    static constexpr ClassNumber kClassNumber = 25008;
    static constexpr FourCharID classID = 'cLyr';

    // The one script object of the layer: an art layer or a layer set, whichever it is in the editor.
    static LiveRef<CLxLayer> proxyForKey(const CLxLayerKey& key);
    static LiveRef<CLxLayer> proxyForLayer(uint32_t documentID, bool isBackground, uint32_t layerID);
    static bool isLayerSetKey(const CLxLayerKey& key);

    const CLxLayerKey& getLayerKey() const { return m_key; }
    uint32_t getDocumentID() const override { return m_key.documentId; }
    bool isBackgroundLayer() const { return m_key.isBackground; }
    virtual bool isArtLayer() const = 0;

    // The background layer may have become a normal one.
    void rekeyIfBackgroundGone();
    // The layer is gone: look-ups do not find this object any more, and scripts that still hold the object
    // have an invalid one.
    void unregister();

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
    bool callMethod(FourCharID id, const VxCore::BasicArray& arguments, VxCore::Variant& result) override;
    void* castTo(ClassNumber number) override;
    void addTarget(CLxHostReference& reference) const override { LayerTarget(m_key).addTarget(reference); }
    // Without the document.
    void addLayerTarget(CLxHostReference& reference) const { LayerTarget(m_key).addLayer(reference); }

    // Properties.
    void setName(const String& name);
    // An art layer in a hidden set is hidden too.
    bool getVisible() const;
    void setVisible(bool isVisible);
    // In percent.
    double getOpacity() const;
    void setOpacity(double opacity);
    BlendMode getBlendMode() const;
    void setBlendMode(BlendMode mode);
    virtual bool getAllLocked() const { return getLock(Lock::All); }
    void setAllLocked(bool isLocked) { setLock(Lock::All, isLocked); }
    VxCore::Array getLinkedLayers() const;
    // The place among the layers of the same class in the same container, from 0 on.
    int32_t getIndex() const;
    // "bounds", or "boundsNoEffects" for the layer without its style.
    virtual Plexa::UnitRect getBounds(TypeID hostKey) const = 0;
    // The document, or the layer set around the layer.
    LiveRef<VxCore::LiveObject> getParent() const;
    LayerType getLayerType() const;
    // Error 1302 when this is the other kind of layer.
    LiveRef<CLxArtLayer> asArtLayer();
    LiveRef<CLxLayerSet> asLayerSet();

    // Methods. A relative object is a document, a layer set or an art layer.
    void move(VxCore::LiveObject* relative, ElementPlacement placement);
    void link(CLxLayer* other);
    void unlink();
    // Without a relative object the copy lies above the layer.
    LiveRef<CLxLayer> duplicate(VxCore::LiveObject* relative, ElementPlacement placement);
    void remove();
    // Null when no art layer came of it.
    virtual LiveRef<CLxArtLayer> merge() = 0;
    void translate(const std::optional<UnitValue>& deltaX, const std::optional<UnitValue>& deltaY);
    void rotate(double angle, std::optional<AnchorPosition> anchor);
    void resize(std::optional<double> horizontal, std::optional<double> vertical,
        std::optional<AnchorPosition> anchor);

    void makeCurrent();
    bool isCurrent() const;

protected:
    CLxLayer(const Plexa::ScriptClass& scriptClass, const CLxLayerKey& key);

    // The editor has one switch for each, and the last one stands for all three.
    enum class Lock { Pixels, TransparentPixels, Position, All };
    bool getLock(Lock lock) const;
    void setLock(Lock lock, bool isLocked);

    // Gives the layer other values in the editor; only a part of a change.
    void playSet(const CLxHostDescriptor& values) const;
    // Null at the top level.
    LiveRef<CLxLayerSet> getContainingLayerSet() const;

private:
    bool isInEditor() const;
    template <class Access> bool access(Access access) const;
    static TypeID lockKey(Lock lock);
    std::vector<CLxLayerKey> getLinkedLayerKeys() const;
    void transform(const Transform& transform);
};
