#pragma once

// The screen in a real window, and the person in front of it. It is a library of its own: not every machine
// has a display, and the editor starts faster without one.
class Display
{
public:
    // A person who only watches can do nothing but close the window.
    enum class Person { Watches, Works };

    virtual ~Display() = default;

    // To be called again and again. Shows what has changed, and has the user of the window system do what the
    // person has done; answers whether that was anything.
    virtual bool attend(Person person) = 0;
    // The same in the midst of a script: what the person does waits until a program asks for input.
    virtual void refresh(Person person) = 0;
    // Whether the person has used the close box of the window since the last call.
    virtual bool takeCloseRequest() = 0;
    // Whether the person can see nothing any more, and do nothing.
    virtual bool isGone() const = 0;
};

// What the library exports as "openDisplay". It throws std::runtime_error when there is no display.
using OpenDisplay = Display*();
