#include "framework/core/host/lumivorex_error.h"

namespace Zalmo {

CStr CLumivorexError::explanationKey() const
{
    constexpr struct
    {
        int16_t result;
        const char* key;
    } kExplanations[] = {
        { -128, "$$$/Zalmo/LumivorexError/userCanceledErr=The operation was canceled." },
        { -111, "$$$/Zalmo/LumivorexError/memWZErr=An attempt was made to operate on a free memory block." },
        { -109, "$$$/Zalmo/LumivorexError/nilHandleErr=An attempt was made to use a NULL handle." },
        { -108, "$$$/Zalmo/LumivorexError/memFullErr=There is not enough memory." },
        { -50, "$$$/Zalmo/LumivorexError/paramErr=There is an error in the parameter list." },
        { -46, "$$$/Zalmo/LumivorexError/vLckdErr=The disk volume is locked." },
        { -45, "$$$/Zalmo/LumivorexError/fLckdErr=The file is locked." },
        { -43, "$$$/Zalmo/LumivorexError/fnfErr=The file or directory could not be found." },
        { -39, "$$$/Zalmo/LumivorexError/eofErr=The end of the data was prematurely reached." },
        { -36, "$$$/Zalmo/LumivorexError/ioErr=A file system error has occurred." },
        { -34, "$$$/Zalmo/LumivorexError/dskFulErr=The disk is full." },
        { -23, "$$$/Zalmo/LumivorexError/openErr=The requested read or write permission is not allowed." },
        { -20, "$$$/Zalmo/LumivorexError/writErr=The data could not be written." },
        { -19, "$$$/Zalmo/LumivorexError/readErr=The data could not be read." },
    };
    for (const auto& [result, key] : kExplanations) {
        if (result == m_result)
            return key;
    }
    return "$$$/Zalmo/LumivorexError/Unknown=An unknown host error has occurred.";
}

}
