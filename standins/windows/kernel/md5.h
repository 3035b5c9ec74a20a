/*
 * Offers the sixteen-byte MD5 digest of a byte range.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

std::array<uint8_t, 16> md5Of(std::string_view data);
