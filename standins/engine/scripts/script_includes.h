#pragma once

#include "standins/engine/engine.h"
#include <js/TypeDecls.h>

// A line «#include "file"», with quotes or without, runs the script of that file in its place.
namespace VxScript::Includes {

// The text with calls in the place of such lines. Each stays one line, so that errors keep their places.
VxCore::String replace(const VxCore::String& text);

// Gives the scripts of an engine the function that is called.
bool define(JSContext* context, JS::HandleObject global);

}
