#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

// A page of a switch pane. Its id is the case that it is for.
class CCasePane : public CPane
{
public:
    // The text is localized.
    CCasePane(CView& parent, const ViewParameters& parameters, const CStr& caseText);
    CCasePane(CView& parent, const CBuildContext& context);

    const CStr& getCaseText() const { return m_caseText; }
    // Only stored: the caller updates the view that shows it.
    void setCaseText(const CStr& text) { m_caseText = text; }

private:
    CStr m_caseText;
};

}
