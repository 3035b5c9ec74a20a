#pragma once

#include "standins/host/model/document.h"
#include "standins/host/model/fonts.h"

namespace host {

inline constexpr char16_t kProgramVersion[] = u"Oxbel Lumivorex 18.1.1";

// The editor itself as scripts see it: its version, its colours, its tool, its preferences.
class Application : public Element
{
public:
    explicit Application(DocumentList& documents);

    void selectTool(HostID tool);
    void addRecentFile(const std::u16string& path);

private:
    std::span<const Rule> rules() const override;

    Value readDocumentCount() const { return static_cast<int32_t>(m_documents.size()); }
    Value readProgram() const;
    Value readPreferencesFolder() const;
    Value readToolSupportsBrushes() const;
    void writeColorSettings(const Value& value);
    Value readFonts() const { return describeFonts(); }
    void writeHistoryPreferences(const Value& value);

    DocumentList& m_documents;
};

}
