/*
 * Maps layer-related enumerators to a name and a four-character id, one constant table per enum
 * type. kLayerType adds a second name and a flag; the rows of the other tables stop after the
 * enumerator, which leaves the later fields at the defaults of EnumValueDescription. Ids recur
 * between tables, above all between the two blend mode tables, so a lookup has to start from the
 * enum type and then search that type's table.
 */
#pragma once

#include "exposure/script_enums.h"

// Layers: the names and ids of the enumeration values.
namespace Plexa {

// These ids are letters after 'eP', not a number run. PLACEATBEGINNING and PLACEBEFORE differ in
// the last character alone, 'ePBg' against 'ePBf', so a slip there still compiles.
constexpr EnumValueDescription kElementPlacement[] = {
    { "INSIDE", 'ePDL', ElementPlacement::INSIDE },
    { "PLACEATBEGINNING", 'ePBg', ElementPlacement::PLACEATBEGINNING },
    { "PLACEATEND", 'ePEn', ElementPlacement::PLACEATEND },
    { "PLACEBEFORE", 'ePBf', ElementPlacement::PLACEBEFORE },
    { "PLACEAFTER", 'ePAf', ElementPlacement::PLACEAFTER },
};

// The numbers do not follow the rows: EXCLUSION with 'e506' is followed by SUBTRACT with 'e477'.
// PASSTHROUGH, 'e489', has no row in kColorBlendMode, so not every value of this enum can be
// carried over to that one.
constexpr EnumValueDescription kBlendMode[] = {
    { "PASSTHROUGH", 'e489', BlendMode::PASSTHROUGH },
    { "NORMAL", 'Nrml', BlendMode::NORMAL },
    { "DISSOLVE", 'e490', BlendMode::DISSOLVE },
    { "DARKEN", 'e491', BlendMode::DARKEN },
    { "MULTIPLY", 'e492', BlendMode::MULTIPLY },
    { "COLORBURN", 'e493', BlendMode::COLORBURN },
    { "LINEARBURN", 'e494', BlendMode::LINEARBURN },
    { "LIGHTEN", 'e495', BlendMode::LIGHTEN },
    { "SCREEN", 'e496', BlendMode::SCREEN },
    { "COLORDODGE", 'e497', BlendMode::COLORDODGE },
    { "LINEARDODGE", 'e498', BlendMode::LINEARDODGE },
    { "OVERLAY", 'e499', BlendMode::OVERLAY },
    { "SOFTLIGHT", 'e500', BlendMode::SOFTLIGHT },
    { "HARDLIGHT", 'e501', BlendMode::HARDLIGHT },
    { "VIVIDLIGHT", 'e502', BlendMode::VIVIDLIGHT },
    { "LINEARLIGHT", 'e503', BlendMode::LINEARLIGHT },
    { "PINLIGHT", 'e504', BlendMode::PINLIGHT },
    { "DIFFERENCE", 'e505', BlendMode::DIFFERENCE },
    { "EXCLUSION", 'e506', BlendMode::EXCLUSION },
    { "SUBTRACT", 'e477', BlendMode::SUBTRACT },
    { "DIVIDE", 'e478', BlendMode::DIVIDE },
    { "HUE", 'e507', BlendMode::HUE },
    { "SATURATION", 'e508', BlendMode::SATURATION },
    { "COLORBLEND", 'e509', BlendMode::COLORBLEND },
    { "LUMINOSITY", 'e471', BlendMode::LUMINOSITY },
    { "HARDMIX", 'e474', BlendMode::HARDMIX },
    { "LIGHTERCOLOR", 'e475', BlendMode::LIGHTERCOLOR },
    { "DARKERCOLOR", 'e476', BlendMode::DARKERCOLOR },
};

// Has 29 rows against 28 in kBlendMode: PASSTHROUGH is left out, and BEHIND 'e472' and CLEAR
// 'e473' are added. Modes common to both have equal ids, so a new common mode needs a row in each
// table. SUBTRACT and DIVIDE stand last here but after EXCLUSION there, so a row index from one
// table is wrong in the other.
constexpr EnumValueDescription kColorBlendMode[] = {
    { "NORMAL", 'Nrml', ColorBlendMode::NORMAL },
    { "DISSOLVE", 'e490', ColorBlendMode::DISSOLVE },
    { "DARKEN", 'e491', ColorBlendMode::DARKEN },
    { "MULTIPLY", 'e492', ColorBlendMode::MULTIPLY },
    { "COLORBURN", 'e493', ColorBlendMode::COLORBURN },
    { "LINEARBURN", 'e494', ColorBlendMode::LINEARBURN },
    { "LIGHTEN", 'e495', ColorBlendMode::LIGHTEN },
    { "SCREEN", 'e496', ColorBlendMode::SCREEN },
    { "COLORDODGE", 'e497', ColorBlendMode::COLORDODGE },
    { "LINEARDODGE", 'e498', ColorBlendMode::LINEARDODGE },
    { "OVERLAY", 'e499', ColorBlendMode::OVERLAY },
    { "SOFTLIGHT", 'e500', ColorBlendMode::SOFTLIGHT },
    { "HARDLIGHT", 'e501', ColorBlendMode::HARDLIGHT },
    { "VIVIDLIGHT", 'e502', ColorBlendMode::VIVIDLIGHT },
    { "LINEARLIGHT", 'e503', ColorBlendMode::LINEARLIGHT },
    { "PINLIGHT", 'e504', ColorBlendMode::PINLIGHT },
    { "DIFFERENCE", 'e505', ColorBlendMode::DIFFERENCE },
    { "EXCLUSION", 'e506', ColorBlendMode::EXCLUSION },
    { "HUE", 'e507', ColorBlendMode::HUE },
    { "SATURATION", 'e508', ColorBlendMode::SATURATION },
    { "COLORBLEND", 'e509', ColorBlendMode::COLORBLEND },
    { "LUMINOSITY", 'e471', ColorBlendMode::LUMINOSITY },
    { "BEHIND", 'e472', ColorBlendMode::BEHIND },
    { "CLEAR", 'e473', ColorBlendMode::CLEAR },
    { "HARDMIX", 'e474', ColorBlendMode::HARDMIX },
    { "LIGHTERCOLOR", 'e475', ColorBlendMode::LIGHTERCOLOR },
    { "DARKERCOLOR", 'e476', ColorBlendMode::DARKERCOLOR },
    { "SUBTRACT", 'e477', ColorBlendMode::SUBTRACT },
    { "DIVIDE", 'e478', ColorBlendMode::DIVIDE },
};

// The run stops at 'e969' and resumes at 'e973'; 'e971' and 'e972' belong to kLayerType, so they
// must not be reused to fill the gap. NORMAL takes 'Nrml', the id of the normal mode in the blend
// mode tables.
constexpr EnumValueDescription kLayerKind[] = {
    { "NORMAL", 'Nrml', LayerKind::NORMAL },
    { "TEXT", 'e951', LayerKind::TEXT },
    { "SOLIDFILL", 'e952', LayerKind::SOLIDFILL },
    { "GRADIENTFILL", 'e953', LayerKind::GRADIENTFILL },
    { "PATTERNFILL", 'e954', LayerKind::PATTERNFILL },
    { "LEVELS", 'e955', LayerKind::LEVELS },
    { "CURVES", 'e956', LayerKind::CURVES },
    { "COLORBALANCE", 'e957', LayerKind::COLORBALANCE },
    { "BRIGHTNESSCONTRAST", 'e958', LayerKind::BRIGHTNESSCONTRAST },
    { "HUESATURATION", 'e959', LayerKind::HUESATURATION },
    { "SELECTIVECOLOR", 'e960', LayerKind::SELECTIVECOLOR },
    { "CHANNELMIXER", 'e961', LayerKind::CHANNELMIXER },
    { "GRADIENTMAP", 'e962', LayerKind::GRADIENTMAP },
    { "INVERSION", 'e963', LayerKind::INVERSION },
    { "THRESHOLD", 'e964', LayerKind::THRESHOLD },
    { "POSTERIZE", 'e965', LayerKind::POSTERIZE },
    { "SMARTOBJECT", 'e966', LayerKind::SMARTOBJECT },
    { "PHOTOFILTER", 'e967', LayerKind::PHOTOFILTER },
    { "EXPOSURE", 'e968', LayerKind::EXPOSURE },
    { "LAYER3D", 'e969', LayerKind::LAYER3D },
    { "VIDEO", 'e973', LayerKind::VIDEO },
    { "BLACKANDWHITE", 'e974', LayerKind::BLACKANDWHITE },
    { "VIBRANCE", 'e975', LayerKind::VIBRANCE },
    { "COLORLOOKUP", 'e976', LayerKind::COLORLOOKUP },
};

// The nullptr keeps the second name and kOnlyInCom in the fifth and sixth fields. The enumerators
// are in mixed case like the second name, unlike the capitals in the other tables.
constexpr EnumValueDescription kLayerType[] = {
    { "", 'e971', LayerType::ArtLayer, nullptr, "ArtLayer", kOnlyInCom },
    { "", 'e972', LayerType::LayerSet, nullptr, "LayerSet", kOnlyInCom },
};

// Ids run in row order from 'e511' to 'e516'; a row inserted in the middle needs a new number,
// since shifting the later ones would change what their ids mean.
constexpr EnumValueDescription kRasterizeType[] = {
    { "TEXTCONTENTS", 'e511', RasterizeType::TEXTCONTENTS },
    { "SHAPE", 'e512', RasterizeType::SHAPE },
    { "FILLCONTENT", 'e513', RasterizeType::FILLCONTENT },
    { "LAYERCLIPPINGPATH", 'e514', RasterizeType::LAYERCLIPPINGPATH },
    { "ENTIRELAYER", 'e515', RasterizeType::ENTIRELAYER },
    { "LINKEDLAYERS", 'e516', RasterizeType::LINKEDLAYERS },
};

// The two ids differ in the last digit alone, so exchanging them would compile and reverse the
// meaning of both.
constexpr EnumValueDescription kAdjustmentReference[] = {
    { "RELATIVE", 'e891', AdjustmentReference::RELATIVE },
    { "ABSOLUTE", 'e892', AdjustmentReference::ABSOLUTE },
};

}
