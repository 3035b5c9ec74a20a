/*
 * Lets scripts export and delete the recorded measurements by playing events in the host. The
 * tables describe the methods and properties to scripts and bind them to the class; kClass joins
 * the tables, and the constructor hands it to the base. Both methods gather their arguments in a
 * descriptor and play one event, and an optional argument that the caller leaves out gets no key
 * in it.
 */
#include "objectmodel/information/measurement_log.h"

#include "exposure/property_binding.h"
#include "hostactions/events.h"
#include "objectmodel/application/application.h"
#include "objectmodel/binding/host_values.h"

using namespace Plexa;
using Log = CLxMeasurementLog;

namespace {

constexpr ParameterDescription kRange = parameter("Range", 'ML08', 'enum', 'ML00').optional();
// The rows stand in the order of the parameters of Log::exportMeasurements, and the optional ones
// are std::optional there.
constexpr ParameterDescription kExport[] = {
    parameter("File", 'ML07', 'fss '),
    kRange,
    parameter("DataPoints", 'ME05', 'utxt').list().optional(),
};
constexpr ParameterDescription kDelete[] = { kRange };

constexpr MethodRow<Log> kMethods[] = {
    { method("exportMeasurements", 'ML05', kExport).notInTerminology(), bind<&Log::exportMeasurements> },
    { method("deleteMeasurements", 'ML06', kDelete).notInTerminology(), bind<&Log::deleteMeasurements> },
};
constexpr PropertyRow<Log> kProperties[] = {
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'capp').notInTerminology(),
        [](Log&, VxCore::Variant& value) { value = CLxApplication::get(); } },
};
constexpr MemberDescription kOtherMembers[] = {
    kTypenameMember,
    kApplicationMember,
    kBestTypeMember.available(kAbsent, kAbsent, kAbsent),
    kDefaultTypeMember.available(kAbsent, kAbsent, kAbsent),
    kClassMember.available(kAbsent, kAbsent, kAbsent),
};
const TScriptClass<Log> kClass({ "MeasurementLog", "The measurements that the user has recorded" }, kMethods,
    kProperties, kOtherMembers);

// Without a range no key is written, which is not the same as asking for all measurements. The
// host's names differ from the enumeration's: ACTIVEMEASUREMENTS is sent as selectedMeasurements.
void putRange(CLxHostDescriptor& arguments, std::optional<MeasurementRange> range)
{
    static constexpr HostEnumValue ranges[] = {
        { MeasurementRange::ALLMEASUREMENTS, "allMeasurements" },
        { MeasurementRange::ACTIVEMEASUREMENTS, "selectedMeasurements" },
    };
    if (range)
        arguments.putEnumerated("range", "measurementRange", toHostValue(ranges, *range));
}

}

// A std::monostate has a single value, so each call of get asks for the same key, and the argument
// need not be passed on.
CLxMeasurementLog::CLxMeasurementLog(Key)
    : TElementProxy(kClass, Key())
{
}

void CLxMeasurementLog::exportMeasurements(const VxCore::FileSpec& file,
    std::optional<MeasurementRange> range, const std::optional<VxCore::Array>& dataPoints)
{
    CLxHostDescriptor arguments;
    arguments.putPath("file", file);
    putRange(arguments, range);
    // No array leaves the key out, while an empty one still sends an empty list.
    if (dataPoints)
        putDataPoints(arguments, *dataPoints);
    playEvent("exportMeasurements", arguments);
}

void CLxMeasurementLog::deleteMeasurements(std::optional<MeasurementRange> range)
{
    CLxHostDescriptor arguments;
    putRange(arguments, range);
    playEvent("deleteMeasurements", arguments);
}

// Order and repeats are kept: from "Area", 7, "Area" two entries are sent.
void putDataPoints(CLxHostDescriptor& arguments, const VxCore::Array& names)
{
    CLxHostList points;
    for (const VxCore::Variant& item : names) {
        if (const VxCore::String* name = item.getString())
            points.putEnumerated("measurementDataPoint", hostStringIDToTypeIDFromString(*name));
    }
    arguments.putList("dataPoints", points);
}
