/*
 * Answers version questions as a system 6.2 without a service pack. VerSetConditionMask packs one
 * comparison per field into a mask, and VerifyVersionInfoW unpacks it through conditionOf, so both
 * must keep to the same three-bit layout.
 */
#include "standins/windows/errors.h"
#include "standins/windows/modules.h"
#include <array>
#include <bit>

namespace {

struct VersionField
{
    DWORD mask;
    DWORD ours;
    DWORD wanted;
};

constexpr int kBitsPerCondition = 3;

BYTE conditionOf(DWORD field, DWORDLONG conditions)
{
    // Field 4 has two trailing zero bits, so its condition is in bits 6 to 8.
    return conditions >> std::countr_zero(field) * kBitsPerCondition & 7;
}

}

DWORDLONG VerSetConditionMask(DWORDLONG conditions, DWORD field, BYTE condition)
{
    // Zero has 32 trailing zeros, and a shift by 96 would be undefined.
    if (!field)
        return conditions;
    return conditions | DWORDLONG { condition } << std::countr_zero(field) * kBitsPerCondition;
}

BOOL VerifyVersionInfoW(OSVERSIONINFOEXW* wanted, DWORD fields, DWORDLONG conditions)
{
    const std::array<VersionField, 3> parts { {
        { VER_MAJORVERSION, 6, wanted->dwMajorVersion },
        { VER_MINORVERSION, 2, wanted->dwMinorVersion },
        { VER_SERVICEPACKMAJOR, 0, wanted->wServicePackMajor },
    } };
    // A smaller part counts only while the greater ones are equal.
    for (const auto& [mask, ours, theirs] : parts) {
        if (!(fields & mask))
            continue;
        if (conditionOf(mask, conditions) != VER_GREATER_EQUAL) {
            SetLastError(ERROR_INVALID_PARAMETER);
            return FALSE;
        }
        // Wanted 6.1 passes at the minor version, as 2 > 1; wanted 6.3 fails there.
        if (ours != theirs) {
            SetLastError(ours > theirs ? ERROR_SUCCESS : ERROR_OLD_WIN_VERSION);
            return ours > theirs;
        }
    }
    return TRUE;
}

BOOL InitCommonControlsEx(const INITCOMMONCONTROLSEX* classes)
{
    return classes && classes->dwSize == sizeof *classes;
}
