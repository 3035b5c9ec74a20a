#pragma once

#include "resources/artwork/canvas.h"
#include <array>
#include <span>
#include <string_view>

// The numbers are the places of the looks in the icon index.
enum class Look : uint8_t {
    Normal = 0,
    Rollover = 1,
    Inactive = 2,
    Pressed = 4,
    // The normal look on a dark ground.
    Dark = 6,
};

inline constexpr std::array kOneLook = { Look::Normal };

// A row of the artwork: what a picture is called, how large it is and which shape it shows.
struct Picture
{
    std::string_view name;
    int width;
    int height;
    Canvas::Shape shape;
    // Eighths, clockwise.
    int turn = 0;
    std::span<const Look> looks = kOneLook;
    bool isCursor = false;
    int hotX = 0;
    int hotY = 0;

    Canvas draw(Look look, int scale) const;
};

// Where a shape that points up points after a turn.
inline constexpr int kUp = 0;
inline constexpr int kRight = 2;
inline constexpr int kDown = 4;
inline constexpr int kLeft = 6;

// The icon index, by subject.
std::span<const Picture> controlPictures();
std::span<const Picture> tabPictures();
std::span<const Picture> iconPictures();
std::span<const Picture> cursorPictures();

// Pictures outside the index are known by a number.
struct NumberedPicture
{
    int number;
    Picture picture;
};

std::span<const NumberedPicture> numberedPictures();
std::span<const NumberedPicture> numberedCursors();
