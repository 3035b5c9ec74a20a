#pragma once

#include "scriptobjects/linkora/vo_string.h"

namespace VxObjects {

// What the programs of one user have in common, kept in the registry: a name, which is part of the names of
// their mailslots, and a key, which goes into the digests of their messages. Both are random and made once.
VoString getUserID();
VoString getMD5ID();
// When the registry was deleted, programs that start later find the same there.
void renewIdentity();

// Of a message's text, with the key. Empty when the system has no means for it.
VoString messageDigest(std::string_view text);

// Who writes a message: the place and the process.
VoString senderId();

}
