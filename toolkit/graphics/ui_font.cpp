#include "toolkit/graphics/ui_font.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/peers/factory.h"
#include "toolkit/script_values.h"
#include <charconv>
#include <cmath>
#include <limits>

namespace Vantix {

namespace {

constexpr const char* kClassname = "VantixFont";
constexpr double kUsualSize = 10;

constexpr Plexa::ComponentRow<UIFont> kMembers[] = {
    { "family", 'fmly', kSharedReadOnly, nullptr, Plexa::reading<&UIFont::getFontName> },
    { "name", 'name', kSharedReadOnly, nullptr, Plexa::reading<&UIFont::getFontName> },
    { "size", 'size', kSharedReadOnly, nullptr, Plexa::reading<&UIFont::getFontSize> },
    { "style", 'styl', kSharedReadOnly, nullptr, Plexa::reading<&UIFont::getFontStyle> },
    { "substitute", 'subs', kSharedReadOnly, nullptr, Plexa::reading<&UIFont::getFontSubstituteName> },
};
constinit const UIFont::Table kTable(kMembers);

// The number with which the text begins; 0 without one. A point ends the whole part in every country.
double leadingNumber(std::u16string_view text)
{
    const std::string digits = String(text).trimmed().toUtf8();
    double number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

UIFont::Style styleOf(const Variant& value)
{
    if (value.isUndefined())
        return UIFont::kRegular;
    const String* text = value.getString();
    if (text && text->isEmpty())
        return UIFont::kRegular;
    if (!text && !value.isNumber())
        throw RuntimeError(VxCore::kBadArgument, value);
    const Variant wanted = text ? Variant(text->toUpper()) : Variant(getUnsignedArgument(value));
    const NamedNumber* known = findNamed(kFontStyles, wanted);
    if (!known)
        throw RuntimeError(kBadFontStyle, wanted);
    return UIFont::Style(known->number);
}

}

// What a font is made of, before its style is known to be one.
struct UIFont::Description
{
    String family;
    String substitute;
    Variant style;
    double size = kUsualSize;

    // The application may have a font of that name.
    explicit Description(const String& name)
        : family(name)
        , style(kRegular)
    {
        const VantixBase* toolkit = VantixBase::getInstance();
        if (!toolkit)
            return;
        const auto fonts = toolkit->getApplicationFonts();
        const auto found = fonts.find(name.toLower());
        if (found == fonts.end())
            return;
        family = found->second->getFontName();
        style = found->second->getStyle();
        size = found->second->getFontSize();
    }

    // "Family||Substitute-Style:Size". Where the style is given apart, "-" and ":" belong to the names.
    enum class Style { InText, Apart };
    static Description parse(const String& text, Style place)
    {
        const String trimmed = text.trimmed();
        std::u16string_view rest = trimmed;
        const auto takeUpTo = [&rest](std::u16string_view ends) {
            const std::u16string_view taken = rest.substr(0, rest.find_first_of(ends));
            rest.remove_prefix(taken.size());
            return String(taken);
        };
        const auto skip = [&rest](std::u16string_view mark) {
            const bool isThere = rest.starts_with(mark);
            rest.remove_prefix(isThere ? mark.size() : 0);
            return isThere;
        };

        const bool isWhole = place == Style::InText;
        Description result(takeUpTo(isWhole ? u"|-:" : u"|").trimmed());
        if (skip(u"||"))
            result.substitute = takeUpTo(isWhole ? u"-:" : u"").trimmed();
        if (!isWhole)
            return result;
        if (skip(u"-"))
            result.style = takeUpTo(u":");
        if (!skip(u":"))
            return result;
        result.size = leadingNumber(rest);
        if (!(result.size > 0 && std::isfinite(result.size)))
            throw RuntimeError(VxCore::kBadArgument, text);
        return result;
    }

    static Description read(LiveObject& object)
    {
        const auto read = [&object](const char* name) {
            Variant value;
            getPropertyByName(object, name, value);
            return value;
        };
        const Variant family = read("family");
        if (family.isUndefined())
            throw RuntimeError(VxCore::kBadArgument, &object);
        Description result(family.toString());
        if (const Variant substitute = read("substitute"); !substitute.isUndefined())
            result.substitute = substitute.toString();
        if (const Variant style = read("style"); !style.isUndefined())
            result.style = style;
        if (const Variant size = read("size"); !size.isUndefined())
            result.size = getNumberArgument(size);
        return result;
    }

    static Description fromArguments(const BasicArray& arguments)
    {
        const Variant first = getRequiredArgument(arguments, 0);
        const bool hasStyle = arguments.length() > 2;
        const Ref<LiveObject> object = variantToLiveObject(first);
        if (!object && !first.isString())
            throw RuntimeError(VxCore::kBadArgument, first);
        Description result =
            object ? read(*object) : parse(*first.getString(), hasStyle ? Style::Apart : Style::InText);
        if (hasStyle)
            result.style = arguments[1];
        if (arguments.length() > 1)
            result.size = getNumberArgument(arguments[hasStyle ? 2 : 1]);
        return result;
    }
};

UIFont::UIFont()
    : NativeObject(kClassname, kTable)
{
}

UIFont::UIFont(const String& family, const String& style, double size)
    : UIFont()
{
    Description description(family);
    if (!style.isEmpty())
        description.style = style;
    if (size > 0)
        description.size = size;
    take(description);
}

UIFont::UIFont(const BasicArray& arguments)
    : UIFont()
{
    take(Description::fromArguments(arguments));
}

UIFont::UIFont(const UIFont& font)
    : UIFont(BasicArray { const_cast<UIFont*>(&font) })
{
}

void UIFont::take(const Description& description)
{
    if (description.size < 0)
        throw RuntimeError(VxCore::kBadArgument, description.size);
    m_style = styleOf(description.style);
    m_family = description.family;
    m_substitute = description.substitute;
    m_size = description.size;
}

bool UIFont::retryWithSubstitute()
{
    if (m_substitute.isEmpty())
        return false;
    m_family = Description(std::exchange(m_substitute, {})).family;
    return true;
}

String UIFont::getFullName() const
{
    const String name = m_family.toMixed();
    return m_style == kRegular ? name : name + "-" + getFontStyle();
}

String UIFont::getFontStyle() const
{
    return String(m_style & kBold ? "Bold" : "") + (m_style & kItalic ? "Italic" : "");
}

void UIFont::toString(String& text)
{
    if (m_family.isEmpty())
        return NativeObject::toString(text);
    char size[std::numeric_limits<double>::max_exponent10 + 4];
    const auto end = std::to_chars(size, std::end(size), m_size, std::chars_format::fixed, 1);
    text = getFullName() + ":" + std::string_view(size, end.ptr);
}

// The toolkit object's part.

namespace {

void newFont(VantixBase&, const BasicArray& arguments, Variant& font)
{
    getRequiredArgument(arguments, 0);
    font = makeNative<&Factory::newFont>(arguments);
}

constexpr uint32_t kFirstID = VantixBase::kPropertyIDStartRange_Font;
constexpr Plexa::ComponentRow<VantixBase> kToolkitMembers[] = {
    { "newFont", kFirstID, kMethodMember, "object", newFont },
    { "FontStyle", kFirstID + 1, kReadOnlyMember, "object", readConstants<kFontStyles> },
};
constinit const Plexa::TableComponent<VantixBase>::Table kToolkitTable(kToolkitMembers);

}

void registerFontProperties(VantixBase& toolkit)
{
    toolkit.addComponent(newObject<Plexa::TableComponent<VantixBase>>(kToolkitTable).get());
}

}
