#include "objectmodel/text/text_style_changer.h"

CLxStyleChanger_String::CLxStyleChanger_String(TypeID key, const VxCore::String& text)
    : m_key(key)
    , m_text(text)
{
    if (text.isEmpty())
        Plexa::throwError(Fault::IllegalArgument, "The text is empty");
}

void CLxStyleChanger_String::apply(CLxHostDescriptor& style) const
{
    style.putString(m_key, m_text);
    for (TypeID formerName : { 'FntN', 'FntS', 'Scrp', 'FntT' })
        style.erase(formerName);
}

void CLxStyleChanger_Kerning::apply(CLxHostDescriptor& style) const
{
    CLxStyleChanger_Integer::apply(style);
    style.putBoolean('AtKr', false);
}

void CLxStyleChanger_Leading::apply(CLxHostDescriptor& style) const
{
    CLxStyleChanger_UnitFloat::apply(style);
    style.putBoolean("autoLeading", false);
}

void CLxStyleChanger_Position::apply(CLxHostDescriptor& style) const
{
    if (m_removes)
        style.erase(m_key);
    else
        style.putEnumerated(m_key, m_key, m_value);
}
