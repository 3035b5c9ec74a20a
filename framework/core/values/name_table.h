/*
 * Keeps values under names in a chained hash table that owns its entries. Both find and insert go
 * through findWithPrevious, which hashes the name to a bucket and walks that bucket's chain. The
 * bucket count stays fixed between assignments, so chains grow longer as names are added. Names
 * are compared by length and bytes, so they may contain zeros.
 */
#pragma once

#include "framework/core/values/hash.h"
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

    // At least one bucket, because hashBytes divides by the count.
    explicit CNameTable(uint32_t bucketCount)
        : m_bucketCount(std::max(bucketCount, 1u))
    {
    }
    CNameTable(const CNameTable& other)
        : CNameTable(other.m_bucketCount)
    {
        // The delegated constructor has finished here, so when a copy throws, the destructor still
        // frees the entries made so far.
        copyEntries(other);
    }
    CNameTable& operator=(const CNameTable& other)
    {
        if (this == &other)
            return *this;
        // Without the check above, assigning a table to itself would delete the entries it is
        // about to copy.
        clear();
        m_bucketCount = other.m_bucketCount;
        copyEntries(other);
        return *this;
    }
    ~CNameTable() { clear(); }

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
        // Set even when the name is not found, which tells the code below where the new entry
        // goes.
        uint32_t bucket = 0;
        Entry* previous = nullptr;
        Entry* entry = findWithPrevious(name, length, bucket, previous);
        if (entry && existing == Existing::Keep)
            return false;
        if (entry) {
            entry->value = value;
            return true;
        }
        // Allocates the chain heads for the first name and changes nothing later. The bucket stays
        // right, as it was computed from m_bucketCount and not from the vector's size.
        m_buckets.resize(m_bucketCount);
        m_buckets[bucket] = new Entry { m_buckets[bucket], std::string(name ? name : "", length), value };
        return true;
    }

    // The entry or null, its bucket, and the entry in front of it, which without an entry is the chain's
    // last.
    Entry* findWithPrevious(const char* name, uint32_t length, uint32_t& bucket, Entry*& previous) const
    {
        bucket = hashBytes(name, length, m_bucketCount);
        previous = nullptr;
        // An empty vector has no chain heads to index, so it is asked about first.
        for (Entry* entry = m_buckets.empty() ? nullptr : m_buckets[bucket]; entry;
             previous = entry, entry = entry->next)
            if (entry->name.size() == length && std::equal(name, name + length, entry->name.data()))
                return entry;
        return nullptr;
    }

    // Calls function(entry), chain by chain, until it answers false.
    template <class Function> void forEachEntry(Function function) const
    {
        // The next pointer is read after the call, so the function must not delete the entry it is
        // given.
        for (Entry* chain : m_buckets)
            for (Entry* entry = chain; entry; entry = entry->next)
                if (!function(*entry))
                    return;
    }

    void clear()
    {
        // The exchange leaves the table empty and usable again; the inner one reads the next
        // pointer before its entry is deleted.
        for (Entry* entry : std::exchange(m_buckets, {}))
            while (entry)
                delete std::exchange(entry, entry->next);
    }

private:
    void copyEntries(const CNameTable& other)
    {
        m_buckets.resize(other.m_buckets.size());
        for (std::size_t bucket = 0; bucket < m_buckets.size(); ++bucket) {
            // Points at the link to fill next, so entries are appended and the chain keeps the
            // order of the source.
            Entry** end = &m_buckets[bucket];
            for (const Entry* entry = other.m_buckets[bucket]; entry; entry = entry->next) {
                *end = new Entry { nullptr, entry->name, entry->value };
                end = &(*end)->next;
            }
        }
    }

    uint32_t m_bucketCount;
    // None until there is a name.
    std::vector<Entry*> m_buckets;
};

}
