#pragma once

#include "exposure/class_description.h"
#include "standins/windows/com.h"
#include <vector>

namespace Plexa {

// The ids by which COM knows the script classes, and the library that describes them. Programs keep them: an
// id is made from the class's code and never changes.
inline constexpr GUID kTypeLibraryID { 0x4C780001, 0x4456, 0x11E6,
    { 0x9A, 0x2B, 0x4C, 0x58, 0x44, 0x56, 0x00, 0x01 } };
// The interface by which the plug-in knows its own objects again.
inline constexpr GUID kComBaseID { 0x4C780002, 0x4456, 0x11E6,
    { 0x9A, 0x2B, 0x4C, 0x58, 0x44, 0x56, 0x00, 0x01 } };

struct ComClassIDs
{
    GUID interfaceID;
    GUID classID;
};
// Error 1200 for a class that COM does not know.
ComClassIDs getComClassGuids(FourCharID classCode);

// The classes whose objects other programs can make: the Application, and the creatable ones.
const std::vector<FourCharID>& getComClassTable();

}
