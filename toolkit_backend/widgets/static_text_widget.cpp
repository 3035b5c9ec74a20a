#include "toolkit_backend/widgets/static_text_widget.h"

#include "framework/controls/text/edit_string.h"
#include "framework/controls/text/static_text.h"
#include "toolkit/text_utilities.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/widgets/widget_control.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

namespace {

using CVNStaticText = ClickedControl<CStaticText>;

int32_t trimOf(const Variant& truncate)
{
    const String* where = truncate.getString();
    if (where && *where == "middle")
        return kTrim_Middle;
    return where && *where == "end" ? kTrim_End : kTrim_None;
}

}

ZalmoStaticTextWidget::ZalmoStaticTextWidget(ElementBase& element)
    : ZalmoWidget(element, "Vantix/ObjIDs/StaticText")
{
    setFrameworkControl(isScrolling() ? makeField() : makeLabel());
}

CPane* ZalmoStaticTextWidget::makeLabel()
{
    ElementBase& element = getElement();
    const CStaticText::Look look {
        .font = getFrameworkFont(),
        .alignX = alignmentOf(element.readProperty(kVnProperty_Justify).toString()),
        .alignY = kAlign_Center,
        .trim = trimOf(element.getCreationProperty("truncate")),
        .options = uint32_t(element.has(kIsMultilineText) ? kStatic_Wrap : kStatic_NoOptions),
    };
    return new CVNStaticText(*this, getParentView(), parametersWith(kView_NoOptions), look);
}

CPane* ZalmoStaticTextWidget::makeField()
{
    const CEditString::Look look { .options = kEdit_MultiLine | kEdit_ReadOnly | kEdit_CanScroll
            | kEdit_ReturnIsEnter,
        .alignment = alignmentOf(getElement().readProperty(kVnProperty_Justify).toString()) };
    return new CEditString(getParentView(), parametersWith(kFocusable), getFrameworkFont(), look);
}

void ZalmoStaticTextWidget::fontChanged(const CFont& font)
{
    if (isScrolling())
        controlAs<CEditString>().setFont(font);
    else
        controlAs<CStaticText>().setFont(font, Paint::Later);
}

Size ZalmoStaticTextWidget::getPreferredSize() const
{
    const Size size = ZalmoWidget::getPreferredSize();
    // A script may want room for texts to come.
    const bool hasRoom = getElement().readProperty(kVnProperty_Characters).toInteger() > 0;
    const int room = hasRoom ? measureOwnText(getElement(), {}, false).width : 0;
    // Letters that reach below the line are not cut.
    return { std::max(size.width, room), size.height + 1 };
}

String ZalmoStaticTextWidget::getText()
{
    return toVxString(
        isScrolling() ? controlAs<CEditString>().getEditText() : controlAs<CStaticText>().getText());
}

void ZalmoStaticTextWidget::setText(const String& text)
{
    if (isScrolling())
        controlAs<CEditString>().setEditText(toFrameworkString(text));
    else
        // Scripts tell how far they are while nothing else is drawn.
        controlAs<CStaticText>().setText(toFrameworkString(text), Paint::Now);
}

void ZalmoStaticTextWidget::setTextJustify(const String& justify)
{
    ZalmoWidget::setTextJustify(justify);
    if (isScrolling())
        controlAs<CEditString>().setTextAlign(alignmentOf(justify));
    else
        controlAs<CStaticText>().setAlignX(alignmentOf(justify), Paint::Later);
}

}
