/*
 * Lets plug-ins build and read references, which are chains of items going from the wanted thing
 * outwards to what contains it. The put functions add at the end, while the get functions look
 * only at the first item. To go further out, a caller asks for the container, which is a new
 * reference without the first item. Errors thrown by the helpers become result codes in answer().
 */
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"

namespace host {

namespace {

using Form = HostReferenceSuite::Form;

// Most references are a property, its object and the document. Scripts make one for every value they read.
void append(CLxHostReferenceHandle handle, ReferenceItem item)
{
    Reference& reference = valueOf(handle);
    if (reference.empty())
        reference.reserve(3);
    reference.push_back(std::move(item));
}

// Make is the function that builds the item, fixed at compile time. The remaining argument types
// are deduced from the suite's field, so one template serves several entries.
template <auto Make, class... Arguments>
HostResult put(CLxHostReferenceHandle reference, HostID classID, Arguments... arguments)
{
    return answer([&] { append(reference, Make(classID, arguments...)); });
}

HostResult putName(CLxHostReferenceHandle reference, HostID classID, HostGlossaHandle name)
{
    // The name is looked up and the item built before append() runs, so a refused name leaves the
    // reference as it was.
    return answer([&] { append(reference, ReferenceItem::byName(classID, valueOf(name))); });
}

HostResult putProperty(CLxHostReferenceHandle reference, HostID classID, HostID key)
{
    // The item takes the key before the class, the reverse of the order here, which is why put()
    // doesn't fit.
    return answer([&] { append(reference, ReferenceItem::property(key, classID)); });
}

const ReferenceItem& firstOf(CLxHostReferenceHandle handle)
{
    const Reference& reference = valueOf(handle);
    if (reference.empty())
        throw Refusal { kNoSuchValue };
    return reference.front();
}

// The form is checked first because items of several forms keep their number in the same field,
// and it would be misread under another form.
const ReferenceItem& firstOf(CLxHostReferenceHandle handle, Form form)
{
    const ReferenceItem& item = firstOf(handle);
    if (item.form != form)
        throw Refusal { kWrongType };
    return item;
}

HostResult getForm(CLxHostReferenceHandle reference, HostID* form)
{
    return answer([&] { *form = firstOf(reference).form; });
}

HostResult getClass(CLxHostReferenceHandle reference, HostID* classID)
{
    return answer([&] { *classID = firstOf(reference).classID; });
}

HostResult getName(CLxHostReferenceHandle reference, HostGlossaHandle* name)
{
    return answer([&] { *name = handles().texts.add(firstOf(reference, Form::kNamed).name); });
}

HostResult getEnumerated(CLxHostReferenceHandle reference, HostID* type, HostID* value)
{
    return answer([&] {
        const ReferenceItem& item = firstOf(reference, Form::kEnumerated);
        *type = item.enumType;
        *value = item.value;
    });
}

// Index, identifier, offset and property key are all read from value; the cast gives the type that
// the suite's field asks for.
template <Form Wanted, class Number> HostResult getNumber(CLxHostReferenceHandle reference, Number* out)
{
    return answer([&] { *out = static_cast<Number>(firstOf(reference, Wanted).value); });
}

HostResult getContainer(CLxHostReferenceHandle handle, CLxHostReferenceHandle* container)
{
    return answer([&] {
        const Reference& reference = valueOf(handle);
        // From property, object and document the container is object and document, then document
        // alone. That last one has no container, and the refusal ends a caller's walk outwards.
        // Each container is a copy with its own handle to free.
        if (reference.size() < 2)
            throw Refusal { kNoSuchValue };
        *container = handles().references.add({ reference.begin() + 1, reference.end() });
    });
}

constexpr HostReferenceSuite kReferenceSuite = {
    .make = makeHandle,
    .free = freeHandle,

    .putName = putName,
    .putIndex = put<ReferenceItem::byIndex>,
    .putIdentifier = put<ReferenceItem::byID>,
    .putOffset = put<ReferenceItem::byOffset>,
    .putEnumerated = put<ReferenceItem::byEnum>,
    .putProperty = putProperty,
    .putClass = put<ReferenceItem::ofClass>,

    .getForm = getForm,
    .getDesiredClass = getClass,
    .getName = getName,
    .getIndex = getNumber<Form::kIndex>,
    .getIdentifier = getNumber<Form::kIdentifier>,
    .getOffset = getNumber<Form::kOffset>,
    .getEnumerated = getEnumerated,
    .getProperty = getNumber<Form::kProperty>,
    .getContainer = getContainer,
};

}

std::span<const SuiteRow> referenceSuites()
{
    static constexpr SuiteRow rows[] = { { HostReferenceSuite::kName, 3, &kReferenceSuite } };
    return rows;
}

}
