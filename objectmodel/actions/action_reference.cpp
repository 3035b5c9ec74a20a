#include "objectmodel/actions/action_reference.h"

#include "objectmodel/actions/action_values.h"

using namespace Plexa;

using Reference = CLxHostReference;

namespace {

template <int ValueType>
constexpr ParameterDescription kClassAnd[] = { parameter("DesiredClass", 0, 'long'),
    parameter("Value", 0, ValueType) };
constexpr ParameterDescription kClass[] = { parameter("DesiredClass", 0, 'long') };
constexpr ParameterDescription kClassAndEnumerated[] = { parameter("DesiredClass", 0, 'long'),
    parameter("EnumType", 0, 'long'), parameter("Value", 0, 'long') };

LiveRef<CLxActionReference> getContainer(const Reference& reference)
{
    auto container = newProxy<CLxActionReference>();
    reference.getContainer(container->getHostReference());
    return container;
}

HostID getEnumeratedType(const Reference& reference)
{
    return reference.getEnumerated().type;
}

HostID getEnumeratedValue(const Reference& reference)
{
    return reference.getEnumerated().value;
}

ReferenceFormType getForm(const Reference& reference)
{
    switch (reference.getForm()) {
    case HostReferenceSuite::kNamed:
        return ReferenceFormType::NAME;
    case HostReferenceSuite::kIndex:
        return ReferenceFormType::INDEX;
    case HostReferenceSuite::kIdentifier:
        return ReferenceFormType::IDENTIFIER;
    case HostReferenceSuite::kOffset:
        return ReferenceFormType::OFFSET;
    case HostReferenceSuite::kEnumerated:
        return ReferenceFormType::ENUMERATED;
    case HostReferenceSuite::kProperty:
        return ReferenceFormType::PROPERTY;
    case HostReferenceSuite::kClass:
        return ReferenceFormType::CLASSTYPE;
    }
    throwError(Fault::Internal);
}

constexpr MethodRow<Reference> kMethods[] = {
    { method("getContainer", 'MA33').returns('objD', 'ARfr'), bind<getContainer> },
    { method("getDesiredClass", 'MA34').returns('long'), bind<&Reference::getDesiredClass> },
    { method("getEnumeratedType", 'MA35').returns('long'), bind<getEnumeratedType> },
    { method("getEnumeratedValue", 'MA36').returns('long'), bind<getEnumeratedValue> },
    { method("getForm", 'MA37').returns('enum', 'e800'), bind<getForm> },
    { method("getIdentifier", 'MA38').returns('long'), bind<&Reference::getIdentifier> },
    { method("getIndex", 'MA39').returns('long'), bind<&Reference::getIndex> },
    { method("getName", 'MA40').returns('utxt'), bind<&Reference::getName> },
    { method("getOffset", 'MA41').returns('long'), bind<&Reference::getOffset> },
    { method("getProperty", 'MA42').returns('long'), bind<&Reference::getProperty> },
    { method("putClass", 'MA43', kClass), bind<&Reference::putClass> },
    { method("putEnumerated", 'MA44', kClassAndEnumerated), bind<&Reference::putEnumerated> },
    { method("putIdentifier", 'MA45', kClassAnd<'long'>), bind<&Reference::putIdentifier> },
    { method("putIndex", 'MA46', kClassAnd<'long'>), bind<&Reference::putIndex> },
    { method("putName", 'MA47', kClassAnd<'utxt'>), bind<&Reference::putName> },
    { method("putOffset", 'MA48', kClassAnd<'long'>), bind<&Reference::putOffset> },
    { method("putProperty", 'MA49', kClassAnd<'long'>)
            .help("comes first, then its layer, then the document; the other way round it is ignored, and "
                  "executeActionGet gives all properties"),
        bind<&Reference::putProperty> },
};

}

const TScriptClass<CLxActionReference> CLxActionReference::kClass(
    { "ActionReference", "A reference to an object for an event" }, kNotInTerminology, kValueMembers<classID>,
    kMethods);
