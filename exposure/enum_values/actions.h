#pragma once

#include "exposure/script_enums.h"

// Descriptors and references: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kDescValueType[] = {
    { "INTEGERTYPE", 'e781', DescValueType::INTEGERTYPE },
    { "DOUBLETYPE", 'e782', DescValueType::DOUBLETYPE },
    { "UNITDOUBLE", 'e783', DescValueType::UNITDOUBLE },
    { "STRINGTYPE", 'e784', DescValueType::STRINGTYPE },
    { "BOOLEANTYPE", 'e785', DescValueType::BOOLEANTYPE },
    { "LISTTYPE", 'e786', DescValueType::LISTTYPE },
    { "OBJECTTYPE", 'e787', DescValueType::OBJECTTYPE },
    { "ENUMERATEDTYPE", 'e789', DescValueType::ENUMERATEDTYPE },
    { "REFERENCETYPE", 'e790', DescValueType::REFERENCETYPE },
    { "CLASSTYPE", 'e791', DescValueType::CLASSTYPE },
    { "ALIASTYPE", 'e793', DescValueType::ALIASTYPE },
    { "RAWTYPE", 'e794', DescValueType::RAWTYPE },
    { "LARGEINTEGERTYPE", 'e795', DescValueType::LARGEINTEGERTYPE },
};

constexpr EnumValueDescription kReferenceFormType[] = {
    { "NAME", 'e801', ReferenceFormType::NAME, nullptr, "ReferenceNameType" },
    { "INDEX", 'e802', ReferenceFormType::INDEX, nullptr, "ReferenceIndexType" },
    { "IDENTIFIER", 'e803', ReferenceFormType::IDENTIFIER, nullptr, "ReferenceIdentifierType" },
    { "OFFSET", 'e804', ReferenceFormType::OFFSET, nullptr, "ReferenceOffsetType" },
    { "ENUMERATED", 'e789', ReferenceFormType::ENUMERATED, nullptr, "ReferenceEnumeratedType" },
    { "PROPERTY", 'e805', ReferenceFormType::PROPERTY, nullptr, "ReferencePropertyType" },
    { "CLASSTYPE", 'e791', ReferenceFormType::CLASSTYPE, nullptr, "ReferenceClassType" },
};

}
