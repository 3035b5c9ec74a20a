#include "objectmodel/actions/action_list.h"

#include "exposure/property_binding.h"
#include "objectmodel/actions/action_values.h"

using namespace Plexa;

using List = CLxHostList;

namespace {

constexpr ParameterDescription kIndex[] = { parameter("Index", 0, 'long') };

template <int ValueType, int ValueClass = 0>
constexpr ParameterDescription kValue[] = { parameter("Value", 0, ValueType, ValueClass) };
constexpr ParameterDescription kEnumerated[] = { parameter("EnumType", 0, 'long'),
    parameter("Value", 0, 'long') };
constexpr ParameterDescription kObject[] = { parameter("ClassID", 0, 'long'),
    parameter("Value", 0, 'objD', 'ADtr') };
constexpr ParameterDescription kUnitDouble[] = { parameter("UnitID", 0, 'long'),
    parameter("Value", 0, 'doub') };

constexpr PropertyRow<List> kProperties[] = {
    { property("count", 'PAct', Kind::ReadOnly, 'long'), reading<&List::getCount> },
};

constexpr MethodRow<List> kMethods[] = {
    { method("clear", 'MA01'), bind<&List::release> },
    { method("getBoolean", 'MA03', kIndex).returns('bool'), bind<getBoolean<List>> },
    { method("getClass", 'MA04', kIndex).returns('long'), bind<&List::getClass> },
    { method("getDouble", 'MA06', kIndex).returns('doub'), bind<&List::getDouble> },
    { method("getEnumerationType", 'MA07', kIndex).returns('long'), bind<getEnumerationType<List>> },
    { method("getEnumerationValue", 'MA08', kIndex).returns('long'), bind<getEnumerationValue<List>> },
    { method("getInteger", 'MA09', kIndex).returns('long'), bind<&List::getInteger> },
    { method("getLargeInteger", 'MA56', kIndex).returns('doub'), bind<&List::getLargeInteger> },
    { method("getList", 'MA11', kIndex).returns('objD', 'ALst'), bind<getList<List>> },
    { method("getObjectType", 'MA12', kIndex).returns('long'), bind<getObjectType<List>> },
    { method("getObjectValue", 'MA13', kIndex).returns('objD', 'ADtr'), bind<getObjectValue<List>> },
    { method("getPath", 'MA14', kIndex).returns('fss '), bind<getPath<List>> },
    { method("getReference", 'MA15', kIndex).returns('objD', 'ARfr'), bind<getReference<List>> },
    { method("getString", 'MA16', kIndex).returns('utxt'), bind<getString<List>> },
    { method("getType", 'MA17', kIndex).returns('enum', 'e780'), bind<getType<List>> },
    { method("getUnitDoubleType", 'MA18', kIndex).returns('long'), bind<getUnitDoubleType<List>> },
    { method("getUnitDoubleValue", 'MA19', kIndex).returns('doub'), bind<getUnitDoubleValue<List>> },
    { method("getData", 'MA50', kIndex).returns('utxt'), bind<getData<List>> },
    { method("putBoolean", 'MA22', kValue<'bool'>), bind<&List::putBoolean> },
    { method("putClass", 'MA23', kValue<'long'>), bind<&List::putClass> },
    { method("putDouble", 'MA24', kValue<'doub'>), bind<&List::putDouble> },
    { method("putEnumerated", 'MA25', kEnumerated), bind<&List::putEnumerated> },
    { method("putInteger", 'MA26', kValue<'long'>), bind<&List::putInteger> },
    { method("putLargeInteger", 'MA55', kValue<'comp'>), bind<&List::putLargeInteger> },
    { method("putList", 'MA27', kValue<'objD', 'ALst'>), bind<&List::putList> },
    { method("putObject", 'MA28', kObject), bind<&List::putObject> },
    { method("putPath", 'MA29', kValue<'fss '>), bind<&List::putPath> },
    { method("putReference", 'MA30', kValue<'objD', 'ARfr'>), bind<&List::putReference> },
    { method("putString", 'MA31', kValue<'utxt'>), bind<&List::putString> },
    { method("putUnitDouble", 'MA32', kUnitDouble), bind<&List::putUnitDouble> },
    { method("putData", 'MA51', kValue<'utxt'>), bind<&List::putData> },
};

}

const TScriptClass<CLxActionList> CLxActionList::kClass({ "ActionList", "A list of values for an event" },
    kNotInTerminology, kValueMembers<classID>, kProperties, kMethods);
