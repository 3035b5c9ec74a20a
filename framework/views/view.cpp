/*
 * Builds, changes and takes apart the tree of views: construction from parameters, deletion,
 * search by ID, moving children in and out, and initialization. Hooks that run on the way may
 * delete or move views, so the operations that change the tree look at the child list anew instead
 * of relying on earlier positions. A deleted view is first disposed of as a whole object, which
 * deletes its children by the same path, and only then handed to CViewKeeper.
 */
#include "framework/views/view.h"

#include "framework/core/errors/all_steps.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/process/process.h"
#include "framework/core/values/rect_math.h"
#include "framework/views/pane.h"
#include "framework/views/tracking/tip.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/view_style.h"
#include "framework/views/window.h"

namespace Zalmo {

// The frame is split into a place in the parent and bounds that begin at 0, 0: a frame from 10, 20
// to 110, 70 gives the origin 10, 20 and bounds of 100 by 50.
CView::CView(CMessenger* supervisor, CContext* context, const ViewParameters& parameters)
    : m_origin(originOf(parameters.frame))
    , m_bounds(0, 0, widthOf(parameters.frame), heightOf(parameters.frame))
    , m_binding(parameters.binding)
{
    struct Row
    {
        uint32_t option;
        uint32_t state;
    };
    // A row sets all the bits that its option implies: kView_TabStop alone gives 0x80, 0x100 and
    // 0x200, so a tab stop can have the keyboard without the other two options.
    constexpr Row kRows[] = {
        { kView_Target, kCanTarget },
        { kView_Bullseye, kCanTarget | kCanBullseye },
        { kView_TabStop, kCanTarget | kCanBullseye | kTabStop },
        { kView_TargetRing, kTargetRing },
        { kView_ContextClick, kContextClick },
        { kView_InvalidOnActivate, kInvalidOnActivate },
        { kView_DrawBuffer, kDrawBuffer },
        { kView_DrawParts, kDrawParts },
        { kView_ChunkyScroll, kChunkyScroll },
        { kView_EntireScroll, kEntireScroll },
        { kView_BigCoordinates, kBigCoordinates },
        { kView_IgnoreMouseEvents, kIgnoreMouseEvents },
        { kView_MultiOnMouseUp, kMultiOnMouseUp },
        { kView_NoFocusOnClick, kNoFocusOnClick },
        { kView_NoTabNavigate, kNoTabNavigate },
        { kView_SupressSurrenders, kSupressSurrenders },
    };
    set(kShown, !(parameters.options & kView_Invisible));
    set(kEnabled, !(parameters.options & kView_Disabled));
    for (const Row& row : kRows)
        if (parameters.options & row.option)
            m_state |= row.state;

    setSupervisor(supervisor);
    setID(parameters.id);
    setContext(context);
    m_scrollRect = m_contentRect = rectAt({}, parameters.contentSize.value_or(getSize()));
    CView::updateScrollRect();
}

CView::~CView()
{
    // The parts of derived classes are gone by now, so only the base's own version can run here.
    CView::dispose();
}

void CView::dispose()
{
    AllSteps steps;
    steps.take([&] { CTracker::viewIsClosing(*this); });
    forgetMouse();
    m_tips.clear();
    destroyChildren();
    steps.end();
}

void* CView::operator new(std::size_t size)
{
    return ::operator new(size);
}

// Frees the memory when a constructor throws within `new`. The destroying form below cannot serve
// there, as it needs a complete object.
void CView::operator delete(void* memory)
{
    ::operator delete(memory);
}

void CView::operator delete(CView* view, std::destroying_delete_t)
{
    // A hook that runs during dispose may delete the same view again; that second call ends here.
    if (std::exchange(view->m_isDeleted, true))
        return;
    const CViewKeeper keeper;
    // An operator delete is noexcept by default, so an exception that left it would end the
    // program.
    try {
        view->dispose();
    } catch (...) {
        reportCurrentException();
    }
    view->loseGuards();
    if (CProcess* process = CProcess::getCurrent())
        process->forgetMessenger(*view);
    CViewKeeper::discard(*view);
}

void CView::setContext(CContext* context)
{
    m_context = context;
    m_port = getWindowPort();
}

CWindow* CView::getWindow() const
{
    // Null also when the context is something other than a window.
    return dynamic_cast<CWindow*>(m_context);
}

CWindowPort* CView::getWindowPort() const
{
    return m_context ? &m_context->port() : nullptr;
}

uint32_t CView::findChild(const CPane* child) const
{
    return static_cast<uint32_t>(std::ranges::find(m_children, child) - m_children.begin());
}

uint32_t CView::indexOfChild(const CView* child) const
{
    const auto found =
        std::ranges::find(m_children, child, [](const CPane* each) -> const CView* { return each; });
    return static_cast<uint32_t>(found - m_children.begin());
}

CView* CView::findAncestor(CObjID id, Search search) const
{
    CView* parent = getParent();
    if (!parent || parent->getID() == id)
        return parent;
    return search == Search::AllLevels ? parent->findAncestor(id, search) : nullptr;
}

CPane* CView::findChildById(CObjID id, Search search) const
{
    // Below the direct children the search goes branch by branch: a match deep under child 0 is
    // found before a nearer one under child 1.
    for (CPane* child : m_children)
        if (child->getID() == id)
            return child;
    if (search == Search::AllLevels)
        for (const CPane* child : m_children)
            if (CPane* found = child->findChildById(id, search))
                return found;
    return nullptr;
}

CMessenger* CView::findChildByID(CObjID id)
{
    for (CPane* child : m_children)
        if (CMessenger* found = child->findByID(id))
            return found;
    return nullptr;
}

void CView::insertChild(uint32_t index, CPane* child)
{
    if (!child)
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const AliveGuard inserted(*child);
    // A pane has one parent, and is known to one window.
    if (CView* oldParent = child->getParent())
        oldParent->removeChild(child);
    // A hook may delete one of the two, or put the child elsewhere.
    if (!self || !inserted || child->getParent())
        return;
    // The index is limited only now, after the child has left its old place. Appending one of
    // three children to the same parent again asks for index 3, finds two left and puts it at 2.
    m_children.insert(m_children.begin() + std::min(index, getChildCount()), child);
    try {
        child->setParent(this);
    } catch (...) {
        // It may be one that is just being made, and is gone in a moment.
        removeChild(child);
        throw;
    }
}

void CView::removeChild(CPane* child)
{
    if (!child)
        return;
    const CViewKeeper keeper;
    AllSteps steps;
    steps.take([&] { CTracker::viewIsClosing(*child); });
    steps.take([&] { child->setActiveInChain(false); });
    steps.take([&] { child->setVisibleInChain(false); });
    steps.take([&] {
        if (child->isVisible())
            child->invalidate();
    });
    steps.take([&] {
        // The hooks above may have given the child another parent, which it must keep.
        if (child->getParent() == this)
            child->setParent(nullptr);
    });
    // Erased by value, because the hooks may have shifted the list or taken the child out already.
    std::erase(m_children, child);
    steps.end();
}

void CView::removeAllChildren()
{
    const CViewKeeper keeper;
    AllSteps steps;
    // Emptiness is asked anew each round, so children that a hook adds are removed too.
    while (!m_children.empty())
        steps.take([&] { removeChild(m_children.back()); });
    steps.end();
}

void CView::destroyChildren()
{
    const CViewKeeper keeper;
    // Each leaves the list, unless it is being deleted already.
    while (!m_children.empty()) {
        CPane* child = m_children.back();
        delete child;
        // For a child that is being deleted further up the call stack, `delete` returns at once
        // and leaves it in the list. Without this line the loop would never end.
        std::erase(m_children, child);
    }
}

void CView::initializeTree()
{
    const CViewKeeper keeper;
    // The children are visited even when this view is initialized already, so that panes added
    // later get their turn.
    forEachChildFromBack([](CPane& child) { child.initializeTree(); });
    if (has(kInitialized))
        return;
    set(kInitialized, true);
    initialize();
}

void CView::detachFromSupervisor()
{
    if (CMessenger* subTarget = getSubTarget())
        forgetSubTarget(subTarget);
    if (CMessenger* supervisor = getSupervisor())
        supervisor->forgetSubTarget(this);
    // This clears kInitialized as well, so a later initializeTree calls initialize again.
    m_state = 0;
    m_origin = {};
    m_bounds = m_scrollRect = m_contentRect = {};
}

void CView::updateNativeWindows()
{
    // A plain view has nothing of its own to update and only passes the call down.
    forEachChild([](CPane& child) { child.updateNativeWindows(); });
}

}
