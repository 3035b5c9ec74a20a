#pragma once

#include <string>

namespace Zalmo {

class CDirectory;
class CVolEntry;

// One file or folder may have many paths: other letter case, other drives, links. These see through them. An
// entry that cannot be found throws the system's error.

// With a last '\', so that it begins the real path of everything inside.
std::u16string realFolderPath(const CDirectory& folder);
bool isSameFile(const CVolEntry& left, const CVolEntry& right);

}
