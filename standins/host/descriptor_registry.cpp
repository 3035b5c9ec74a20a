/*
 * Looks for a key in three places: the descriptors of this session, the persistent changes not yet
 * written, and a copy of the file that is read when first needed. put and erase change only the
 * first two; an erased key stays in m_unsaved as an empty entry that hides the one in the file.
 * save merges these changes into a fresh reading of the file and keeps them for its next call if
 * writing fails.
 */
#include "standins/host/descriptor_registry.h"

#include "standins/host/folders.h"
#include "standins/host/model/descriptor_stream.h"
#include "standins/host/model/host_error.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/files.h"
#include "standins/windows/whole_files.h"
#include <cstdio>
#include <fstream>
#include <iostream>

namespace host {

namespace {

std::string registryFile()
{
    return toHostPath(preferencesFolder() + u"\\Descriptors.dat");
}

}

// The file is a descriptor that holds all registered ones.
Descriptor DescriptorRegistry::read(const std::string& file)
{
    std::ifstream in(file, std::ios::binary);
    if (!in)
        return {};
    try {
        return fromStream(std::string(std::istreambuf_iterator<char>(in), {}));
    } catch (const Refusal&) {
    } catch (const std::ios_base::failure&) {
        // A folder has the name, or the disk is broken.
    }
    // Moved away so that the next write does not replace it.
    const std::string aside = file + ".damaged";
    const bool isAside = std::rename(file.c_str(), aside.c_str()) == 0;
    report("The kept descriptors are damaged" + (isAside ? " and were put aside as " + aside : ""));
    return {};
}

bool DescriptorRegistry::write(const std::string& file)
{
    if (writeWholeFile(file, toStream(*m_saved))) {
        m_reported.clear();
        return true;
    }
    // Who has no home folder knows it already.
    if (homeFolderError().empty())
        report("The descriptors to keep could not be written to " + file);
    return false;
}

void DescriptorRegistry::report(const std::string& failure)
{
    if (m_reported.insert(failure).second)
        std::cerr << failure << std::endl;
}

void DescriptorRegistry::put(const std::string& key, Descriptor descriptor, Lifetime lifetime)
{
    if (lifetime == Lifetime::Session) {
        // Also marks the key as erased from the file, or an older persistent descriptor would be
        // back in the next session.
        erase(key);
        m_ofSession[key] = std::move(descriptor);
        return;
    }
    // What cannot be written is refused now, not when the session ends.
    toStream({ { typeID(key), Object { 'null', descriptor } } });
    erase(key);
    m_unsaved[key] = std::move(descriptor);
}

void DescriptorRegistry::erase(const std::string& key)
{
    if (key.empty())
        throw Refusal { kBadParameter };
    m_ofSession.erase(key);
    m_unsaved[key].reset();
}

// The pointer leads into the registry's own containers, so use it before the next put, erase or
// save.
const Descriptor* DescriptorRegistry::find(const std::string& key)
{
    if (const auto kept = m_ofSession.find(key); kept != m_ofSession.end())
        return &kept->second;
    if (const auto kept = m_unsaved.find(key); kept != m_unsaved.end())
        return kept->second ? &*kept->second : nullptr;
    if (!m_saved)
        m_saved = read(registryFile());
    const auto* kept = m_saved->getIf<Object>(typeID(key));
    return kept ? &kept->descriptor : nullptr;
}

bool DescriptorRegistry::updateFrom(const std::string& file)
{
    const Descriptor before = read(file);
    m_saved = before;
    for (const auto& [key, descriptor] : m_unsaved) {
        if (descriptor)
            m_saved->put(typeID(key), Object { 'null', *descriptor });
        else
            m_saved->erase(typeID(key));
    }
    return *m_saved != before;
}

void DescriptorRegistry::save()
{
    if (m_unsaved.empty())
        return;
    const std::string file = registryFile();
    // Most jobs leave what the one before has left.
    if (updateFrom(file)) {
        // Read again under the lock, since another editor may have written after the first look
        // and its changes would be lost.
        const FileLock lock(file + ".lock");
        // There may be room for them after the next job.
        if (updateFrom(file) && !write(file))
            return;
    }
    // They are merged into m_saved by now, so find answers as before.
    m_unsaved.clear();
}

}
