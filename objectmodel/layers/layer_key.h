#pragma once

#include <cstdint>

// What names a layer: its document and its id, or that it is the background layer, which has no lasting id.
struct CLxLayerKey
{
    uint32_t documentId = 0;
    uint32_t layerId = 0;
    bool isBackground = false;

    void setBackground(bool value)
    {
        isBackground = value;
        if (isBackground)
            layerId = 0;
    }
    void setLayerID(uint32_t id)
    {
        layerId = id;
        isBackground = false;
    }
    // A cleared key names no layer.
    void clear() { *this = {}; }

    // A document has one background layer, whatever id a key for it carries.
    friend bool operator==(const CLxLayerKey& left, const CLxLayerKey& right)
    {
        return left.documentId == right.documentId && left.isBackground == right.isBackground
            && (left.isBackground || left.layerId == right.layerId);
    }
    friend bool operator<(const CLxLayerKey& left, const CLxLayerKey& right)
    {
        if (left.documentId != right.documentId)
            return left.documentId < right.documentId;
        if (left.isBackground || right.isBackground)
            return left.isBackground && !right.isBackground;
        return left.layerId < right.layerId;
    }
};
