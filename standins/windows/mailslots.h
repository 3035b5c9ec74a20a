#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Mailslots carry whole messages to the program that serves the name "\\.\mailslot\NAME", from any process of
// the same user. CreateFileW opens one for writing; each WriteFile is a message. ReadFile takes the next one.

constexpr DWORD MAILSLOT_NO_MESSAGE = 0xFFFFFFFF;

struct SECURITY_ATTRIBUTES;

// Fails with ERROR_ALREADY_EXISTS while a program serves the name. Larger messages than the maximum are
// thrown away unread; 0 stands for any size that a DWORD can tell. Reading never waits, whatever the
// time-out.
STANDIN_API HANDLE CreateMailslotA(
    const char* name, DWORD maximumSize, DWORD readTimeout, SECURITY_ATTRIBUTES* security);
// Any of the places may be null. Messages that arrive while earlier ones wait may not be counted yet. Fails
// with ERROR_FILE_NOT_FOUND when the place of all mailslots was deleted: it can be created anew then.
STANDIN_API BOOL GetMailslotInfo(
    HANDLE slot, DWORD* maximumSize, DWORD* nextSize, DWORD* count, DWORD* readTimeout);

// Other programs find the name free from now on. What they have written before can still be read, and nothing
// else comes: a program that ends its mailslot after that has missed none.
STANDIN_API BOOL closeToMail(HANDLE slot);

// For the loop of a program that has nothing to do: waits until a message reaches a mailslot of this process,
// for so long at most. Answers whether one did.
STANDIN_API bool waitForMail(DWORD milliseconds);
