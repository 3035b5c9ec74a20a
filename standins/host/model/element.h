#pragma once

#include "standins/host/model/change_log.h"
#include "standins/host/model/value.h"
#include <optional>
#include <span>

namespace host {

// A thing that references name and that scripts read and change: the application, a document, a layer. Its
// properties are simply kept, except where a rule says what reading or writing one does.
class Element : public std::enable_shared_from_this<Element>
{
public:
    explicit Element(uint32_t id = 0)
        : m_id(id)
    {
    }
    virtual ~Element() = default;
    Element(const Element&) = delete;
    Element& operator=(const Element&) = delete;

    uint32_t id() const { return m_id; }
    // For the list that holds the element.
    void setID(uint32_t id) { m_id = id; }

    // Nothing when the element has no such property.
    std::optional<Value> read(HostID key) const;
    Descriptor readAll() const;

    // Of an object of the same class only the keys sent change, the rest stay. A value of another kind than
    // the present one is refused.
    void write(HostID key, const Value& value);
    void writeAll(const Descriptor& properties);

    // Whatever changes from now on can be taken back.
    void recordIn(ChangeLog& changes) { m_changes = &changes; }

protected:
    struct Rule
    {
        HostID key;
        std::optional<Value> (*read)(const Element&) = nullptr;
        void (*write)(Element&, const Value&) = nullptr;
        // Files and copies have it, though the element does not keep it among its properties.
        bool isSaved = false;
    };

    // Member functions as rules: reading<&Document::layerCount>, writing<&Document::setName>.
    template <auto Member> static std::optional<Value> reading(const Element& element)
    {
        return call(Member, element);
    }
    template <auto Member> static void writing(Element& element, const Value& value)
    {
        call(Member, element, value);
    }

    virtual std::span<const Rule> rules() const { return {}; }

    void keep(HostID key, Value value);
    // The element has no such property any more.
    void drop(HostID key);
    // As write() does without a rule.
    void merge(HostID key, const Value& value);
    void keepAll(const Descriptor& properties);
    const Descriptor& kept() const { return m_properties; }

    // Comes before every change of something that is no property.
    template <class T> void remember(T& field)
    {
        if (m_changes)
            m_changes->remember(field, weak_from_this());
    }

private:
    template <class T, class Result> static Result call(Result (T::*member)() const, const Element& element)
    {
        return (static_cast<const T&>(element).*member)();
    }
    template <class T> static void call(void (T::*member)(const Value&), Element& element, const Value& value)
    {
        (static_cast<T&>(element).*member)(value);
    }

    const Rule* ruleFor(HostID key) const;
    void rememberProperty(HostID key);

    uint32_t m_id;
    Descriptor m_properties;
    ChangeLog* m_changes = nullptr;
};

}
