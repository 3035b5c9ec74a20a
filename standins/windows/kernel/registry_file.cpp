#include "standins/windows/kernel/registry_file.h"

#include "standins/windows/kernel/home_folder.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/whole_files.h"
#include <algorithm>
#include <charconv>
#include <fstream>
#include <sstream>
#include <sys/stat.h>

namespace {

constexpr std::string_view kDigits = "0123456789abcdef";

void appendHex(std::string& text, unsigned char byte)
{
    text += kDigits[byte >> 4];
    text += kDigits[byte & 0xF];
}

unsigned char takeHex(std::string_view text)
{
    unsigned char byte = 0;
    std::from_chars(text.data(), text.data() + std::min<std::size_t>(text.size(), 2), byte, 16);
    return byte;
}

// What would end a name in the file is written as its code.
std::string escaped(std::u16string_view name)
{
    std::string result;
    for (const char byte : narrowName(name)) {
        if (static_cast<unsigned char>(byte) >= ' ' && byte != '%') {
            result += byte;
            continue;
        }
        result += '%';
        appendHex(result, byte);
    }
    return result;
}

std::u16string unescaped(std::string_view text)
{
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '%') {
            result += text[i];
            continue;
        }
        result += static_cast<char>(takeHex(text.substr(i + 1)));
        i += 2;
    }
    return widenName(result);
}

// "[key]" on a line, then a line for each value: name, type and bytes, with a tab between.
std::string textOf(const RegistryKeys& keys)
{
    std::string text;
    for (const auto& [lowerPath, key] : keys) {
        text += '[' + escaped(key.path) + "]\n";
        for (const auto& [lowerName, value] : key.values) {
            text += escaped(value.name) + '\t' + std::to_string(value.type) + '\t';
            for (const BYTE byte : value.data)
                appendHex(text, byte);
            text += '\n';
        }
    }
    return text;
}

RegistryValue readValue(std::string_view line)
{
    const std::size_t type = line.find('\t');
    const std::size_t data = line.find('\t', type + 1);
    RegistryValue value { unescaped(line.substr(0, type)), 0, {} };
    std::from_chars(line.data() + type + 1, line.data() + data, value.type);
    for (std::size_t i = data + 1; i + 1 < line.size(); i += 2)
        value.data.push_back(takeHex(line.substr(i)));
    return value;
}

// The keys of the text from the first one on.
RegistryKeys readKeys(std::string_view text, std::size_t most = SIZE_MAX)
{
    RegistryKeys keys;
    RegistryKey* key = nullptr;
    while (!text.empty()) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        if (line.starts_with('[') && line.ends_with(']')) {
            if (keys.size() == most)
                break;
            const std::u16string path = unescaped(line.substr(1, line.size() - 2));
            key = &keys[toLower(path)];
            key->path = path;
        } else if (key && std::ranges::count(line, '\t') == 2) {
            RegistryValue value = readValue(line);
            key->values[toLower(value.name)] = std::move(value);
        }
    }
    return keys;
}

}

RegistryFile& RegistryFile::instance()
{
    static auto& file = *new RegistryFile;
    return file;
}

RegistryFile::Version RegistryFile::versionOf(const std::string& path)
{
    struct stat facts;
    if (stat(path.c_str(), &facts) != 0)
        return {};
    return { facts.st_dev, facts.st_ino, facts.st_mtim.tv_sec, facts.st_mtim.tv_nsec };
}

bool RegistryFile::refresh(const std::string& path)
{
    const Version version = versionOf(path);
    if (version == m_version)
        return true;
    std::ifstream file(path, std::ios::binary);
    if (!file && version != Version {})
        return false;
    m_text = (std::ostringstream() << file.rdbuf()).str();
    m_keys.reset();
    m_version = version;
    return true;
}

RegistryKeys& RegistryFile::keys()
{
    if (!m_keys)
        m_keys = readKeys(m_text);
    return *m_keys;
}

std::optional<RegistryKey> RegistryFile::find(const std::u16string& path)
{
    std::lock_guard guard(m_lock);
    refresh(homeFolder() + "/registry");
    // Most programs ask for a key as they have written it, and for few keys.
    const std::size_t place = m_keys ? m_text.npos : m_text.find("\n[" + escaped(path) + "]\n");
    if (place != m_text.npos)
        return readKeys(std::string_view(m_text).substr(place + 1), 1).begin()->second;
    const auto found = keys().find(toLower(path));
    return found == keys().end() ? std::nullopt : std::optional(found->second);
}

bool RegistryFile::change(const std::function<bool(RegistryKeys&)>& change)
{
    constexpr unsigned kOnlyForTheUser = 0600;

    std::lock_guard guard(m_lock);
    const std::string path = homeFolder() + "/registry";
    const FileLock processLock(path + ".lock");
    if (!processLock.isHeld() || !refresh(path))
        return false;
    if (!change(keys()))
        return true;
    // The first start of a program writes a hundred times.
    if (writeWholeFile(path, textOf(keys()), kOnlyForTheUser, Flush::No)) {
        m_version = versionOf(path);
        return true;
    }
    // What could not be stored must not seem to be there.
    m_version = { .seconds = -1 };
    return false;
}
