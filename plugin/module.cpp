#include "framework/core/process/environment.h"
#include "resources/artwork.h"
#include "resources/vocabulary.h"
#include <algorithm>
#include <iterator>
#include <vector>

namespace {

// What the library carries besides its code.
std::span<const ModuleResource> resources()
{
    // The table of localized texts holds only its byte-order mark: the editor translates.
    static constexpr std::byte kEmptyTexts[] = { std::byte { 0xEF }, std::byte { 0xBB }, std::byte { 0xBF } };
    static const std::vector<ModuleResource> all = [] {
        std::span<const ModuleResource> artwork = artworkResources();
        std::vector<ModuleResource> result(artwork.begin(), artwork.end());
        std::ranges::copy(vocabularyResources(), std::back_inserter(result));
        result.push_back({ "Glos", 1, kEmptyTexts });
        return result;
    }();
    return all;
}

const ModuleRegistration kModule(&kModule, resources(), Zalmo::libraryEntry);

}
