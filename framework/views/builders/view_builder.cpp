/*
 * Keeps the table of builders by class name, and does the sizing that panes and windows share.
 * Builders enter the table from their constructors and are found by name when a description is
 * read. The table holds bare pointers and nothing is taken out of it, so a builder has to live as
 * long as the table is in use.
 */
#include "framework/views/builders/view_builder.h"

#include "framework/core/lasting.h"
#include "framework/platform/desktop.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/context.h"
#include "framework/views/window.h"

namespace Zalmo {

namespace {

using Builders = std::map<std::string, const CViewBuilderBase*, std::less<>>;

// Builders register themselves before main.
Builders& builders()
{
    return lasting<[] { return Builders(); }>();
}

const CViewBuilderBase viewBuilder("CView");
const CViewBuilderBase contextBuilder("CContext");

}

CViewBuilderBase::CViewBuilderBase(const char* className)
{
    // Only the address is stored. The derived part is not constructed yet, so registering must not
    // call the builder's virtual functions.
    registerBuilder(className, *this, Replace::Yes);
}

void CPaneBuilderBase::preLayout(CView*, CBuildContext& context) const
{
    const CRect cushion = readCushionRect(context);
    CLayoutAttributes& attributes = context.attributes;
    // The cushion comes on top of the given size: a width of 80 with cushions of 4 and 6 becomes
    // 90. An unknown size is left alone, for with something added it would no longer equal
    // kKelUndefined.
    if (attributes.width != kKelUndefined)
        attributes.width += cushion.left + cushion.right;
    if (attributes.height != kKelUndefined)
        attributes.height += cushion.top + cushion.bottom;
    prepare(context);
}

void CWindowBuilderBase::finish(CWindow& window, const CBuildContext& context) const
{
    // The system keeps every pixel of a window, also those that no screen has room for.
    const CRect screens = CDesktop::get(true)->getDesktopBounds();
    // On a desktop 1920 wide, a width of 3000 becomes 1920.
    const CPoint size { std::min(context.attributes.width, widthOf(screens)),
        std::min(context.attributes.height, heightOf(screens)) };
    CWindowPlacement placement = window.getPlacement();
    placement.setDefaultSize(size);
    window.setPlacement(placement);
    window.setInnerSize(size.x, size.y);
    if (context.find("window_title"))
        window.setTitle(context.getStringValue("window_title"));
}

bool registerBuilder(const char* className, const CViewBuilderBase& builder, Replace replace)
{
    const auto [place, isNew] = builders().try_emplace(className, &builder);
    if (!isNew && replace == Replace::Yes)
        place->second = &builder;
    return isNew || replace == Replace::Yes;
}

const CViewBuilderBase* findBuilder(const char* className)
{
    // Comparing a std::string with a null pointer is undefined, so null is looked up as an empty
    // name.
    const auto found = builders().find(className ? className : "");
    return found == builders().end() ? nullptr : found->second;
}

void forEachBuilder(const std::function<bool(const char* className, const CViewBuilderBase& builder)>& visit)
{
    for (const auto& [name, builder] : builders())
        if (!visit(name.c_str(), *builder))
            return;
}

void declareAllBuilderConstants(CBuildContext& context)
{
    forEachBuilder([&](const char*, const CViewBuilderBase& builder) {
        builder.declareConstants(context);
        return true;
    });
}

}
