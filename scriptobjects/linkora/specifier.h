#pragma once

#include "scriptobjects/linkora/linkora.h"

namespace VxObjects {

// As atof reads it, whatever the locale of the process: "60" is "60.0", and no number is 0.
double versionNumber(std::string_view version);

// The name of a program or of one endpoint in it: "app_2-60.0-en_us#ping" is the endpoint "ping" of the third
// running copy of app, version 60.0, in US English. All but the first part may be missing. Names are lower
// case; one of 256 characters or more is no name and becomes empty.
class Linkora::Specifier
{
public:
    static constexpr std::size_t kTooLong = 256;

    Specifier() = default;
    explicit Specifier(std::string_view text);
    // Puts in the version and the locale that are missing, from the programs that are installed and running.
    // The registry of targets says which program it prefers, unless it is the one who asks.
    enum class Preference : uint8_t { Ask, Ignore };
    static Specifier completed(std::string_view text, Preference preference = Preference::Ask);

    const VoString& getText() const { return m_text; }
    bool isEmpty() const { return m_text.empty(); }
    friend bool operator==(const Specifier&, const Specifier&) = default;

    VoString getName() const { return getParts().name; }
    VoString getInstance() const { return getParts().instance; }
    VoString getVersion() const { return getParts().version; }
    VoString getLocale() const { return getParts().locale; }
    VoString getEndpoint() const { return getParts().endpoint; }
    // All but the endpoint.
    VoString getProgram() const { return m_text.substr(0, m_text.find('#')); }

    void setName(std::string_view name);
    void setInstance(std::string_view instance);
    void setEndpoint(std::string_view endpoint);
    // The name with that version, completed; false when that is nothing.
    bool setVersion(std::string_view version);
    // Looks for an installed version: exactly this one, or for a negative number the highest up to it.
    bool completeVersion(std::string_view version);
    // Looks for an installed locale; an empty text means the user's own.
    bool completeLocale(std::string_view locale);

    bool isRunning() const;
    bool isBusy() const;
    VoString getStatus() const;
    // Whether the program is known and can be started.
    bool hasLaunchInfo() const;

private:
    struct Parts
    {
        VoString name;
        VoString instance;
        VoString version;
        VoString locale;
        VoString endpoint;
    };
    Parts getParts() const;
    void setParts(const Parts& parts);

    VoString m_text;
};

}
