#include "standins/host/model/color_mode.h"

#include "standins/host/model/host_error.h"
#include "standins/host/model/type_ids.h"

namespace host {

const ColorMode& colorMode(HostID id)
{
    static const ColorMode modes[] = {
        { 'GryX', { u"Gray" }, u"Gray Gamma 2.2", 8, 32 },
        { 'RGBC', { u"Red", u"Green", u"Blue" }, u"sRGB IEC61966-2.1", 8, 32 },
        { 'ECMY', { u"Cyan", u"Magenta", u"Yellow", u"Black" }, u"Coated CMYK", 8, 16 },
        { 'LbCl', { u"Lightness", u"a", u"b" }, u"Lab Color", 8, 16 },
        { 'Btmp', { u"Bitmap" }, u"Gray Gamma 2.2", 1, 1, false },
        { 'Indl', { u"Index" }, u"sRGB IEC61966-2.1", 8, 8 },
        { 'Dtn ', { u"Duotone" }, u"Gray Gamma 2.2", 8, 16 },
        { 'Mlth', {}, u"", 8, 16, false },
    };
    const auto mode = std::ranges::find(modes, id, &ColorMode::id);
    if (mode == std::end(modes))
        throw Refusal { kBadParameter, u"There is no document mode " + quoted(id) + u"." };
    return *mode;
}

const ColorMode* modeOfProfile(std::u16string_view name)
{
    static constexpr std::pair<std::u16string_view, HostID> words[] = {
        { u"RGB", 'RGBC' },
        { u"Display P3", 'RGBC' },
        { u"CMYK", 'ECMY' },
        { u"oated", 'ECMY' }, // Coated and uncoated paper.
        { u"Gray", 'GryX' },
        { u"Dot Gain", 'GryX' },
        { u"Lab Color", 'LbCl' },
    };
    const auto word =
        std::ranges::find_if(words, [&](const auto& each) { return name.find(each.first) != name.npos; });
    return word != std::end(words) ? &colorMode(word->second) : nullptr;
}

}
