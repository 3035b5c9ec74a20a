#include "plugin/com/com_ids.h"

#include "exposure/script_class.h"
#include "hostactions/errors.h"

namespace Plexa {

namespace {

constexpr FourCharID kApplicationClass = 'capp';

constexpr GUID idFor(FourCharID classCode, BYTE kind)
{
    return { classCode, 0x4456, 0x11E6, { 0x9A, 0x2B, 0x4C, 0x58, 0x44, 0x56, 0x01, kind } };
}

}

ComClassIDs getComClassGuids(FourCharID classCode)
{
    const ScriptClass* const found = findClassDescription(classCode);
    if (!found || found->availability.com == kAbsent)
        throwError(Fault::Internal);
    return { idFor(classCode, 1), idFor(classCode, 2) };
}

const std::vector<FourCharID>& getComClassTable()
{
    static const auto table = [] {
        std::vector<FourCharID> codes { kApplicationClass };
        for (const ScriptClass* each : classDictionary())
            if (each->canCreate() && each->availability.com != kAbsent)
                codes.push_back(each->code);
        return codes;
    }();
    return table;
}

}
