#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// How the back end's dialogs know the buttons of the enter and the escape key.
class UIWidgetButtonInterface
{
public:
    virtual ~UIWidgetButtonInterface() = default;
    virtual bool isCancel() const = 0;
    virtual void setCancel(bool isCancel) = 0;
    virtual bool isDefault() const = 0;
    virtual void setDefault(bool isDefault) = 0;
};

// What plays the movie of a player element.
class UIWidgetMoviraPlayerInterface
{
public:
    virtual ~UIWidgetMoviraPlayerInterface() = default;
    // A web address, or the path of a file.
    virtual void loadMovie(const String& location) = 0;
    // Calls a function that the movie publishes. Both are texts as player_call.h has them; the answer is
    // empty when the function gives nothing.
    virtual String invokeFunction(const String& request) = 0;
};

}
