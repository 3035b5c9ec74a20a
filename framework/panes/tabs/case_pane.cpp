#include "framework/panes/tabs/case_pane.h"

#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CCasePane> builder("CCasePane");

}

CCasePane::CCasePane(CView& parent, const ViewParameters& parameters, const CStr& caseText)
    : CPane(parent, parameters.with(kView_Target))
    , m_caseText(CStr(caseText).localize())
{
}

CCasePane::CCasePane(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_Target))
    , m_caseText(readTitle(context).localize())
{
}

}
