#pragma once

#include "exposure/component_table.h"
#include "toolkit/elements/element_base.h"
#include "toolkit/layout/alignment.h"
#include <limits>

namespace Vantix {

// How the title of an element stands to its content. Elements replace their layout rather than change it, and
// hand the new one to the widget, which places the title.
class TitleLayout : public Plexa::TableObject<TitleLayout>
{
public:
    static constexpr uint32_t kInterfaceID = 'TLID';
    static constexpr int kNoSpacing = std::numeric_limits<int>::min();

    enum Truncate { kNone = 1, kEnd = 2, kMiddle = 3 };
    // 0 for "justify" and "truncate" leaves it to the widget.
    struct Fields
    {
        int hAlign = kBefore;
        int vAlign = kCenter;
        unsigned characters = 0;
        int justify = 0;
        VxCore::Rect margins;
        int spacing = kNoSpacing;
        int truncate = 0;
        friend bool operator==(const Fields&, const Fields&) = default;
    };

    explicit TitleLayout(const Fields& fields);
    // From an object of a script. What it leaves out comes from the defaults.
    TitleLayout(const Variant& value, ElementBase& element, const TitleLayout* defaults);

    const Fields& getFields() const { return m_fields; }

    // As scripts read and write them.
    Variant getAlignment() const;
    void setAlignment(const Variant& value);
    unsigned getCharacters() const { return m_fields.characters; }
    void setCharacters(const Variant& value);
    String getJustify() const;
    void setJustify(const Variant& value);
    Variant getMargins();
    void setMargins(const Variant& value);
    int getSpacing() const { return m_fields.spacing == kNoSpacing ? 0 : m_fields.spacing; }
    void setSpacing(const Variant& value);
    String getTruncate() const;
    void setTruncate(const Variant& value);

    void* getAs(uint32_t number) const override;
    using TableObject::getAs;
    bool operator==(const LiveObject& other) const override;
    using TableObject::put;
    int put(uint32_t id, const Variant& value, Error* error) override;

private:
    Fields m_fields;
};

inline TitleLayout* titleLayoutOf(const Variant& value)
{
    LiveObject* object = value.getLiveObject();
    return object ? static_cast<TitleLayout*>(object->getAs(TitleLayout::kInterfaceID)) : nullptr;
}

}
