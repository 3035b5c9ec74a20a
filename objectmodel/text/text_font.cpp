/*
 * Exposes one font to scripts by its index in the font list. The name properties share readEntry,
 * which looks the index up in the list of the wanted kind at each reading, so no name is stored in
 * the object.
 */
#include "objectmodel/text/text_font.h"

#include "exposure/property_binding.h"
#include "objectmodel/application/application.h"
#include "objectmodel/text/font_list.h"

using namespace Plexa;
using VxCore::Variant;

namespace {

// Named arrays, because a string literal cannot be a template argument and readEntry takes its
// kind as one.
constexpr char kName[] = "fontName";
constexpr char kPostScriptName[] = "fontPostScriptName";
constexpr char kFamily[] = "fontFamilyName";
constexpr char kStyle[] = "fontStyleName";

template <const auto& kind> void readEntry(CLxTextFont& font, Variant& value)
{
    value = font.readEntry(kind);
}

constexpr PropertyRow<CLxTextFont> kProperties[] = {
    { property("name", 'pnam', Kind::ReadOnly, 'utxt'), readEntry<kName> },
    { property("postScriptName", 'pPSN', Kind::ReadOnly, 'utxt').names("PostScript name"),
        readEntry<kPostScriptName> },
    { property("family", 'pFFN', Kind::ReadOnly, 'utxt').notInTerminology(), readEntry<kFamily> },
    { property("style", 'Styl', Kind::ReadOnly, 'utxt').notInTerminology(), readEntry<kStyle> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'capp').notInTerminology(),
        [](CLxTextFont&, Variant& value) { value = CLxApplication::get(); } },
    { kIndexMember, reading<&CLxTextFont::getIndex> },
};
const TScriptClass<CLxTextFont> kClass({ "TextFont", "An installed font" }, kProperties, kUsualMembers);

}

CLxTextFont::CLxTextFont(uint32_t index)
    : TElementProxy(kClass, index)
{
}

VxCore::String CLxTextFont::readEntry(const char* kind) const
{
    const FontNames& names = getFontNames(kind);
    // Checked at each reading and not in the constructor, since a refreshed list may be shorter:
    // with 5 names, index 4 is the last that passes.
    if (m_key >= names.size())
        throwError(Fault::NoSuchElement);
    // Returned by value, so the caller's string outlasts a refresh of the list.
    return names[m_key];
}
