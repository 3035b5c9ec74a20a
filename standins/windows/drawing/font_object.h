#pragma once

#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/drawing/typeface.h"
#include "standins/windows/gdi_objects.h"

class FontObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Font;

    explicit FontObject(const LOGFONTW& description)
        : GdiObject(kKind)
        , m_description(description)
    {
    }

    // The two stock fonts. The system's own controls have the second one as large as the screen wants it.
    static std::shared_ptr<FontObject> system();
    static std::shared_ptr<FontObject> interface(INT height = -11);

    const LOGFONTW& description() const { return m_description; }
    Typeface& typeface() const;

    INT describe(INT size, void* out) const override;

private:
    LOGFONTW m_description;
    mutable std::shared_ptr<Typeface> m_typeface;
    mutable bool m_isTypefaceReal = false;
};
