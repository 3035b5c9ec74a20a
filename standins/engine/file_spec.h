#pragma once

#include "standins/engine/string.h"
#include <cstdint>

namespace VxCore {

// Names a file or a folder that need not exist. Takes Windows paths and the URI notation of scripts
// ("/c/folder/a%20file.jsx", "~/file"), relative ones included.
class STANDIN_API FileSpec
{
public:
    enum Attributes : uint32_t { Exists = 1, IsFolder = 2, IsAlias = 4, Hidden = 0x10, ReadOnly = 0x20 };

    FileSpec() = default;
    explicit FileSpec(const String& path);

    bool isEmpty() const { return m_path.isEmpty(); }

    // The absolute Windows path.
    const String& getPath() const { return m_path; }
    String getResolvedPath() const;
    String getAbsoluteURI(bool encoded) const;
    String getName() const;
    String getRootName() const;
    String getExtension() const;

    // The folder that holds it; empty for an empty specification and for a root.
    FileSpec getParent() const;

    // The same path, known to be meant for a folder, which need not be there yet.
    FileSpec asFolder() const;
    bool isMeantAsFolder() const { return m_isMeantAsFolder; }

    // Puts a relative path behind this one, or replaces it by an absolute one.
    FileSpec& changePath(const String& path);

    // Follows links.
    FileSpec& resolve();

    uint32_t getAttributes() const;
    bool exists() const { return getAttributes() & Exists; }
    bool isFile() const { return (getAttributes() & (Exists | IsFolder)) == Exists; }
    bool isFolder() const { return getAttributes() & IsFolder; }

    friend bool operator==(const FileSpec& a, const FileSpec& b) { return a.m_path == b.m_path; }

private:
    String m_path;
    bool m_isMeantAsFolder = false;
};

}
