/*
 * One line of text laid out by Pango. The constructor works out the width and the letters once,
 * while direction and drawing still ask the layout, which is therefore kept as long as the object.
 */
#pragma once

#include "standins/windows/drawing/shaper.h"
#include <pango/pangocairo.h>

class PangoLine final : public ShapedLine
{
public:
    // Takes an empty layout with its font, and gives it back.
    PangoLine(std::u16string_view text, PangoLayout* layout, const Shaper::Font& font);
    ~PangoLine() override { g_object_unref(m_layout); }
    // A copy would release the layout twice.
    PangoLine(const PangoLine&) = delete;
    PangoLine& operator=(const PangoLine&) = delete;

    INT width() const override { return m_width; }
    bool beginsAtRight() const override { return line()->resolved_dir == PANGO_DIRECTION_RTL; }
    const std::vector<Letter>& letters() const override { return m_letters; }
    void draw(const Canvas& canvas, uint32_t color) const override;

private:
    // The line belongs to the layout and must not be freed.
    PangoLayoutLine* line() const { return pango_layout_get_line_readonly(m_layout, 0); }

    PangoLayout* const m_layout;
    INT m_width = 0;
    std::vector<Letter> m_letters;
};
