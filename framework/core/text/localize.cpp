#include "framework/core/text/localize.h"

#include "framework/core/process/process.h"
#include "framework/core/text/string.h"
#include "standins/windows/drawing.h"
#include "standins/windows/text.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr char kDefaultLanguage[] = "en_US";

struct LanguageRow
{
    const char* language;
    LANGID ids[46];
};

constexpr LanguageRow kLanguages[] = {
    { "en_US",
        { 0x0436, 0x041C, 0x0402, 0x0423, 0x0004, 0x041A, 0x0009, 0x0409, 0x0809, 0x0C09, 0x1009, 0x1409,
            0x1809, 0x1C09, 0x2009, 0x2409, 0x2809, 0x2C09, 0x3009, 0x3409, 0x0425, 0x0438, 0x043C, 0x0439,
            0x040F, 0x0421, 0x0426, 0x0427, 0x042F, 0x043E, 0x043A, 0x0417, 0x0A1A, 0x0C1A, 0x081A, 0x041B,
            0x0424, 0x042E, 0x0430, 0x0431, 0x0432, 0x0420, 0x0434, 0x043D, 0x0435 } },
    { "ar_AE",
        { 0x0001, 0x0401, 0x0801, 0x0C01, 0x1001, 0x1401, 0x1801, 0x1C01, 0x2001, 0x2401, 0x2801, 0x2C01,
            0x3001, 0x3401, 0x3801, 0x3C01, 0x4001 } },
    { "es_ES",
        { 0x042D, 0x0403, 0x0456, 0x000A, 0x2C0A, 0x400A, 0x340A, 0x240A, 0x140A, 0x1C0A, 0x300A, 0x440A,
            0x100A, 0x480A, 0x080A, 0x4C0A, 0x180A, 0x3C0A, 0x280A, 0x500A, 0x0C0A, 0x040A, 0x380A,
            0x200A } },
    { "zh_TW", { 0x0404, 0x0C04, 0x1004, 0x1404 } },
    { "zh_CN", { 0x0804 } },
    { "cs_CZ", { 0x0405 } },
    { "da_DK", { 0x0006, 0x0406 } },
    { "nl_NL", { 0x0013, 0x0413, 0x0813 } },
    { "ar_AR", { 0x0429 } },
    { "fi_FI", { 0x040B } },
    { "fr_FR", { 0x000C, 0x040C, 0x080C, 0x0C0C, 0x100C, 0x140C, 0x180C } },
    { "de_DE", { 0x0007, 0x0407, 0x0807, 0x0C07, 0x1007, 0x1407 } },
    { "el_GR", { 0x0008, 0x0408 } },
    { "he_IL", { 0x040D } },
    { "hu_HU", { 0x040E } },
    { "it_IT", { 0x0010, 0x0410, 0x0810 } },
    { "ja_JP", { 0x0011, 0x0411 } },
    { "ko_KR", { 0x0012, 0x0412 } },
    { "no_NO", { 0x0014, 0x0414, 0x0814 } },
    { "pl_PL", { 0x0415 } },
    { "pt_BR", { 0x0016, 0x0416, 0x0816 } },
    { "ro_RO", { 0x0418, 0x8418 } },
    { "ru_RU", { 0x0419, 0x0819 } },
    { "sv_SE", { 0x001D, 0x081D, 0x041D } },
    { "th_TH", { 0x041E } },
    { "tr_TR", { 0x041F } },
    { "uk_UA", { 0x0422 } },
    { "vi_VI", { 0x042A } },
};

const char* languageOfSystem()
{
    const LANGID id = GetUserDefaultUILanguage();
    const auto row = std::ranges::find_if(kLanguages,
        [id](const LanguageRow& row) { return std::ranges::find(row.ids, id) != std::end(row.ids); });
    return row == std::end(kLanguages) ? kDefaultLanguage : row->language;
}

struct LocaleCharacters
{
    char32_t decimal = read(LOCALE_SDECIMAL, '.');
    char32_t thousands = read(LOCALE_STHOUSAND, ',');
    char32_t positive = read(LOCALE_SPOSITIVESIGN, '+');
    char32_t negative = read(LOCALE_SNEGATIVESIGN, '-');

    static char32_t read(DWORD kind, char32_t fallback)
    {
        char16_t text[3] = {};
        GetLocaleInfoW(LOCALE_USER_DEFAULT, kind, text, 3);
        return text[0] ? text[0] : fallback;
    }
};

const LocaleCharacters& localeCharacters()
{
    static const LocaleCharacters characters;
    return characters;
}

uint8_t readSystemFontCharset()
{
    constexpr uint8_t kDefaultCharset = 1;
    LOGFONTW font {};
    const HGDIOBJ systemFont = GetStockObject(SYSTEM_FONT);
    return systemFont && GetObjectW(systemFont, sizeof(font), &font) ? font.lfCharSet : kDefaultCharset;
}

}

CStr getUILanguage()
{
    CProcess* process = CProcess::getCurrent();
    return process ? process->getUILanguage() : computeUILanguage();
}

CStr computeUILanguage()
{
    static const CStr language = [] {
        const CStr translated = CStr("$$$/Zalmo/Language=<default>").localize();
        return translated.isEmpty() || translated == "<default>" ? CStr(languageOfSystem()) : translated;
    }();
    return language;
}

int32_t minimumFontSizeForLanguage(int32_t size)
{
    static constexpr std::pair<const char*, int32_t> kMinimums[] = { { "ja", 11 }, { "zh", 12 },
        { "ko", 11 } };

    const CStr language = getUILanguage();
    for (const auto& [prefix, minimum] : kMinimums)
        if (language.startsWith(prefix, CStr::Case::Ignore))
            return std::max(size, minimum);
    return size;
}

void defaultDialogFontName(CStr& name)
{
    name = getUILanguage().startsWith("zh_CN", CStr::Case::Ignore) ? "NSimSun-18030" : "Tahoma";
}

char32_t getDecimalSeparator()
{
    return localeCharacters().decimal;
}

char32_t getThousandsSeparator()
{
    return localeCharacters().thousands;
}

char32_t getPositiveSign()
{
    return localeCharacters().positive;
}

char32_t getNegativeSign()
{
    return localeCharacters().negative;
}

char32_t getPercentSign()
{
    return '%';
}

uint8_t getSystemFontCharset()
{
    static const uint8_t charset = readSystemFontCharset();
    return charset;
}

uint32_t getAnsiCodePage()
{
    return GetACP();
}

}
