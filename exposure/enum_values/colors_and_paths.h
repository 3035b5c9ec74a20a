#pragma once

#include "exposure/script_enums.h"

// Colours and paths: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kColorModel[] = {
    { "GRAYSCALE", 'e081', ColorModel::GRAYSCALE, nullptr, "GrayscaleModel" },
    { "RGB", 'e082', ColorModel::RGB, nullptr, "RGBModel" },
    { "CMYK", 'e083', ColorModel::CMYK, nullptr, "CMYKModel" },
    { "LAB", 'e084', ColorModel::LAB, nullptr, "LabModel" },
    { "HSB", 'e932', ColorModel::HSB, nullptr, "HSBModel" },
    { "NONE", 'DNne', ColorModel::NONE, nullptr, "NoModel" },
};

constexpr EnumValueDescription kColorModelType[] = {
    { "", 'e081', ColorModelType::GRAYSCALE, "grayscale", nullptr, kOnlyInTerminology },
    { "", 'e082', ColorModelType::RGB, "RGB", nullptr, kOnlyInTerminology },
    { "", 'e083', ColorModelType::CMYK, "CMYK", nullptr, kOnlyInTerminology },
    { "", 'e084', ColorModelType::LAB, "Lab", nullptr, kOnlyInTerminology },
    { "", 'e932', ColorModelType::HSB, "HSB", nullptr, kOnlyInTerminology },
    { "", 'DNne', ColorModelType::NONE, "none", nullptr, kOnlyInTerminology },
};

constexpr EnumValueDescription kPathKind[] = {
    { "NORMALPATH", 'Nrml', PathKind::NORMALPATH },
    { "CLIPPINGPATH", 'PT05', PathKind::CLIPPINGPATH },
    { "WORKPATH", 'PT06', PathKind::WORKPATH },
    { "VECTORMASK", 'PT57', PathKind::VECTORMASK },
    { "TEXTMASK", 'PT58', PathKind::TEXTMASK },
};

constexpr EnumValueDescription kShapeOperation[] = {
    { "SHAPEADD", 'PT46', ShapeOperation::SHAPEADD },
    { "SHAPEXOR", 'PT47', ShapeOperation::SHAPEXOR },
    { "SHAPEINTERSECT", 'PT48', ShapeOperation::SHAPEINTERSECT },
    { "SHAPESUBTRACT", 'PT49', ShapeOperation::SHAPESUBTRACT },
};

constexpr EnumValueDescription kPointKind[] = {
    { "SMOOTHPOINT", 'PT25', PointKind::SMOOTHPOINT },
    { "CORNERPOINT", 'PT24', PointKind::CORNERPOINT },
};

constexpr EnumValueDescription kToolType[] = {
    { "PENCIL", 'PT26', ToolType::PENCIL },
    { "BRUSH", 'PT27', ToolType::BRUSH },
    { "ERASER", 'PT28', ToolType::ERASER },
    { "BACKGROUNDERASER", 'PT29', ToolType::BACKGROUNDERASER },
    { "CLONESTAMP", 'PT30', ToolType::CLONESTAMP },
    { "PATTERNSTAMP", 'PT31', ToolType::PATTERNSTAMP },
    { "HEALINGBRUSH", 'PT32', ToolType::HEALINGBRUSH },
    { "HISTORYBRUSH", 'PT33', ToolType::HISTORYBRUSH },
    { "ARTHISTORYBRUSH", 'PT34', ToolType::ARTHISTORYBRUSH },
    { "SMUDGE", 'PT35', ToolType::SMUDGE },
    { "BLUR", 'PT36', ToolType::BLUR },
    { "SHARPEN", 'PT37', ToolType::SHARPEN },
    { "DODGE", 'PT38', ToolType::DODGE },
    { "BURN", 'PT39', ToolType::BURN },
    { "SPONGE", 'PT40', ToolType::SPONGE },
    { "COLORREPLACEMENTTOOL", 'PT41', ToolType::COLORREPLACEMENTTOOL },
};

}
