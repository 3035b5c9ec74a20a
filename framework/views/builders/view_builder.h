#pragma once

#include "framework/views/builders/build_context.h"
#include <functional>

namespace Zalmo {

class CExecutable;
class CPane;
class CView;
class CWindow;

// Makes views of one class from descriptions of layouts, which name the class. A builder is a global object
// in the class's file, and registers itself; the newest of a name counts.
class CViewBuilderBase
{
public:
    explicit CViewBuilderBase(const char* className);
    virtual ~CViewBuilderBase() = default;
    CViewBuilderBase(const CViewBuilderBase&) = delete;
    CViewBuilderBase& operator=(const CViewBuilderBase&) = delete;

    // Words that descriptions can use for the class's attributes. Asked of every builder before each reading.
    virtual void declareConstants(CBuildContext&) const { }
    // Before the view's place is worked out.
    virtual void prepare(CBuildContext&) const { }
};

class CPaneBuilderBase : public CViewBuilderBase
{
public:
    using CViewBuilderBase::CViewBuilderBase;

    // Gives the attributes that the description leaves open their defaults, such as the width.
    virtual void preLayout(CView* container, CBuildContext& context) const;
    // With its place worked out.
    virtual CPane* create(CView& parent, const CBuildContext& context) const = 0;
};

class CWindowBuilderBase : public CViewBuilderBase
{
public:
    using CViewBuilderBase::CViewBuilderBase;

    virtual CWindow* create(CExecutable* supervisor, const CBuildContext& context) const = 0;
    // Its contents are made: gives the window its size and title.
    virtual void finish(CWindow& window, const CBuildContext& context) const;
};

// The builder of a pane class. What is particular to the class stands in static functions of it, which
// derived classes inherit: `declareConstants(CBuildContext&)` and `fillDefaults(CBuildContext&)`. In its
// file:
//
//     const CPaneBuilder<CCustomButton> builder("CCustomButton");
template <class Pane> class CPaneBuilder : public CPaneBuilderBase
{
public:
    using CPaneBuilderBase::CPaneBuilderBase;

    void declareConstants(CBuildContext& context) const override
    {
        if constexpr (requires { Pane::declareConstants(context); })
            Pane::declareConstants(context);
    }
    void preLayout(CView* container, CBuildContext& context) const override
    {
        if constexpr (requires { Pane::fillDefaults(context); })
            Pane::fillDefaults(context);
        CPaneBuilderBase::preLayout(container, context);
    }
    CPane* create(CView& parent, const CBuildContext& context) const override
    {
        return new Pane(parent, context);
    }
};

template <class Window> class CWindowBuilder : public CWindowBuilderBase
{
public:
    using CWindowBuilderBase::CWindowBuilderBase;

    CWindow* create(CExecutable* supervisor, const CBuildContext& context) const override
    {
        return new Window(supervisor, context);
    }
};

// Without `replace` a builder that is there stays, and the answer is false.
enum class Replace : bool { No, Yes };
bool registerBuilder(const char* className, const CViewBuilderBase& builder, Replace replace);
// Null for an unknown class.
const CViewBuilderBase* findBuilder(const char* className);
// Until the callback answers false.
void forEachBuilder(const std::function<bool(const char* className, const CViewBuilderBase& builder)>& visit);
void declareAllBuilderConstants(CBuildContext& context);

}
