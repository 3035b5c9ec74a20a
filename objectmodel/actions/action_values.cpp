#include "objectmodel/actions/action_values.h"

DescValueType toDescValueType(HostID hostType)
{
    static constexpr struct
    {
        HostID hostType;
        DescValueType type;
    } kTypes[] = {
        { 'long', DescValueType::INTEGERTYPE },
        { 'doub', DescValueType::DOUBLETYPE },
        { 'UntF', DescValueType::UNITDOUBLE },
        { 'TEXT', DescValueType::STRINGTYPE },
        { 'bool', DescValueType::BOOLEANTYPE },
        { 'VlLs', DescValueType::LISTTYPE },
        { 'Objc', DescValueType::OBJECTTYPE },
        { 'GlbO', DescValueType::OBJECTTYPE },
        { 'enum', DescValueType::ENUMERATEDTYPE },
        { 'obj ', DescValueType::REFERENCETYPE },
        { 'type', DescValueType::CLASSTYPE },
        { 'GlbC', DescValueType::CLASSTYPE },
        { 'alis', DescValueType::ALIASTYPE },
        { 'Pth ', DescValueType::ALIASTYPE },
        { 'tdta', DescValueType::RAWTYPE },
        { 'comp', DescValueType::LARGEINTEGERTYPE },
    };
    for (const auto& row : kTypes)
        if (row.hostType == hostType)
            return row.type;
    Plexa::throwError(Fault::Internal);
}
