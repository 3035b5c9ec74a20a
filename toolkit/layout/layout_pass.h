#pragma once

#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/layout_run.h"
#include <array>

namespace Vantix {

// A group's children may draw beyond it; its container finds by how much under this name.
constexpr const char* kMarginOverlap = ".marginOverlap";

// One layout of the children of one container, and of all that is in them. It sets their places and sizes and
// the container's preferred size. Failures are thrown; what was set before stays.
class LayoutPass
{
public:
    LayoutPass(ElementBase& container, LayoutMode mode, BadWords badWords);

    void layOut();
    // The way in which dialogs of the toolkit's second version are laid out.
    void layOutCompatible();
    // Takes what came of the children the last time, and answers what comes of them now.
    ResizedChildren resize(const ResizedChildren& earlier);

    // Whether all sizes were those that came out, so that the same pass would change nothing.
    bool isSettled() const { return m_isSettled; }

private:
    enum class Orientation { Other, Row, Column, Stack };
    // By axis.
    using Lengths = std::array<Length, 2>;
    using Runs = std::vector<LayoutRun>;

    // The container.
    Variant readSetting(PropertyID id) const;
    bool isAlong(Axis axis) const;
    // An unknown orientation measures its children as a column does, and places them as a stack.
    bool isAddedUp(Axis axis) const;
    std::span<const int> getOrder(Axis axis) const;
    Length getMargins(Axis axis) const;
    Lengths getFrameSize(Lengths content) const;
    Lengths getContentSize(Lengths needed) const;
    void widenForOutsets();
    void writeSize(PropertyID id, Lengths content);
    void takePreferredSize();
    void publishOverlap(const Runs& horizontal, const Runs& vertical);

    // Alignments.
    using Alignments = std::array<int, 2>;
    int parseWord(const String& word) const;
    int checkWord(int alignment, std::span<const int> order, const Variant& value) const;
    void parseAlignment(const Variant& value, Alignments& alignments) const;

    // The children.
    Lengths measureChildren();
    void measure(LayoutChild& child, Alignments alignments);
    Size measureSize(ElementBase& child);
    void applyOverlap(LayoutChild& child);
    void applyChildren();
    ResizedChildren getResizedChildren() const;

    // The runs.
    void buildRuns(Axis axis, Runs& runs);
    Lengths getNeeds(const Runs& horizontal, const Runs& vertical) const;
    Length placeRuns(Axis axis, Runs& runs, Length available);
    void placeCompatible(Lengths content);

    ElementBase& m_container;
    const LayoutMode m_mode;
    const BadWords m_badWords;
    Orientation m_orientation;
    bool m_isRightToLeft;
    Length m_spacing;
    Edges m_margins[2];
    std::vector<LayoutChild> m_children;
    ResizedChildren m_earlier;
    bool m_isSettled = true;
};

}
