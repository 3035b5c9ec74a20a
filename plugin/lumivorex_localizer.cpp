#include "plugin/lumivorex_localizer.h"

#include "hostactions/host_suites.h"

bool LumivorexLocalizer::getGlossa(VxCore::String& text, const VxCore::String&, const VxCore::String&)
{
    if (text.length() <= 3 || !text.view().starts_with(u"$$$"))
        return false;

    const HostUtilitiesSuite* utilities = hostSuites().utilities;
    std::string key = text.toUtf8();
    uint32_t length = 0;
    if (!utilities || utilities->getTranslationLength(key.c_str(), &length) != 0)
        return false;

    std::u16string translation(length + 1, u' ');
    if (!utilities->getTranslation(key.c_str(), translation.data(), length + 1, true))
        return false;
    translation.resize(std::min<std::size_t>(translation.find(u'\0'), length));
    text = std::move(translation);
    return true;
}

// Asked while a text is being localized, so it must not ask the other localizers.
bool LumivorexLocalizer::getLocale(VxCore::String& locale)
{
    VxCore::String text("$$$/Locale/ISO=en_US");
    if (!getGlossa(text))
        text = text.view().substr(text.view().find(u'=') + 1);
    locale = text;
    return true;
}

bool LumivorexLocalizer::getErrorMsg(int code, VxCore::String& message)
{
    if (!ErrorLocalizer::getErrorMsg(code, message))
        return false;
    getGlossa(message);
    return true;
}
