/*
 * A font file backed by one FreeType face, which the object owns from open() until its destructor.
 */
#pragma once

#include "standins/windows/font_file.h"

using FT_Face = struct FT_FaceRec_*;

class FreeTypeFile final : public FontFile
{
public:
    static std::shared_ptr<FontFile> open(const std::string& file);
    ~FreeTypeFile() override;
    /* A copy would give back the same face a second time. */
    FreeTypeFile(const FreeTypeFile&) = delete;
    FreeTypeFile& operator=(const FreeTypeFile&) = delete;

    Names names() const override;
    bool has(char32_t letter) const override;
    INT sizeForLineHeight(INT height) const override;
    Measures measures(INT size) override;
    INT widthOf(char32_t letter, INT size) override;
    Glyph glyphOf(char32_t letter, INT size) override;
    Extent extentOf(char32_t letter) override;

private:
    /* Private, so that an object comes only from open(), which has checked the face. */
    explicit FreeTypeFile(FT_Face face)
        : m_face(face)
    {
    }

    void useSize(INT size);

    const FT_Face m_face;
};
