#pragma once

#include "toolkit/peers/delegating_interface.h"

// What the widgets of tabs, of tabbed panels and of workspace documents can do.
namespace Vantix {

class UIWidgetTabInterface : public DelegatingInterface<UIWidgetTabInterface, ElementBase, UIWidget::kTab>
{
public:
    using DelegatingInterface::DelegatingInterface;

    void initTabInterfaceDelegation(const UIWidget& delegate) { initDelegation(delegate); }
    UIWidgetTabInterface* getDelegateTabInterface() const { return delegate(); }
    ElementBase& getTabElement() const { return element(); }

    // Null takes the menu away.
    virtual void setMenu(const LiveObject* menu) { backEnd().setMenu(menu); }
    virtual bool getMinimized() const { return backEnd().getMinimized(); }
    virtual void setMinimized(bool isMinimized) { backEnd().setMinimized(isMinimized); }
    virtual void close() { backEnd().close(); }
};

class UIWidgetSelectionInterface
    : public DelegatingInterface<UIWidgetSelectionInterface, ElementBase, UIWidget::kSelection>
{
public:
    using DelegatingInterface::DelegatingInterface;

    void initSelectionInterfaceDelegation(const UIWidget& delegate) { initDelegation(delegate); }
    UIWidgetSelectionInterface* getDelegateSelectionInterface() const { return delegate(); }
    ElementBase& getSelectionUIElement() const { return element(); }

    // The selected child, or null.
    virtual LiveObject* getSelection() const { return backEnd().getSelection(); }
    // Answers whether the child is selected now.
    virtual bool setSelection(LiveObject* child) { return backEnd().setSelection(child); }
};

class UIWidgetDocumentInterface
    : public DelegatingInterface<UIWidgetDocumentInterface, ElementBase, UIWidget::kDocument>
{
public:
    using DelegatingInterface::DelegatingInterface;

    void initDocumentInterfaceDelegation(const UIWidget& delegate) { initDelegation(delegate); }
    UIWidgetDocumentInterface* getDelegateDocumentInterface() const { return delegate(); }
    ElementBase& getDocumentUIElement() const { return element(); }

    virtual String getExtendedTitle() { return backEnd().getExtendedTitle(); }
    virtual void setExtendedTitle(const String& title) { backEnd().setExtendedTitle(title); }
    virtual String getFilePath() { return backEnd().getFilePath(); }
    virtual void setFilePath(const String& path) { backEnd().setFilePath(path); }
    virtual bool getModified() const { return backEnd().getModified(); }
    virtual void setModified(bool isModified) { backEnd().setModified(isModified); }
    // The file that the window stands for; null for none.
    virtual const VxCore::FileSpec* getProxy() const { return backEnd().getProxy(); }
    virtual void setProxy(const VxCore::FileSpec* file) { backEnd().setProxy(file); }
    // Null without a status bar.
    virtual ElementBase* getStatusbarElement() const { return backEnd().getStatusbarElement(); }
};

}
