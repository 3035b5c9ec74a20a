#include "objectmodel/actions/action_descriptor.h"

#include "exposure/property_binding.h"
#include "objectmodel/actions/action_values.h"
#include "objectmodel/application/playback.h"
#include <algorithm>
#include <set>

using namespace Plexa;
using VxCore::String;

using Descriptor = CLxHostDescriptor;

namespace {

constexpr ParameterDescription kKey[] = { parameter("Key", 0, 'long') };
constexpr ParameterDescription kIndex[] = { parameter("Index", 0, 'long') };
constexpr ParameterDescription kOther[] = { parameter("OtherDesc", 0, 'objD', 'ADtr') };
constexpr ParameterDescription kText[] = { parameter("Value", 0, 'utxt') };
constexpr ParameterDescription kInteger[] = { parameter("Value", 0, 'long') };

template <int ValueType, int ValueClass = 0>
constexpr ParameterDescription kKeyAnd[] = { parameter("Key", 0, 'long'),
    parameter("Value", 0, ValueType, ValueClass) };
constexpr ParameterDescription kKeyAndEnumerated[] = { parameter("Key", 0, 'long'),
    parameter("EnumType", 0, 'long'), parameter("Value", 0, 'long') };
constexpr ParameterDescription kKeyAndObject[] = { parameter("Key", 0, 'long'),
    parameter("ClassID", 0, 'long'), parameter("Value", 0, 'objD', 'ADtr') };
constexpr ParameterDescription kKeyAndUnitDouble[] = { parameter("Key", 0, 'long'),
    parameter("UnitID", 0, 'long'), parameter("Value", 0, 'doub') };

String toStream(const Descriptor& descriptor)
{
    String stream;
    descriptor.toStream(stream);
    return stream;
}

std::set<CLxActionDescriptor*>& liveDescriptors()
{
    static auto& descriptors = *new std::set<CLxActionDescriptor*>;
    return descriptors;
}

bool isOwned(CLxHostDescriptorHandle handle)
{
    return Playback::current().parameters.getHandle() == handle
        || std::ranges::any_of(liveDescriptors(), [handle](CLxActionDescriptor* descriptor) {
               return descriptor->getHostDescriptor().getHandle() == handle;
           });
}

// Another plug-in leaves a descriptor to the script and tells it the number. Any other number would let a
// script free a descriptor that it does not own.
void fromID(Descriptor& descriptor, int32_t id)
{
    auto handle = reinterpret_cast<CLxHostDescriptorHandle>(intptr_t(id));
    uint32_t count = 0;
    if (!handle || isOwned(handle) || hostSuites().descriptor->getCount(handle, &count) != 0)
        throwError(Fault::IllegalArgument, "No descriptor has this number");
    descriptor.adopt(handle);
}

constexpr PropertyRow<Descriptor> kProperties[] = {
    { property("count", 'PAct', Kind::ReadOnly, 'long'), reading<&Descriptor::getCount> },
};

constexpr MethodRow<Descriptor> kMethods[] = {
    { method("clear", 'MA01'), bind<&Descriptor::release> },
    { method("erase", 'MA02', kKey), bind<&Descriptor::erase> },
    { method("getBoolean", 'MA03', kKey).returns('bool'), bind<getBoolean<Descriptor>> },
    { method("getClass", 'MA04', kKey).returns('long'), bind<&Descriptor::getClass> },
    { method("getDouble", 'MA06', kKey).returns('doub'), bind<&Descriptor::getDouble> },
    { method("getEnumerationType", 'MA07', kKey).returns('long'), bind<getEnumerationType<Descriptor>> },
    { method("getEnumerationValue", 'MA08', kKey).returns('long'), bind<getEnumerationValue<Descriptor>> },
    { method("getInteger", 'MA09', kKey).returns('long'), bind<&Descriptor::getInteger> },
    { method("getLargeInteger", 'MA56', kKey).returns('doub'), bind<&Descriptor::getLargeInteger> },
    { method("getKey", 'MA10', kIndex).returns('long'), bind<&Descriptor::getKey> },
    { method("getList", 'MA11', kKey).returns('objD', 'ALst'), bind<getList<Descriptor>> },
    { method("getObjectType", 'MA12', kKey).returns('long'), bind<getObjectType<Descriptor>> },
    { method("getObjectValue", 'MA13', kKey)
            .returns('objD', 'ADtr')
            .help("a copy, as lists are: after a change put it back with putObject"),
        bind<getObjectValue<Descriptor>> },
    { method("getPath", 'MA14', kKey).returns('fss '), bind<getPath<Descriptor>> },
    { method("getReference", 'MA15', kKey).returns('objD', 'ARfr'), bind<getReference<Descriptor>> },
    { method("getString", 'MA16', kKey).returns('utxt'), bind<getString<Descriptor>> },
    { method("getType", 'MA17', kKey).returns('enum', 'e780'), bind<getType<Descriptor>> },
    { method("getUnitDoubleType", 'MA18', kKey).returns('long'), bind<getUnitDoubleType<Descriptor>> },
    { method("getUnitDoubleValue", 'MA19', kKey).returns('doub'), bind<getUnitDoubleValue<Descriptor>> },
    { method("getData", 'MA50', kKey).returns('utxt'), bind<getData<Descriptor>> },
    { method("hasKey", 'MA20', kKey).returns('bool'), bind<&Descriptor::hasKey> },
    { method("isEqual", 'MA21', kOther).returns('bool'), bind<&Descriptor::isEqual> },
    { method("putBoolean", 'MA22', kKeyAnd<'bool'>), bind<&Descriptor::putBoolean> },
    { method("putClass", 'MA23', kKeyAnd<'long'>), bind<&Descriptor::putClass> },
    { method("putDouble", 'MA24', kKeyAnd<'doub'>), bind<&Descriptor::putDouble> },
    { method("putEnumerated", 'MA25', kKeyAndEnumerated), bind<&Descriptor::putEnumerated> },
    { method("putInteger", 'MA26', kKeyAnd<'long'>), bind<&Descriptor::putInteger> },
    { method("putLargeInteger", 'MA55', kKeyAnd<'comp'>), bind<&Descriptor::putLargeInteger> },
    { method("putList", 'MA27', kKeyAnd<'objD', 'ALst'>), bind<&Descriptor::putList> },
    { method("putObject", 'MA28', kKeyAndObject), bind<&Descriptor::putObject> },
    { method("putPath", 'MA29', kKeyAnd<'fss '>), bind<&Descriptor::putPath> },
    { method("putReference", 'MA30', kKeyAnd<'objD', 'ARfr'>), bind<&Descriptor::putReference> },
    { method("putString", 'MA31', kKeyAnd<'utxt'>), bind<&Descriptor::putString> },
    { method("putUnitDouble", 'MA32', kKeyAndUnitDouble), bind<&Descriptor::putUnitDouble> },
    { method("putData", 'MA51', kKeyAnd<'utxt'>), bind<&Descriptor::putData> },
    { method("toStream", 'MA52').returns('utxt'), bind<toStream> },
    { method("fromStream", 'MA53', kText), bind<&Descriptor::fromStream> },
    { method("fromID", 'MA54', kInteger), bind<fromID> },
};

}

const TScriptClass<CLxActionDescriptor> CLxActionDescriptor::kClass(
    { "ActionDescriptor", "The keys and values of an event" }, kNotInTerminology, kValueMembers<classID>,
    kProperties, kMethods);

CLxActionDescriptor::CLxActionDescriptor()
{
    liveDescriptors().insert(this);
}

CLxActionDescriptor::~CLxActionDescriptor()
{
    liveDescriptors().erase(this);
}

bool CLxActionDescriptor::callMethod(
    FourCharID id, const VxCore::BasicArray& arguments, VxCore::Variant& result)
{
    // The methods that change it are those without a result.
    const MemberDescription* method = getClassDescription()->find(id);
    if (!method || method->valueType)
        return ActionObject::callMethod(id, arguments, result);
    readAgain();
    const bool isAnswered = ActionObject::callMethod(id, arguments, result);
    VxCore::Error error;
    throwOnEngineResult(invokeAutostore(&error), error);
    return isAnswered;
}

// The editor or another plug-in may have changed it since.
void CLxActionDescriptor::readAgain()
{
    const auto [owner, member] = getAutostore();
    VxCore::Variant present;
    if (owner && owner->get(member, present, nullptr) == VxCore::kDone)
        putProperty(0, present);
}
