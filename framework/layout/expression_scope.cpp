/*
 * Looks names up from a scope outwards through its parents but writes them into that scope alone,
 * so an inner definition hides an outer one without changing it.
 */
#include "framework/layout/expression_scope.h"

#include "framework/layout/catalogue.h"

namespace Zalmo {

// Null means inherit, so a scope cannot switch off the functions or the listener of its parent.
CExpressionScope::CExpressionScope(
    const CExpressionScope* parent, CClientFunctions* functions, CKelParseListener* listener)
    : m_parent(parent)
    , m_functions(functions || !parent ? functions : parent->m_functions)
    , m_listener(listener || !parent ? listener : parent->m_listener)
{
}

const LayoutValue* CExpressionScope::find(std::string_view name) const
{
    for (const CExpressionScope* scope = this; scope; scope = scope->m_parent) {
        const auto found = scope->m_variables.find(name);
        if (found != scope->m_variables.end())
            return &found->second;
    }
    return nullptr;
}

void CExpressionScope::define(std::string_view name, const LayoutValue& value)
{
    // An existing entry is overwritten in place, so pointers from find stay valid and show the new
    // value.
    const auto found = m_variables.find(name);
    if (found == m_variables.end())
        m_variables.emplace(name, value);
    else
        found->second = value;
}

void declareKeywords(CExpressionScope& scope)
{
    for (const char* enumeration : { "bool", "frame", "horizontal", "placement", "vertical" })
        for (const auto& [name, number] : kelEnumeration(enumeration))
            scope.defineInt(name, number);
}

}
