#pragma once

#include "standins/engine/string.h"
#include <vector>

// What a camera or a scanner says about a picture, as the editor tells it in one text:
//     EXIF 100271 Nikon<CR>EXIF 100272 D70
struct EXIFRecord
{
    int32_t tag = 0;
    std::u16string_view value;
};

// The values are parts of the text.
std::vector<EXIFRecord> splitEXIF(std::u16string_view text);

// In the user's language.
VxCore::String exifTagName(int32_t tag);
