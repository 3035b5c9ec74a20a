#pragma once

#include "standins/host/model/element_list.h"
#include "standins/host/model/layer.h"

namespace host {

class Document;

// The layers of a document from the bottom to the top, in one flat list: a group is its end marker, its
// children and its start. The background layer, when there is one, lies at the bottom and is not counted.
class LayerList : public ElementList<Layer>
{
public:
    enum class Bottom { Background, Layer };
    LayerList(const Document& document, Bottom bottom);

    const Document& document() const { return m_document; }
    bool hasBackground() const { return m_elements.front()->isBackground(); }
    std::size_t count() const { return size() - hasBackground(); }

    // By index the background is left out; of two layers with one name the upper one is meant.
    Layer& find(const ReferenceItem& item) const;
    Layer& background() const;

    // A new layer or an empty group lies above the current layer, or below it, and becomes the current one.
    enum class Place { Above, Below };
    Layer& addLayer(Place place);
    Layer& addGroup();

    // The layers in a group, whatever groups lie between; otherwise the layer itself.
    std::vector<Layer*> contentsOf(const Layer& layer) const;

    // A group goes with all that it holds. The last layer of a document is refused.
    void remove(Layer& layer);

    // Above so many entries, the background layer counted. Of a layer that comes from below, the entries that
    // it leaves do not count; of a group they do.
    void move(Layer& layer, std::size_t position);
    // The copy, which may be of a group or from another document, lies above the original or above the
    // current layer, and becomes the current one.
    void addCopy(const LayerList& source, const Layer& original);
    // A layer goes into the one below, a group becomes one layer.
    void merge(Layer& layer);
    void makeBackground(Layer& layer);
    // In place of the current layer, if that is empty, otherwise above it.
    void addText(const Value& text);
    // The other layers, which move with it.
    std::vector<Layer*> linkedWith(const Layer& layer) const;
    // Whatever is linked to one of them is linked to both from now on.
    void link(Layer& layer, Layer& other);

    // From the top, those that neither they themselves nor a group around them hides.
    std::vector<Layer*> visible() const;
    // One background layer remains.
    void flatten();
    // The visible layers are merged into the lowest of them. Hidden layers stay, and the groups that hold
    // them.
    void mergeVisible();
    // All layers as a value, and from such a value in place of those that there are.
    Descriptor describe() const;
    void restore(const Descriptor& description);

    // Whatever gives the background layer transparency makes it a normal layer; other layers stay as they
    // are.
    void releaseBackground(Layer& layer);

private:
    // Where the color mode allows only one.
    void refuseSecondLayer() const;
    // The first entry of a layer or of a whole group, and the one behind its last.
    std::pair<std::size_t, std::size_t> extentOf(const Layer& layer) const;
    std::size_t positionFor(Place place) const;
    std::unique_ptr<Layer> make(Layer::Section section, std::u16string name);
    std::u16string nextName(std::u16string_view kind, int& counter) const;

    const Document& m_document;
    int m_linkGroups = 0;
    int m_layersMade = 0;
    int m_groupsMade = 0;
};

}
