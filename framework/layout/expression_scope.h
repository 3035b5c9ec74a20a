#pragma once

#include "framework/views/builders/build_context.h"
#include <string_view>

namespace Zalmo {

class CExpressionScope;
class CKelParseListener;

// Functions that the caller adds to the language. The arguments have names, as those of views do.
class CClientFunctions
{
public:
    virtual int32_t call(std::string_view name, const CExpressionScope& arguments) = 0;

protected:
    ~CClientFunctions() = default;
};

// The names that a part of a description defines. A name that it lacks is looked for in the scopes around it;
// a definition hides those outside.
class CExpressionScope : public LayoutScope
{
public:
    using Variables = std::map<std::string, LayoutValue, std::less<>>;

    // The scope around this one has to last. Functions and the listener are those of the scopes around unless
    // given.
    explicit CExpressionScope(const CExpressionScope* parent = nullptr, CClientFunctions* functions = nullptr,
        CKelParseListener* listener = nullptr);

    const CExpressionScope* getParent() const { return m_parent; }
    CClientFunctions* getFunctions() const { return m_functions; }
    CKelParseListener* getListener() const { return m_listener; }
    // Of this scope only.
    const Variables& getVariables() const { return m_variables; }

    // The last one that an expression used here without there being any, which is no error: for messages of
    // the caller. Empty when there was none.
    const std::string& getLastUndefinedName() const { return m_lastUndefinedName; }
    void setLastUndefinedName(std::string_view name) const { m_lastUndefinedName = name; }

    const LayoutValue* find(std::string_view name) const;
    const LayoutValue* find(const char* name) const override { return find(std::string_view(name)); }
    void define(std::string_view name, const LayoutValue& value);
    void defineInt(const char* name, int32_t value) override { define(name, value); }

private:
    const CExpressionScope* m_parent;
    CClientFunctions* m_functions;
    CKelParseListener* m_listener;
    Variables m_variables;
    mutable std::string m_lastUndefinedName;
};

// The words that every description knows.
void declareKeywords(CExpressionScope& scope);

}
