/*
 * Fetches the names of the editor's fonts and keeps them by kind. Lookups go through fontList(),
 * which asks the editor only while nothing is kept; refreshFontList() asks in any case.
 */
#include "objectmodel/text/font_list.h"

#include "framework/core/lasting.h"
#include "hostactions/events.h"
#include "hostactions/host_list.h"
#include "hostactions/targets.h"
#include <map>

namespace {

// The map's keys are views of these literals, which live as long as the program, so no key can
// dangle.
constexpr const char* kKinds[] = { "fontName", "fontPostScriptName", "fontFamilyName", "fontStyleName" };

using FontList = std::map<std::string_view, FontNames>;

FontNames readNames(const CLxHostDescriptor& fonts, const char* kind)
{
    CLxHostList list;
    fonts.getList(kind, list);
    FontNames names;
    for (uint32_t index = 0, count = list.getCount(); index < count; ++index)
        names.push_back(list.getString(index));
    return names;
}

// Nothing when the editor fails to answer, so that it is asked again.
FontList readFontList()
{
    FontList names;
    CLxHostDescriptor answer;
    if (getHostObjectUnchecked(referenceTo(CurrentTarget('capp'), "fontList"), answer) != 0
        || !answer.hasKey("fontList"))
        return names;
    CLxHostDescriptor fonts;
    answer.getObject("fontList", fonts);
    // A kind the editor leaves out gets no entry, and getFontNames later throws for it.
    for (const char* kind : kKinds) {
        if (fonts.hasKey(kind))
            names[kind] = readNames(fonts, kind);
    }
    return names;
}

FontList& keptFontList()
{
    return Zalmo::lasting<[] { return FontList(); }>();
}

const FontList& fontList()
{
    // An empty map means no answer yet, so a failed reading is tried again on the next call.
    if (keptFontList().empty())
        refreshFontList();
    return keptFontList();
}

}

void refreshFontList()
{
    // Replaces the whole map, so a reference from getFontNames must not be kept across this call.
    keptFontList() = readFontList();
}

const FontNames& getFontNames(const char* kind)
{
    const FontList& fonts = fontList();
    const auto names = fonts.find(kind);
    if (names == fonts.end())
        throwPluginError(Fault::SpecifiedKeyDoesNotExist);
    return names->second;
}

uint32_t getFontCount()
{
    // The check for an empty list comes first because getFontNames would throw instead of giving
    // 0.
    return fontList().empty() ? 0 : static_cast<uint32_t>(getFontNames("fontPostScriptName").size());
}
