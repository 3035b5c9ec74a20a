/*
 * Changes the size, shape and orientation of a canvas by filling a descriptor with arguments and
 * playing one editor event with it. Cropping, trimming and the two kinds of resizing work on the
 * frontmost document and check for it first, while flipping and rotating name the document in
 * their arguments. Lengths from scripts go through unitValueToHost or toHostSize, so that value
 * and unit label always leave together. Optional parameters are settled here: some get a default,
 * others leave their key out of the descriptor.
 */
#include "exposure/arguments.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/units.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/documents/document.h"

using Plexa::throwError;
using VxCore::UnitValue;

void CLxDocument::crop(const Plexa::UnitRect& bounds, std::optional<double> angle,
    std::optional<UnitValue> width, std::optional<UnitValue> height)
{
    requireFrontmostDocument(getDocumentID());
    // All four sides are converted to the one unit that they are labelled with below, whatever
    // units the script mixed. The axis goes along because top and bottom are vertical places, left
    // and right horizontal ones.
    const auto toPoints = [this](const UnitValue& place, UnitAxis axis) {
        return unitValueToHost(place, axis, '#Rlt', getDocumentID());
    };
    CLxHostDescriptor rectangle;
    rectangle.putUnitDouble('Top ', '#Rlt', toPoints(bounds.top, UnitAxis::Vertical));
    rectangle.putUnitDouble('Left', '#Rlt', toPoints(bounds.left, UnitAxis::Horizontal));
    rectangle.putUnitDouble('Btom', '#Rlt', toPoints(bounds.bottom, UnitAxis::Vertical));
    rectangle.putUnitDouble('Rght', '#Rlt', toPoints(bounds.right, UnitAxis::Horizontal));

    // 0 leaves the size and the resolution to the rectangle.
    const auto toPixels = [this](const std::optional<UnitValue>& length, UnitAxis axis) {
        return length ? unitValueToHost(*length, axis, '#Pxl', getDocumentID()) : 0;
    };
    CLxHostDescriptor arguments;
    arguments.putObject('T   ', 'Rctn', rectangle);
    arguments.putUnitDouble('Angl', '#Ang', angle.value_or(0));
    arguments.putUnitDouble('Wdth', '#Pxl', toPixels(width, UnitAxis::Horizontal));
    arguments.putUnitDouble('Hght', '#Pxl', toPixels(height, UnitAxis::Vertical));
    arguments.putUnitDouble('Rslt', '#Rsl', 0);
    playEvent('Crop', arguments);
}

void CLxDocument::trim(std::optional<TrimType> type, std::optional<bool> top, std::optional<bool> left,
    std::optional<bool> bottom, std::optional<bool> right)
{
    // The table mixes four-character codes with string names, and toHostValue answers either kind.
    static constexpr HostEnumValue types[] = {
        { TrimType::TRANSPARENT, 'Trns' },
        { TrimType::TOPLEFT, "topLeftPixelColor" },
        { TrimType::BOTTOMRIGHT, "bottomRightPixelColor" },
    };
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor arguments;
    arguments.putEnumerated(
        "trimBasedOn", "trimBasedOn", toHostValue(types, type.value_or(TrimType::TOPLEFT)));
    // A side that is not given counts as wanted. To spare one side, a script has to pass false for
    // it; with no arguments at all, all four are trimmed.
    arguments.putBoolean('Top ', top.value_or(true));
    arguments.putBoolean('Btom', bottom.value_or(true));
    arguments.putBoolean('Left', left.value_or(true));
    arguments.putBoolean('Rght', right.value_or(true));
    playEvent("trim", arguments);
}

void CLxDocument::flipCanvas(Direction direction)
{
    // The target is in the arguments, so this needs no check for the frontmost document.
    CLxHostDescriptor arguments = argumentsFor(*this);
    arguments.putEnumerated('Axis', 'Ornt', direction == Direction::HORIZONTAL ? 'Hrzn' : 'Vrtc');
    playEvent('Flip', arguments);
}

void CLxDocument::rotateCanvas(double angle)
{
    CLxHostDescriptor arguments = argumentsFor(*this);
    arguments.putUnitDouble('Angl', '#Ang', angle);
    playEvent('Rtte', arguments);
}

namespace {

// Pixels and percentages stay what they are; everything else is sent in points.
HostUnitDouble toHostSize(UnitValue size, UnitAxis axis, uint32_t documentID)
{
    // This has to come first, because the preferred unit may itself be pixels or percent. A bare 5
    // becomes 5 '#Pxl' when pixels are preferred for that axis. The parameter is a copy, so the
    // caller's value keeps its missing unit.
    if (size.unit == VxCore::kUnitNone)
        size.unit = getPreferredUnit(axis);
    if (size.unit == VxCore::kUnitPixels)
        return { '#Pxl', size.value };
    if (size.unit == VxCore::kUnitPercent)
        return { '#Prc', size.value };
    return { '#Rlt', unitValueToHost(size, axis, '#Rlt', documentID) };
}

}

void CLxDocument::resizeCanvas(
    std::optional<UnitValue> width, std::optional<UnitValue> height, std::optional<AnchorPosition> anchor)
{
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor arguments;
    // A size that is not given leaves its key out; sending 0 instead would be a size of its own.
    const auto putSize = [&](HostID key, const std::optional<UnitValue>& size, UnitAxis axis) {
        if (!size)
            return;
        const HostUnitDouble length = toHostSize(*size, axis, getDocumentID());
        arguments.putUnitDouble(key, length.unit, length.value);
    };
    putSize('Wdth', width, UnitAxis::Horizontal);
    putSize('Hght', height, UnitAxis::Vertical);

    // The anchors are numbered by rows.
    constexpr HostID rows[] = { 'Top ', 'Cntr', 'Bttm' };
    constexpr HostID columns[] = { 'Left', 'Cntr', 'Rght' };
    // Counting from TOPLEFT makes the first anchor 0. The row is then place / 3 and the column
    // place % 3: place 5 gives row 1 and column 2, so 'Cntr' and 'Rght'. This holds only while the
    // nine enumerators are consecutive and run row by row.
    const int place = static_cast<int>(anchor.value_or(AnchorPosition::MIDDLECENTER))
        - static_cast<int>(AnchorPosition::TOPLEFT);
    arguments.putEnumerated('Vrtc', 'VrtL', rows[place / 3]);
    arguments.putEnumerated('Hrzn', 'HrzL', columns[place % 3]);
    playEvent('CnvS', arguments);
}

void CLxDocument::resizeImage(std::optional<UnitValue> width, std::optional<UnitValue> height,
    std::optional<double> resolution, std::optional<ResampleMethod> method, std::optional<int32_t> amount)
{
    static constexpr HostEnumValue interpolations[] = {
        { ResampleMethod::NEARESTNEIGHBOR, 'Nrst' },
        { ResampleMethod::BILINEAR, 'Blnr' },
        { ResampleMethod::BICUBIC, 'Bcbc' },
        { ResampleMethod::BICUBICSHARPER, "bicubicSharper" },
        { ResampleMethod::BICUBICSMOOTHER, "bicubicSmoother" },
        { ResampleMethod::BICUBICAUTOMATIC, "bicubicAutomatic" },
        { ResampleMethod::AUTOMATIC, "automaticInterpolation" },
        { ResampleMethod::PRESERVEDETAILS, "preserveDetailsUpscale" },
    };
    // The amount is checked for every method, although only PRESERVEDETAILS sends it.
    Plexa::requireRange(amount.value_or(0), 0, 100);
    requireFrontmostDocument(getDocumentID());
    // Each has_value() counts as 0 or 1, so a width with a resolution makes 2.
    const int given = width.has_value() + height.has_value() + resolution.has_value();
    if (given == 0)
        throwError(Fault::IllegalArgument, "Width, height or resolution expected");
    // NONE is missing from the table above and must not reach toHostValue, which is therefore
    // called only when pixels may change.
    const ResampleMethod resampling = method.value_or(ResampleMethod::BICUBIC);
    const bool keepsPixels = resampling == ResampleMethod::NONE;
    // As long as the pixels stay, one of the three decides the others.
    if (keepsPixels && given > 1)
        throwPluginError(Fault::ResizeWResampleNoneTooManyArgs);

    // The editor takes lengths at the resolution that the image has now.
    const double factor = resolution ? *resolution / getResolution() : 1;
    CLxHostDescriptor arguments;
    const auto putSize = [&](HostID key, const std::optional<UnitValue>& size, UnitAxis axis) {
        if (!size)
            return;
        HostUnitDouble length = toHostSize(*size, axis, getDocumentID());
        // Asked after the conversion, so that a bare number is refused too when the preferred unit
        // is pixels.
        if (keepsPixels && length.unit == '#Pxl')
            throwPluginError(Fault::ResizeWResampleNonePixels);
        // Without resampling, percentages are turned into '#Rlt' as well.
        if (keepsPixels)
            length = { '#Rlt', unitValueToHost(*size, axis, '#Rlt', getDocumentID()) };
        // An image at 72 that gets a resolution of 144 has a factor of 2, so a length of 100 goes
        // out as 200 and 50 percent as 100 percent. Pixel counts do not depend on the resolution
        // and stay. Without resampling the factor is 1 here, since a size then excludes a
        // resolution.
        if (length.unit != '#Pxl')
            length.value *= factor;
        arguments.putUnitDouble(key, length.unit, length.value);
    };
    putSize('Wdth', width, UnitAxis::Horizontal);
    putSize('Hght', height, UnitAxis::Vertical);
    if (resolution)
        arguments.putUnitDouble('Rslt', '#Rsl', *resolution);
    if (!keepsPixels) {
        // False only when both sides are given, as each then has its own length. With one side or
        // just a resolution it is true.
        arguments.putBoolean('CnsP', !(width && height));
        arguments.putEnumerated('Intr', 'Intp', toHostValue(interpolations, resampling));
    }
    if (resampling == ResampleMethod::PRESERVEDETAILS)
        arguments.putInteger('Nose', amount.value_or(0));
    playEvent('ImgS', arguments);
}
