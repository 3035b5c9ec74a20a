/*
 * Makes the steps of references and tells apart what they mean. The factories put whatever a form
 * needs into the same few fields, so value can be read only after form has been checked.
 */
#include "standins/host/model/reference.h"

#include "standins/host/model/host_error.h"
#include "standins/host/suites.h"

namespace host {

using Form = HostReferenceSuite;

ReferenceItem ReferenceItem::ofClass(HostID classID)
{
    return { Form::kClass, classID };
}

ReferenceItem ReferenceItem::byIndex(HostID classID, uint32_t index)
{
    return { Form::kIndex, classID, index };
}

ReferenceItem ReferenceItem::byID(HostID classID, uint32_t id)
{
    return { Form::kIdentifier, classID, id };
}

ReferenceItem ReferenceItem::byName(HostID classID, std::u16string name)
{
    return { Form::kNamed, classID, 0, 0, std::move(name) };
}

ReferenceItem ReferenceItem::byOffset(HostID classID, int32_t offset)
{
    // The offset keeps its bits but loses its sign: -1 is stored as 0xFFFFFFFF, and a reader has
    // to cast it back to int32_t.
    return { Form::kOffset, classID, static_cast<uint32_t>(offset) };
}

ReferenceItem ReferenceItem::byEnum(HostID classID, HostID type, HostID value)
{
    return { Form::kEnumerated, classID, value, type };
}

ReferenceItem ReferenceItem::target(HostID classID)
{
    return byEnum(classID, 'Ordn', 'Trgt');
}

ReferenceItem ReferenceItem::property(HostID key, HostID classID)
{
    return { Form::kProperty, classID, key };
}

bool ReferenceItem::isBackgroundLayer() const
{
    return form == Form::kProperty && value == 'Bckg' && (classID == 'BckL' || classID == 'Lyr ');
}

bool ReferenceItem::isWorkPath() const
{
    return form == Form::kProperty && value == 'WrPt' && classID == 'Path';
}

bool ReferenceItem::isProperty() const
{
    // Both exceptions have the form of a property, so testing the form alone would take them for
    // one.
    return form == Form::kProperty && !isBackgroundLayer() && !isWorkPath();
}

const ReferenceItem& firstOf(std::span<const ReferenceItem> reference)
{
    if (reference.empty())
        throw Refusal { kBadParameter, u"The reference is empty." };
    // The result points into the caller's items and lives no longer than they do.
    return reference.front();
}

}
