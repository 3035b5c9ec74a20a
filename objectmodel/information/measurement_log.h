#pragma once

#include "objectmodel/binding/element_proxy.h"
#include <optional>
#include <variant>

class CLxHostDescriptor;
enum class MeasurementRange;

// What the editor has measured, in all documents: there is one log.
class CLxMeasurementLog : public TElementProxy<CLxMeasurementLog, std::monostate>
{
public:
    static constexpr ClassNumber kClassNumber = 25018;
    static constexpr FourCharID classID = 'ML04';

    static LiveRef<CLxMeasurementLog> get() { return getOrCreate({}); }
    explicit CLxMeasurementLog(Key);

    // Without a range the editor takes its own; the data points are the columns of the log.
    void exportMeasurements(const VxCore::FileSpec& file, std::optional<MeasurementRange> range,
        const std::optional<VxCore::Array>& dataPoints);
    void deleteMeasurements(std::optional<MeasurementRange> range);
};

// Names of data points, as an argument of an event. What is no text is left out.
void putDataPoints(CLxHostDescriptor& arguments, const VxCore::Array& names);
