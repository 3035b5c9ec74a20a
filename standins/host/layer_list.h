#pragma once

#include "standins/host/element_list.h"
#include "standins/host/layer.h"

namespace host {

// The layers of a document from the bottom to the top, in one flat list: a group is its end marker, its
// children and its start. The background layer, when there is one, lies at the bottom and is not counted.
class LayerList : public ElementList<Layer>
{
public:
    enum class Bottom { Background, Layer };
    explicit LayerList(Bottom bottom);

    bool hasBackground() const { return m_elements.front()->isBackground(); }
    std::size_t count() const { return size() - hasBackground(); }

    // By index the background is left out; of two layers with one name the upper one is meant.
    Layer& find(const ReferenceItem& item) const;
    Layer& background() const;

    // A new layer or an empty group lies above the current layer, or below it, and becomes the current one.
    enum class Place { Above, Below };
    Layer& addLayer(Place place);
    Layer& addGroup();

    // A group goes with all that it holds. The last layer of a document is refused.
    void remove(Layer& layer);

    // Whatever gives the background layer transparency makes it a normal layer; others stay as they are.
    void releaseBackground(Layer& layer);

private:
    // The first entry of a layer or of a whole group, and the one behind its last.
    std::pair<std::size_t, std::size_t> extentOf(const Layer& layer) const;
    std::size_t positionFor(Place place) const;
    std::unique_ptr<Layer> make(Layer::Section section, std::u16string name);
    std::u16string nextName(std::u16string_view kind, int& counter) const;

    int m_layersMade = 0;
    int m_groupsMade = 0;
};

}
