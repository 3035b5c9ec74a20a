/*
 * Turns each numbered picture into two resources with the same number and name, told apart by
 * type: one at scale 1, one at scale 2. Other looks than the normal one are not drawn.
 */
#include "resources/artwork/module_pictures.h"

std::vector<Resource> makeModulePictures(std::span<const NumberedPicture> pictures)
{
    std::vector<Resource> resources;
    for (const auto& [number, picture] : pictures) {
        const auto add = [&](const char* type, int scale) {
            resources.push_back(
                { type, number, std::string(picture.name), picture.draw(Look::Normal, scale).png() });
        };
        add(picture.isCursor ? "PNGf" : "PICN", 1);
        add(picture.isCursor ? "HNGf" : "HICN", 2);
    }
    return resources;
}
