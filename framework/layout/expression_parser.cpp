/*
 * Reads expressions by recursive descent and calculates them on the way, without building a tree.
 * A reading method returns its value, or nothing after it has put m_position back to where it
 * began, so that the caller can try another form. m_farthest stays behind at the farthest place
 * reached and tells fail where the text went wrong. A listener, if there is one, hears of the
 * pieces as they are read.
 */
#include "framework/layout/expression_parser.h"

#include "framework/layout/parser.h"
#include <algorithm>
#include <span>

namespace Zalmo {

using Number = ExpressionParser::Number;

// Operators. A number that is not known makes sums unknown, and comparisons false.

namespace {

constexpr bool areKnown(Number left, Number right)
{
    return left != kKelUndefined && right != kKelUndefined;
}

// Numbers wrap around at 32 bits.
template <auto calculate> Number arithmetic(Number left, Number right)
{
    return areKnown(left, right) ? static_cast<Number>(calculate(int64_t(left), int64_t(right)))
                                 : kKelUndefined;
}

// The result is 1 or 0. An unknown side gives 0 for != and || as well, even if the other side is
// true. Both sides have been read by then, so nothing is cut short.
template <auto compare> Number comparison(Number left, Number right)
{
    return areKnown(left, right) && compare(left, right);
}

struct Operator
{
    std::string_view sign;
    Number (*apply)(Number left, Number right);
    // Those that combine conditions are tokens like any other.
    KelPiece piece = KelPiece::Token;
};

constexpr Operator kOr[] = { { "||", comparison<[](Number a, Number b) { return a || b; }> } };
constexpr Operator kAnd[] = { { "&&", comparison<[](Number a, Number b) { return a && b; }> } };
// Longer signs come first because the first match is taken: with "<" in front, "a <= b" would
// leave "= b" as the right side.
constexpr Operator kRelational[] = {
    { "<=", comparison<[](Number a, Number b) { return a <= b; }>, KelPiece::LessOrEqual },
    { ">=", comparison<[](Number a, Number b) { return a >= b; }>, KelPiece::GreaterOrEqual },
    { "<", comparison<[](Number a, Number b) { return a < b; }>, KelPiece::Less },
    { ">", comparison<[](Number a, Number b) { return (a > b); }>, KelPiece::Greater },
};
constexpr Operator kEquality[] = {
    { "==", comparison<[](Number a, Number b) { return a == b; }>, KelPiece::Equal },
    { "!=", comparison<[](Number a, Number b) { return a != b; }>, KelPiece::NotEqual },
};
constexpr Operator kAdditive[] = {
    { "+", arithmetic<[](int64_t a, int64_t b) { return a + b; }>, KelPiece::Plus },
    { "-", arithmetic<[](int64_t a, int64_t b) { return a - b; }>, KelPiece::Minus },
};
// Division and remainder by 0 give an unknown number. The remainder has the sign of the left side:
// -7 % 3 is -1.
constexpr Operator kMultiplicative[] = {
    { "*", arithmetic<[](int64_t a, int64_t b) { return a * b; }>, KelPiece::Times },
    { "/", arithmetic<[](int64_t a, int64_t b) { return b ? a / b : kKelUndefined; }>, KelPiece::Divide },
    { "%", arithmetic<[](int64_t a, int64_t b) { return b ? a % b : kKelUndefined; }>, KelPiece::Remainder },
};

// From the loosest binding to the tightest. Comparisons stand alone: a < b < c is none.
enum class Chain : bool { Once, Repeated };
struct Level
{
    std::span<const Operator> operators;
    Chain chain;
    KelPiece piece;
};
// The level passed to readExpression is an index into this table, so a new row moves the levels
// after it. The index past the end stands for prefixed values, which bind tighter than all
// operators here.
constexpr Level kLevels[] = {
    { kOr, Chain::Repeated, KelPiece::Or },
    { kAnd, Chain::Repeated, KelPiece::And },
    { kRelational, Chain::Once, KelPiece::Relational },
    { kEquality, Chain::Once, KelPiece::Equality },
    { kAdditive, Chain::Repeated, KelPiece::Additive },
    { kMultiplicative, Chain::Repeated, KelPiece::Multiplicative },
};
bool isNameStart(char character)
{
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z')
        || character == '_';
}

bool isDigit(char character)
{
    return character >= '0' && character <= '9';
}

bool isSpace(char character)
{
    return character == ' ' || (character >= '\t' && character <= '\r');
}

}

void ExpressionParser::fail(const char* expected) const
{
    // Lines count from 1. The quoted rest ends at the next line break or after 40 characters,
    // whichever comes first.
    const auto line = std::ranges::count(m_text.substr(0, m_farthest), '\n') + 1;
    std::string_view rest = m_text.substr(m_farthest);
    rest = rest.substr(0, std::min<std::size_t>(rest.find('\n'), 40));
    throw CKelError(
        std::string(expected) + " in line " + std::to_string(line) + " at \"" + std::string(rest) + "\"");
}

void ExpressionParser::tell(KelPiece piece, std::size_t start) const
{
    if (!m_listener)
        return;
    // Callers note their start before spaces are skipped, so the leading ones are dropped here.
    // Pieces are told at once and not taken back: a name tried as a client call and then read as a
    // variable is told twice.
    while (start < m_position && isSpace(m_text[start]))
        ++start;
    m_listener->notify(piece, m_text.substr(start, m_position - start));
}

// Tokens.

void ExpressionParser::skipSpace()
{
    while (m_position < m_text.size() && isSpace(m_text[m_position]))
        ++m_position;
    m_farthest = std::max(m_farthest, m_position);
}

bool ExpressionParser::isAtEnd()
{
    skipSpace();
    return m_position == m_text.size();
}

bool ExpressionParser::take(std::string_view token)
{
    const std::size_t start = m_position;
    return told(KelPiece::Token, start, match(token));
}

// Moves past the token without telling of it as take does. A token is a mere prefix of the text:
// "min" matches the beginning of "minimum", and it is the missing parenthesis that makes takeCall
// reject it.
bool ExpressionParser::match(std::string_view token)
{
    const std::size_t start = m_position;
    skipSpace();
    if (!m_text.substr(m_position).starts_with(token))
        return backTo(start);
    m_position += token.size();
    m_farthest = std::max(m_farthest, m_position);
    return true;
}

bool ExpressionParser::takeCall(std::string_view function)
{
    const std::size_t start = m_position;
    return (match(function) && take("(")) || backTo(start);
}

// Returns false so that a failing test can restore the position and give its answer in one
// expression.
bool ExpressionParser::backTo(std::size_t position)
{
    m_position = position;
    return false;
}

std::string_view ExpressionParser::readName()
{
    const std::size_t before = m_position;
    skipSpace();
    const std::size_t start = m_position;
    // A name may contain digits but not start with one. When there is none, the skipped spaces are
    // given back too and the result is empty.
    if (start == m_text.size() || !isNameStart(m_text[start])) {
        m_position = before;
        return {};
    }
    while (m_position < m_text.size() && (isNameStart(m_text[m_position]) || isDigit(m_text[m_position])))
        ++m_position;
    tell(KelPiece::Name, start);
    return m_text.substr(start, m_position - start);
}

std::optional<Number> ExpressionParser::readNumber()
{
    const std::size_t before = m_position;
    skipSpace();
    const std::size_t start = m_position;
    // Unsigned arithmetic makes long numbers wrap around: 4294967295 is read as -1 and 4294967296
    // as 0.
    uint32_t number = 0;
    for (; m_position < m_text.size() && isDigit(m_text[m_position]); ++m_position)
        number = number * 10 + static_cast<uint32_t>(m_text[m_position] - '0');
    if (m_position > start)
        return told(KelPiece::Number, start, std::optional(static_cast<Number>(number)));
    m_position = before;
    return {};
}

std::optional<LayoutValue> ExpressionParser::readText()
{
    const std::size_t start = m_position;
    if (!match("'"))
        return {};
    // There is no escape sign, so the next quote ends the text. Without one, nothing has been
    // read.
    const std::size_t end = m_text.find('\'', m_position);
    if (end == std::string_view::npos) {
        m_position = start;
        return {};
    }
    const std::string_view bytes = m_text.substr(m_position, end - m_position);
    m_position = end + 1;
    tell(KelPiece::Text, start);

    LayoutValue value { CStr().assignUtf8(bytes.data(), static_cast<uint32_t>(bytes.size())) };
    // A text of exactly four bytes also has a number, made with the first byte highest: 'abcd'
    // gives 0x61626364. The cast to an unsigned byte keeps values above 127 from spreading their
    // sign over the others. UTF-8 bytes count here, not characters.
    if (bytes.size() == 4) {
        uint32_t code = 0;
        for (const char byte : bytes)
            code = code << 8 | static_cast<uint8_t>(byte);
        value.number = static_cast<Number>(code);
    }
    return value;
}

// Expressions.

std::optional<Number> ExpressionParser::readExpression(const CExpressionScope& scope, std::size_t level)
{
    if (level == std::size(kLevels))
        return readPrefixed(scope);
    const std::size_t first = m_position;
    std::optional<Number> left = readExpression(scope, level + 1);
    if (!left)
        return {};

    // Each side comes from the next tighter level. In 2 + 3 * 4 the right side of the sum is
    // already 12, and the result is 14. Repeated levels gather from the left: 10 - 4 - 3 becomes 6
    // and then 3. A level with Chain::Once ends after one operator and leaves a second one unread
    // for the caller.
    do {
        const std::size_t start = m_position;
        const auto& operators = kLevels[level].operators;
        const auto found =
            std::ranges::find_if(operators, [this](const Operator& row) { return take(row.sign); });
        if (found == operators.end())
            break;
        // take has told of the sign as a token already; signs with a piece of their own are told a
        // second time under it.
        if (found->piece != KelPiece::Token)
            tell(found->piece, start);
        const std::optional<Number> right = readExpression(scope, level + 1);
        // An operator without a right side is given back, and what stood before it remains the
        // result. In "2 + )" the value is 2 and the position is before the plus sign.
        if (!right) {
            m_position = start;
            break;
        }
        left = found->apply(*left, *right);
    } while (kLevels[level].chain == Chain::Repeated);
    return told(kLevels[level].piece, first, left);
}

std::optional<Number> ExpressionParser::readPrefixed(const CExpressionScope& scope)
{
    const Nesting nesting(*this);
    // Signs may be repeated, as each one reads a prefixed value again: --5 is 5. They bind before
    // the operators, so -2 * 3 is (-2) * 3. The sign ! exists in the extended syntax alone and
    // gives 1 for 0 and 0 for other numbers.
    const std::size_t start = m_position;
    const bool isNot = m_syntax == Syntax::Extended && take("!");
    const bool isNegative = !isNot && take("-");
    if (!isNot && !isNegative && !take("+"))
        return told(KelPiece::Prefixed, start, told(KelPiece::Primary, start, readPrimary(scope)));

    std::optional<Number> value = readPrefixed(scope);
    if (!value)
        m_position = start;
    else if (isNot)
        value = *value == 0;
    else if (isNegative && *value != kKelUndefined)
        value = -*value;
    const KelPiece piece = isNot ? KelPiece::PrefixNot
        : isNegative             ? KelPiece::PrefixMinus
                                 : KelPiece::PrefixPlus;
    return told(KelPiece::Prefixed, start, told(piece, start, value));
}

std::optional<Number> ExpressionParser::readPrimary(const CExpressionScope& scope)
{
    if (const auto number = readNumber())
        return number;
    // Calls are tried before variables, and the missing parenthesis sends them back. A variable
    // may therefore be called min: in "min + 1" it is read as a name.
    const std::size_t start = m_position;
    if (const auto result = readBuiltIn(scope))
        return told(KelPiece::Call, start, result);
    if (const auto result = readClientCall(scope))
        return told(KelPiece::Call, start, told(KelPiece::ClientCall, start, result));

    // Conditions may stand in parentheses in the extended syntax; otherwise the content starts at
    // the level of sums.
    if (take("(")) {
        const auto value =
            readExpression(scope, m_syntax == Syntax::Extended ? kConditionLevel : kAdditiveLevel);
        if (value && take(")"))
            return told(KelPiece::Parenthesized, start, value);
        m_position = start;
        return {};
    }
    const std::string_view name = readName();
    if (name.empty())
        return {};
    tell(KelPiece::Variable, start);
    // A variable that is not defined is no error here: the scope remembers its name and the value
    // is unknown.
    if (const LayoutValue* variable = scope.find(name))
        return variable->number;
    scope.setLastUndefinedName(name);
    return kKelUndefined;
}

std::vector<Number> ExpressionParser::readNumbers(const CExpressionScope& scope)
{
    std::vector<Number> numbers;
    // The end moves on after a complete number, not after a comma. For "1, 2," the comma at the
    // end stays unread, and a caller that expects a parenthesis then fails.
    std::size_t end = m_position;
    while (const auto number = readExpression(scope, kAdditiveLevel)) {
        numbers.push_back(*number);
        end = m_position;
        if (!take(","))
            break;
    }
    m_position = end;
    return numbers;
}

namespace {

using Numbers = std::vector<Number>;

// What a function makes of its numbers; nothing when they are too few or too many.
struct BuiltIn
{
    // readBuiltIn checks the limits before it calls apply, so the functions may use the first
    // numbers without a test of their own.
    std::string_view name;
    std::size_t minimum;
    std::size_t maximum;
    KelPiece piece;
    Number (*apply)(const Numbers& numbers);
};

constexpr BuiltIn kBuiltIns[] = {
    { "min", 2, SIZE_MAX, KelPiece::MinOrMax,
        [](const Numbers& numbers) { return *std::ranges::min_element(numbers); } },
    { "max", 2, SIZE_MAX, KelPiece::MinOrMax,
        [](const Numbers& numbers) { return *std::ranges::max_element(numbers); } },
    { "dim", 2, 2, KelPiece::Dim,
        [](const Numbers& numbers) {
            // The difference is taken in 64 bits so that it cannot overflow: dim(8, 5) is 3 and
            // dim(5, 8) is 0.
            const int64_t difference = int64_t(numbers[0]) - numbers[1];
            return difference > 0 ? static_cast<Number>(difference) : 0;
        } },
    // Whether the first one is among the others; all count from 0 to 31 only.
    { "in", 1, SIZE_MAX, KelPiece::In,
        [](const Numbers& numbers) {
            // The search starts behind the first number: in(3, 1, 3) is 1, in(3) is 0, and in(40,
            // 40) is 0 because 40 is out of range.
            return Number(numbers[0] >= 0 && numbers[0] < 32
                && std::find(numbers.begin() + 1, numbers.end(), numbers[0]) != numbers.end());
        } },
};

}

std::optional<Number> ExpressionParser::readBuiltIn(const CExpressionScope& scope)
{
    const std::size_t start = m_position;
    for (const BuiltIn& function : kBuiltIns) {
        if (!takeCall(function.name))
            continue;
        // Once name and parenthesis match, no other built-in is tried. With a wrong count or no
        // closing parenthesis the position goes back to the name, and readPrimary goes on to try a
        // client call.
        const Numbers numbers = readNumbers(scope);
        if (numbers.size() >= function.minimum && numbers.size() <= function.maximum && take(")"))
            return told(function.piece, start, std::optional(function.apply(numbers)));
        m_position = start;
        return {};
    }
    return {};
}

std::optional<Number> ExpressionParser::readClientCall(const CExpressionScope& scope)
{
    if (!scope.getFunctions())
        return {};
    const std::size_t start = m_position;
    const std::string_view name = readName();
    if (!name.empty() && take("(")) {
        // The arguments get a scope of their own on top of the caller's. Their values are read in
        // the caller's scope, so one argument does not see those before it.
        CExpressionScope arguments(&scope);
        readArguments(arguments, scope);
        if (take(")"))
            return scope.getFunctions()->call(name, arguments);
    }
    m_position = start;
    return {};
}

std::optional<LayoutValue> ExpressionParser::readValue(const CExpressionScope& scope, std::string_view ends)
{
    const std::size_t start = m_position;
    const std::string_view name = readName();
    // A variable that stands alone is taken as a whole, with its text, and not as a number. With
    // the ends ",)" this holds for "title)", while "title + 1" goes back and is read as an
    // expression.
    if (!name.empty() && !isAtEnd() && ends.find(m_text[m_position]) != std::string_view::npos) {
        const LayoutValue* variable = scope.find(name);
        if (!variable) {
            // Reading on has moved this mark past the name. It is set back so that the message
            // quotes the name that was not found.
            m_farthest = start;
            skipSpace();
            fail("Warning! (variable != NULL)");
        }
        tell(KelPiece::VariableValue, start);
        // For a listener that does not want copies, an unknown number takes the place of the
        // variable's value.
        return m_listener && !m_listener->copiesVariables() ? LayoutValue(kKelUndefined) : *variable;
    }
    m_position = start;
    if (auto text = readText())
        return told(KelPiece::TextValue, start, text);
    if (const auto number = readExpression(scope, kAdditiveLevel))
        return told(KelPiece::ExpressionValue, start, std::optional(LayoutValue(*number)));
    return {};
}

void ExpressionParser::readArguments(CExpressionScope& arguments, const CExpressionScope& scope)
{
    const std::size_t first = m_position;
    // As in readNumbers, the end moves after a complete "name: value". An unfinished argument or a
    // comma at the end is left unread, and an empty list is valid.
    std::size_t end = first;
    do {
        const std::size_t start = m_position;
        const std::string_view name = readName();
        if (name.empty() || !take(":"))
            break;
        const auto value = readValue(scope, ",)");
        if (!value)
            break;
        arguments.define(name, *value);
        tell(KelPiece::Argument, start);
        end = m_position;
    } while (take(","));
    m_position = end;
    tell(KelPiece::Arguments, first);
}

}
