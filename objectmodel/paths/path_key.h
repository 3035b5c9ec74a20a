#pragma once

#include "hostactions/action_utils.h"
#include <compare>

// Where the editor keeps a path. Saved paths have ids; of each other kind there is at most one at a time, in
// the document or in its current layer.
enum class PathPlace { Saved = 1, WorkPath = 3, VectorMask, TextShape };

struct CLxPathItemKey
{
    int32_t pathID = -1;
    int32_t documentID = -1;
    PathPlace place = PathPlace::Saved;

    friend auto operator<=>(const CLxPathItemKey&, const CLxPathItemKey&) = default;
};

struct CLxSubPathItemKey
{
    CLxPathItemKey path;
    int32_t index = 0;

    friend auto operator<=>(const CLxSubPathItemKey&, const CLxSubPathItemKey&) = default;
};

struct CLxPathPointKey
{
    CLxSubPathItemKey subPath;
    int32_t index = 0;

    friend auto operator<=>(const CLxPathPointKey&, const CLxPathPointKey&) = default;
};

// A path, named to the editor. That looks only in the active document, so a path of another one is error
// 8100.
class PathTarget : public CLxTargetGenerator
{
public:
    explicit PathTarget(const CLxPathItemKey& path);
    void addTarget(CLxHostReference& reference) const override;

private:
    CLxPathItemKey m_path;
};
