#pragma once

#include "standins/host/model/value.h"
#include <map>
#include <optional>
#include <set>
#include <string>

namespace host {

// Descriptors that plug-ins keep under a text. Persistent ones stand in a file of the preferences folder,
// which several editors may share: each writes only what it has changed itself.
class DescriptorRegistry
{
public:
    enum class Lifetime { Session, Persistent };

    void put(const std::string& key, Descriptor descriptor, Lifetime lifetime);
    void erase(const std::string& key);
    // Null when nothing is kept under the key.
    const Descriptor* find(const std::string& key);

    // Plug-ins keep something with every job, so the file is written when there is time for it.
    void save();

private:
    Descriptor read(const std::string& file);
    bool write(const std::string& file);
    // A full disk is met again after every job: the user hears of it once, until something could be written.
    void report(const std::string& failure);
    // Reads the file and adds what is not in it yet. False when there is nothing to write.
    bool updateFrom(const std::string& file);

    std::map<std::string, Descriptor> m_ofSession;
    // Persistent ones that are not in the file yet; nothing stands for one that was erased.
    std::map<std::string, std::optional<Descriptor>> m_unsaved;
    std::optional<Descriptor> m_saved;
    std::set<std::string> m_reported;
};

}
