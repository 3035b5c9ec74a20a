/*
 * Holds a font as its own copy of the LOGFONTW it was made from, so the caller's may change
 * afterwards. GetObjectW reaches it through describe.
 */
#pragma once

#include "standins/windows/gdi_object.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/typeface.h"

class FontObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Font;

    explicit FontObject(const LOGFONTW& description)
        : GdiObject(kKind)
        , description_(description)
    {
    }

    // The two stock fonts.
    static std::shared_ptr<FontObject> system();
    static std::shared_ptr<FontObject> interface();

    const LOGFONTW& description() const { return description_; }
    Typeface& typeface() const;

    INT describe(INT size, void* out) const override;

private:
    LOGFONTW description_;
    // Mutable, so that const methods such as typeface() can set it.
    mutable std::shared_ptr<Typeface> typeface_;
    mutable bool isTypefaceReal_ = false;
};
