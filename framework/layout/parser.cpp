#include "framework/layout/parser.h"

#include <algorithm>
#include <optional>
#include <span>

namespace Zalmo {

namespace {

std::string describeError(const char* expected, std::string_view text, std::size_t place)
{
    const auto line = std::ranges::count(text.substr(0, place), '\n') + 1;
    std::string_view rest = text.substr(place);
    rest = rest.substr(0, std::min<std::size_t>(rest.find('\n'), 40));
    return std::string(expected) + " in line " + std::to_string(line) + " at \"" + std::string(rest) + "\"";
}

}

CKelError::CKelError(const char* expected, std::string_view text, std::size_t place)
    : std::logic_error(describeError(expected, text, place))
    , m_line(static_cast<int32_t>(std::ranges::count(text.substr(0, place), '\n') + 1))
{
}

// Operators. A number that is not known makes sums unknown, and comparisons false.

namespace {

using Number = int32_t;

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

template <auto compare> Number comparison(Number left, Number right)
{
    return areKnown(left, right) && compare(left, right);
}

struct Operator
{
    std::string_view sign;
    Number (*apply)(Number left, Number right);
};

constexpr Operator kOr[] = { { "||", comparison<[](Number a, Number b) { return a || b; }> } };
constexpr Operator kAnd[] = { { "&&", comparison<[](Number a, Number b) { return a && b; }> } };
constexpr Operator kRelational[] = {
    { "<=", comparison<[](Number a, Number b) { return a <= b; }> },
    { ">=", comparison<[](Number a, Number b) { return a >= b; }> },
    { "<", comparison<[](Number a, Number b) { return a < b; }> },
    { ">", comparison<[](Number a, Number b) { return (a > b); }> },
};
constexpr Operator kEquality[] = {
    { "==", comparison<[](Number a, Number b) { return a == b; }> },
    { "!=", comparison<[](Number a, Number b) { return a != b; }> },
};
constexpr Operator kAdditive[] = {
    { "+", arithmetic<[](int64_t a, int64_t b) { return a + b; }> },
    { "-", arithmetic<[](int64_t a, int64_t b) { return a - b; }> },
};
constexpr Operator kMultiplicative[] = {
    { "*", arithmetic<[](int64_t a, int64_t b) { return a * b; }> },
    { "/", arithmetic<[](int64_t a, int64_t b) { return b ? a / b : kKelUndefined; }> },
    { "%", arithmetic<[](int64_t a, int64_t b) { return b ? a % b : kKelUndefined; }> },
};

// From the loosest binding to the tightest. Comparisons stand alone: a < b < c is none.
enum class Chain : bool { Once, Repeated };
struct Level
{
    std::span<const Operator> operators;
    Chain chain;
};
constexpr Level kLevels[] = {
    { kOr, Chain::Repeated },
    { kAnd, Chain::Repeated },
    { kRelational, Chain::Once },
    { kEquality, Chain::Once },
    { kAdditive, Chain::Repeated },
    { kMultiplicative, Chain::Repeated },
};
constexpr std::size_t kConditionLevel = 0;
constexpr std::size_t kAdditiveLevel = 4;

// With conditions in parentheses and the operator "!", or without.
enum class Syntax : bool { Plain, Extended };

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

// Reads at a position of the text. What does not match leaves the position where it was, so that the next
// possibility can be tried.
class KelParser
{
public:
    KelParser(std::string_view text, Syntax syntax)
        : m_text(text.substr(0, text.find('\0')))
        , m_syntax(syntax)
    {
    }

    std::vector<std::unique_ptr<CKelViewProxy>> readViews(
        CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator);
    bool readStatement(CExpressionScope& scope);
    std::optional<Number> readExpression(const CExpressionScope& scope, std::size_t level);
    std::optional<LayoutValue> readText();
    std::string_view readName();

    bool isEmpty() const { return m_text.empty(); }
    bool isAtEnd();
    [[noreturn]] void fail(const char* expected) const { throw CKelError(expected, m_text, m_farthest); }

private:
    class Nesting;

    void skipSpace();
    bool take(std::string_view token);
    bool takeCall(std::string_view function);
    bool backTo(std::size_t position);

    bool readStep(CExpressionScope& scope);
    bool readAlignCenters(CExpressionScope& scope);
    bool readAssignment(CExpressionScope& scope);
    std::unique_ptr<CKelViewProxy> readView(
        CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator);
    void readArguments(CExpressionScope& arguments, const CExpressionScope& scope);
    std::optional<LayoutValue> readValue(const CExpressionScope& scope, std::string_view ends);
    std::vector<Number> readNumbers(const CExpressionScope& scope);
    std::vector<std::string_view> readOutputs();

    std::optional<Number> readPrefixed(const CExpressionScope& scope);
    std::optional<Number> readPrimary(const CExpressionScope& scope);
    std::optional<Number> readNumber();
    std::optional<Number> readBuiltIn(const CExpressionScope& scope);
    std::optional<Number> readClientCall(const CExpressionScope& scope);

    std::string_view m_text;
    Syntax m_syntax;
    std::size_t m_position = 0;
    // Where the text stops making sense: errors tell the place.
    std::size_t m_farthest = 0;
    int32_t m_depth = 0;
};

// Texts come from anywhere, and the stack has an end.
class KelParser::Nesting
{
public:
    explicit Nesting(KelParser& parser)
        : m_parser(parser)
    {
        constexpr int32_t kDeepest = 200;
        if (++m_parser.m_depth > kDeepest)
            m_parser.fail("Warning! (nested too deeply)");
    }
    ~Nesting() { --m_parser.m_depth; }

private:
    KelParser& m_parser;
};

// Tokens.

void KelParser::skipSpace()
{
    while (m_position < m_text.size() && isSpace(m_text[m_position]))
        ++m_position;
    m_farthest = std::max(m_farthest, m_position);
}

bool KelParser::isAtEnd()
{
    skipSpace();
    return m_position == m_text.size();
}

bool KelParser::take(std::string_view token)
{
    const std::size_t start = m_position;
    skipSpace();
    if (!m_text.substr(m_position).starts_with(token))
        return backTo(start);
    m_position += token.size();
    m_farthest = std::max(m_farthest, m_position);
    return true;
}

// A name that only begins like a function's is another one.
bool KelParser::takeCall(std::string_view function)
{
    const std::size_t start = m_position;
    return (take(function) && take("(")) || backTo(start);
}

// Answers false, as everything that has to go back does.
bool KelParser::backTo(std::size_t position)
{
    m_position = position;
    return false;
}

// Empty when there is none.
std::string_view KelParser::readName()
{
    const std::size_t before = m_position;
    skipSpace();
    const std::size_t start = m_position;
    if (start == m_text.size() || !isNameStart(m_text[start])) {
        m_position = before;
        return {};
    }
    while (m_position < m_text.size() && (isNameStart(m_text[m_position]) || isDigit(m_text[m_position])))
        ++m_position;
    return m_text.substr(start, m_position - start);
}

std::optional<Number> KelParser::readNumber()
{
    const std::size_t before = m_position;
    skipSpace();
    const std::size_t start = m_position;
    uint32_t number = 0;
    for (; m_position < m_text.size() && isDigit(m_text[m_position]); ++m_position)
        number = number * 10 + static_cast<uint32_t>(m_text[m_position] - '0');
    if (m_position > start)
        return static_cast<Number>(number);
    m_position = before;
    return {};
}

// A text of four characters is a number as well: a code of the host.
std::optional<LayoutValue> KelParser::readText()
{
    const std::size_t start = m_position;
    if (!take("'"))
        return {};
    const std::size_t end = m_text.find('\'', m_position);
    if (end == std::string_view::npos) {
        m_position = start;
        return {};
    }
    const std::string_view bytes = m_text.substr(m_position, end - m_position);
    m_position = end + 1;

    LayoutValue value { CStr().assignUtf8(bytes.data(), static_cast<uint32_t>(bytes.size())) };
    if (bytes.size() == 4) {
        uint32_t code = 0;
        for (const char byte : bytes)
            code = code << 8 | static_cast<uint8_t>(byte);
        value.number = static_cast<Number>(code);
    }
    return value;
}

// Expressions.

std::optional<Number> KelParser::readExpression(const CExpressionScope& scope, std::size_t level)
{
    if (level == std::size(kLevels))
        return readPrefixed(scope);
    std::optional<Number> left = readExpression(scope, level + 1);
    if (!left)
        return {};

    do {
        const std::size_t start = m_position;
        const auto& operators = kLevels[level].operators;
        const auto found =
            std::ranges::find_if(operators, [this](const Operator& row) { return take(row.sign); });
        if (found == operators.end())
            break;
        const std::optional<Number> right = readExpression(scope, level + 1);
        if (!right) {
            m_position = start;
            break;
        }
        left = found->apply(*left, *right);
    } while (kLevels[level].chain == Chain::Repeated);
    return left;
}

std::optional<Number> KelParser::readPrefixed(const CExpressionScope& scope)
{
    const Nesting nesting(*this);
    const std::size_t start = m_position;
    const bool isNot = m_syntax == Syntax::Extended && take("!");
    const bool isNegative = !isNot && take("-");
    if (!isNot && !isNegative && !take("+"))
        return readPrimary(scope);

    const std::optional<Number> value = readPrefixed(scope);
    if (!value)
        m_position = start;
    else if (isNot)
        return *value == 0;
    else if (isNegative && *value != kKelUndefined)
        return -*value;
    return value;
}

std::optional<Number> KelParser::readPrimary(const CExpressionScope& scope)
{
    if (const auto number = readNumber())
        return number;
    if (const auto result = readBuiltIn(scope))
        return result;
    if (const auto result = readClientCall(scope))
        return result;

    const std::size_t start = m_position;
    if (take("(")) {
        const auto value =
            readExpression(scope, m_syntax == Syntax::Extended ? kConditionLevel : kAdditiveLevel);
        if (value && take(")"))
            return value;
        m_position = start;
        return {};
    }
    const std::string_view name = readName();
    if (name.empty())
        return {};
    const LayoutValue* variable = scope.find(name);
    return variable ? variable->number : kKelUndefined;
}

std::vector<Number> KelParser::readNumbers(const CExpressionScope& scope)
{
    std::vector<Number> numbers;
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
    std::string_view name;
    std::size_t minimum;
    std::size_t maximum;
    Number (*apply)(const Numbers& numbers);
};

constexpr BuiltIn kBuiltIns[] = {
    { "min", 2, SIZE_MAX, [](const Numbers& numbers) { return *std::ranges::min_element(numbers); } },
    { "max", 2, SIZE_MAX, [](const Numbers& numbers) { return *std::ranges::max_element(numbers); } },
    { "dim", 2, 2,
        [](const Numbers& numbers) {
            const int64_t difference = int64_t(numbers[0]) - numbers[1];
            return difference > 0 ? static_cast<Number>(difference) : 0;
        } },
    // Whether the first one is among the others; all count from 0 to 31 only.
    { "in", 1, SIZE_MAX,
        [](const Numbers& numbers) {
            return Number(numbers[0] >= 0 && numbers[0] < 32
                && std::find(numbers.begin() + 1, numbers.end(), numbers[0]) != numbers.end());
        } },
};

}

std::optional<Number> KelParser::readBuiltIn(const CExpressionScope& scope)
{
    const std::size_t start = m_position;
    for (const BuiltIn& function : kBuiltIns) {
        if (!takeCall(function.name))
            continue;
        const Numbers numbers = readNumbers(scope);
        if (numbers.size() >= function.minimum && numbers.size() <= function.maximum && take(")"))
            return function.apply(numbers);
        m_position = start;
        return {};
    }
    return {};
}

std::optional<Number> KelParser::readClientCall(const CExpressionScope& scope)
{
    if (!scope.getFunctions())
        return {};
    const std::size_t start = m_position;
    const std::string_view name = readName();
    if (!name.empty() && take("(")) {
        CExpressionScope arguments(&scope);
        readArguments(arguments, scope);
        if (take(")"))
            return scope.getFunctions()->call(name, arguments);
    }
    m_position = start;
    return {};
}

// Values of names: another name with all that it has, a text, or a number.
std::optional<LayoutValue> KelParser::readValue(const CExpressionScope& scope, std::string_view ends)
{
    const std::size_t start = m_position;
    const std::string_view name = readName();
    if (!name.empty() && !isAtEnd() && ends.find(m_text[m_position]) != std::string_view::npos) {
        const LayoutValue* variable = scope.find(name);
        if (!variable) {
            m_farthest = start;
            skipSpace();
            fail("Warning! (variable != NULL)");
        }
        return *variable;
    }
    m_position = start;
    if (auto text = readText())
        return text;
    if (const auto number = readExpression(scope, kAdditiveLevel))
        return LayoutValue(*number);
    return {};
}

// Statements.

bool KelParser::readStatement(CExpressionScope& scope)
{
    return readStep(scope) || readAlignCenters(scope) || readAssignment(scope);
}

// What the statement gives: "&first, &second".
std::vector<std::string_view> KelParser::readOutputs()
{
    std::vector<std::string_view> names;
    while (take("&")) {
        names.push_back(readName());
        if (names.back().empty())
            return {};
        if (!take(","))
            break;
    }
    return names;
}

// Numbers at equal distances: step(10, 5, &a, &b) makes a 10 and b 15.
bool KelParser::readStep(CExpressionScope& scope)
{
    const std::size_t start = m_position;
    if (!takeCall("step"))
        return false;
    const Numbers numbers = readNumbers(scope);
    if (numbers.size() != 2 || !take(","))
        return backTo(start);
    const std::vector<std::string_view> names = readOutputs();
    if (names.empty() || !take(")") || !take(";"))
        return backTo(start);
    int64_t value = numbers[0];
    for (const std::string_view name : names) {
        scope.define(name, static_cast<Number>(value));
        value = static_cast<Number>(value + numbers[1]);
    }
    return true;
}

// Offsets that put things of these sizes in the middle of the largest one.
bool KelParser::readAlignCenters(CExpressionScope& scope)
{
    const std::size_t start = m_position;
    if (!takeCall("align_centers"))
        return false;
    const Numbers numbers = readNumbers(scope);
    if (numbers.size() < 2 || !take(","))
        return backTo(start);
    const std::vector<std::string_view> names = readOutputs();
    if (names.size() != numbers.size() - 1 || !take(")") || !take(";"))
        return backTo(start);
    const int64_t largest = std::max(0, *std::max_element(numbers.begin() + 1, numbers.end()));
    for (std::size_t index = 0; index < names.size(); ++index)
        scope.define(names[index], static_cast<Number>((largest - numbers[index + 1]) / 2 + numbers[0]));
    return true;
}

bool KelParser::readAssignment(CExpressionScope& scope)
{
    const std::size_t start = m_position;
    const std::string_view name = readName();
    if (name.empty() || !take("="))
        return backTo(start);
    const auto value = readValue(scope, ";");
    if (!value || !take(";"))
        return backTo(start);
    scope.define(name, *value);
    return true;
}

// Views.

void KelParser::readArguments(CExpressionScope& arguments, const CExpressionScope& scope)
{
    std::size_t end = m_position;
    do {
        const std::string_view name = readName();
        if (name.empty() || !take(":"))
            break;
        const auto value = readValue(scope, ",)");
        if (!value)
            break;
        arguments.define(name, *value);
        end = m_position;
    } while (take(","));
    m_position = end;
}

std::vector<std::unique_ptr<CKelViewProxy>> KelParser::readViews(
    CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator)
{
    std::vector<std::unique_ptr<CKelViewProxy>> views;
    for (;;) {
        if (readStatement(scope))
            continue;
        std::unique_ptr<CKelViewProxy> view = readView(scope, parent, generator);
        if (!view)
            return views;
        views.push_back(std::move(view));
    }
}

std::unique_ptr<CKelViewProxy> KelParser::readView(
    CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator)
{
    const Nesting nesting(*this);
    const std::size_t start = m_position;
    const std::string_view typeName = readName();
    if (typeName.empty() || !take("(")) {
        m_position = start;
        return {};
    }
    CExpressionScope arguments(&scope);
    readArguments(arguments, scope);
    if (!take(")")) {
        m_position = start;
        return {};
    }
    auto view = std::make_unique<CKelViewProxy>(std::string(typeName), arguments, parent, generator);
    if (take(";"))
        return view;
    if (take("{")) {
        CExpressionScope body(&scope);
        view->children = readViews(body, view.get(), generator);
        if (take("}"))
            return view;
    }
    m_position = start;
    return {};
}

// Whole texts.

namespace {

constexpr char kTextLeft[] = "Warning! (static_cast<long>(paramErr) == static_cast<long>(noErr))";

}

std::unique_ptr<CKelViewProxy> parseDefinition(
    std::string_view text, CExpressionScope& scope, CGenerator& generator)
{
    KelParser parser(text, Syntax::Extended);
    auto views = parser.readViews(scope, nullptr, generator);
    if (!parser.isAtEnd())
        parser.fail("Warning! (*definition == 0)");
    if (views.size() != 1)
        parser.fail("Warning! (viewProxyList->size() == 1)");
    return std::move(views.front());
}

int32_t evaluateExpression(std::string_view text, const CExpressionScope& scope)
{
    KelParser parser(text, Syntax::Plain);
    if (parser.isEmpty())
        return 0;
    const auto value = parser.readExpression(scope, kAdditiveLevel);
    if (!value || *value == kKelUndefined || !parser.isAtEnd())
        parser.fail(kTextLeft);
    return *value;
}

void evaluateStatements(std::string_view text, CExpressionScope& scope)
{
    KelParser parser(text, Syntax::Plain);
    if (parser.isEmpty())
        return;
    bool hasStatement = false;
    while (parser.readStatement(scope))
        hasStatement = true;
    if (!hasStatement || !parser.isAtEnd())
        parser.fail(kTextLeft);
}

CStr evaluateTextArgument(std::string_view text, const CExpressionScope& scope)
{
    KelParser parser(text, Syntax::Plain);
    if (parser.isAtEnd())
        return {};
    CStr result;
    if (const std::string_view name = parser.readName(); !name.empty()) {
        const LayoutValue* variable = scope.find(name);
        result =
            variable ? variable->text : CStr().assignUtf8(name.data(), static_cast<uint32_t>(name.size()));
    } else if (const auto quoted = parser.readText()) {
        result = quoted->text;
    }
    if (!parser.isAtEnd())
        parser.fail(kTextLeft);
    return result;
}

bool evaluateCondition(std::string_view text, const CExpressionScope& scope)
{
    const auto value = KelParser(text, Syntax::Extended).readExpression(scope, kConditionLevel);
    return value && *value != kKelUndefined && *value != 0;
}

bool checkCondition(std::string_view text, const CExpressionScope& scope)
{
    KelParser parser(text, Syntax::Extended);
    return parser.isEmpty() || (parser.readExpression(scope, kConditionLevel) && parser.isAtEnd());
}

}
