/*
 * Maps names to values in a hash table whose chains own their entries. Lookup and insertion share
 * findWithPrevious, which hashes the name to a bucket and walks that chain. A copy takes over the
 * bucket count as well, because an entry is found only in the bucket that its hash gives for that
 * count.
 */
#pragma once

#include "framework/core/hash.h"
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

namespace Zalmo {

enum class Existing : uint8_t { Keep, Replace };

// Names with a value each, in a fixed number of chains; the newest name comes first in its chain.
template <class Value> class CNameTable
{
public:
    struct Entry
    {
        Entry* next;
        std::string name;
        Value value;
    };

    // At least one bucket, since lookup indexes the vector without a test: a count of 0 becomes 1.
    explicit CNameTable(uint32_t bucketCount)
        : m_buckets(std::max(bucketCount, 1u))
    {
    }
    // Delegating completes the object first, so if copying an entry throws, the destructor still
    // runs and frees those already made.
    CNameTable(const CNameTable& other)
        : CNameTable(other.bucketCount())
    {
        copyEntries(other);
    }
    CNameTable& operator=(const CNameTable& other)
    {
        // Clearing first would destroy the very entries that are to be copied.
        if (this == &other)
            return *this;
        clear();
        // All chains are null after clear, so shrinking loses no entry, and growing adds null
        // chains.
        m_buckets.resize(other.m_buckets.size());
        copyEntries(other);
        return *this;
    }
    ~CNameTable() { clear(); }

    uint32_t bucketCount() const { return static_cast<uint32_t>(m_buckets.size()); }

    // Without an entry the value is left as it was.
    bool find(const char* name, uint32_t length, Value& value) const
    {
        uint32_t bucket = 0;
        Entry* previous = nullptr;
        const Entry* entry = findWithPrevious(name, length, bucket, previous);
        if (entry)
            value = entry->value;
        return entry;
    }

    // Whether something changed.
    bool insert(const char* name, uint32_t length, const Value& value, Existing existing)
    {
        uint32_t bucket = 0;
        Entry* previous = nullptr;
        Entry* entry = findWithPrevious(name, length, bucket, previous);
        if (entry && existing == Existing::Keep)
            return false;
        // A new entry points to the old head of the chain and then replaces it; findWithPrevious
        // has set the bucket although it found nothing.
        if (entry)
            entry->value = value;
        else
            m_buckets[bucket] = new Entry { m_buckets[bucket], std::string(name ? name : "", length), value };
        return true;
    }

    // The entry or null, its bucket, and the entry in front of it, which without an entry is the chain's
    // last.
    Entry* findWithPrevious(const char* name, uint32_t length, uint32_t& bucket, Entry*& previous) const
    {
        bucket = hashBytes(name, length, bucketCount());
        previous = nullptr;
        // The lengths are compared first, so a name may contain zero bytes and needs no
        // terminator. The previous entry stays null when the match is the head or the chain is
        // empty.
        for (Entry* entry = m_buckets[bucket]; entry; previous = entry, entry = entry->next)
            if (entry->name.size() == length && std::equal(name, name + length, entry->name.data()))
                return entry;
        return nullptr;
    }

    // Calls function(entry), chain by chain, until it answers false.
    template <class Function> void forEachEntry(Function function) const
    {
        // The next pointer is read after the function returns, so the function must not delete the
        // entry it is given.
        for (Entry* chain : m_buckets)
            for (Entry* entry = chain; entry; entry = entry->next)
                if (!function(*entry))
                    return;
    }

    void clear()
    {
        // The head moves on before its entry is deleted, which leaves every chain null and the
        // table ready for use.
        for (Entry*& chain : m_buckets)
            while (chain)
                delete std::exchange(chain, chain->next);
    }

private:
    void copyEntries(const CNameTable& other)
    {
        // Both tables must have the same bucket count here. Appending at the end keeps each
        // chain's order, and every entry is linked as soon as it exists, so clear can reach it if
        // a later copy throws.
        for (uint32_t bucket = 0; bucket < bucketCount(); ++bucket) {
            Entry** end = &m_buckets[bucket];
            for (const Entry* entry = other.m_buckets[bucket]; entry; entry = entry->next) {
                *end = new Entry { nullptr, entry->name, entry->value };
                end = &(*end)->next;
            }
        }
    }

    std::vector<Entry*> m_buckets;
};

} // namespace Zalmo
