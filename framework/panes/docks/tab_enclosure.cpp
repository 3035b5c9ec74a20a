/*
 * A pane that holds a stack of docks for a tab model. createDocks makes the stack and its docks,
 * either from the constructor with a model or later from a derived class. After that, changes of
 * the frame are passed on to the stack unless the panels set their own sizes.
 */
#include "framework/panes/docks/tab_enclosure.h"

#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/panes/docks/tab_pane.h"
#include "framework/panes/docks/tab_stack.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CTabEnclosurePane> builder("CTabEnclosurePane");

}

CPoint CTabEnclosure::getEnclosureSize()
{
    const CRect content = getEnclosurePane().getContentRect();
    return { widthOf(content), heightOf(content) };
}

CTabEnclosurePane::CTabEnclosurePane(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_Target))
    , m_index(static_cast<uint32_t>(readEnclosureIndex(context, 0)))
{
}

CTabEnclosurePane::CTabEnclosurePane(CView& parent, const CBuildContext& context, CTabModel& model)
    : CTabEnclosurePane(parent, context)
{
    createDocks(model);
}

void CTabEnclosurePane::fillDefaults(CBuildContext& context)
{
    if (context.attributes.width == kKelUndefined)
        context.attributes.width = CTabPane::kDefaultWidth;
}

void CTabEnclosurePane::createDocks(CTabModel& model)
{
    // Set before the stack is made, because docks get the model through their enclosure.
    m_model = &model;
    // The keyboard gets to the panels through it.
    m_stack = new CTabStack(*this, getBounds(), kView_Target);
    // Makes at least one dock, even when the model counts none. The guard is tested on each round,
    // since it turns null if the stack goes away meanwhile.
    for (uint32_t left = std::max(model.countDocks(m_index), 1U); left > 0 && m_stack; --left)
        m_stack->appendDock();
    if (m_stack)
        m_stack->arrangeDocks();
}

void CTabEnclosurePane::frameChanged(const CRect& delta)
{
    CPane::frameChanged(delta);
    // There may be no stack yet when the frame changes.
    if (m_stack && !usesPanelSizes())
        m_stack->layoutDocks();
}

void CTabEnclosurePane::draw(const CPaintRecord& record)
{
    record.port.fillRegion(record.region, CDrawTools::instance(true)->getBrush(kBrush_WindowWorkspace));
}

}
