/*
 * Turns descriptions into panes, windows or a mere size. The functions here set up a LayoutBuild,
 * tell its generator what to aim at, and only then let it declare names, parse, solve and, unless
 * just measuring, make views. Until release is called the generator clears away what it made, so
 * an early return or an exception leaves nothing half built. The methods of CWindow fill a window
 * only while it is not open, and start it in either case.
 */
#include "framework/layout/layout_builder.h"

#include "framework/core/memory/block.h"
#include "framework/core/process/process.h"
#include "framework/layout/layout_generator.h"
#include "framework/layout/parser.h"
#include "framework/platform/resources/resource_loader.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"

namespace Zalmo {

// Sources.

namespace {

constexpr char kResourceType[] = "KELf";

std::string textIn(const CMemoryBlock& block)
{
    // The length comes from the block, so the resource needs no terminating zero.
    return std::string(block.as<char>(), block.size());
}

}

LayoutText LayoutText::fromResource(uint16_t id)
{
    CMemoryBlock block;
    LayoutText text;
    // On failure m_text stays without a value, which differs from an empty text: makeViews then
    // returns null before parsing.
    if (CResourceLoader().load(block, kResourceType, id))
        text.m_text = textIn(block);
    return text;
}

LayoutText LayoutText::fromResource(const CStr& name)
{
    CMemoryBlock block;
    LayoutText text;
    if (CResourceLoader().loadByName(block, kResourceType, name))
        text.m_text = textIn(block);
    return text;
}

// Building.

namespace {

// Reads a description and works out all places.
class LayoutBuild
{
public:
    explicit LayoutBuild(const LayoutText& text, void* clientPointer = nullptr)
        : m_text(text)
    {
        m_context.clientPointer = clientPointer;
        m_context.topScope = &m_top;
    }

    CKelGenerator generator { m_context };

    std::unique_ptr<CKelViewProxy> solve()
    {
        // Expressions are worked out while they are read, so the names have to be defined before
        // parseDefinition runs.
        declareKeywords(m_top);
        declareLayoutConstants(m_context);
        declareAllBuilderConstants(m_context);
        // The text must be present; makeViews and measureFromText check that before they call
        // solve.
        auto description = parseDefinition(*m_text.get(), m_top, generator);
        solveLayout(*description);
        return description;
    }

    CView* makeViews()
    {
        if (!m_text.get())
            return nullptr;
        const auto description = solve();
        return generator.makeViews(*description);
    }

private:
    const LayoutText& m_text;
    CExpressionScope m_top;
    CBuildContext m_context;
};

}

CPane* buildPaneFromText(const LayoutText& text, CView& parent, void* clientPointer)
{
    LayoutBuild build(text, clientPointer);
    build.generator.makePanesIn(parent);
    auto* pane = dynamic_cast<CPane*>(build.makeViews());
    if (!pane)
        return nullptr;
    if (parent.isInitialized())
        pane->initializeTree();
    // Comes last, so that the generator still deletes the pane if initializeTree throws.
    build.generator.release();
    return pane;
}

CPoint measureFromText(const LayoutText& text, CView& view, void* clientPointer)
{
    if (!text.get() || !view.getContext())
        return {};
    try {
        LayoutBuild build(text, clientPointer);
        build.generator.measureFor(*view.getContext());
        // The solved description is a temporary that lasts until this statement ends, so its
        // attributes are copied out.
        const CLayoutAttributes solved = decodeLayoutAttributes(build.solve()->scope);
        return { solved.width, solved.height };
    } catch (const std::exception&) {
        return {};
    }
}

CWindow* buildWindowFromText(const LayoutText& text, CExecutable* owner)
{
    LayoutBuild build(text);
    build.generator.makeWindowFor(owner ? owner : CProcess::getCurrent());
    auto* window = dynamic_cast<CWindow*>(build.makeViews());
    if (!window)
        return nullptr;
    window->applyPlacement();
    window->initializeTree();
    build.generator.release();
    return window;
}

void runWindowFromText(const LayoutText& text, CExecutable* owner)
{
    const struct Dialog
    {
        // Runs also when execute throws; deleting null, when no window was built, does nothing.
        ~Dialog() { delete window.get(); }
        const AliveGuard<CWindow> window;
    } dialog { AliveGuard(buildWindowFromText(text, owner)) };
    if (dialog.window)
        dialog.window->execute();
}

void fillWindowFromText(const LayoutText& text, CWindow& window)
{
    LayoutBuild build(text);
    build.generator.fillWindow(window);
    // Null for a missing text, and something else than the window when the root is none. The
    // generator then deletes its panes and closes the window if it had opened it.
    if (build.makeViews() != &window)
        return;
    window.applyPlacement();
    window.initializeTree();
    build.generator.release();
}

// Declared with the windows, which know nothing of descriptions.

void CWindow::buildFromText(const char* text)
{
    if (!isOpen())
        fillWindowFromText(text, *this);
    start();
}

void CWindow::buildFromString(const CStr& text)
{
    if (!isOpen())
        fillWindowFromText(text, *this);
    start();
}

void CWindow::buildFromResourceId(uint16_t id)
{
    if (!isOpen())
        fillWindowFromText(LayoutText::fromResource(id), *this);
    start();
}

void CWindow::buildFromResourceName(const CStr& name)
{
    if (!isOpen())
        fillWindowFromText(LayoutText::fromResource(name), *this);
    start();
}

}
