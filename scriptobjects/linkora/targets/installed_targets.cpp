/*
 * Answers questions of scripts about installed programs from the current target registry and the
 * rules for specifiers. One function completes a name and then narrows it by version and locale
 * until it is sure that it can be launched. Another filters the registry's specifiers, shortens
 * them to the parts asked for and merges those that become alike. The last derives a readable name
 * from a single record.
 */
#include "scriptobjects/linkora/targets/installed_targets.h"

#include <algorithm>

namespace VxObjects {

using VxCore::Variant;
using Specifier = Linkora::Specifier;

VoString findInstalled(std::string_view app, std::string_view version, std::string_view locale)
{
    const Specifier usual = Specifier::completed(app);
    // The usual one is kept beside it, since its locale is still the wanted one after another
    // version has been set.
    Specifier found = usual;
    if (!version.empty() && version != found.getVersion() && !found.setVersion(version))
        return {};
    const VoString wantedLocale = locale.empty() ? usual.getLocale() : Specifier(locale).getText();
    // That completing succeeds is not enough: it may have settled on another locale, so the result
    // is compared once more.
    if (!wantedLocale.empty() && wantedLocale != found.getLocale()
        && (!found.completeLocale(wantedLocale) || found.getLocale() != wantedLocale))
        return {};
    // A name without a locale gets a second try with one filled in. The order matters, since
    // completing changes the specifier that is then tested and returned.
    const bool isInstalled = found.hasLaunchInfo()
        || (found.getLocale().empty() && found.completeLocale({}) && found.hasLaunchInfo());
    return isInstalled ? found.getText() : VoString();
}

std::vector<VoString> listInstalled(const Variant& version, const Variant& locale)
{
    const bool showsLocale = !locale.isUndefined();
    // Whoever asks for a locale sees the version, too, even if none was given.
    const bool showsVersion = showsLocale || !version.isUndefined();
    const bool wantsNewest = showsVersion && version.isMissing();
    const double limit = version.isMissing() ? 0 : version.toNumber();
    const VoString wantedLocale =
        locale.isMissing() ? VoString() : Specifier(locale.toString().toUtf8()).getText();

    struct Entry
    {
        // The name with the shown locale but without the version: among entries that agree in
        // this, the newest is chosen.
        VoString program;
        double version;
        VoString text;
    };
    std::vector<Entry> entries;
    const auto registry = getTargetRegistry();
    for (const VoString& text : registry ? registry->getSpecifiers() : std::vector<VoString>()) {
        const Specifier target(text);
        const double number = versionNumber(target.getVersion());
        // With -16 the versions 15 and 16 fit, with 16 just 16 itself, and with 0 any.
        const bool fits = limit == 0 || (limit < 0 ? number <= -limit : number == limit);
        if (text.find('-') == text.npos || !fits
            || (!wantedLocale.empty() && wantedLocale != target.getLocale()))
            continue;

        const auto part = [](bool isShown, const VoString& text) {
            return isShown && !text.empty() ? "-" + text : VoString();
        };
        const VoString ending = part(showsLocale, target.getLocale());
        Entry entry { target.getName() + ending, number,
            target.getName() + part(showsVersion, target.getVersion()) + ending };
        // When the newest is wanted, versions of the same program compete. Otherwise only an equal
        // text counts as listed already.
        const auto listed = wantsNewest ? std::ranges::find(entries, entry.program, &Entry::program)
                                        : std::ranges::find(entries, entry.text, &Entry::text);
        if (listed != entries.end()) {
            // Of two equal versions the first stays. A newer one is put at the end of the list,
            // not in the place of the one it replaces.
            if (!wantsNewest || listed->version >= number)
                continue;
            entries.erase(listed);
        }
        entries.push_back(std::move(entry));
    }

    std::vector<VoString> texts;
    for (Entry& entry : entries)
        texts.push_back(std::move(entry.text));
    return texts;
}

VoString displayNameOf(const LKConnectorAppInfo& program)
{
    if (!program.displayName.empty())
        return program.displayName;
    // "C:\Apps\Tool.exe" gives "Tool". Without a backslash rfind gives npos, and adding 1 makes
    // that 0, so the whole text is the file name.
    const VoString file = program.path.substr(program.path.rfind('\\') + 1);
    return file.substr(0, file.rfind('.'));
}

}
