#pragma once

#include "exposure/script_enums.h"

// Filters: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kRadialBlurMethod[] = {
    { "SPIN", 'e671', RadialBlurMethod::SPIN },
    { "ZOOM", 'e672', RadialBlurMethod::ZOOM },
};

constexpr EnumValueDescription kRadialBlurQuality[] = {
    { "DRAFT", 'e676', RadialBlurQuality::DRAFT },
    { "GOOD", 'e677', RadialBlurQuality::GOOD },
    { "BEST", 'e678', RadialBlurQuality::BEST },
};

constexpr EnumValueDescription kSmartBlurQuality[] = {
    { "LOW", 'e681', SmartBlurQuality::LOW },
    { "MEDIUM", 'Mdum', SmartBlurQuality::MEDIUM },
    { "HIGH", 'e683', SmartBlurQuality::HIGH },
};

constexpr EnumValueDescription kSmartBlurMode[] = {
    { "NORMAL", 'Nrml', SmartBlurMode::NORMAL },
    { "EDGEONLY", 'e686', SmartBlurMode::EDGEONLY },
    { "OVERLAYEDGE", 'e687', SmartBlurMode::OVERLAYEDGE },
};

constexpr EnumValueDescription kTextureType[] = {
    { "BLOCKS", 'e691', TextureType::BLOCKS },
    { "CANVAS", 'e692', TextureType::CANVAS },
    { "FROSTED", 'e693', TextureType::FROSTED },
    { "TINYLENS", 'e694', TextureType::TINYLENS },
    { "FILE", 'e695', TextureType::FILE },
};

constexpr EnumValueDescription kPolarConversionType[] = {
    { "RECTANGULARTOPOLAR", 'e701', PolarConversionType::RECTANGULARTOPOLAR },
    { "POLARTORECTANGULAR", 'e702', PolarConversionType::POLARTORECTANGULAR },
};

constexpr EnumValueDescription kRippleSize[] = {
    { "SMALL", 'Smll', RippleSize::SMALL },
    { "MEDIUM", 'Mdum', RippleSize::MEDIUM },
    { "LARGE", 'Lrge', RippleSize::LARGE },
};

constexpr EnumValueDescription kUndefinedAreas[] = {
    { "WRAPAROUND", 'e716', UndefinedAreas::WRAPAROUND },
    { "REPEATEDGEPIXELS", 'e717', UndefinedAreas::REPEATEDGEPIXELS },
};

constexpr EnumValueDescription kOffsetUndefinedAreas[] = {
    { "SETTOBACKGROUND", 'e719', OffsetUndefinedAreas::SETTOBACKGROUND },
    { "WRAPAROUND", 'e716', OffsetUndefinedAreas::WRAPAROUND },
    { "REPEATEDGEPIXELS", 'e717', OffsetUndefinedAreas::REPEATEDGEPIXELS },
};

constexpr EnumValueDescription kSpherizeMode[] = {
    { "NORMAL", 'Nrml', SpherizeMode::NORMAL },
    { "HORIZONTAL", 'e141', SpherizeMode::HORIZONTAL },
    { "VERTICAL", 'e142', SpherizeMode::VERTICAL },
};

constexpr EnumValueDescription kDisplacementMapType[] = {
    { "STRETCHTOFIT", 'e726', DisplacementMapType::STRETCHTOFIT },
    { "TILE", 'e727', DisplacementMapType::TILE },
};

constexpr EnumValueDescription kWaveType[] = {
    { "SINE", 'e731', WaveType::SINE },
    { "TRIANGULAR", 'e732', WaveType::TRIANGULAR },
    { "SQUARE", 'e733', WaveType::SQUARE },
};

constexpr EnumValueDescription kZigZagType[] = {
    { "AROUNDCENTER", 'e741', ZigZagType::AROUNDCENTER },
    { "OUTFROMCENTER", 'e742', ZigZagType::OUTFROMCENTER },
    { "PONDRIPPLES", 'e743', ZigZagType::PONDRIPPLES },
};

constexpr EnumValueDescription kNoiseDistribution[] = {
    { "UNIFORM", 'e746', NoiseDistribution::UNIFORM },
    { "GAUSSIAN", 'e747', NoiseDistribution::GAUSSIAN },
};

constexpr EnumValueDescription kLensType[] = {
    { "ZOOMLENS", 'e751', LensType::ZOOMLENS },
    { "PRIME35", 'e752', LensType::PRIME35 },
    { "PRIME105", 'e753', LensType::PRIME105 },
    { "MOVIEPRIME", 'e754', LensType::MOVIEPRIME },
};

constexpr EnumValueDescription kEliminateFields[] = {
    { "ODDFIELDS", 'e756', EliminateFields::ODDFIELDS },
    { "EVENFIELDS", 'e757', EliminateFields::EVENFIELDS },
};

constexpr EnumValueDescription kCreateFields[] = {
    { "DUPLICATION", 'e761', CreateFields::DUPLICATION },
    { "INTERPOLATION", 'e762', CreateFields::INTERPOLATION },
};

constexpr EnumValueDescription kDepthMapSource[] = {
    { "NONE", 'DNne', DepthMapSource::NONE },
    { "TRANSPARENCYCHANNEL", 'LB01', DepthMapSource::TRANSPARENCYCHANNEL },
    { "LAYERMASK", 'LB02', DepthMapSource::LAYERMASK },
    { "IMAGEHIGHLIGHT", 'LB10', DepthMapSource::IMAGEHIGHLIGHT },
};

constexpr EnumValueDescription kGeometry[] = {
    { "TRIANGLE", 'LB04', Geometry::TRIANGLE },
    { "PENTAGON", 'LB05', Geometry::PENTAGON },
    { "HEXAGON", 'LB06', Geometry::HEXAGON },
    { "SQUARE", 'LB07', Geometry::SQUARE },
    { "HEPTAGON", 'LB08', Geometry::HEPTAGON },
    { "OCTAGON", 'LB09', Geometry::OCTAGON },
};

}
