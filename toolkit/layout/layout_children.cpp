// What a layout reads of the children, and what it gives them.
#include "toolkit/layout/geometry_values.h"
#include "toolkit/layout/layout_pass.h"
#include "toolkit/script_values.h"
#include <limits>

namespace Vantix {

namespace {

constexpr int kStackWords[] = { kLeft, kTop, kCenter, kFill, kRight, kBottom };

bool contains(std::span<const int> order, int alignment)
{
    return std::find(order.begin(), order.end(), alignment) != order.end();
}

RuntimeError notReadable(ElementBase& element, const char* name, const Error& reason)
{
    return RuntimeError(Error(VxCore::kFailed,
        String("cannot get value of ") + name + " property for " + element.getElementType() + ": "
            + reason.getFullText()));
}

Size readSize(ElementBase& element, PropertyID id, const char* name)
{
    Variant value;
    Error error;
    element.get(id, value, &error);
    if (const Dimension* size = valueAs<Dimension>(value))
        return size->getSize();
    throw notReadable(element, name, error);
}

std::optional<Size> findSize(ElementBase& element)
{
    const Variant value = element.getPropertyValue(kVnProperty_Size);
    const Dimension* size = valueAs<Dimension>(value);
    return size ? std::optional(size->getSize()) : std::nullopt;
}

// Only widgets know a maximum of their own.
Size readMaximumSize(ElementBase& element)
{
    constexpr int kNone = std::numeric_limits<int>::max();
    if (!element.hasValidWidget() && !element.hasPropertyValue(kVnProperty_MaximumSize))
        return { kNone, kNone };
    return readSize(element, kVnProperty_MaximumSize, "maximumSize");
}

}

// Alignments.

int LayoutPass::parseWord(const String& word) const
{
    if (const NamedNumber* known = findNamed(kAlignments, word))
        return known->number;
    if (m_badWords == BadWords::Refuse)
        throw RuntimeError(kUnknownAlignment, word);
    return kCenter;
}

int LayoutPass::checkWord(int alignment, std::span<const int> order, const Variant& value) const
{
    if (contains(order, alignment))
        return alignment;
    if (m_badWords == BadWords::Refuse)
        throw RuntimeError(kBadAlignment, value);
    return kCenter;
}

// Two words say it for each axis. One word is meant for the axis across; in a stack for the one that it fits.
void LayoutPass::parseAlignment(const Variant& value, Alignments& alignments) const
{
    if (const auto words = variantToArray(value)) {
        for (Axis axis : kAxes) {
            const String word = (*words)[axis].toString();
            alignments[axis] = checkWord(parseWord(word), getOrder(axis), word);
        }
        return;
    }

    const int alignment = parseWord(value.toString());
    if (m_orientation == Orientation::Row) {
        alignments = { kLeft, checkWord(alignment, getOrder(kVertical), value) };
    } else if (m_orientation == Orientation::Column) {
        alignments = { checkWord(alignment, getOrder(kHorizontal), value), kTop };
    } else if (!contains(kStackWords, alignment)) {
        if (m_badWords == BadWords::Refuse)
            throw RuntimeError(kBadAlignment, value);
    } else {
        const bool isVertical = alignment == kTop || alignment == kBottom;
        const bool isHorizontal = alignment == kLeft || alignment == kRight;
        alignments = { isVertical ? kCenter : alignment, isHorizontal ? kCenter : alignment };
    }
}

// The children.

LayoutPass::Lengths LayoutPass::measureChildren()
{
    Lengths needed {};
    if (m_children.empty())
        return needed;
    Alignments alignments { kCenter, kCenter };
    parseAlignment(readSetting(kVnProperty_AlignChildren), alignments);

    for (LayoutChild& child : m_children) {
        measure(child, alignments);
        for (Axis axis : kAxes) {
            const LayoutExtent& extent = child.axes[axis];
            needed[axis] =
                isAddedUp(axis) ? needed[axis] + extent.extent : std::max(needed[axis], extent.extent);
        }
    }
    for (Axis axis : kAxes)
        if (isAlong(axis))
            needed[axis] += static_cast<Length>(m_children.size() - 1) * m_spacing;
    return needed;
}

void LayoutPass::measure(LayoutChild& child, Alignments alignments)
{
    ElementBase& element = *child.element;
    const Variant own = element.readProperty(kVnProperty_Alignment);
    if (!own.isUndefined())
        parseAlignment(own, alignments);
    child.axes[kHorizontal].alignment = alignments[kHorizontal];
    child.axes[kVertical].alignment = alignments[kVertical];

    const bool isIndented = (m_orientation == Orientation::Column && alignments[kHorizontal] == kLeft)
        || (m_orientation == Orientation::Row && alignments[kVertical] == kTop);
    if (isIndented)
        child.indent = std::max(element.readProperty(kVnProperty_Indent).toInteger(), 0);

    const Size minimum = readSize(element, kVnProperty_MinimumSize, "minimumSize");
    const Size maximum = readMaximumSize(element);
    const Size size = child.measured = measureSize(element);
    const VxCore::Rect outset = element.getOutset();
    // Without a size of its own a container is half of its frame at least.
    const bool isEmpty = element.isContainer() && (size.width == 0 || size.height == 0);
    const Size frame = isEmpty ? element.getFrameSize({}) : Size {};
    for (Axis axis : kAxes) {
        LayoutExtent& extent = child.axes[axis];
        const auto along = [axis](Size size) { return axis == kHorizontal ? size.width : size.height; };
        extent.minimum = along(minimum);
        extent.maximum = along(maximum);
        extent.setPreferred(along(size));
        if (isEmpty && along(frame) / 2 > along(size))
            extent.set(along(frame) / 2);
        extent.outset = edgesOf(outset, axis);
    }
    if (!element.isContainer())
        return;
    applyOverlap(child);
    const bool isOurs = m_mode != LayoutMode::Auto || !element.hasOwnBounds();
    child.isWidened = isOurs && (size.width < minimum.width || size.height < minimum.height);
}

// Containers are laid out first, since their size comes from it.
Size LayoutPass::measureSize(ElementBase& child)
{
    if (m_mode == LayoutMode::Auto)
        child.forgetLayout();
    if (child.isContainer() && m_mode != LayoutMode::Resize) {
        layoutElement(child, m_mode, m_badWords);
        if (m_mode != LayoutMode::Auto)
            return readSize(child, kVnProperty_PreferredSize, "preferredSize");
    }
    if (m_mode == LayoutMode::Resize) {
        const Size size = readSize(child, kVnProperty_Size, "size");
        const auto last = std::ranges::find_if(m_earlier,
            [&](const ResizedChild& each) { return each.element.get() == &child && each.result == size; });
        return last == m_earlier.end() ? size : last->original;
    }
    if (!child.readProperty(kVnProperty_Size).isUndefined())
        return readSize(child, kVnProperty_Size, "size");
    return readSize(child, kVnProperty_PreferredSize, "preferredSize");
}

void LayoutPass::applyOverlap(LayoutChild& child)
{
    Variant value;
    child.element->get(kMarginOverlap, value);
    const VxCore::Rect* overlap = value.getRect();
    if (!overlap)
        return;
    for (Axis axis : kAxes) {
        LayoutExtent& extent = child.axes[axis];
        extent.overlap = extent.outset = edgesOf(*overlap, axis);
        extent.set(extent.extent - whole(extent.overlap.lead + extent.overlap.trail));
    }
}

void LayoutPass::applyChildren()
{
    for (const LayoutChild& child : m_children) {
        ElementBase& element = *child.element;
        // A handler that heard of the change of another one may have removed it.
        if (!element.isAlive())
            continue;
        const auto [horizontal, vertical] = child.axes;
        const Place location { clamped(horizontal.position - whole(horizontal.overlap.lead)),
            clamped(vertical.position - whole(vertical.overlap.lead)) };
        const Size size { clamped(horizontal.outerExtent), clamped(vertical.outerExtent) };
        const std::optional<Size> before = findSize(element);
        element.workOutProperty(kVnProperty_Location, newObject<Point>(location));
        element.workOutProperty(kVnProperty_Size, newObject<Dimension>(size));
        bool isSame = before && before == findSize(element);
        if (element.isContainer()) {
            const bool isStretched =
                child.isWidened || horizontal.alignment == kFill || vertical.alignment == kFill;
            if (m_mode == LayoutMode::Resize)
                resizeElement(element, m_badWords);
            else if (isStretched && !(isSame && isLayoutSettled(element)))
                layoutElement(element, LayoutMode::Refit, m_badWords);
            isSame = isSame && isLayoutSettled(element);
        }
        m_isSettled = m_isSettled && isSame;
    }
}

ResizedChildren LayoutPass::getResizedChildren() const
{
    ResizedChildren resized;
    for (const LayoutChild& child : m_children)
        if (const auto result = findSize(*child.element))
            resized.push_back({ Zalmo::AliveGuard(*child.element), child.measured, *result });
    return resized;
}

}
