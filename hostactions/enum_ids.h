#pragma once

#include "standins/host/types.h"

// What the editor calls the values of some script enumerations. A number that is none of them, or one without
// a counterpart, is error 1200.

enum class AnchorPosition;
enum class BlendMode;
enum class ColorBlendMode;
enum class ForcedColors;
enum class Intent;
enum class MatteType;
enum class Palette;

HostID anchorPositionToID(AnchorPosition position);
HostID blendModeToID(BlendMode mode);
HostID blendModeToID(ColorBlendMode mode);
HostID forcedColorsToID(ForcedColors colors);
HostID intentToID(Intent intent);
HostID matteTypeToID(MatteType type);
HostID paletteTypeToID(Palette palette);
