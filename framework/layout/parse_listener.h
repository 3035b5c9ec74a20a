#pragma once

#include <cstdint>
#include <string_view>

namespace Zalmo {

// What the parser recognises in a description, by the numbers that listeners know.
enum class KelPiece : int32_t {
    Condition, // as a whole text, as the next one
    Statements,
    Statement,
    BuiltInStatement,
    Step,
    AlignCenters,
    NameArgument, // of a text that is nothing but an argument, as the next two
    VariableArgument,
    TextArgument,
    Additive,
    Or,
    Text,
    Assignment,
    VariableValue,
    TextValue,
    ExpressionValue,
    Plus,
    Minus,
    And,
    Relational,
    Greater,
    GreaterOrEqual,
    Less,
    LessOrEqual,
    Equality,
    Equal,
    NotEqual,
    Multiplicative,
    Times,
    Divide,
    Remainder,
    Prefixed,
    Primary,
    Variable,
    Parenthesized,
    PrefixPlus,
    PrefixMinus,
    PrefixNot,
    Call,
    ClientCall,
    Argument,
    Arguments,
    Dim,
    MinOrMax,
    In,
    Name,
    Number,
    Token,
    Definition,
    ViewsAndStatements,
    ListedView,
    View,
    ViewHead,
    ViewBody,
};

// Hears of each piece with its text when it is complete, so of the inner ones first; also of those that turn
// out to belong to nothing.
class CKelParseListener
{
public:
    virtual void notify(KelPiece piece, std::string_view text) = 0;
    // Where a value is the name of another one, that one is taken over. A listener that needs only the text
    // can do without.
    virtual bool copiesVariables() const { return true; }

protected:
    ~CKelParseListener() = default;
};

}
