/*
 * Runs a container's layout in passes. layout and resize, which scripts reach through a member
 * table, go through run, which holds manager and container, limits nesting and adds context to
 * errors. beginPass gathers settings and children into a LayoutPass; the children are then
 * measured, grouped by alignment into runs for each axis, laid out, placed and written back, in
 * that order, since each step builds on what the earlier ones left in the pass. The compatible way
 * places children straight from their measures, without runs. Between calls the manager remembers
 * whether it is settled and which sizes the last resize gave.
 */
#include "toolkit/layout/layout_manager_base.h"

#include "standins/engine/script_object.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/recursion_level.h"
#include "toolkit/script_values.h"
#include <cmath>

namespace Vantix {

namespace {

constexpr PropertyID kLayoutDirection = 'ldir';

BadWords badWordsOf(const Variant& isStrict)
{
    return isStrict.toBoolean() ? BadWords::Refuse : BadWords::Repair;
}

void layout(LayoutManagerBase& manager, const BasicArray& arguments, Variant&)
{
    const int level = arguments[0].toInteger();
    // Other numbers, 0 or 3 for example, are taken as Auto and not refused.
    const bool isKnown = level == 1 || level == 2;
    manager.layout(isKnown ? static_cast<LayoutMode>(level) : LayoutMode::Auto, badWordsOf(arguments[1]));
}

void resize(LayoutManagerBase& manager, const BasicArray& arguments, Variant&)
{
    manager.resize(badWordsOf(arguments[0]));
}

constexpr Plexa::ComponentRow<LayoutManagerBase> kMembers[] = {
    { "layout", kVnProperty_Layout, kSharedMethod, nullptr, layout },
    { "resize", kVnProperty_Resize, kSharedMethod, nullptr, resize },
};
constinit const LayoutManagerBase::Table kTable(kMembers);

// Both the application and the window have to ask for it.
bool isCompatible(const ElementBase& container)
{
    constexpr const char* kMode = VantixBase::compatibilityModeVn2LayoutManager;
    const VantixBase* toolkit = VantixBase::getInstance();
    const ElementBase* window = container.getWindow();
    return toolkit && window && toolkit->isCompatibilityModeSet(kMode)
        && window->getCreationProperty(kMode).toBoolean();
}

void writeSize(const LayoutPass& pass, PropertyID id, Lengths content)
{
    // The frame goes around content and margins together: a content of 200 with margins of 30 in
    // all asks for the frame of 230.
    const Lengths frame = pass.getFrameSize({ content[kHorizontal] + pass.getMargins(kHorizontal),
        content[kVertical] + pass.getMargins(kVertical) });
    const auto size = newObject<Dimension>(Size { clamped(frame[0]), clamped(frame[1]) });
    const Variant minimum = pass.container.getPropertyValue(kVnProperty_MinimumSize);
    // The minimum is applied first and the maximum last, so the maximum prevails where the two
    // conflict. A bound that is not a Dimension is ignored.
    if (const Dimension* least = valueAs<Dimension>(minimum))
        size->raiseTo(*least);
    const Variant maximum = pass.container.getPropertyValue(kVnProperty_MaximumSize);
    if (const Dimension* most = valueAs<Dimension>(maximum))
        size->limitTo(*most);
    pass.container.workOutProperty(id, size);
}

void takePreferredSize(const LayoutPass& pass)
{
    // Only a recalculated window takes its preferred size as its size; this has to run after
    // setPreferredSize has stored the new one.
    if (pass.mode != LayoutMode::Recalculate || pass.container.getClassName() != "Window")
        return;
    const Variant preferred = pass.container.readProperty(kVnProperty_PreferredSize);
    if (const Dimension* size = valueAs<Dimension>(preferred))
        pass.container.workOutProperty(kVnProperty_Size, newObject<Dimension>(size->getSize()));
}

}

LayoutManagerBase::LayoutManagerBase(const char* className, ElementBase& container)
    : TableObject(className, kTable)
    , m_container(container)
{
}

// The whole.

// Says whose layout it was that failed.
template <class Work> void LayoutManagerBase::run(const char* name, Work work)
{
    // A script can give a container the manager of one around it, which would then never come to an end.
    constexpr int kDeepest = 20;
    // Handlers called by the work may drop the last reference to the manager or the container, so
    // both are held until run returns.
    const Ref<LayoutManagerBase> self(this);
    const Ref<ElementBase> container(m_container.get());
    if (!container || !container->isAlive())
        throw RuntimeError(VxCore::kInternalError);
    const RecursionLevel level(m_depth);
    try {
        if (m_depth > kDeepest)
            throw RuntimeError(VxCore::kBadArgument, "layout");
        work(*container);
    } catch (const Error& error) {
        RuntimeError failure(error);
        // For a Group this adds "Group layout failed"; each enclosing run that the error passes
        // adds its own, so the chain names the way down.
        failure.push(error.getCode(), container->getClassName() + " " + name + " failed");
        throw failure;
    }
}

void LayoutManagerBase::layout(LayoutMode mode, BadWords badWords)
{
    // Cleared before anything can throw, so a failed pass is not mistaken for a settled one.
    m_isSettled = false;
    run("layout", [=, this](ElementBase& container) {
        // This return comes before the remembered sizes are cleared, so a container with bounds of
        // its own keeps them for its next resize.
        if (mode == LayoutMode::Auto && container.hasOwnBounds())
            return;
        m_resizedChildren.clear();
        LayoutPass pass = beginPass(container, mode, badWords);
        if (isCompatible(container))
            layoutCompatible(pass);
        else
            layoutChildren(pass);
        takePreferredSize(pass);
        m_isSettled = mode == LayoutMode::Refit && pass.isSettled;
    });
}

void LayoutManagerBase::resize(BadWords badWords)
{
    m_isSettled = false;
    run("resize", [=, this](ElementBase& container) {
        LayoutPass pass = beginPass(container, LayoutMode::Resize, badWords);
        resizeChildren(pass);
    });
}

LayoutPass LayoutManagerBase::beginPass(ElementBase& container, LayoutMode mode, BadWords badWords)
{
    LayoutPass pass { .container = container, .mode = mode, .badWords = badWords };
    // The getters are virtual and receive the pass as filled so far: an override of getSpacing can
    // rely on orientation and direction, but not yet on margins or children.
    pass.orientation = getOrientation(pass);
    pass.isRightToLeft = !isLayoutDirectionLTR(pass);
    pass.spacing = getSpacing(pass);
    const VxCore::Rect margins = getMargins(pass);
    for (Axis axis : kAxes)
        pass.margins[axis] = edgesOf(margins, axis);
    for (ElementBase* child : container.getChildren())
        pass.children.push_back({ .element = child });
    return pass;
}

void LayoutManagerBase::layoutChildren(LayoutPass& pass)
{
    if (pass.children.empty())
        return;
    measureChildren(pass);
    // Both axes are laid out before either is placed, because the content size needs the extents
    // of the runs, and placing needs the content size.
    for (Axis axis : kAxes) {
        buildRuns(pass, axis);
        layoutRuns(pass, axis);
    }
    const Lengths content = getContentSizeFromRuns(pass);
    for (Axis axis : kAxes)
        placeRuns(pass, axis, content[axis]);
    applyChildRecords(pass);
    setPreferredSize(pass, content);
    publishMarginOverlap(pass);
}

void LayoutManagerBase::layoutCompatible(LayoutPass& pass)
{
    growMarginsForOutsets(pass);
    const Lengths content = getContentSizeFromNatural(pass, measureChildren(pass));
    placeChildrenCompatible(pass, content);
    applyChildRecords(pass);
    if (!pass.children.empty())
        setPreferredSize(pass, content);
}

void LayoutManagerBase::resizeChildren(LayoutPass& pass)
{
    growMarginsForOutsets(pass);
    // With no needs given, this is the room inside the container's present size. A container
    // without a size yields zero, and without room on either one of the axes the children stay
    // untouched.
    const Lengths present = getContentSizeFromNatural(pass, {});
    if (present[kHorizontal] == 0 || present[kVertical] == 0)
        return;

    // Must be there before measureChildren, as measureSize looks up the original sizes in it.
    pass.earlier = m_resizedChildren;
    measureChildren(pass);
    Lengths grown = present;
    for (Axis axis : kAxes) {
        buildRuns(pass, axis);
        layoutRuns(pass, axis);
        // Children that take 240 in a room of 200 give 240; children that take less leave it at
        // 200.
        grown[axis] = std::max(present[axis], placeRuns(pass, axis, present[axis]));
    }
    if (grown != present) {
        try {
            setSize(pass, grown);
        } catch (const RuntimeError&) {
            // The children go where there is room for them, whether or not the container can follow.
        }
    }
    for (Axis axis : kAxes) {
        if (grown[axis] == present[axis])
            continue;
        // FILL and CENTER were worked out for the old room. The runs first go back to the extent
        // they need and are then placed in the larger room.
        layoutRuns(pass, axis);
        placeRuns(pass, axis, grown[axis]);
    }
    applyChildRecords(pass);
    m_resizedChildren = pass.getResizedChildren();
}

// The container.

Orientation LayoutManagerBase::getOrientation(const LayoutPass& pass)
{
    const String orientation = pass.readSetting(kVnProperty_Orientation).toString().toLower();
    return orientation == "row"   ? Orientation::Row
        : orientation == "column" ? Orientation::Column
        : orientation == "stack"  ? Orientation::Stack
                                  : Orientation::Other;
}

int LayoutManagerBase::getLayoutDirection(const LayoutPass& pass)
{
    // A container without a direction of its own has that of the one around it, as its widget does.
    Variant direction = pass.container.readProperty(kLayoutDirection);
    if (direction.isMissing())
        direction = pass.container.getInheritedValue(kLayoutDirection, nullptr);
    return direction.toInteger();
}

Length LayoutManagerBase::getSpacing(const LayoutPass& pass)
{
    return std::max(pass.readSetting(kVnProperty_Spacing).toInteger(), 0);
}

VxCore::Rect LayoutManagerBase::getMargins(const LayoutPass& pass)
{
    const Variant margins = pass.readSetting(kVnProperty_Margins);
    const Margins* edges = valueAs<Margins>(margins);
    if (!edges)
        throw RuntimeError(VxCore::kInternalError);
    return edges->getEdges();
}

Lengths LayoutManagerBase::getContentSizeFromNatural(const LayoutPass& pass, Lengths needed)
{
    Variant size;
    if (pass.mode != LayoutMode::Recalculate)
        size = pass.container.readProperty(kVnProperty_Size);
    // A size that is set overrules the children, so their needs are dropped. A preferred size,
    // asked for in Auto only, is a lower bound instead: the larger of it and the needs counts.
    const Lengths content = size.isUndefined() ? needed : Lengths {};
    if (size.isUndefined() && pass.mode == LayoutMode::Auto)
        size = pass.container.readProperty(kVnProperty_PreferredSize);
    if (size.isUndefined())
        return content;

    const Dimension* given = valueAs<Dimension>(size);
    if (!given)
        throw RuntimeError(VxCore::kInternalError);
    // Frame and margins around nothing are what has to come off: a width of 300 with 40 of them
    // leaves 260. A smaller size than that yields no negative room.
    const Lengths frame = pass.getFrameSize({ pass.getMargins(kHorizontal), pass.getMargins(kVertical) });
    return { std::max(content[kHorizontal], given->width() - frame[kHorizontal]),
        std::max(content[kVertical], given->height() - frame[kVertical]) };
}

void LayoutManagerBase::getOutsetMargins(LayoutPass& pass)
{
    VxCore::Rect previous;
    for (const LayoutChild& child : pass.children) {
        const VxCore::Rect outset = child.element->getOutset();
        for (Axis axis : kAxes) {
            const bool isLinedUp = pass.isAddedUp(axis);
            const Edges own = edgesOf(outset, axis);
            const bool isFirst = &child == &pass.children.front();
            const bool isLast = &child == &pass.children.back();
            // Along a line only the first child touches the leading margin and only the last one
            // the trailing margin; across it each child touches both.
            if (!isLinedUp || isFirst)
                pass.margins[axis].lead = std::max(pass.margins[axis].lead, own.lead);
            if (!isLinedUp || isLast)
                pass.margins[axis].trail = std::max(pass.margins[axis].trail, own.trail);
            // One spacing serves all gaps, so the widest pair decides: 4 behind one child and 5
            // before the next need at least 9.
            if (isLinedUp && !isFirst)
                pass.spacing = std::max(pass.spacing, whole(edgesOf(previous, axis).trail + own.lead));
        }
        previous = outset;
    }
}

void LayoutManagerBase::growMarginsForOutsets(LayoutPass& pass)
{
    const Edges margins[] = { pass.margins[0], pass.margins[1] };
    const Length spacing = pass.spacing;
    getOutsetMargins(pass);
    const auto isSame = [](const Edges& left, const Edges& right) {
        return left.lead == right.lead && left.trail == right.trail;
    };
    if (!isSame(margins[0], pass.margins[0]) || !isSame(margins[1], pass.margins[1])) {
        // The container gets whole numbers, 12 for 12.7, in the order left, top, right, bottom.
        const VxCore::Rect grown { std::trunc(pass.margins[0].lead), std::trunc(pass.margins[1].lead),
            std::trunc(pass.margins[0].trail), std::trunc(pass.margins[1].trail) };
        pass.container.put(kVnProperty_Margins, newObject<Margins>(grown), nullptr);
    }
    if (spacing != pass.spacing)
        pass.container.put(kVnProperty_Spacing, pass.spacing, nullptr);
}

void LayoutManagerBase::setPreferredSize(LayoutPass& pass, Lengths content)
{
    writeSize(pass, kVnProperty_PreferredSize, content);
}

void LayoutManagerBase::setSize(LayoutPass& pass, Lengths content)
{
    writeSize(pass, kVnProperty_Size, content);
}

void LayoutManagerBase::publishMarginOverlap(const LayoutPass& pass)
{
    if (pass.container.getClassName() != "Group")
        return;
    const auto& [horizontal, vertical] = pass.runs;
    // A class may leave out children, even all of them.
    if (horizontal.empty() || vertical.empty())
        return;
    // The runs stand in the order of their places, so the first one knows the left or top side and
    // the last one the right or bottom side.
    const Length sides[] = { horizontal.front().getExtraLead(), vertical.front().getExtraLead(),
        horizontal.back().getExtraTrail(), vertical.back().getExtraTrail() };
    if (std::none_of(std::begin(sides), std::end(sides), [](Length side) { return side > 0; }))
        return;
    const VxCore::Rect overlap { static_cast<double>(sides[0]), static_cast<double>(sides[1]),
        static_cast<double>(sides[2]), static_cast<double>(sides[3]) };
    // The container around this group reads the property in applyOverlap, when it measures the
    // group as a child.
    throwIfFailed(pass.container.createProperty(kMarginOverlap, overlap,
        VxCore::kJavaScriptNames | VxCore::kNotEnumerated | VxCore::kReadWriteProperty));
}

// The runs.

void LayoutManagerBase::buildRuns(LayoutPass& pass, Axis axis)
{
    std::vector<LayoutRun>& runs = pass.runs[axis];
    const bool isMain = pass.isAlong(axis);
    const std::span<const int> order = getOrder(pass, axis);
    // Along the axis alignments follow the order; of CENTER and FILL there is one only.
    auto reached = order.begin();
    for (LayoutChild& child : pass.children) {
        LayoutExtent& extent = child.axes[axis];
        int& alignment = extent.alignment;
        if (isMain && alignment != *reached) {
            // The order only moves forward, and CENTER or FILL closes the other one too. In left,
            // center, fill, right a CENTER child after a FILL one finds nothing more, while RIGHT
            // is still open.
            auto next = reached;
            while (next != order.end() && (*next == kCenter || *next == kFill))
                ++next;
            next = std::find(next, order.end(), alignment);
            if (next != order.end()) {
                reached = next;
            } else if (pass.badWords == BadWords::Refuse) {
                throw RuntimeError(kBadAlignment, findNamed(kAlignments, alignment)->name);
            } else if (!runs.empty()) {
                // The late child joins the run before it. keepsSize marks one that came to FILL in
                // this way without asking for it.
                alignment = runs.back().getAlignment();
                extent.keepsSize = alignment == kFill;
            }
        }
        // In a stack each child gets a run of its own, so the children share the same space
        // instead of lining up.
        if (runs.empty() || pass.orientation == Orientation::Stack || alignment != runs.back().getAlignment())
            runs.emplace_back(
                axis, alignment, isMain ? LayoutRun::Lies::Along : LayoutRun::Lies::Across, pass.spacing);
        runs.back().add(child);
    }

    // From here on the runs stand in the order of their places.
    if (isMain && axis == kHorizontal && pass.isRightToLeft)
        std::reverse(runs.begin(), runs.end());
    for (LayoutRun& run : runs) {
        // Across the axis each run borders on both margins. Along it, margins of 20 and a spacing
        // of 10 give three runs the gaps 20/10, 10/10 and 10/20.
        const bool isFirst = !isMain || &run == &runs.front();
        const bool isLast = !isMain || &run == &runs.back();
        run.setGaps(isFirst ? whole(pass.margins[axis].lead) : pass.spacing,
            isLast ? whole(pass.margins[axis].trail) : pass.spacing);
    }
}

void LayoutManagerBase::layoutRuns(LayoutPass& pass, Axis axis)
{
    for (LayoutRun& run : pass.runs[axis])
        run.layOut(0);
}

Lengths LayoutManagerBase::getContentSizeFromRuns(const LayoutPass& pass)
{
    Lengths needed {};
    for (Axis axis : kAxes)
        for (const LayoutRun& run : pass.runs[axis]) {
            // Runs of 80 and 50 with a spacing of 10 add up to 80 + 10 + 50 = 140; the last has no
            // gap behind it.
            const Length gap = &run == &pass.runs[axis].back() ? 0 : pass.spacing;
            needed[axis] = run.isAlong() ? needed[axis] + run.getExtent() + gap
                                         : std::max(needed[axis], run.getExtent());
        }
    return getContentSizeFromNatural(pass, needed);
}

Length LayoutManagerBase::placeRuns(LayoutPass& pass, Axis axis, Length available)
{
    std::vector<LayoutRun>& runs = pass.runs[axis];
    if (runs.empty())
        return 0;
    const Length lead = whole(pass.margins[axis].lead);
    const Length trail = whole(pass.margins[axis].trail);
    const Length total = lead + available + trail;
    const bool isMain = runs.front().isAlong();
    // What lies at the start and at the end leaves the rest to the run between them.
    Length start = lead;
    Length reserve = trail;
    Length free = available;
    if (isMain) {
        const Length gap = runs.size() > 1 ? pass.spacing : 0;
        // With margins of 10, a room of 300 and a spacing of 5, LEFT 80 and RIGHT 60 around a FILL
        // give start 10 + 80 + 5 = 95, reserve 10 + 60 + 5 = 75 and free 320 - 75 - 95 = 150. LEFT
        // and RIGHT alone have one gap between them, which start already holds, so reserve goes
        // without.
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
            run.layOut(pass.mode == LayoutMode::Resize ? std::max<Length>(free, 1) : free);
            position = start;
            break;
        default:
            // A run of 50 in a free space of 150 from 95 begins at 95 + 50 = 145. One that is too
            // large for the space begins at start.
            position = start + (free - run.getExtent()) / 2;
            if (position < start || position + run.getExtent() > total - reserve)
                position = start;
        }
        // A run without enough room is pushed behind the one before it, and the answer then grows
        // beyond available, which makes resizeChildren ask for a larger container.
        position = std::max(position, cursor);
        run.moveTo(position);
        const Length runEnd = position + run.getExtent() + run.getTrailGap();
        end = std::max(end, runEnd);
        // Across the axis the cursor stays at the margin, so the runs share the space and the
        // farthest end counts.
        if (isMain)
            cursor = end = runEnd;
    }
    return end - lead - trail;
}

// Only across the container's axis alignments count, and in a stack.
void LayoutManagerBase::placeChildrenCompatible(LayoutPass& pass, Lengths content)
{
    // Moves along the axis that adds up: children 50 wide with a spacing of 10 stand at 0, 60 and
    // 120, before the margin is added.
    Length next = 0;
    for (LayoutChild& child : pass.children) {
        for (Axis axis : kAxes) {
            LayoutExtent& extent = child.axes[axis];
            extent.position = 0;
            if (pass.isAddedUp(axis)) {
                extent.position = next;
                next += extent.outerExtent + pass.spacing;
            } else if (pass.orientation != Orientation::Other) {
                // FILL changes the size and leaves the child at the start; the others move it
                // within the content: 60 in 100 stands at 20 for CENTER and at 40 for RIGHT.
                if (extent.alignment == kFill)
                    extent.setPreferred(content[axis]);
                else if (extent.alignment == kCenter)
                    extent.position = (content[axis] - extent.outerExtent) / 2;
                else if (extent.alignment == kRight || extent.alignment == kBottom)
                    extent.position = content[axis] - extent.outerExtent;
            }
            extent.position += whole(pass.margins[axis].lead);
        }
    }
}

}
