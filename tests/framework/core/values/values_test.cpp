/*
 * Checks small value types and helpers where they are easiest to get wrong: halves, negative
 * numbers, overflow, a clock that wraps and places past the end. The conversions are plain calls
 * with worked results. The tests for time and pointer messages drive the clock, keys and message
 * queue through WindowsDriver, so their results don't depend on the real machine. The pointer
 * event queue is reached through static calls and has to be left empty.
 */
#include "framework/core/critical_section.h"
#include "framework/core/process/pointer_event.h"
#include "framework/core/values/find_near.h"
#include "framework/core/values/numbers.h"
#include "framework/core/values/point.h"
#include "framework/core/values/rect_math.h"
#include "framework/core/values/time.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>
#include <limits>

namespace Zalmo {
namespace {

TEST(Values, ConvertPoints)
{
    const CDoublePoint exact(2.5, -2.5);
    // Three ways to lose the fraction: conversion cuts toward zero, floorToPoint goes down, and
    // roundToPoint takes halves upward, so -2.5 becomes -2 and not -3.
    EXPECT_EQ(CPoint(exact), CPoint(2, -2));
    EXPECT_EQ(exact.floorToPoint(), CPoint(2, -3));
    EXPECT_EQ(exact.roundToPoint(), CPoint(3, -2));
    // Short coordinates keep the low 16 bits: 70000 - 65536 = 4464. Doubles outside the range of
    // int32_t stop at its end instead, and NaN becomes 0.
    EXPECT_EQ(CShortPoint(CPoint(70000, -70000)), CShortPoint(4464, -4464));
    EXPECT_EQ(CPoint(CDoublePoint(1e300, std::numeric_limits<double>::quiet_NaN())), CPoint(2147483647, 0));
}

TEST(Values, ConvertRectangles)
{
    EXPECT_EQ(CRect(CDoubleRect(-1.7, 2.9, 3.5, -0.5)), CRect(-1, 2, 3, 0));
    // Each edge is converted by itself and the order isn't repaired, so a left edge beyond the
    // right one stays there.
    EXPECT_EQ(CShortRect(CRect(70000, 0, -70000, 5)), CShortRect(4464, 0, -4464, 5));
}

TEST(Values, RectanglesEndWhereNumbersDo)
{
    constexpr int32_t kFar = 2'000'000'000;
    constexpr int32_t kEnd = std::numeric_limits<int32_t>::max();
    constexpr CRect all(-kFar, -kFar, kFar, kFar);
    // The true width is 4,000,000,000, more than int32_t holds, so it stops at 2147483647 instead
    // of turning negative.
    EXPECT_EQ(CPoint(widthOf(all), heightOf(all)), CPoint(kEnd, kEnd));
    EXPECT_EQ(rectAt({ kFar, 5 }, { kFar, 6 }), CRect(kFar, 5, kEnd, 11));
    // Each edge stops by itself: left is -2e9 + 2e9 = 0, while right would be 4e9 and ends at
    // kEnd. A rectangle pushed against the limit therefore shrinks.
    EXPECT_EQ(movedRect(all, kFar, -kFar), CRect(0, -kEnd - 1, kEnd, 0));
}

TEST(Values, RoundNumbers)
{
    EXPECT_EQ(roundToNearest(2.5), 3);
    // Here halves go away from zero, unlike in roundToPoint, which turns -2.5 into -2.
    EXPECT_EQ(roundToNearest(-2.5), -3);
    EXPECT_EQ(ceilValue(-2.5), -2);
    // Fixed numbers have 16 bits of fraction: 1.5 * 65536 = 98304.
    EXPECT_EQ(doubleToFixed(1.5), 98304);
    EXPECT_EQ(fixedToDouble(98304), 1.5);
    EXPECT_EQ(intToFixed(-2), -131072);
    EXPECT_DOUBLE_EQ(radiansToDegrees(degreesToRadians(30)), 30);
    EXPECT_EQ(truncateToInt64(-1e300), std::numeric_limits<int64_t>::min());
}

TEST(Time, ConvertsUnits)
{
    EXPECT_EQ(CTime { 0.0015 }.toMilliseconds(), 2);
    EXPECT_EQ(CTime { -0.0015 }.toMilliseconds(), -2);
    // There are 60 ticks in a second, so 90 make 1.5.
    EXPECT_EQ(CTime::fromTicks(90).seconds, 1.5);
    EXPECT_EQ(CTime::fromHundredths(250).toTenths(), 25);
    EXPECT_EQ(CTime::fromTenths(25).toHundredths(), 250);
    EXPECT_EQ(CTime { 1.5 }.toTicks(), 90);
    EXPECT_GT(CTime::caretBlinkTime().seconds, 0.1);
}

TEST(Time, SleepsToTheNearestMillisecond)
{
    const WindowsDriver::FrozenClock clock;
    const CTime before = CTime::now();
    sleepFor({ 0.2005 });
    // 200.5 ms are rounded to 201 before sleeping. A negative time, as below, returns without
    // moving the clock.
    EXPECT_NEAR(CTime::now().since(before), 0.201, 1e-6);
    sleepFor({ -1 });
    EXPECT_NEAR(CTime::now().since(before), 0.201, 1e-6);
}

TEST(Time, GoesOnWhenTheClockStartsAgain)
{
    // The 32-bit millisecond counter starts 0x100 before its end, so 0x200 later it reads 0x100,
    // less than before. since() and isAfter() must still see 512 ms forward.
    WindowsDriver::FrozenClock clock(0xFFFFFF00);
    const CTime before = CTime::now();
    clock.advance(0x200);
    const CTime after = CTime::now();

    EXPECT_LT(after.seconds, before.seconds);
    EXPECT_NEAR(after.since(before), 0.512, 1e-6);
    EXPECT_TRUE(after.isAfter(before));
    EXPECT_FALSE(before.isAfter(after));
    EXPECT_FALSE(after.isAfter(after));
}

TEST(PointerEvent, TakesAMessageWithItsKeys)
{
    WindowsDriver::pressKey(VK_CONTROL);
    const HWND window = WindowsDriver::openWindow({});
    WindowsDriver::putMouseMessage(window, WM_MOUSEMOVE, 0, { 30, -4 });
    MSG message {};
    // Other messages may come before the mouse move; they are taken out and dropped. An empty
    // queue ends the loop too.
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE) && message.message != WM_MOUSEMOVE) { }
    const CPointerEvent sample(message);
    // The keys are reset before the checks, so the sample must have kept its modifiers from when
    // it was made.
    WindowsDriver::reset();

    EXPECT_EQ(sample.position, CDoublePoint(30, -4));
    EXPECT_EQ(sample.modifiers.bits(), CKeyModifiers::kControl | CKeyModifiers::kCommand);
    EXPECT_EQ(sample.time, CTime::fromMessage(message));
    EXPECT_EQ(sample.pressure, 1);
    EXPECT_TRUE(sample.samePositionAndModifiers({ sample.position, sample.modifiers, {} }));
    EXPECT_FALSE(sample.samePositionAndModifiers({ sample.position, {}, sample.time }));
    EXPECT_FALSE(sample.modifiers.equals(CKeyModifiers()));
    // equals() passes over kControl alone; it was kCommand, set along with it by the same key,
    // that made the difference above.
    EXPECT_TRUE(CKeyModifiers(CKeyModifiers::kControl).equals(CKeyModifiers()));
}

TEST(PointerEvent, WaitsInAQueue)
{
    for (double x : { 1, 2, 3 })
        CPointerEvent::queuePush({ { x, 0 }, CKeyModifiers(), CTime() });
    CPointerEvent sample;
    for (double x : { 1, 2 }) {
        EXPECT_TRUE(CPointerEvent::queuePop(sample));
        EXPECT_EQ(sample.position.x, x);
    }
    // Events come out in the order they went in, so the one with x = 3 is still waiting here. A
    // failed pop leaves the sample untouched, hence x is still 2.
    CPointerEvent::queueClear();
    EXPECT_FALSE(CPointerEvent::queuePop(sample));
    EXPECT_EQ(sample.position.x, 2);
}

TEST(FindNear, FindsWhatIsThereFromEveryPlace)
{
    constexpr std::size_t kCount = 5;
    // The start may lie at or past the end, as a remembered place does once a list has shrunk.
    // With wanted equal to kCount no place matches, and the count itself is the answer for nothing
    // found.
    for (std::size_t former = 0; former <= kCount + 1; ++former)
        for (std::size_t wanted = 0; wanted <= kCount; ++wanted)
            EXPECT_EQ(findNear(former, kCount, [&](std::size_t place) { return place == wanted; }), wanted);
}

TEST(CriticalSection, MayBeEnteredAgainAndAfterItsEnd)
{
    // Static bytes keep the storage in place after the destructor is called by hand, so the
    // section can be entered once more at the same address.
    alignas(CCriticalSection) static std::byte storage[sizeof(CCriticalSection)];
    auto* section = new (storage) CCriticalSection;
    {
        CCriticalSection::Lock outer(*section);
        // The same thread locks twice; a lock that can't be entered again would hang here.
        CCriticalSection::Lock inner(*section);
    }
    section->~CCriticalSection();
    section->enter();
    section->leave();
}

}
}
