#include "standins/host/model/descriptor_stream.h"

#include "standins/host/model/host_error.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/suites.h"
#include <cstring>

namespace host {

namespace {

constexpr std::string_view kSignature = "LXDS1";
// Nested deeper than any event needs; the reader recurses, so damaged bytes must not choose the depth.
constexpr int kDeepest = 200;

// Of the forms of a reference, two are followed by an id and the rest by a number.
bool holdsID(const ReferenceItem& item)
{
    return item.form == HostReferenceSuite::kProperty || item.form == HostReferenceSuite::kEnumerated;
}

class Depth
{
public:
    explicit Depth(int& depth)
        : m_depth(depth)
    {
        if (m_depth == kDeepest)
            throw Refusal { kBadParameter };
        ++m_depth;
    }
    ~Depth() { --m_depth; }

private:
    int& m_depth;
};

class Writer
{
public:
    std::string bytes { kSignature };

    template <class Number>
    requires std::is_arithmetic_v<Number>
    void write(Number number)
    {
        char raw[sizeof number];
        std::memcpy(raw, &number, sizeof number);
        bytes.append(raw, sizeof number);
    }

    void write(const std::string& text)
    {
        write(static_cast<uint32_t>(text.size()));
        bytes += text;
    }

    void write(const std::u16string& text)
    {
        write(std::string(reinterpret_cast<const char*>(text.data()), text.size() * sizeof(char16_t)));
    }

    void writeID(HostID id)
    {
        const std::string name = nameOf(id);
        write(name);
        if (name.empty())
            write(id);
    }

    void write(const UnitDouble& value)
    {
        writeID(value.unit);
        write(value.value);
    }

    void write(const Enumerated& value)
    {
        writeID(value.type);
        writeID(value.value);
    }

    void write(const ClassID& value) { writeID(value.id); }
    void write(const Alias& value) { write(value.path); }
    void write(const Data& value) { write(value.bytes); }

    void write(const Reference& reference)
    {
        write(static_cast<uint32_t>(reference.size()));
        for (const ReferenceItem& item : reference) {
            writeID(item.form);
            writeID(item.classID);
            writeID(item.enumType);
            holdsID(item) ? writeID(item.value) : write(item.value);
            write(item.name);
        }
    }

    void write(const List& list)
    {
        write(static_cast<uint32_t>(list.items.size()));
        for (const Value& item : list.items)
            write(item);
    }

    void write(const Object& object)
    {
        writeID(object.classID);
        write(object.descriptor);
    }

    void write(const Descriptor& descriptor)
    {
        Depth level(m_depth);
        write(static_cast<uint32_t>(descriptor.entries().size()));
        for (const Entry& entry : descriptor.entries()) {
            writeID(entry.key);
            write(entry.value);
        }
    }

    void write(const Value& value)
    {
        Depth level(m_depth);
        write(value.type());
        std::visit([this](const auto& content) { write(content); }, static_cast<const ValueKinds&>(value));
    }

private:
    int m_depth = 0;
};

class Reader
{
public:
    explicit Reader(std::string_view bytes)
        : m_rest(bytes)
    {
    }

    bool isAtEnd() const { return m_rest.empty(); }

    std::string_view take(std::size_t size)
    {
        if (size > m_rest.size())
            throw Refusal { kBadParameter };
        const std::string_view taken = m_rest.substr(0, size);
        m_rest.remove_prefix(size);
        return taken;
    }

    template <class Number>
    requires std::is_arithmetic_v<Number>
    void read(Number& number) { std::memcpy(&number, take(sizeof number).data(), sizeof number); }

    void read(bool& flag) { flag = take(1)[0] != 0; }

    uint32_t readCount()
    {
        uint32_t count;
        read(count);
        return count;
    }

    void read(std::string& text) { text = take(readCount()); }

    void read(std::u16string& text)
    {
        const std::string_view raw = take(readCount());
        text.resize(raw.size() / sizeof(char16_t));
        std::memcpy(text.data(), raw.data(), text.size() * sizeof(char16_t));
    }

    HostID readID()
    {
        const std::string_view name = take(readCount());
        return name.empty() ? readCount() : typeID(name);
    }

    void read(UnitDouble& value)
    {
        value.unit = readID();
        read(value.value);
    }

    void read(Enumerated& value)
    {
        value.type = readID();
        value.value = readID();
    }

    void read(ClassID& value) { value.id = readID(); }
    void read(Alias& value) { read(value.path); }
    void read(Data& value) { read(value.bytes); }

    void read(Reference& reference)
    {
        for (uint32_t rest = readCount(); rest; --rest) {
            ReferenceItem& item = reference.emplace_back();
            item.form = readID();
            item.classID = readID();
            item.enumType = readID();
            item.value = holdsID(item) ? readID() : readCount();
            read(item.name);
        }
    }

    void read(List& list)
    {
        for (uint32_t rest = readCount(); rest; --rest)
            list.items.push_back(readValue());
    }

    void read(Object& object)
    {
        object.classID = readID();
        read(object.descriptor);
    }

    void read(Descriptor& descriptor)
    {
        Depth level(m_depth);
        for (uint32_t rest = readCount(); rest; --rest) {
            const HostID key = readID();
            descriptor.put(key, readValue());
        }
    }

    Value readValue()
    {
        Depth level(m_depth);
        return readKind(readCount(), std::make_index_sequence<std::variant_size_v<ValueKinds>>());
    }

private:
    template <std::size_t... Kinds> Value readKind(HostID type, std::index_sequence<Kinds...>)
    {
        Value value;
        const auto readAs = [&]<std::size_t Kind>() {
            Value candidate { std::in_place_index<Kind> };
            if (candidate.type() != type)
                return false;
            read(std::get<Kind>(candidate));
            value = std::move(candidate);
            return true;
        };
        if (!(readAs.template operator()<Kinds>() || ...))
            throw Refusal { kBadParameter };
        return value;
    }

    std::string_view m_rest;
    int m_depth = 0;
};

}

std::string toStream(const Descriptor& descriptor)
{
    Writer writer;
    writer.write(descriptor);
    return std::move(writer.bytes);
}

Descriptor fromStream(std::string_view bytes)
{
    Reader reader(bytes);
    if (bytes.substr(0, kSignature.size()) != kSignature)
        throw Refusal { kBadParameter };
    reader.take(kSignature.size());
    Descriptor descriptor;
    reader.read(descriptor);
    if (!reader.isAtEnd())
        throw Refusal { kBadParameter };
    return descriptor;
}

}
