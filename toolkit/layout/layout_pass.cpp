#include "toolkit/layout/layout_pass.h"

#include "toolkit/layout/geometry_values.h"
#include "toolkit/runtime_error.h"
#include <cmath>

namespace Vantix {

namespace {

// Along its axis a container lines children up in this order.
constexpr int kLeftToRight[] = { kLeft, kCenter, kFill, kRight };
constexpr int kRightToLeft[] = { kRight, kCenter, kFill, kLeft };
constexpr int kTopToBottom[] = { kTop, kCenter, kFill, kBottom };

constexpr PropertyID kLayoutDirection = 'ldir';

}

LayoutPass::LayoutPass(ElementBase& container, LayoutMode mode, BadWords badWords)
    : m_container(container)
    , m_mode(mode)
    , m_badWords(badWords)
{
    const String orientation = readSetting(kVnProperty_Orientation).toString().toLower();
    m_orientation = orientation == "row" ? Orientation::Row
        : orientation == "column"        ? Orientation::Column
        : orientation == "stack"         ? Orientation::Stack
                                         : Orientation::Other;
    // A container without a direction of its own has that of the one around it, as its widget does.
    Variant direction = container.readProperty(kLayoutDirection);
    if (direction.isMissing())
        direction = container.getInheritedValue(kLayoutDirection, nullptr);
    m_isRightToLeft = direction.toInteger() != 0;
    m_spacing = std::max(readSetting(kVnProperty_Spacing).toInteger(), 0);

    const Variant margins = readSetting(kVnProperty_Margins);
    const Margins* edges = valueAs<Margins>(margins);
    if (!edges)
        throw RuntimeError(VxCore::kInternalError);
    for (Axis axis : kAxes)
        m_margins[axis] = edgesOf(edges->getEdges(), axis);

    for (ElementBase* child : container.getChildren())
        m_children.push_back({ .element = child });
}

// The whole.

void LayoutPass::layOut()
{
    Runs horizontal;
    Runs vertical;
    Lengths content {};
    if (!m_children.empty()) {
        measureChildren();
        buildRuns(kHorizontal, horizontal);
        buildRuns(kVertical, vertical);
        content = getContentSize(getNeeds(horizontal, vertical));
        placeRuns(kHorizontal, horizontal, content[kHorizontal]);
        placeRuns(kVertical, vertical, content[kVertical]);
        applyChildren();
        writeSize(kVnProperty_PreferredSize, content);
        publishOverlap(horizontal, vertical);
    }
    takePreferredSize();
}

void LayoutPass::layOutCompatible()
{
    widenForOutsets();
    const Lengths content = getContentSize(measureChildren());
    placeCompatible(content);
    applyChildren();
    if (!m_children.empty())
        writeSize(kVnProperty_PreferredSize, content);
    takePreferredSize();
}

ResizedChildren LayoutPass::resize(const ResizedChildren& earlier)
{
    widenForOutsets();
    const Lengths present = getContentSize({});
    if (present[kHorizontal] == 0 || present[kVertical] == 0)
        return earlier;

    m_earlier = earlier;
    measureChildren();
    Runs runs[2];
    Lengths grown = present;
    for (Axis axis : kAxes) {
        buildRuns(axis, runs[axis]);
        grown[axis] = std::max(present[axis], placeRuns(axis, runs[axis], present[axis]));
    }
    if (grown != present) {
        try {
            writeSize(kVnProperty_Size, grown);
        } catch (const RuntimeError&) {
            // The children go where there is room for them, whether or not the container can follow.
        }
    }
    for (Axis axis : kAxes) {
        if (grown[axis] == present[axis])
            continue;
        for (LayoutRun& run : runs[axis])
            run.layOut(0);
        placeRuns(axis, runs[axis], grown[axis]);
    }
    applyChildren();
    return getResizedChildren();
}

// The container.

Variant LayoutPass::readSetting(PropertyID id) const
{
    Variant value;
    const int code = m_container.get(id, value, nullptr);
    if (value.isUndefined())
        throw RuntimeError(code ? code : VxCore::kUnknownMember, id);
    return value;
}

bool LayoutPass::isAlong(Axis axis) const
{
    return m_orientation == (axis == kHorizontal ? Orientation::Row : Orientation::Column);
}

bool LayoutPass::isAddedUp(Axis axis) const
{
    return isAlong(axis) || (axis == kVertical && m_orientation == Orientation::Other);
}

std::span<const int> LayoutPass::getOrder(Axis axis) const
{
    if (axis == kVertical)
        return kTopToBottom;
    return m_isRightToLeft ? std::span(kRightToLeft) : std::span(kLeftToRight);
}

Length LayoutPass::getMargins(Axis axis) const
{
    return whole(m_margins[axis].lead + m_margins[axis].trail);
}

LayoutPass::Lengths LayoutPass::getFrameSize(Lengths content) const
{
    const Size frame = m_container.getFrameSize({ clamped(content[0]), clamped(content[1]) });
    return { frame.width, frame.height };
}

// What the children need, or more where the container has the room.
LayoutPass::Lengths LayoutPass::getContentSize(Lengths needed) const
{
    Variant size;
    if (m_mode != LayoutMode::Recalculate)
        size = m_container.readProperty(kVnProperty_Size);
    const Lengths content = size.isUndefined() ? needed : Lengths {};
    if (size.isUndefined() && m_mode == LayoutMode::Auto)
        size = m_container.readProperty(kVnProperty_PreferredSize);
    if (size.isUndefined())
        return content;

    const Dimension* given = valueAs<Dimension>(size);
    if (!given)
        throw RuntimeError(VxCore::kInternalError);
    const Lengths frame = getFrameSize({ getMargins(kHorizontal), getMargins(kVertical) });
    return { std::max(content[kHorizontal], given->width() - frame[kHorizontal]),
        std::max(content[kVertical], given->height() - frame[kVertical]) };
}

// Margins and spacing that are too small for what the children draw beyond their bounds grow, and stay so.
void LayoutPass::widenForOutsets()
{
    const Edges margins[] = { m_margins[0], m_margins[1] };
    const Length spacing = m_spacing;
    VxCore::Rect previous;
    for (const LayoutChild& child : m_children) {
        const VxCore::Rect outset = child.element->getOutset();
        for (Axis axis : kAxes) {
            const bool isLinedUp = isAddedUp(axis);
            const Edges own = edgesOf(outset, axis);
            const bool isFirst = &child == &m_children.front();
            const bool isLast = &child == &m_children.back();
            if (!isLinedUp || isFirst)
                m_margins[axis].lead = std::max(m_margins[axis].lead, own.lead);
            if (!isLinedUp || isLast)
                m_margins[axis].trail = std::max(m_margins[axis].trail, own.trail);
            if (isLinedUp && !isFirst)
                m_spacing = std::max(m_spacing, whole(edgesOf(previous, axis).trail + own.lead));
        }
        previous = outset;
    }

    const auto isSame = [](const Edges& left, const Edges& right) {
        return left.lead == right.lead && left.trail == right.trail;
    };
    if (!isSame(margins[0], m_margins[0]) || !isSame(margins[1], m_margins[1])) {
        const VxCore::Rect grown { std::trunc(m_margins[0].lead), std::trunc(m_margins[1].lead),
            std::trunc(m_margins[0].trail), std::trunc(m_margins[1].trail) };
        m_container.put(kVnProperty_Margins, newObject<Margins>(grown), nullptr);
    }
    if (spacing != m_spacing)
        m_container.put(kVnProperty_Spacing, m_spacing, nullptr);
}

void LayoutPass::writeSize(PropertyID id, Lengths content)
{
    const Lengths frame = getFrameSize(
        { content[kHorizontal] + getMargins(kHorizontal), content[kVertical] + getMargins(kVertical) });
    const auto size = newObject<Dimension>(Size { clamped(frame[0]), clamped(frame[1]) });
    const Variant minimum = m_container.getPropertyValue(kVnProperty_MinimumSize);
    if (const Dimension* least = valueAs<Dimension>(minimum))
        size->raiseTo(*least);
    const Variant maximum = m_container.getPropertyValue(kVnProperty_MaximumSize);
    if (const Dimension* most = valueAs<Dimension>(maximum))
        size->limitTo(*most);
    m_container.workOutProperty(id, size);
}

void LayoutPass::takePreferredSize()
{
    if (m_mode != LayoutMode::Recalculate || m_container.getClassName() != "Window")
        return;
    const Variant preferred = m_container.readProperty(kVnProperty_PreferredSize);
    if (const Dimension* size = valueAs<Dimension>(preferred))
        m_container.workOutProperty(kVnProperty_Size, newObject<Dimension>(size->getSize()));
}

void LayoutPass::publishOverlap(const Runs& horizontal, const Runs& vertical)
{
    if (m_container.getClassName() != "Group")
        return;
    const Length sides[] = { horizontal.front().getExtraLead(), vertical.front().getExtraLead(),
        horizontal.back().getExtraTrail(), vertical.back().getExtraTrail() };
    if (std::none_of(std::begin(sides), std::end(sides), [](Length side) { return side > 0; }))
        return;
    const VxCore::Rect overlap { static_cast<double>(sides[0]), static_cast<double>(sides[1]),
        static_cast<double>(sides[2]), static_cast<double>(sides[3]) };
    throwIfFailed(m_container.createProperty(kMarginOverlap, overlap,
        VxCore::kJavaScriptNames | VxCore::kNotEnumerated | VxCore::kReadWriteProperty));
}

// The runs.

void LayoutPass::buildRuns(Axis axis, Runs& runs)
{
    const bool isMain = isAlong(axis);
    const std::span<const int> order = getOrder(axis);
    // Along the axis alignments follow the order; of CENTER and FILL there is one only.
    auto reached = order.begin();
    for (LayoutChild& child : m_children) {
        LayoutExtent& extent = child.axes[axis];
        int& alignment = extent.alignment;
        if (isMain && alignment != *reached) {
            auto next = reached;
            while (next != order.end() && (*next == kCenter || *next == kFill))
                ++next;
            next = std::find(next, order.end(), alignment);
            if (next != order.end()) {
                reached = next;
            } else if (m_badWords == BadWords::Refuse) {
                throw RuntimeError(kBadAlignment, findNamed(kAlignments, alignment)->name);
            } else if (!runs.empty()) {
                alignment = runs.back().getAlignment();
                extent.keepsSize = alignment == kFill;
            }
        }
        if (runs.empty() || m_orientation == Orientation::Stack || alignment != runs.back().getAlignment())
            runs.emplace_back(
                axis, alignment, isMain ? LayoutRun::Lies::Along : LayoutRun::Lies::Across, m_spacing);
        runs.back().add(child);
    }

    // From here on the runs stand in the order of their places.
    if (isMain && axis == kHorizontal && m_isRightToLeft)
        std::reverse(runs.begin(), runs.end());
    for (LayoutRun& run : runs) {
        const bool isFirst = !isMain || &run == &runs.front();
        const bool isLast = !isMain || &run == &runs.back();
        run.setGaps(isFirst ? whole(m_margins[axis].lead) : m_spacing,
            isLast ? whole(m_margins[axis].trail) : m_spacing);
        run.layOut(0);
    }
}

LayoutPass::Lengths LayoutPass::getNeeds(const Runs& horizontal, const Runs& vertical) const
{
    Lengths needed {};
    for (Axis axis : kAxes) {
        const Runs& runs = axis == kHorizontal ? horizontal : vertical;
        for (const LayoutRun& run : runs) {
            const Length gap = &run == &runs.back() ? 0 : m_spacing;
            needed[axis] = run.isAlong() ? needed[axis] + run.getExtent() + gap
                                         : std::max(needed[axis], run.getExtent());
        }
    }
    return needed;
}

// Answers how much of the container's inside they take.
Length LayoutPass::placeRuns(Axis axis, Runs& runs, Length available)
{
    if (runs.empty())
        return 0;
    const Length lead = whole(m_margins[axis].lead);
    const Length trail = whole(m_margins[axis].trail);
    const Length total = lead + available + trail;
    const bool isMain = runs.front().isAlong();
    // What lies at the start and at the end leaves the rest to the run between them.
    Length start = lead;
    Length reserve = trail;
    Length free = available;
    if (isMain) {
        const Length gap = runs.size() > 1 ? m_spacing : 0;
        for (const LayoutRun& run : runs) {
            const int alignment = run.getAlignment();
            if (alignment == kLeft || alignment == kTop)
                start += run.getExtent() + gap;
            else if (alignment == kRight || alignment == kBottom)
                reserve += run.getExtent() + (runs.size() > 2 || start == lead ? gap : 0);
        }
        free = std::max<Length>(0, total - reserve - start);
    }

    Length cursor = lead;
    Length end = 0;
    for (LayoutRun& run : runs) {
        Length position = lead;
        switch (run.getAlignment()) {
        case 0:
        case kTop:
        case kLeft:
            break;
        case kBottom:
        case kRight:
            position = total - run.getExtent() - trail;
            break;
        case kFill:
            // A user who leaves no space at all wants it small, and not as it was.
            run.layOut(m_mode == LayoutMode::Resize ? std::max<Length>(free, 1) : free);
            position = start;
            break;
        default:
            position = start + (free - run.getExtent()) / 2;
            if (position < start || position + run.getExtent() > total - reserve)
                position = start;
        }
        position = std::max(position, cursor);
        run.moveTo(position);
        const Length runEnd = position + run.getExtent() + run.getTrailGap();
        end = std::max(end, runEnd);
        if (isMain)
            cursor = end = runEnd;
    }
    return end - lead - trail;
}

// Only across the container's axis alignments count, and in a stack.
void LayoutPass::placeCompatible(Lengths content)
{
    Length next = 0;
    for (LayoutChild& child : m_children) {
        for (Axis axis : kAxes) {
            LayoutExtent& extent = child.axes[axis];
            extent.position = 0;
            if (isAddedUp(axis)) {
                extent.position = next;
                next += extent.outerExtent + m_spacing;
            } else if (m_orientation != Orientation::Other) {
                if (extent.alignment == kFill)
                    extent.setPreferred(content[axis]);
                else if (extent.alignment == kCenter)
                    extent.position = (content[axis] - extent.outerExtent) / 2;
                else if (extent.alignment == kRight || extent.alignment == kBottom)
                    extent.position = content[axis] - extent.outerExtent;
            }
            extent.position += whole(m_margins[axis].lead);
        }
    }
}

}
