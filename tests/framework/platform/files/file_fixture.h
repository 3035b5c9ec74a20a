/*
 * Gives tests a real folder on the disk that can be reached in two ways: through the framework by
 * folder, and through the standard library by the helpers. What one side writes, the other can
 * check. The folder is made for each test and removed with its contents afterwards.
 */
#pragma once

#include "framework/core/errors/exception.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/file.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <iterator>

namespace Zalmo {

// A folder C:\Temp\Test with files given as real paths in it and their texts.
class FileTest : public testing::Test
{
protected:
    FileTest() { std::filesystem::create_directories(place); }
    ~FileTest() override { std::filesystem::remove_all(place); }

    void write(const std::string& name, const std::string& text) const
    {
        const std::filesystem::path path = place / name;
        std::filesystem::create_directories(path.parent_path());
        // The unnamed stream closes at the end of this statement, so the text is in the file when
        // write returns.
        std::ofstream(path, std::ios::binary) << text;
    }
    std::string read(const std::string& name) const
    {
        std::ifstream file(place / name, std::ios::binary);
        return { std::istreambuf_iterator<char>(file), {} };
    }
    bool has(const std::string& name) const { return std::filesystem::exists(place / name); }

    // DIRIVO_HOME must name an existing folder, since canonical throws for a missing one.
    const std::filesystem::path place =
        std::filesystem::canonical(std::getenv("DIRIVO_HOME")) / "Temp" / "Test";
    const CDirectory folder { CVolEntry::atPath(u"C:\\Temp\\Test\\") };
};

// The code that a CSystemError carries; 0 when nothing is thrown.
template <class Action> uint32_t systemErrorOf(Action action)
{
    try {
        action();
        return 0;
    } catch (const CSystemError& error) {
        return error.code();
    }
}

}
