/*
 * Describes finger gestures as small objects that join a pointer event with the one value their
 * kind adds: a magnification, an angle or a direction. Values are set at construction and have no
 * setters. Code that holds just a CGesture can call isEmpty, which each derived class answers from
 * its own value.
 */
#pragma once

#include "framework/core/process/pointer_event.h"

namespace Zalmo {

// Something that fingers did, on a screen or a touch pad, at the place and time of a pointer event: by
// default where the pointer is now.
class CGesture
{
public:
    // Place, keys and time are read when the object is made, so a gesture built some time after
    // the input should be given its event instead.
    CGesture();
    explicit CGesture(const CPointerEvent& event)
        : m_event(event)
    {
    }
    virtual ~CGesture() = default;
    // One that changes nothing.
    virtual bool isEmpty() const { return true; }

    // The reference is good only as long as the gesture lives.
    const CPointerEvent& getPointerEvent() const { return m_event; }
    CDoublePoint getLocation() const { return m_event.position; }
    CTime getTime() const { return m_event.time; }
    const CKeyModifiers& getModifiers() const { return m_event.modifiers; }

private:
    CPointerEvent m_event;
};

class CMagnifyGesture : public CGesture
{
public:
    // The value is a change, not a factor: 0.25 grows, -0.25 shrinks and 0 does nothing.
    explicit CMagnifyGesture(float magnification)
        : m_magnification(magnification)
    {
    }
    // The magnification stays 0, so such a gesture is empty.
    explicit CMagnifyGesture(const CPointerEvent& event)
        : CGesture(event)
    {
    }
    CMagnifyGesture(float magnification, const CPointerEvent& event)
        : CGesture(event)
        , m_magnification(magnification)
    {
    }
    bool isEmpty() const override { return m_magnification == 0; }

    float getMagnification() const { return m_magnification; }
    bool isGrowing() const { return m_magnification > 0; }
    bool isShrinking() const { return m_magnification <= 0; }

private:
    float m_magnification = 0;
};

class CRotateGesture : public CGesture
{
public:
    explicit CRotateGesture(float angle)
        : m_angle(angle)
    {
    }
    explicit CRotateGesture(const CPointerEvent& event)
        : CGesture(event)
    {
    }
    CRotateGesture(float angle, const CPointerEvent& event)
        : CGesture(event)
        , m_angle(angle)
    {
    }
    bool isEmpty() const override { return m_angle == 0; }

    // Handed back as it was given, neither converted nor limited to a range.
    float getAngle() const { return m_angle; }

private:
    float m_angle = 0;
};

class CSwipeGesture : public CGesture
{
public:
    enum class Direction : uint32_t { Left, Down, Right, Up, DownLeft, DownRight, UpRight, UpLeft };

    // Only the signs count and the distances are not kept: 5 and -2 give UpRight.
    CSwipeGesture(float dx, float dy)
        : m_direction(directionFor(dx, dy))
    {
    }
    CSwipeGesture(float dx, float dy, const CPointerEvent& event)
        : CGesture(event)
        , m_direction(directionFor(dx, dy))
    {
    }

    // Up where nothing moved.
    static Direction directionFor(float dx, float dy);
    // It is there for its direction, and has always one.
    bool isEmpty() const override { return false; }

    Direction getDirection() const { return m_direction; }
    // These four match exactly: DownLeft is neither left nor down here.
    bool isSwipeLeft() const { return m_direction == Direction::Left; }
    bool isSwipeDown() const { return m_direction == Direction::Down; }
    bool isSwipeRight() const { return m_direction == Direction::Right; }
    bool isSwipeUp() const { return m_direction == Direction::Up; }

private:
    Direction m_direction;
};

}
