// What a layout reads of the children, and what it gives them.
#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/layout/layout_manager_base.h"
#include "toolkit/script_values.h"
#include <limits>

namespace Vantix {

namespace {

// Measures the children of a container and writes the places and sizes worked out for them back to
// the elements. measureChildren reads the container's alignment, then measure fills a LayoutChild
// record per child, and these records stay in the pass for the steps that place them.
// applyChildRecords turns them into location and size properties and lays stretched nested
// containers out again. Wrong alignment words throw or are replaced, depending on pass.badWords.
// What a resize did to the children is collected by getResizedChildren and read again by
// measureSize at the next resize.
constexpr int kLeftToRight[] = { kLeft, kCenter, kFill, kRight };
constexpr int kRightToLeft[] = { kRight, kCenter, kFill, kLeft };
constexpr int kTopToBottom[] = { kTop, kCenter, kFill, kBottom };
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
    // Anything but a Dimension ends in the throw below, with the error that get filled in as the
    // reason.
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
    // An element without a widget and without a set maximum counts as unlimited; otherwise the
    // value must be readable, or the layout stops with an error.
    if (!element.hasValidWidget() && !element.hasPropertyValue(kVnProperty_MaximumSize))
        return { kNone, kNone };
    return readSize(element, kVnProperty_MaximumSize, "maximumSize");
}

// Containers are laid out first, since their size comes from it.
Size measureSize(const LayoutPass& pass, ElementBase& child)
{
    if (pass.mode == LayoutMode::Auto)
        child.forgetLayout();
    if (child.isContainer() && pass.mode != LayoutMode::Resize) {
        layoutElement(child, pass.mode, pass.badWords);
        // In Auto a size set on the container may still win, so the choice is left to the lines
        // below; otherwise its fresh preferred size counts.
        if (pass.mode != LayoutMode::Auto)
            return readSize(child, kVnProperty_PreferredSize, "preferredSize");
    }
    if (pass.mode == LayoutMode::Resize) {
        const Size size = readSize(child, kVnProperty_Size, "size");
        // A child that still has the size the last resize gave it is measured by its original one.
        // If 100 was stretched to 300, it counts as 100 again and can shrink with the container;
        // if it was set to 250 since, 250 counts.
        const auto last = std::ranges::find_if(pass.earlier,
            [&](const ResizedChild& each) { return each.element.get() == &child && each.result == size; });
        return last == pass.earlier.end() ? size : last->original;
    }
    if (!child.readProperty(kVnProperty_Size).isUndefined())
        return readSize(child, kVnProperty_Size, "size");
    return readSize(child, kVnProperty_PreferredSize, "preferredSize");
}

void applyOverlap(LayoutChild& child)
{
    Variant value;
    child.element->get(kMarginOverlap, value);
    const VxCore::Rect* overlap = value.getRect();
    if (!overlap)
        return;
    for (Axis axis : kAxes) {
        LayoutExtent& extent = child.axes[axis];
        // What a nested container published as overlap is taken off its extent: 100 with 5 on
        // either side is set to 90. applyChildRecords moves the location back by the leading 5.
        extent.overlap = extent.outset = edgesOf(*overlap, axis);
        extent.set(extent.extent - whole(extent.overlap.lead + extent.overlap.trail));
    }
}

}

// Alignments.

std::span<const int> LayoutManagerBase::getHorizontalAlignmentOrder(const LayoutPass& pass)
{
    return pass.isRightToLeft ? std::span(kRightToLeft) : std::span(kLeftToRight);
}

std::span<const int> LayoutManagerBase::getOrder(const LayoutPass& pass, Axis axis)
{
    return axis == kVertical ? std::span<const int>(kTopToBottom) : getHorizontalAlignmentOrder(pass);
}

int LayoutManagerBase::parseAlignmentName(const LayoutPass& pass, const String& word)
{
    if (const NamedNumber* known = findNamed(kAlignments, word))
        return known->number;
    if (pass.badWords == BadWords::Refuse)
        throw RuntimeError(kUnknownAlignment, word);
    return kCenter;
}

// Two words say it for each axis. One word is meant for the axis across; in a stack for the one that it fits.
void LayoutManagerBase::parseAlignment(const LayoutPass& pass, const Variant& value, Alignments& alignments)
{
    const auto parse = [&](const String& word) { return resolveAlignment(parseAlignmentName(pass, word)); };
    const auto check = [&](int alignment, Axis axis, const Variant& word) {
        if (contains(getOrder(pass, axis), alignment))
            return alignment;
        if (pass.badWords == BadWords::Refuse)
            throw RuntimeError(kBadAlignment, word);
        return static_cast<int>(kCenter);
    };
    if (const auto words = variantToArray(value)) {
        // The first word is horizontal, the second vertical, each checked against the order of its
        // own axis: top as the first word is refused or becomes CENTER.
        for (Axis axis : kAxes) {
            const String word = (*words)[axis].toString();
            alignments[axis] = check(parse(word), axis, word);
        }
        return;
    }

    const int alignment = parse(value.toString());
    if (pass.orientation == Orientation::Row) {
        // A single word fits the vertical axis here, and the children line up from the left: fill
        // gives { LEFT, FILL }.
        alignments = { kLeft, check(alignment, kVertical, value) };
    } else if (pass.orientation == Orientation::Column) {
        alignments = { check(alignment, kHorizontal, value), kTop };
    } else if (!contains(kStackWords, alignment)) {
        // In repair mode nothing is assigned, so the alignments that the caller passed in stay in
        // force.
        if (pass.badWords == BadWords::Refuse)
            throw RuntimeError(kBadAlignment, value);
    } else {
        // top becomes { CENTER, TOP } and left { LEFT, CENTER }, while fill and center hold for
        // both axes.
        const bool isVertical = alignment == kTop || alignment == kBottom;
        const bool isHorizontal = alignment == kLeft || alignment == kRight;
        alignments = { isVertical ? kCenter : alignment, isHorizontal ? kCenter : alignment };
    }
}

// The children.

Lengths LayoutManagerBase::measureChildren(LayoutPass& pass)
{
    Lengths needed {};
    if (pass.children.empty())
        return needed;
    Alignments alignments { kCenter, kCenter };
    parseAlignment(pass, pass.readSetting(kVnProperty_AlignChildren), alignments);

    for (LayoutChild& child : pass.children) {
        measure(pass, child, alignments);
        for (Axis axis : kAxes) {
            const LayoutExtent& extent = child.axes[axis];
            needed[axis] =
                pass.isAddedUp(axis) ? needed[axis] + extent.extent : std::max(needed[axis], extent.extent);
        }
    }
    // Widths 50 and 30 with a spacing of 10 need 50 + 30 + 10 = 90 along a row. The early return
    // for no children keeps size() - 1 from wrapping around.
    for (Axis axis : kAxes)
        if (pass.isAlong(axis))
            needed[axis] += static_cast<Length>(pass.children.size() - 1) * pass.spacing;
    return needed;
}

void LayoutManagerBase::measure(const LayoutPass& pass, LayoutChild& child, Alignments alignments)
{
    ElementBase& element = *child.element;
    const Variant own = element.readProperty(kVnProperty_Alignment);
    if (!own.isUndefined())
        parseAlignment(pass, own, alignments);
    child.axes[kHorizontal].alignment = alignments[kHorizontal];
    child.axes[kVertical].alignment = alignments[kVertical];

    const bool isIndented = (pass.orientation == Orientation::Column && alignments[kHorizontal] == kLeft)
        || (pass.orientation == Orientation::Row && alignments[kVertical] == kTop);
    if (isIndented)
        child.indent = std::max(element.readProperty(kVnProperty_Indent).toInteger(), 0);

    const Size minimum = readSize(element, kVnProperty_MinimumSize, "minimumSize");
    const Size maximum = readMaximumSize(element);
    // Nested containers are laid out in this call, so it has to precede applyOverlap, which reads
    // what that layout publishes.
    const Size size = child.measured = measureSize(pass, element);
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
        // A frame 40 wide raises a width of 0 to 20; a size that is already larger stays.
        if (isEmpty && along(frame) / 2 > along(size))
            extent.set(along(frame) / 2);
        extent.outset = edgesOf(outset, axis);
    }
    if (!element.isContainer())
        return;
    applyOverlap(child);
    const bool isOurs = pass.mode != LayoutMode::Auto || !element.hasOwnBounds();
    // Marks a container that measured below its minimum, so that applyChildRecords refits its
    // children even without FILL.
    child.isWidened = isOurs && (size.width < minimum.width || size.height < minimum.height);
}

void LayoutManagerBase::applyChildRecords(LayoutPass& pass)
{
    for (const LayoutChild& child : pass.children) {
        ElementBase& element = *child.element;
        // A handler that heard of the change of another one may have removed it.
        if (!element.isAlive())
            continue;
        const auto [horizontal, vertical] = child.axes;
        const Place location { clamped(horizontal.position - whole(horizontal.overlap.lead)),
            clamped(vertical.position - whole(vertical.overlap.lead)) };
        const Size size { clamped(horizontal.outerExtent), clamped(vertical.outerExtent) };
        // Read before the write and compared after it, so that what counts is the size the element
        // really ends up with.
        const std::optional<Size> before = findSize(element);
        element.workOutProperty(kVnProperty_Location, newObject<Point>(location));
        element.workOutProperty(kVnProperty_Size, newObject<Dimension>(size));
        bool isSame = before && before == findSize(element);
        if (element.isContainer()) {
            const bool isStretched =
                child.isWidened || horizontal.alignment == kFill || vertical.alignment == kFill;
            // In a resize each nested container is resized too. Otherwise a stretched one skips
            // its refit only if its size stayed the same and its own layout is settled.
            if (pass.mode == LayoutMode::Resize)
                resizeElement(element, pass.badWords);
            else if (isStretched && !(isSame && isLayoutSettled(element)))
                layoutElement(element, LayoutMode::Refit, pass.badWords);
            isSame = isSame && isLayoutSettled(element);
        }
        pass.isSettled = pass.isSettled && isSame;
    }
}

ResizedChildren LayoutPass::getResizedChildren() const
{
    ResizedChildren resized;
    // The size is read back from the element, because measureSize compares it with what the
    // element reports next time. measured goes along as the original, which thus survives a series
    // of resizes.
    for (const LayoutChild& child : children)
        if (const auto result = findSize(*child.element))
            resized.push_back({ Zalmo::AliveGuard(*child.element), child.measured, *result });
    return resized;
}

}
