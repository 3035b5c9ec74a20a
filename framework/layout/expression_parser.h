#pragma once

#include "framework/layout/expression_scope.h"
#include "framework/layout/parse_listener.h"
#include <optional>
#include <vector>

namespace Zalmo {

// Reads the expressions of descriptions and what they are made of, and works them out at once. What does not
// match leaves the position where it was, so that the next possibility can be tried.
class ExpressionParser
{
public:
    using Number = int32_t;

    // With conditions in parentheses and the operator "!", or without.
    enum class Syntax : bool { Plain, Extended };
    // What an expression may hold: everything, or no comparisons.
    static constexpr std::size_t kConditionLevel = 0;
    static constexpr std::size_t kAdditiveLevel = 4;

    // The listener is that of the scope.
    ExpressionParser(std::string_view text, Syntax syntax, const CExpressionScope& scope)
        : m_text(text.substr(0, text.find('\0')))
        , m_syntax(syntax)
        , m_listener(scope.getListener())
    {
    }

    std::optional<Number> readExpression(const CExpressionScope& scope, std::size_t level);
    // A text of four characters is a number as well: a code of the host.
    std::optional<LayoutValue> readText();
    // Empty when there is none.
    std::string_view readName();

    bool isEmpty() const { return m_text.empty(); }
    bool isAtEnd();
    std::size_t getPosition() const { return m_position; }
    // What lies between the position and here is such a piece.
    void tell(KelPiece piece, std::size_t start) const;
    [[noreturn]] void fail(const char* expected) const;

protected:
    class Nesting;

    // The result, of which the listener hears unless it is none.
    template <class Result> Result told(KelPiece piece, std::size_t start, Result result) const
    {
        if (result)
            tell(piece, start);
        return result;
    }

    bool take(std::string_view token);
    // A name that only begins like a function's is another one.
    bool takeCall(std::string_view function);
    // Answers false, as everything that has to go back does.
    bool backTo(std::size_t position);

    std::vector<Number> readNumbers(const CExpressionScope& scope);
    // Another name with all that it has, a text, or a number.
    std::optional<LayoutValue> readValue(const CExpressionScope& scope, std::string_view ends);
    // "name: value, name: value"
    void readArguments(CExpressionScope& arguments, const CExpressionScope& scope);

private:
    void skipSpace();
    bool match(std::string_view text);
    std::optional<Number> readPrefixed(const CExpressionScope& scope);
    std::optional<Number> readPrimary(const CExpressionScope& scope);
    std::optional<Number> readNumber();
    std::optional<Number> readBuiltIn(const CExpressionScope& scope);
    std::optional<Number> readClientCall(const CExpressionScope& scope);

    std::string_view m_text;
    Syntax m_syntax;
    CKelParseListener* m_listener;
    std::size_t m_position = 0;
    // Where the text stops making sense: errors tell the place.
    std::size_t m_farthest = 0;
    int32_t m_depth = 0;
};

// Texts come from anywhere, and the stack has an end.
class ExpressionParser::Nesting
{
public:
    explicit Nesting(ExpressionParser& parser)
        : m_parser(parser)
    {
        constexpr int32_t kDeepest = 200;
        if (++m_parser.m_depth > kDeepest)
            m_parser.fail("Warning! (nested too deeply)");
    }
    ~Nesting() { --m_parser.m_depth; }

private:
    ExpressionParser& m_parser;
};

}
