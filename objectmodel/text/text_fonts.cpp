/*
 * Gives scripts the installed fonts as a collection, by position or by PostScript name. Both ways
 * end in CLxTextFont::getOrCreate with an index, so the names must come in the order of the fonts.
 */
#include "objectmodel/text/text_fonts.h"

#include "hostactions/errors.h"
#include "objectmodel/text/font_list.h"
#include "objectmodel/text/text_font.h"

using namespace Plexa;

namespace {

const TScriptClass<CLxTextFonts> kClass(
    { "TextFonts", "The installed fonts" }, kCollectionMembers<'cFnt', 'capp'>);

}

LiveRef<CLxTextFonts> CLxTextFonts::forApplication(VxCore::LiveObject* application)
{
    auto fonts = newProxy<CLxTextFonts>();
    fonts->setParent(application);
    return fonts;
}

CLxTextFonts::CLxTextFonts()
    : LiveCollectionBase(kClass, ElementNames::Yes)
{
}

uint32_t CLxTextFonts::getCount()
{
    return getFontCount();
}

LiveRef<VxCore::LiveObject> CLxTextFonts::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxTextFont::getOrCreate(position);
}

LiveRef<VxCore::LiveObject> CLxTextFonts::getByName(const VxCore::String& name)
{
    // Without fonts the call ends here, before the names are asked for.
    if (getCount() == 0)
        throwError(Fault::NoSuchElement);
    const FontNames& names = getFontNames("fontPostScriptName");
    const auto font = std::ranges::find(names, name);
    if (font == names.end())
        throwError(Fault::NoSuchElement);
    // The distance from the beginning is the position: a match on the third name gives 2.
    return CLxTextFont::getOrCreate(static_cast<uint32_t>(font - names.begin()));
}
