#pragma once

#include "framework/layout/layout_node.h"
#include "framework/views/builders/layout_attributes.h"
#include "framework/views/window.h"

namespace Zalmo {

class CBuildContext;
class CExecutable;
class CPane;
class CPaneBuilderBase;
class CView;
class CWindowBuilderBase;

// The attributes that say where a view goes, as the description gives them; and back into the description,
// for the solver.
CLayoutAttributes decodeLayoutAttributes(const CExpressionScope& scope);
void encodeLayoutAttributes(const CLayoutAttributes& attributes, CExpressionScope& scope);

// Makes windows and panes of a description. Windows are made and opened while the text is read, for panes
// need them; panes when their places are known, parents first. Views of classes without a builder take room
// only.
//
// What it has made is deleted with the generator, and what it has opened is closed, unless the caller takes
// it.
class CKelGenerator : public CGenerator
{
public:
    explicit CKelGenerator(CBuildContext& context)
        : m_context(context)
    {
    }
    CKelGenerator(const CKelGenerator&) = delete;
    CKelGenerator& operator=(const CKelGenerator&) = delete;
    ~CKelGenerator();

    // What a view of the description can become. Without one of these only sizes are worked out.
    void makeWindowFor(CExecutable* owner);
    void fillWindow(CWindow& window);
    void makePanesIn(CView& parent);
    // Whose look the builders measure with.
    void measureFor(CView& view) { m_container = &view; }

    void openNode(CKelViewProxy& node, const CExpressionScope& arguments) override;
    // Null when there is no builder, or nothing to put the view into.
    CView* makeViews(CKelViewProxy& node) { return makeView(node, nullptr); }

    // Whatever was made lasts from now on.
    void release();

private:
    enum class Aim : uint8_t { Size, NewWindow, ExistingWindow, Panes };

    void openWindow(const CWindowBuilderBase& builder);
    CView* makeView(CKelViewProxy& node, CView* parent);
    CView* makePane(const CPaneBuilderBase& builder, CView* parent);

    CBuildContext& m_context;
    Aim m_aim = Aim::Size;
    CExecutable* m_owner = nullptr;
    AliveGuard<CWindow> m_window;
    bool m_hasOpenedWindow = false;
    CView* m_parent = nullptr;
    CView* m_container = nullptr;
    // The outermost ones.
    std::vector<AliveGuard<CPane>> m_panes;
};

}
