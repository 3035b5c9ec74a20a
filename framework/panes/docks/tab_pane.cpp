/*
 * Ties a panel's view to its record and to the dock that holds it. On construction the pane takes
 * its index from the record and attaches itself there; a pane built from a description first
 * reports its size and limits. Later changes of size and index are passed on to the record.
 * dispose undoes both ties, record first, and clears the pointers, so that the destructor can run
 * it again without harm.
 */
#include "framework/panes/docks/tab_pane.h"

#include "framework/core/values/framework_ids.h"
#include "framework/panes/docks/dock_ids.h"
#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_stack.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CTabPane> builder("CTabPane");

// Added to whatever options are given, so that a new pane starts out invisible.
constexpr uint32_t kHiddenTarget = kView_Invisible | kView_Target;

}

CTabPane::CTabPane(CTabDock& dock, CTabRecord& record, uint32_t options)
    : CPane(dock,
        { .frame = dock.contentRectFor(record.getLimits().size),
            .options = options | kHiddenTarget,
            .binding = kBind_FixedTopLeft,
            .id = idInRun(frameworkIDs().tabPanes, record.getAddress().tab) })
    , m_dock(&dock)
    , m_record(&record)
    , m_index(record.getAddress().tab)
{
    record.attachPane(this);
}

ViewParameters CTabPane::readParameters(const CBuildContext& context, CView& parent)
{
    const CRect frame = readFrameInteriorRect(context, &parent);
    const auto* dock = dynamic_cast<CTabDock*>(&parent);
    // In a dock just the size of the described frame counts, since the dock decides where its
    // content lies. Under another parent the frame is used as it stands.
    return { .frame = dock ? dock->contentRectFor({ widthOf(frame), heightOf(frame) }) : frame,
        .options = readViewOptions(context) | kHiddenTarget,
        .binding = kBind_FixedTopLeft,
        .id = readViewId(context) };
}

// The cast checks nothing: the client pointer must have been stored as a CTabRecord pointer, not
// as one to a derived class. Null is accepted and leaves the pane without a record.
CTabPane::CTabPane(CView& parent, const CBuildContext& context)
    : CTabPane(parent, context, static_cast<CTabRecord*>(context.clientPointer))
{
}

CTabPane::CTabPane(CView& parent, const CBuildContext& context, CTabRecord* record)
    : CPane(parent, context, readParameters(context, parent))
    , m_dock(dynamic_cast<CTabDock*>(&parent))
    , m_record(record)
{
    if (record) {
        m_index = record->getAddress().tab;
        const CPoint size = getSize();
        // A limit that the description leaves out equals the size, which fixes that direction. A
        // panel of 206 by 96 with panel_max_y 400 can be 96 to 400 high but stays 206 wide.
        record->setGeometry(
            { size, { context.getIntOr("panel_min_x", size.x), context.getIntOr("panel_min_y", size.y) },
                { context.getIntOr("panel_max_x", size.x), context.getIntOr("panel_max_y", size.y) } });
        record->attachPane(this);
    }
    // An ID from the description is kept; one from the run follows the tab's index, here and in
    // setTabIndex.
    if (!getID())
        setID(idInRun(frameworkIDs().tabPanes, m_index));
}

void CTabPane::declareConstants(CBuildContext& context)
{
    context.defineConstant("kTab_DefaultPanelWidth", kDefaultWidth);
    context.defineConstant("kTab_DefaultPanelHeight", kDefaultHeight);
}

CTabPane::~CTabPane()
{
    CTabPane::dispose();
}

void CTabPane::dispose()
{
    // Before the message that the pane goes, whose handler could show it somewhere else.
    if (m_record)
        m_record->attachPane(nullptr);
    if (m_dock)
        m_dock->takeOut(*this, KeepPane::No);
    m_dock = nullptr;
    m_record = nullptr;
    CPane::dispose();
}

void CTabPane::setDock(CTabDock* dock)
{
    m_dock = dock;
    // Outside a dock the tab has no place, so the old rectangle and hit region must not linger.
    if (!dock)
        m_place = {};
}

void CTabPane::setTabIndex(uint32_t index)
{
    m_index = index;
    if (isInRun(getID(), frameworkIDs().tabPanes))
        setID(idInRun(frameworkIDs().tabPanes, index));
    if (m_record)
        m_record->setTabIndex(index);
}

bool CTabPane::isOnlyTab() const
{
    return m_dock && m_dock->countTabs() == 1;
}

bool CTabPane::isOnlyTabOfOnlyDock() const
{
    return isOnlyTab() && m_dock->getStack().countDocks() == 1;
}

void CTabPane::select()
{
    if (!m_dock || m_dock->getCurrentTab() == this)
        return;
    // Selecting and rearranging call handlers that may remove the dock, hence the guard before
    // each further step.
    const CViewKeeper keeper;
    const AliveGuard<CTabDock> dock(m_dock);
    dock->selectTab(this);
    if (dock)
        dock->getStack().rearrange();
    if (dock)
        dock->expand();
}

void CTabPane::updateSize()
{
    if (!m_dock || !m_record)
        return;
    // The height in a collapsed dock is not the panel's own, so the record keeps the one that it
    // had.
    m_record->setSize({ getWidth(), m_dock->isCollapsed() ? m_record->getLimits().size.y : getHeight() });
}

void CTabPane::frameChanged(const CRect& delta)
{
    CPane::frameChanged(delta);
    // Sizes given while the stack has its layout disabled are not the user's wish and must not
    // reach the record.
    if (isVisible() && m_dock && m_dock->getStack().isLayoutEnabled())
        updateSize();
}

}
