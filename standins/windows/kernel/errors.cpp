/*
 * Holds the last error of the thread and turns error codes into English text. Failing calls store
 * a code with SetLastError, GetLastError reads it back, and FormatMessageW looks the text up in a
 * fixed table.
 */
#include "standins/windows/errors.h"

#include "standins/windows/kernel/out_text.h"

namespace {

// Each thread has its own, so a failure in one does not change what another reads. A new thread
// starts with ERROR_SUCCESS.
thread_local DWORD lastError = ERROR_SUCCESS;

struct ErrorText
{
    DWORD code;
    std::u16string_view text;
};

// Searched from the start for an equal code, so the order is free as long as each code stands
// once.
constexpr ErrorText kErrorTexts[] = {
    { ERROR_SUCCESS, u"The operation was successful." },
    { ERROR_INVALID_FUNCTION, u"The function is not valid here." },
    { ERROR_FILE_NOT_FOUND, u"The file could not be found." },
    { ERROR_PATH_NOT_FOUND, u"The path could not be found." },
    { ERROR_ACCESS_DENIED, u"Access is denied." },
    { ERROR_INVALID_HANDLE, u"The handle is not valid." },
    { ERROR_NOT_ENOUGH_MEMORY, u"There is not enough memory for this command." },
    { ERROR_OUTOFMEMORY, u"There is not enough memory to finish this operation." },
    { ERROR_INVALID_DRIVE, u"The drive could not be found." },
    { ERROR_NOT_SAME_DEVICE, u"The file cannot be moved to another drive." },
    { ERROR_NO_MORE_FILES, u"There are no more files." },
    { ERROR_GEN_FAILURE, u"A device of the system does not work." },
    { ERROR_SHARING_VIOLATION, u"The file is in use by another program." },
    { ERROR_HANDLE_EOF, u"The end of the file was reached." },
    { ERROR_FILE_EXISTS, u"The file exists." },
    { ERROR_CANNOT_MAKE, u"The file or folder cannot be made there." },
    { ERROR_INVALID_PARAMETER, u"A parameter is not correct." },
    { ERROR_DISK_FULL, u"There is not enough space on the disk." },
    { ERROR_INSUFFICIENT_BUFFER, u"The buffer is too small." },
    { ERROR_INVALID_NAME, u"The name of the file or folder is not valid." },
    { ERROR_MOD_NOT_FOUND, u"The module could not be found." },
    { ERROR_PROC_NOT_FOUND, u"The procedure could not be found." },
    { ERROR_NEGATIVE_SEEK, u"The position lies before the beginning of the file." },
    { ERROR_DIR_NOT_EMPTY, u"The folder is not empty." },
    { ERROR_ALREADY_EXISTS, u"The file exists already." },
    { ERROR_DIRECTORY, u"The name of the folder is not valid." },
    { ERROR_INVALID_WINDOW_HANDLE, u"The window handle is not valid." },
};

}

DWORD GetLastError()
{
    return lastError;
}

void SetLastError(DWORD code)
{
    lastError = code;
}

DWORD FormatMessageW(DWORD flags, const void*, DWORD code, DWORD, WCHAR* buffer, DWORD size, void*)
{
    // Only the texts of the system exist here. The nameless parameters, among them the language,
    // change nothing.
    if (!(flags & FORMAT_MESSAGE_FROM_SYSTEM) || !buffer) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return 0;
    }
    const auto* found = std::ranges::find(kErrorTexts, code, &ErrorText::code);
    // A code without an entry makes the call fail rather than give a general text.
    if (found == std::end(kErrorTexts)) {
        SetLastError(ERROR_MR_MID_NOT_FOUND);
        return 0;
    }
    // The terminator needs a place too: "Access is denied." has 17 units, so a size of 17 fails
    // and 18 is enough.
    if (size <= found->text.size()) {
        SetLastError(ERROR_INSUFFICIENT_BUFFER);
        return 0;
    }
    return writeText(found->text, buffer, size);
}
