#pragma once

namespace Zalmo {

class CMemoryBlock;
class CStr;

// Preferences as bytes, in a value of a key of the user's registry or in a file. What fails is thrown.

CMemoryBlock readRegistryBlob(const CStr& key, const CStr& valueName);
void writeRegistryBlob(const CStr& key, const CStr& valueName, const CMemoryBlock& bytes);

CMemoryBlock readFileBlob(const CStr& path);
void writeFileBlob(const CStr& path, const CMemoryBlock& bytes);

}
