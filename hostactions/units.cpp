#include "hostactions/units.h"

#include "hostactions/targets.h"
#include "standins/engine/array.h"
#include <algorithm>
#include <optional>

using VxCore::UnitValue;

namespace {

void refusePercentOfText(UnitAxis axis)
{
    if (axis == UnitAxis::TypeSize)
        Plexa::throwError(Fault::Internal, "Texts have no sizes in percent");
}

// What lengths are measured against. The document is asked once, and only for what a conversion needs.
class Measure
{
public:
    static Measure ofDocument(uint32_t documentID) { return { documentID, std::nullopt }; }
    static Measure ofResolution(double resolution) { return { std::nullopt, resolution }; }

    double resolution()
    {
        if (!m_resolution)
            m_resolution = read('Rslt').value;
        return *m_resolution;
    }

    // The document's height or width.
    double extent(UnitAxis axis, HostID unit)
    {
        refusePercentOfText(axis);
        const bool isWidth = axis == UnitAxis::Horizontal;
        auto& known = m_extents[isWidth];
        if (!known)
            known = read(isWidth ? 'Wdth' : 'Hght');
        return convertLength(*known, unit);
    }

    double convert(HostUnitDouble length, UnitAxis axis, HostID unit)
    {
        if (length.unit == unit)
            return length.value;
        if (length.unit == '#Prc')
            return extent(axis, unit) * length.value / 100;
        if (unit == '#Prc')
            return length.value * 100 / extent(axis, length.unit);
        return convertLength(length, unit);
    }

private:
    Measure(std::optional<uint32_t> documentID, std::optional<double> resolution)
        : m_documentID(documentID)
        , m_resolution(resolution)
    {
    }

    double convertLength(HostUnitDouble length, HostID unit)
    {
        if (length.unit == unit)
            return length.value;
        if (length.unit == '#Rlt' && unit == '#Pxl')
            return length.value * resolution() / 72;
        if (length.unit == '#Pxl' && unit == '#Rlt')
            return length.value * 72 / resolution();
        Plexa::throwError(Fault::Internal);
    }

    HostUnitDouble read(HostID key) const
    {
        if (!m_documentID)
            Plexa::throwError(Fault::IllegalArgument, "There is no document to measure by");
        return CLxActionUtils().getUnitDouble(DocumentTarget(*m_documentID), key);
    }

    std::optional<uint32_t> m_documentID;
    std::optional<double> m_resolution;
    std::optional<HostUnitDouble> m_extents[2];
};

}

namespace {

// Text has a points unit of its own.
HostID withoutTextUnit(HostID unit)
{
    return unit == hostStringIDToTypeID("pointsUnit") ? '#Rlt' : unit;
}

UnitValue withUnit(UnitValue value, UnitAxis axis)
{
    if (value.unit == VxCore::kUnitNone)
        value.unit = getPreferredUnit(axis);
    return value;
}

void convertOrRefuse(UnitValue& value, uint32_t unit)
{
    if (!value.convert(unit))
        Plexa::throwError(Fault::IllegalArgument, "The unit cannot be converted");
}

}

uint32_t getPreferredUnit(UnitAxis axis)
{
    static const struct
    {
        TypeID hostValue;
        uint32_t postScript;
        uint32_t traditional;
        bool isForType;
    } units[] = {
        { 'RrPx', VxCore::kUnitPixels, VxCore::kUnitPixels, true },
        { 'RrIn', VxCore::kUnitInches, VxCore::kUnitInches, false },
        { 'RrCm', VxCore::kUnitCentimetres, VxCore::kUnitCentimetres, false },
        { "rulerMm", VxCore::kUnitMillimetres, VxCore::kUnitMillimetres, true },
        { 'RrPt', VxCore::kUnitPoints, VxCore::kUnitTraditionalPoints, true },
        { 'RrPi', VxCore::kUnitPicas, VxCore::kUnitTraditionalPicas, false },
        { 'RrPr', VxCore::kUnitPercent, VxCore::kUnitPercent, false },
    };

    CLxHostDescriptor preferences;
    CLxActionUtils().getObject(CurrentTarget('capp'), 'UntP', preferences);
    const bool isForType = axis == UnitAxis::TypeSize;
    const HostID wanted =
        preferences.getEnumeratedOfType(isForType ? TypeID("typeUnits") : TypeID('RlrU'), 'RlrU');
    for (const auto& unit : units) {
        if (unit.hostValue == wanted && (unit.isForType || !isForType))
            return preferences.getBoolean('ExcP') ? unit.traditional : unit.postScript;
    }
    return 0;
}

namespace {

UnitValue toUnitValue(HostUnitDouble length, UnitAxis axis, uint32_t unit, Measure& measure)
{
    length.unit = withoutTextUnit(length.unit);
    if (unit == VxCore::kUnitPercent) {
        return { measure.convert(length, axis, '#Prc'), unit, measure.extent(axis, '#Pxl'),
            VxCore::kUnitPixels };
    }
    // With this base the engine can turn the value into pixels and back.
    const double inchesPerPixel = 1 / measure.resolution();
    if (unit == VxCore::kUnitPixels)
        return { measure.convert(length, axis, '#Pxl'), unit, inchesPerPixel, VxCore::kUnitInches };

    UnitValue value(length.value, VxCore::kUnitMillimetres, inchesPerPixel, VxCore::kUnitInches);
    if (length.unit != '#Mlm') {
        value.value = measure.convert(length, axis, '#Rlt');
        value.unit = VxCore::kUnitPoints;
    }
    convertOrRefuse(value, unit);
    return value;
}

}

void hostDoubleToUnitValue(HostUnitDouble length, UnitAxis axis, uint32_t documentID, UnitValue& result)
{
    Measure measure = Measure::ofDocument(documentID);
    result = toUnitValue(length, axis, withUnit(result, axis).unit, measure);
}

VxCore::Variant hostDoublesToUnitPoint(HostUnitDouble x, HostUnitDouble y, uint32_t documentID)
{
    Measure measure = Measure::ofDocument(documentID);
    const uint32_t unit = getPreferredUnit(UnitAxis::Horizontal);
    return VxCore::Array {
        toUnitValue(x, UnitAxis::Horizontal, unit, measure),
        toUnitValue(y, UnitAxis::Vertical, unit, measure),
    };
}

VxCore::Variant hostDoublesToUnitRect(
    HostUnitDouble left, HostUnitDouble top, HostUnitDouble right, HostUnitDouble bottom, uint32_t documentID)
{
    Measure measure = Measure::ofDocument(documentID);
    const uint32_t unit = getPreferredUnit(UnitAxis::Horizontal);
    return VxCore::Array {
        toUnitValue(left, UnitAxis::Horizontal, unit, measure),
        toUnitValue(top, UnitAxis::Vertical, unit, measure),
        toUnitValue(right, UnitAxis::Horizontal, unit, measure),
        toUnitValue(bottom, UnitAxis::Vertical, unit, measure),
    };
}

namespace {

double toHost(const UnitValue& value, UnitAxis axis, HostID hostUnit, Measure measure)
{
    hostUnit = withoutTextUnit(hostUnit);
    if (hostUnit != '#Prc' && hostUnit != '#Pxl' && hostUnit != '#Rlt')
        Plexa::throwError(Fault::Internal);

    UnitValue length = withUnit(value, axis);
    if (length.unit == VxCore::kUnitPercent)
        return measure.convert({ '#Prc', length.value }, axis, hostUnit);
    if (length.unit == VxCore::kUnitPixels)
        return measure.convert({ '#Pxl', length.value }, axis, hostUnit);
    convertOrRefuse(length, VxCore::kUnitPoints);
    return measure.convert({ '#Rlt', length.value }, axis, hostUnit);
}

}

double unitValueToHost(const UnitValue& value, UnitAxis axis, TypeID hostUnit, uint32_t documentID)
{
    return toHost(value, axis, hostUnit, Measure::ofDocument(documentID));
}

double unitValueToHostAtResolution(const UnitValue& value, UnitAxis axis, TypeID hostUnit, double resolution)
{
    return toHost(value, axis, hostUnit, Measure::ofResolution(resolution));
}

HostUnitDouble toHostUnitDouble(const UnitValue& value, UnitAxis axis)
{
    constexpr std::pair<uint32_t, HostID> kUnits[] = {
        { VxCore::kUnitPoints, '#Rlt' },
        { VxCore::kUnitPercent, '#Prc' },
        { VxCore::kUnitPixels, '#Pxl' },
    };
    UnitValue length = withUnit(value, axis);
    if (length.unit == VxCore::kUnitPercent)
        refusePercentOfText(axis);
    for (const auto& [unit, hostUnit] : kUnits) {
        if (length.convert(unit))
            return { hostUnit, length.value };
    }
    return {};
}
