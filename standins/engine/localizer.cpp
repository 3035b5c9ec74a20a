#include "standins/engine/localizer.h"

#include "standins/engine/error_texts.h"
#include <algorithm>
#include <vector>

namespace VxCore {

namespace {

constexpr std::u16string_view kKeyStart = u"$$$/";

// From the base to the top. Never destroyed: localizers with a static life leave it when the process ends.
std::vector<Localizer*>& localizers()
{
    static auto& stack = *new std::vector<Localizer*> { nullptr };
    return stack;
}

// The first answer from the top wins.
template <class Question> bool askFromTop(Question question)
{
    std::vector<Localizer*>& stack = localizers();
    return std::any_of(stack.rbegin(), stack.rend(),
        [&question](Localizer* localizer) { return localizer && question(*localizer); });
}

}

Localizer::~Localizer()
{
    std::vector<Localizer*>& stack = localizers();
    if (stack.front() == this)
        stack.front() = nullptr;
    stack.erase(std::remove(stack.begin() + 1, stack.end(), this), stack.end());
}

bool Localizer::getGlossa(String&, const String&, const String&)
{
    return false;
}

bool Localizer::getLocale(String&)
{
    return false;
}

bool Localizer::getErrorMsg(int code, String& message)
{
    const String* text = ErrorTexts::find(code);
    if (text)
        message = *text;
    return text != nullptr;
}

void Localizer::set(Localizer* base)
{
    localizers().front() = base;
}

void Localizer::push(Localizer* localizer)
{
    if (localizer)
        localizers().push_back(localizer);
}

void Localizer::localize(String& text)
{
    if (!text.view().starts_with(kKeyStart))
        return;
    String locale = currentLocale();
    if (askFromTop([&](Localizer& localizer) { return localizer.getGlossa(text, locale); }))
        return;
    std::size_t sign = text.view().find(u'=');
    if (sign != std::u16string_view::npos)
        text = String(text.view().substr(sign + 1));
}

void Localizer::getErrorMessage(int code, String& message)
{
    if (!askFromTop([&](Localizer& localizer) { return localizer.getErrorMsg(code, message); })) {
        const String* text = ErrorTexts::find(code);
        message = text ? *text : String("Unknown error");
    }
    localize(message);
}

String Localizer::currentLocale()
{
    String locale;
    if (!askFromTop([&locale](Localizer& localizer) { return localizer.getLocale(locale); }))
        locale = u"en_US";
    return locale;
}

}
