/*
 * Translates between the names of a scope and CLayoutAttributes, and makes views from a
 * description in two passes. While the text is read, openNode lets the builder of a node adjust
 * the attributes, opens the first window if one is wanted, and writes the result into the node's
 * scope. Once places are solved, makeView reads the attributes back from there and creates the
 * views from the root down. The aim has to be set before parsing. Windows and outermost panes are
 * held until release; the destructor clears away what was not released.
 */
#include "framework/layout/layout_generator.h"

#include "framework/core/values/longest_length.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"

namespace Zalmo {

// Attributes.

namespace {

using Attributes = CLayoutAttributes;

constexpr struct
{
    int32_t Attributes::*field;
    const char* name;
} kPlaces[] = {
    { &Attributes::horizontal, "horizontal" },
    { &Attributes::vertical, "vertical" },
    { &Attributes::childHorizontal, "child_horizontal" },
    { &Attributes::childVertical, "child_vertical" },
};

// The first name that is given counts. The solver knows outsets by their edges only, and the more particular
// one, which comes later, counts.
constexpr struct
{
    int32_t Attributes::*field;
    std::array<const char*, 2> names;
    // Empty means that the length is written under the first of its names.
    std::array<const char*, 5> writtenAs = {};
} kLengths[] = {
    { &Attributes::width, { "width" } },
    { &Attributes::height, { "height" } },
    { &Attributes::left, { "left" } },
    { &Attributes::top, { "top" } },
    { &Attributes::right, { "right" } },
    { &Attributes::bottom, { "bottom" } },
    { &Attributes::leftOffset, { "left_offset" } },
    { &Attributes::topOffset, { "top_offset" } },
    { &Attributes::margin, { "margin" } },
    { &Attributes::marginWidth, { "margin_width" } },
    { &Attributes::marginHeight, { "margin_height" } },
    { &Attributes::marginLeft, { "margin_left" } },
    { &Attributes::marginTop, { "margin_top" } },
    { &Attributes::marginRight, { "margin_right" } },
    { &Attributes::marginBottom, { "margin_bottom" } },
    { &Attributes::outset, { "outset" },
        { "outset", "left_outset", "right_outset", "top_outset", "bottom_outset" } },
    { &Attributes::outsetWidth, { "outset_width", "width_outset" }, { "left_outset", "right_outset" } },
    { &Attributes::outsetHeight, { "outset_height", "height_outset" }, { "top_outset", "bottom_outset" } },
    { &Attributes::outsetLeft, { "outset_left", "left_outset" }, { "left_outset" } },
    { &Attributes::outsetTop, { "outset_top", "top_outset" }, { "top_outset" } },
    { &Attributes::outsetRight, { "outset_right", "right_outset" }, { "right_outset" } },
    { &Attributes::outsetBottom, { "outset_bottom", "bottom_outset" }, { "bottom_outset" } },
    { &Attributes::cushion, { "cushion" } },
    { &Attributes::cushionX, { "cushion_x" } },
    { &Attributes::cushionY, { "cushion_y" } },
    { &Attributes::cushionLeft, { "cushion_left" } },
    { &Attributes::cushionTop, { "cushion_top" } },
    { &Attributes::cushionRight, { "cushion_right" } },
    { &Attributes::cushionBottom, { "cushion_bottom" } },
    { &Attributes::spacing, { "spacing" } },
    { &Attributes::inset, { "inset" } },
    { &Attributes::topInset, { "top_inset" } },
};

// The framework's code for each alignment of the language; back, it is the place in the list.
constexpr int32_t kAlignmentCodes[] = { 0, 4, 3, 5, 1, 2 };

int32_t toAlignmentCode(int32_t alignment)
{
    // Alignment 1 gives code 4 and alignment 2 gives 3; zero, negative and too large ones give 0.
    return alignment > 0 && alignment < std::ssize(kAlignmentCodes) ? kAlignmentCodes[alignment] : 0;
}

int32_t fromAlignmentCode(int32_t code)
{
    // Code 4 is at index 1, so it gives alignment 1; an unknown code gives 0.
    const auto found = std::ranges::find(kAlignmentCodes, code);
    return found == std::end(kAlignmentCodes) ? 0 : static_cast<int32_t>(found - kAlignmentCodes);
}

int32_t numberIn(const CExpressionScope& scope, const char* name, int32_t defaultValue)
{
    const LayoutValue* value = scope.find(name);
    return value ? value->number : defaultValue;
}

}

CLayoutAttributes decodeLayoutAttributes(const CExpressionScope& scope)
{
    CLayoutAttributes attributes;
    // Stored one higher than in the language, so that 0 can stand for none; encodeLayoutAttributes
    // subtracts it again. A placement outside the range is ignored.
    const int32_t placement = numberIn(scope, "placement", kKelUndefined);
    if (placement >= KelPlacement::Column && placement <= KelPlacement::Offscreen)
        attributes.placement = placement + 1;
    for (const auto& [field, name] : kPlaces)
        attributes.*field = toAlignmentCode(numberIn(scope, name, 0));
    for (const auto& row : kLengths) {
        // The search ends at the first name found, even if its value is undefined: with both
        // outset_left and left_outset given, the former counts. Outer scopes are searched as well.
        for (const char* name : row.names) {
            const LayoutValue* length = name ? scope.find(name) : nullptr;
            if (!length)
                continue;
            // Undefined bypasses the limit so that encodeLayoutAttributes can still recognise and
            // skip it.
            attributes.*row.field =
                length->number == kKelUndefined ? kKelUndefined : limitedLength(length->number);
            break;
        }
    }
    return attributes;
}

void encodeLayoutAttributes(const CLayoutAttributes& attributes, CExpressionScope& scope)
{
    // What is not set is not written, here and below, so a value already in the scope stays as it
    // was.
    if (attributes.placement > 0)
        scope.defineInt("placement", attributes.placement - 1);
    for (const auto& [field, name] : kPlaces)
        if (attributes.*field)
            scope.defineInt(name, fromAlignmentCode(attributes.*field));
    for (const auto& row : kLengths) {
        const int32_t length = attributes.*row.field;
        if (length == kKelUndefined)
            continue;
        if (!row.writtenAs.front())
            scope.defineInt(row.names.front(), length);
        // With outset 6, outsetLeft 2 and the other outsets undefined, left_outset is first 6 and
        // then 2, while the other three edges stay 6.
        for (const char* name : row.writtenAs)
            if (name)
                scope.defineInt(name, length);
    }
}

// Where views go.

void CKelGenerator::makeWindowFor(CExecutable* owner)
{
    m_aim = Aim::NewWindow;
    m_owner = owner;
}

void CKelGenerator::fillWindow(CWindow& window)
{
    m_aim = Aim::ExistingWindow;
    m_window = &window;
}

void CKelGenerator::makePanesIn(CView& parent)
{
    m_aim = Aim::Panes;
    m_parent = &parent;
    m_container = parent.getContext();
}

CKelGenerator::~CKelGenerator()
{
    // An entry is null when create threw in makePane; deleting that does nothing. Panes go first,
    // while the window is still there.
    for (const AliveGuard<CPane>& pane : m_panes)
        delete pane.get();
    // A window made here is deleted; one that the caller passed in is only closed, and only if it
    // was opened here.
    if (m_aim == Aim::NewWindow)
        delete m_window.get();
    else if (m_window && m_hasOpenedWindow)
        m_window->close();
}

void CKelGenerator::release()
{
    // The window takes the panes over; without one the list is merely forgotten. The empty list
    // and the null window leave the destructor nothing to do.
    if (m_window)
        m_window->ownPanes(std::move(m_panes));
    m_panes.clear();
    m_window = nullptr;
}

// While the text is read.

namespace {

// The names around a view count for it, too, but for those at the top, which are visible everywhere.
void copyVariables(CExpressionScope& target, const CExpressionScope& source)
{
    if (!source.getParent())
        return;
    // Outer scopes go first so that inner ones overwrite them: width 10 outside and 20 inside
    // gives 20. An unknown inner value is skipped and leaves the outer one.
    copyVariables(target, *source.getParent());
    for (const auto& [name, value] : source.getVariables())
        if (value.isKnown())
            target.define(name, value);
}

}

void CKelGenerator::openNode(CKelViewProxy& node, const CExpressionScope& arguments)
{
    copyVariables(node.scope, arguments);
    m_context.attributes = decodeLayoutAttributes(arguments);
    m_context.viewScope = m_context.nodeScope = &node.scope;
    const CViewBuilderBase* builder = findBuilder(node.typeName.c_str());
    if (const auto* window = dynamic_cast<const CWindowBuilderBase*>(builder))
        openWindow(*window);
    else if (const auto* pane = dynamic_cast<const CPaneBuilderBase*>(builder); pane && m_container)
        pane->preLayout(m_container, m_context);
    m_context.viewScope = m_context.nodeScope = nullptr;
    // Has to follow copyVariables, so that what the builder changed replaces the values copied
    // from the text.
    encodeLayoutAttributes(m_context.attributes, node.scope);
}

// Only the first window of a description becomes one.
void CKelGenerator::openWindow(const CWindowBuilderBase& builder)
{
    if (m_container || m_aim == Aim::Size || m_aim == Aim::Panes)
        return;
    builder.prepare(m_context);
    if (m_aim == Aim::NewWindow)
        m_window = builder.create(m_owner, m_context);
    if (!m_window)
        return;
    // Has to be asked before open, since the destructor closes only a window that was not open
    // before.
    m_hasOpenedWindow = !m_window->isOpen();
    m_window->open();
    m_container = m_window.get();
}

// When all places are known.

CView* CKelGenerator::makeView(CKelViewProxy& node, CView* parent)
{
    m_context.viewScope = &node.scope;
    m_context.attributes = decodeLayoutAttributes(node.scope);
    const CViewBuilderBase* builder = findBuilder(node.typeName.c_str());
    // Stays null when the builder is of neither kind; the children are still tried, and makePane
    // falls back on m_parent for them.
    CView* view = nullptr;
    if (const auto* window = dynamic_cast<const CWindowBuilderBase*>(builder)) {
        // A window among panes would take their own one over.
        if (!m_window)
            return nullptr;
        window->finish(*m_window.get(), m_context);
        view = m_window.get();
    } else if (const auto* pane = dynamic_cast<const CPaneBuilderBase*>(builder)) {
        view = makePane(*pane, parent);
    }
    m_context.viewScope = nullptr;
    for (const auto& child : node.children)
        makeView(*child, view);
    return view;
}

CView* CKelGenerator::makePane(const CPaneBuilderBase& builder, CView* parent)
{
    // Asked before the fallback to m_parent: a root pane and those directly in the window are
    // entered in m_panes, while deeper ones are not, so the destructor does not delete them
    // itself.
    const bool isInOwnPane = parent && parent != m_window.get();
    if (!parent)
        parent = m_parent;
    if (!parent)
        return nullptr;
    if (isInOwnPane)
        return builder.create(*parent, m_context);
    // Nothing may fail between the making of the pane and its entry.
    m_panes.emplace_back();
    m_panes.back() = builder.create(*parent, m_context);
    return m_panes.back().get();
}

}
