#include "scriptobjects/libraries/glossa_localizer.h"

#include "standins/engine/context.h"
#include "standins/engine/error.h"
#include "standins/engine/file.h"
#include "standins/engine/file_utils.h"

namespace VxObjects {

using VxCore::FileSpec;
using VxCore::FileUtils;
using VxCore::String;

namespace {

constexpr struct
{
    std::u16string_view place;
    FileUtils::SpecialDir folder;
} kFolders[] = {
    { u"{USERDATA}", FileUtils::UserData },
    { u"{ALLDATA}", FileUtils::AllUsersData },
    { u"{STARTUP}", FileUtils::Startup },
    { u"{PACKAGE}", FileUtils::Package },
    { u"{COMMONFILES}", FileUtils::CommonFiles },
};

// In one pass: what is put in is not looked at again.
String fill(std::u16string_view pattern, std::initializer_list<std::pair<std::u16string_view, String>> places)
{
    std::u16string text;
    while (!pattern.empty()) {
        const auto* const found =
            std::ranges::find_if(places, [&](auto& each) { return pattern.starts_with(each.first); });
        if (found == places.end()) {
            text += pattern.front();
            pattern.remove_prefix(1);
            continue;
        }
        text += found->second.view();
        pattern.remove_prefix(found->first.size());
    }
    return text;
}

// A name that begins with its only dot is whole.
String withoutExtension(const String& name)
{
    const std::size_t dot = name.view().rfind(u'.');
    return dot == std::u16string_view::npos || dot == 0 ? name : String(name.view().substr(0, dot));
}

}

GlossaLocalizer::GlossaLocalizer(const String& pathTemplate)
{
    setTemplate(pathTemplate);
}

void GlossaLocalizer::setTemplate(const String& pathTemplate)
{
    m_template =
        pathTemplate.isEmpty() ? String("{FILEPATH}/{FILENAME}/{FILENAME}_{LOCALE}.dat") : pathTemplate;
    for (const auto& [place, folder] : kFolders)
        if (m_template.view().find(place) != std::u16string_view::npos)
            m_template =
                fill(m_template, { { place, FileUtils::getSpecialDir(folder).getAbsoluteURI(true) } });
    m_usesScriptPath = m_template.view().find(u"{FILEPATH}") != std::u16string_view::npos
        || m_template.view().find(u"{FILENAME}") != std::u16string_view::npos;
    m_texts.clear();
    m_loadedLocale.clear();
    m_loadedInfo.clear();
}

bool GlossaLocalizer::getGlossa(String& text, const String& locale, const String& info)
{
    if (!text.view().starts_with(u"$$$"))
        return true;

    const FileSpec script = m_usesScriptPath ? VxCore::Context::getRunningScript() : FileSpec();
    const bool isOtherScript = !script.isEmpty() && script != m_script;
    if (isOtherScript)
        m_script = script;
    if (isOtherScript || locale != m_loadedLocale || info != m_loadedInfo) {
        m_texts.clear();
        m_loadedLocale.clear();
        m_loadedInfo.clear();
        const FileSpec file = fileFor(locale, info);
        // One that comes later is found then.
        if (file.isFile()) {
            m_loadedLocale = locale;
            m_loadedInfo = info;
            read(file);
        }
    }

    const auto found = m_texts.find(String(text.view().substr(0, text.view().find(u'='))));
    if (found == m_texts.end())
        return false;
    text = found->second;
    return true;
}

FileSpec GlossaLocalizer::fileFor(const String& locale, const String& info) const
{
    const std::u16string_view code = locale;
    return FileSpec(fill(m_template,
        { { u"{FILEPATH}", m_script.getParent().getAbsoluteURI(true) },
            { u"{FILENAME}", withoutExtension(m_script.getName()) }, { u"{LANGUAGE}", code.substr(0, 2) },
            { u"{REGION}", code.substr(std::min<std::size_t>(3, code.size())) }, { u"{LOCALE}", locale },
            { u"{GLOSSAINFO}", info } }));
}

void GlossaLocalizer::read(const FileSpec& path)
{
    VxCore::File file(path);
    if (file.open("r") != VxCore::kDone)
        return;
    for (String line; !file.isEof() && file.readln(line) == VxCore::kDone;) {
        line = line.trimmed();
        std::u16string_view pair = line;
        if (pair.size() <= 2)
            continue;
        if (pair.front() == u'"' && pair.back() == u'"')
            pair = pair.substr(1, pair.size() - 2);
        const std::size_t sign = pair.find(u'=');
        if (sign != std::u16string_view::npos)
            m_texts.insert_or_assign(pair.substr(0, sign), pair.substr(sign + 1));
    }
}

}
