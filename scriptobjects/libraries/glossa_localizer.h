#pragma once

#include "standins/engine/file_spec.h"
#include "standins/engine/localizer.h"
#include <unordered_map>

namespace VxObjects {

// Finds the translations of "$$$/" texts in text files, by default beside the script that runs: French texts
// of "tool.jsx" stand in "tool/tool_fr_FR.dat", one "key=text" a line.
class GlossaLocalizer : public VxCore::Localizer
{
public:
    // The path of the files, with places in it such as "{FILEPATH}", "{FILENAME}" and "{LOCALE}". Empty
    // stands for the files beside the script.
    explicit GlossaLocalizer(const VxCore::String& pathTemplate = {});
    void setTemplate(const VxCore::String& pathTemplate);

    // The second text is one that the caller chooses, for "{GLOSSAINFO}".
    bool getGlossa(
        VxCore::String& text, const VxCore::String& locale = {}, const VxCore::String& info = {}) override;

private:
    VxCore::FileSpec fileFor(const VxCore::String& locale, const VxCore::String& info) const;
    void read(const VxCore::FileSpec& file);

    VxCore::String m_template;
    bool m_usesScriptPath = false;

    // What the texts were read for; a change of any of these reads the texts again.
    VxCore::FileSpec m_script;
    VxCore::String m_loadedLocale;
    VxCore::String m_loadedInfo;
    std::unordered_map<VxCore::String, VxCore::String> m_texts;
};

}
