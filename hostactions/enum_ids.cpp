/*
 * Translates values of script enumerations into the editor's IDs by looking them up in tables.
 * idOf turns a value into an index, so the entries of a table must stand in the order of the
 * enumeration's numbers, without gaps. A number outside the table throws Fault::Internal.
 */
#include "hostactions/enum_ids.h"

#include "hostactions/errors.h"
#include "hostactions/identifiers.h"
#include <span>

namespace {

// The first id belongs to the value "first", the following ids to the values after it.
template <class Enum> HostID idOf(Enum value, std::span<const TypeID> ids, int first = 1)
{
    // With first at 1, the anchor position 3 gives index 2 and so 'Qcs1'. Position 0 gives -1 and
    // position 10 gives 9, past the nine entries, and both throw.
    const int index = static_cast<int>(value) - first;
    if (index < 0 || index >= static_cast<int>(ids.size()))
        Plexa::throwError(Fault::Internal);
    return ids[index];
}

}

HostID anchorPositionToID(AnchorPosition position)
{
    static constexpr TypeID ids[] = { 'Qcs0', 'Qcs4', 'Qcs1', 'Qcs7', 'Qcsa', 'Qcs5', 'Qcs3', 'Qcs6',
        'Qcs2' };
    return idOf(position, ids);
}

HostID forcedColorsToID(ForcedColors colors)
{
    static constexpr TypeID ids[] = { 'None', 'BanW', 'Prim', 'Web ' };
    return idOf(colors, ids);
}

HostID intentToID(Intent intent)
{
    static constexpr TypeID ids[] = { 'Img ', 'Grp ', 'Clrm', 'AClr' };
    return idOf(intent, ids);
}

HostID matteTypeToID(MatteType type)
{
    static constexpr TypeID ids[] = { 'None', 'FrgC', 'BckC', 'Wht ', 'Blck', 'Gr50', 'NsGr' };
    return idOf(type, ids);
}

HostID paletteTypeToID(Palette palette)
{
    static constexpr TypeID ids[] = { 'Exct', 'McnS', 'WndS', 'Web ', 'Unfm', 'Perc', 'Sele', 'Adpt', 'MPer',
        'MSel', 'MAdp', 'Prvs' };
    return idOf(palette, ids);
}

HostID blendModeToID(BlendMode mode)
{
    // Without the first value, which only layer sets have.
    static const TypeID ids[] = { 'Nrml', 'Dslv', 'Drkn', 'Mltp', 'CBrn', "linearBurn", 'Lghn', 'Scrn',
        'CDdg', "linearDodge", 'Ovrl', 'SftL', 'HrdL', "vividLight", "linearLight", "pinLight", 'Dfrn',
        'Xclu', 'H   ', 'Strt', 'Clr ', 'Lmns', 'Bhnd', 'Clar', "hardMix", "lighterColor", "darkerColor",
        "blendSubtraction", "blendDivide" };
    // Counting starts at 2 here: value 2 gives 'Nrml', and value 1 gives index -1 and throws.
    return idOf(mode, ids, 2);
}

HostID blendModeToID(ColorBlendMode mode)
{
    // The cast keeps the number, so the two enumerations must number their shared modes alike.
    return blendModeToID(static_cast<BlendMode>(mode));
}
