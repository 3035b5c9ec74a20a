/*
 * Holds the locale settings of the user for the whole process and answers the Win32 questions
 * about them. setUserLocale replaces them as a whole, and each question works on a copy taken
 * under the same lock, so it never sees half of a change.
 */
#include "standins/windows/kernel/out_text.h"
#include "standins/windows/text.h"
#include "standins/windows/windows_driver.h"
#include <mutex>

namespace {

struct CurrentLocale
{
    std::mutex lock;
    WindowsDriver::UserLocale values;

    static CurrentLocale& instance()
    {
        static auto& current = *new CurrentLocale;
        return current;
    }
};

WindowsDriver::UserLocale userLocale()
{
    CurrentLocale& current = CurrentLocale::instance();
    std::lock_guard guard(current.lock);
    return current.values;
}

}

void WindowsDriver::setUserLocale(const UserLocale& locale)
{
    CurrentLocale& current = CurrentLocale::instance();
    std::lock_guard guard(current.lock);
    current.values = locale;
}

LCID GetUserDefaultLCID()
{
    return userLocale().language;
}

LANGID GetUserDefaultUILanguage()
{
    return userLocale().language;
}

// Answers the units written with the terminator. Every locale asked for is the user's own.
INT GetLocaleInfoW(LCID, DWORD kind, WCHAR* buffer, INT size)
{
    // The copy has to live until the end, because text points into it. It also keeps the length
    // and the text in step if another thread sets a new locale meanwhile.
    const WindowsDriver::UserLocale locale = userLocale();
    const std::u16string* text = kind == LOCALE_SDECIMAL ? &locale.decimalSeparator
        : kind == LOCALE_STHOUSAND                       ? &locale.thousandsSeparator
        : kind == LOCALE_SPOSITIVESIGN                   ? &locale.positiveSign
        : kind == LOCALE_SNEGATIVESIGN                   ? &locale.negativeSign
        : kind == LOCALE_SISO639LANGNAME                 ? &locale.languageCode
        : kind == LOCALE_SISO3166CTRYNAME                ? &locale.countryCode
                                                         : nullptr;
    if (!text || size < 0) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return 0;
    }
    const INT needed = static_cast<INT>(text->size()) + 1;
    // A size of 0 only asks for the length, so it is answered before the buffer is looked at,
    // which may be null here. A separator of one unit gives 2.
    if (size == 0)
        return needed;
    // Nothing is cut off: a text that does not fit with its terminator leaves the buffer as it
    // was.
    if (!buffer || size < needed) {
        SetLastError(ERROR_INSUFFICIENT_BUFFER);
        return 0;
    }
    writeText(*text, buffer, size);
    return needed;
}
