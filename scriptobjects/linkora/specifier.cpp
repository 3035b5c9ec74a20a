#include "scriptobjects/linkora/specifier.h"

#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/ping.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace VxObjects {

double versionNumber(std::string_view version)
{
    double number = 0;
    std::from_chars(version.data(), version.data() + version.size(), number);
    return number;
}

namespace {

using Specifier = Linkora::Specifier;

VoString toLower(std::string_view text)
{
    VoString lower(text);
    std::ranges::transform(lower, lower.begin(),
        [](char byte) { return byte >= 'A' && byte <= 'Z' ? byte + ('a' - 'A') : byte; });
    return lower;
}

// The part before the separator. Both are taken off the text.
std::string_view takeUpTo(char separator, std::string_view& text)
{
    const std::size_t end = text.find(separator);
    const std::string_view part = text.substr(0, end);
    text = end == text.npos ? std::string_view() : text.substr(end + 1);
    return part;
}

// The installed programs of that name.
std::vector<Specifier> targetsNamed(const VoString& name)
{
    std::vector<Specifier> targets;
    if (const auto registry = getTargetRegistry())
        for (const VoString& text : registry->getSpecifiers())
            if (Specifier target(text); target.getName() == name)
                targets.push_back(std::move(target));
    return targets;
}

bool isLocaleOrNone(const Specifier& target, const VoString& locale)
{
    return target.getLocale().empty() || target.getLocale() == locale;
}

// Exactly this version, in the user's locale if there is one.
Specifier findExactVersion(const std::vector<Specifier>& targets, double version)
{
    const VoString userLocale = localeCode();
    Specifier other;
    for (const Specifier& target : targets) {
        if (versionNumber(target.getVersion()) != version)
            continue;
        if (isLocaleOrNone(target, userLocale))
            return target;
        other = target;
    }
    return other;
}

// The highest version below the limit. The user's locale counts only among equals.
Specifier findHighestVersion(const std::vector<Specifier>& targets, double lowest, double limit)
{
    const VoString userLocale = localeCode();
    Specifier inUserLocale;
    Specifier other;
    for (const Specifier& target : targets) {
        const double version = versionNumber(target.getVersion());
        if (version < lowest || version >= limit)
            continue;
        lowest = version;
        (target.getLocale() == userLocale ? inUserLocale : other) = target;
    }
    const bool isOtherHigher = versionNumber(other.getVersion()) > versionNumber(inUserLocale.getVersion());
    return inUserLocale.isEmpty() || (!other.isEmpty() && isOtherHigher) ? other : inUserLocale;
}

}

Linkora::Specifier::Specifier(std::string_view text)
    : m_text(text.size() < kTooLong ? toLower(text) : VoString())
{
}

Linkora::Specifier Linkora::Specifier::completed(std::string_view text, Preference preference)
{
    Specifier given(text);
    const Parts parts = given.getParts();
    const auto withOwnParts = [&](Specifier found) {
        found.setInstance(parts.instance);
        found.setEndpoint(parts.endpoint);
        return found;
    };

    const std::vector<Specifier> targets = targetsNamed(parts.name);
    if (!parts.name.empty() && parts.version.empty()) {
        const auto registry = preference == Preference::Ask ? getTargetRegistry() : nullptr;
        const Specifier preferred(
            registry ? registry->getPreferredApplication(mainEndpointName(), given.getText()) : VoString());
        if (!preferred.isEmpty() && preferred != given)
            return withOwnParts(preferred);
        for (const Specifier& target : targets)
            if (const Specifier candidate = withOwnParts(target); candidate.isRunning())
                return candidate;
    }
    if (!parts.locale.empty())
        return given;

    const double version = versionNumber(parts.version);
    const bool isExact = parts.version.find('.') != VoString::npos;
    const Specifier found = isExact ? findExactVersion(targets, version)
        : parts.version.empty()     ? findHighestVersion(targets, 0, 9999)
                                    : findHighestVersion(targets, version, version + 1);
    return found.isEmpty() ? given : withOwnParts(found);
}

Linkora::Specifier::Parts Linkora::Specifier::getParts() const
{
    Parts parts;
    std::string_view endpoint = m_text;
    std::string_view rest = takeUpTo('#', endpoint);
    std::string_view instance = takeUpTo('-', rest);
    parts.name = takeUpTo('_', instance);
    parts.instance = instance;
    if (!rest.empty() && rest[0] >= '0' && rest[0] <= '9')
        parts.version = takeUpTo('-', rest);
    parts.locale = rest;
    parts.endpoint = endpoint;
    return parts;
}

void Linkora::Specifier::setParts(const Parts& parts)
{
    VoString text = parts.name;
    for (const auto& [separator, part] : { std::pair { '_', &parts.instance }, { '-', &parts.version },
             { '-', &parts.locale }, { '#', &parts.endpoint } })
        if (!part->empty())
            text.append(1, separator).append(*part);
    *this = Specifier(text);
}

void Linkora::Specifier::setName(std::string_view name)
{
    Parts parts = getParts();
    parts.name = name;
    setParts(parts);
}

void Linkora::Specifier::setInstance(std::string_view instance)
{
    Parts parts = getParts();
    parts.instance = instance;
    setParts(parts);
}

void Linkora::Specifier::setEndpoint(std::string_view endpoint)
{
    Parts parts = getParts();
    parts.endpoint = endpoint;
    setParts(parts);
}

bool Linkora::Specifier::setVersion(std::string_view version)
{
    *this = completed(getName() + "-" + VoString(version));
    return !isEmpty();
}

bool Linkora::Specifier::completeVersion(std::string_view version)
{
    Parts parts = getParts();
    const VoString wantedLocale = parts.locale.empty() ? localeCode() : parts.locale;
    const double wanted = versionNumber(version);
    const double bound = std::abs(wanted);

    Specifier found;
    double highest = -1;
    for (const Specifier& target : targetsNamed(parts.name)) {
        const double number = versionNumber(target.getVersion());
        if (!isLocaleOrNone(target, wantedLocale))
            continue;
        if (number == bound) {
            found = target;
            break;
        }
        if (wanted < 0 && number < bound && number > highest) {
            found = target;
            highest = number;
        }
    }
    if (found.isEmpty())
        return false;
    const VoString formerLocale = std::exchange(parts.locale, found.getLocale());
    parts.version = found.getVersion();
    setParts(parts);
    if (parts.locale != formerLocale)
        completeLocale(formerLocale);
    return true;
}

bool Linkora::Specifier::completeLocale(std::string_view locale)
{
    Parts parts = getParts();
    const VoString wanted = locale.empty() ? localeCode() : VoString(locale);
    for (const Specifier& target : targetsNamed(parts.name)) {
        if (target.getVersion() != parts.version || !isLocaleOrNone(target, wanted))
            continue;
        parts.locale = target.getLocale();
        setParts(parts);
        return true;
    }
    return false;
}

bool Linkora::Specifier::isRunning() const
{
    return !isEmpty() && isTargetRunning(*this);
}

bool Linkora::Specifier::isBusy() const
{
    return queryStatus(m_text, "STATUS", 1) == "BUSY";
}

VoString Linkora::Specifier::getStatus() const
{
    return queryStatus(m_text, "STATUS", 2);
}

bool Linkora::Specifier::hasLaunchInfo() const
{
    const auto registry = getTargetRegistry();
    const auto record = registry ? registry->find(*this) : std::nullopt;
    return record && !record->path.empty();
}

}
