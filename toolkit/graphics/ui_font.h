#pragma once

#include "toolkit/graphics/graphics_object.h"
#include "toolkit/named_numbers.h"

namespace Vantix {

class UIWidget;
class VantixBase;

// A font by family, style and size. The back end makes the native one.
class UIFont : public NativeObject<UIFont>
{
public:
    static constexpr uint32_t kInterfaceID = 'Ufnt';
    enum Style { kRegular, kBold, kItalic, kBoldItalic };

    // "Arial-Bold:12.0"
    void toString(String& text) override;

    // The substitute becomes the family. False without one.
    bool retryWithSubstitute();

    // "Arial-Bold"
    String getFullName() const;
    String getFontName() const { return m_family; }
    String getFontSubstituteName() const { return m_substitute; }
    Style getStyle() const { return m_style; }
    // "", "Bold", "Italic" or "BoldItalic".
    String getFontStyle() const;
    double getFontSize() const { return m_size; }
    double getBaseline() const { return m_baseline; }

    // Width and height of the text on the widget, broken into lines at the width unless that is 0.
    virtual VxCore::Point measureString(const UIWidget& widget, const String& text, double width) const = 0;

protected:
    // Without a family, regular, 10 points.
    UIFont();
    // An empty style, or no size, is that of the application's font of that name.
    UIFont(const String& family, const String& style, double size);
    // From the arguments of "newFont": a description such as "Arial||Helvetica-Bold:12", or an object with
    // the members of a font; then the size, or the style and the size.
    explicit UIFont(const BasicArray& arguments);
    UIFont(const UIFont& font);

    double m_baseline = 0;

private:
    struct Description;
    void take(const Description& description);

    String m_family;
    String m_substitute;
    Style m_style = kRegular;
    double m_size = 10;
};

constexpr NamedNumber kFontStyles[] = { { "REGULAR", UIFont::kRegular }, { "BOLD", UIFont::kBold },
    { "ITALIC", UIFont::kItalic }, { "BOLDITALIC", UIFont::kBoldItalic } };

// Gives the toolkit object "newFont" and "FontStyle".
void registerFontProperties(VantixBase& toolkit);

}
