/*
 * One widget class serves as every kind of panel by offering the selection, tab and document
 * interfaces together. The toolkit asks getInterface() for one of them and gets a pointer to that
 * base of the same object, so all three share one log and one element. Only the chosen page and
 * the status bar are kept as state; the other setters just leave a line in the log.
 */
#pragma once

#include "tests/toolkit/recording_widget.h"
#include "toolkit/elements/group_element.h"
#include "toolkit/peers/panel_interfaces.h"

// Panels of all types; a tabbed one refuses pages that are called "no".
class RecordingPanel : public RecordingWidget,
                       public Vantix::UIWidgetSelectionInterface,
                       public Vantix::UIWidgetTabInterface,
                       public Vantix::UIWidgetDocumentInterface
{
public:
    RecordingPanel(Vantix::ElementBase& element, Log& log)
        : RecordingWidget(element, log)
        , Vantix::UIWidgetSelectionInterface(element)
        , Vantix::UIWidgetTabInterface(element)
        , Vantix::UIWidgetDocumentInterface(element)
    {
    }

    void* getInterface(UIWidgetInterfaceID id) const override
    {
        // The result is a void pointer, so the cast to the exact base must happen here: the bases
        // lie at different addresses within the object. The const_cast is needed because the
        // method is const while callers get a pointer they can change things through.
        auto* self = const_cast<RecordingPanel*>(this);
        switch (id) {
        case kSelection:
            return static_cast<Vantix::UIWidgetSelectionInterface*>(self);
        case kTab:
            return static_cast<Vantix::UIWidgetTabInterface*>(self);
        case kDocument:
            return static_cast<Vantix::UIWidgetDocumentInterface*>(self);
        default:
            return RecordingWidget::getInterface(id);
        }
    }

    Vantix::LiveObject* getSelection() const override
    {
        // The reference may still hold an element that is no longer alive; such a page counts as
        // no selection.
        return page && page->isAlive() ? page.get() : nullptr;
    }
    bool setSelection(Vantix::LiveObject* child) override
    {
        Vantix::ElementBase* wanted = Vantix::elementOf(child);
        // A refusal comes before the page is stored or noted, so the former page stays selected
        // and the log gets no line.
        if (wanted && wanted->getName() == "no")
            return false;
        // Null is accepted: it clears the page and logs "shows none".
        page = wanted;
        note("shows " + (wanted ? wanted->getName().toUtf8() : "none"));
        return true;
    }
    void close() override { note("closed"); }
    bool getMinimized() const override { return false; }
    void setMinimized(bool isMinimized) override { note(isMinimized ? "small" : "large"); }
    void setMenu(const Vantix::LiveObject* menu) override { note(menu ? "menu" : "no menu"); }
    void setExtendedTitle(const VxCore::String& title) override { note("extended " + title.toUtf8()); }
    void setModified(bool isModified) override { note(isModified ? "modified" : "saved"); }
    void setProxy(const VxCore::FileSpec* file) override
    {
        note(file ? file->getName().toUtf8() : "no file");
    }
    Vantix::ElementBase* getStatusbarElement() const override { return statusBar.get(); }

    Vantix::Ref<Vantix::ElementBase> page;
    // Made along with the panel and held by it, with no parent element.
    Vantix::Ref<Vantix::ElementBase> statusBar = Vantix::newObject<Vantix::GroupElement>(nullptr, "group");
};
