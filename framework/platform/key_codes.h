#pragma once

#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/object_id_table.h"

namespace Zalmo {

class CStr;

// The framework's own numbers for keys, in which key commands are written; 0 is no key. A sign that needs
// Shift has its own number and the virtual key of the sign below it.

constexpr int32_t kNoVirtualKey = 255;

// Those that controls answer to.
enum KeyCode : int32_t {
    kKey_Home = 132,
    kKey_End = 133,
    kKey_PageUp = 134,
    kKey_PageDown = 135,
    kKey_Left = 140,
    kKey_Right = 141,
    kKey_Up = 142,
    kKey_Down = 143,
};

int32_t keyCodeToVirtualKey(int32_t keyCode);

// Names such as "Enter", "f5" or "+", in any case; a name may be a text to be localized. An unknown one is no
// key, and no modifier.
int32_t keyCodeFromName(const CStr& name);
int32_t keyNameToVirtualKey(const CStr& name);
CKeyModifiers modifierFromName(const CStr& name);
// Names joined by "+". "control" is the Command bit, as on this system it is the same key.
CKeyModifiers modifiersFromText(const CStr& text);

// The text that a menu shows for a key, not localized yet; empty for a number that is no key.
CStr keyCodeText(int32_t keyCode);

// The names, each with its number.
class CKeyStrTable : public CObjIDTable
{
public:
    CKeyStrTable();
    // Null while there is none and none is to be made.
    static CKeyStrTable* instance(bool create);
};
class CModStrTable : public CObjIDTable
{
public:
    CModStrTable();
    static CModStrTable* instance(bool create);
};

}
