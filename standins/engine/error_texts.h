#pragma once

#include "standins/engine/string.h"

// The texts of numbered errors, with "%1" for the value that explains one.
namespace VxCore::ErrorTexts {

// Null for a code that is not defined.
const String* find(int code);
const String* findSecond(int code);
void define(int code, const String& text, const String& second);
void undefine(int code);

// An empty value leaves a text that reads well without it.
String fillIn(String text, const String& value);

}
