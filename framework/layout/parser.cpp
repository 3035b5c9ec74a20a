/*
 * Reads descriptions of views and the small texts within them: statements, expressions, conditions
 * and text arguments. Each reading method tries one form at the current position and goes back to
 * its start when the form does not fit, so that the next can be tried on the same text. Statements
 * put their results into the scope at once, where later statements and views find them; views
 * become proxies, which tell the generator of themselves while they are constructed. The functions
 * at the end wrap a parser round one whole text and decide what counts as a failure.
 */
#include "framework/layout/parser.h"

#include "framework/layout/expression_parser.h"
#include <algorithm>

namespace Zalmo {

namespace {

class KelParser : public ExpressionParser
{
public:
    using ExpressionParser::ExpressionParser;

    std::vector<std::unique_ptr<CKelViewProxy>> readViews(
        CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator);
    bool readStatement(CExpressionScope& scope);

private:
    bool readStep(CExpressionScope& scope);
    bool readAlignCenters(CExpressionScope& scope);
    bool readAssignment(CExpressionScope& scope);
    std::vector<std::string_view> readOutputs();
    std::unique_ptr<CKelViewProxy> readView(
        CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator);
};

// Statements.

bool KelParser::readStatement(CExpressionScope& scope)
{
    const std::size_t start = getPosition();
    // The forms are tried in turn and the first that fits ends the search, so an assignment is
    // read only when neither call was recognised.
    const bool isBuiltIn =
        told(KelPiece::BuiltInStatement, start, readStep(scope) || readAlignCenters(scope));
    return told(KelPiece::Statement, start, isBuiltIn || readAssignment(scope));
}

// What the statement gives: "&first, &second".
std::vector<std::string_view> KelParser::readOutputs()
{
    std::vector<std::string_view> names;
    while (take("&")) {
        names.push_back(readName());
        // One missing name makes the whole list empty, which the callers take as a failure.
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
    const std::size_t start = getPosition();
    if (!takeCall("step"))
        return false;
    const std::vector<Number> numbers = readNumbers(scope);
    if (numbers.size() != 2 || !take(","))
        return backTo(start);
    const std::vector<std::string_view> names = readOutputs();
    if (names.empty() || !take(")") || !take(";"))
        return backTo(start);
    // Nothing is defined before the closing semicolon has been read, so a call that does not fit
    // leaves no outputs behind.
    int64_t value = numbers[0];
    for (const std::string_view name : names) {
        scope.define(name, static_cast<Number>(value));
        // The sum is made in 64 bits and then cut to a Number, so steps that are too large wrap
        // round instead of overflowing.
        value = static_cast<Number>(value + numbers[1]);
    }
    return told(KelPiece::Step, start, true);
}

// Offsets that put things of these sizes in the middle of the largest one.
bool KelParser::readAlignCenters(CExpressionScope& scope)
{
    const std::size_t start = getPosition();
    if (!takeCall("align_centers"))
        return false;
    const std::vector<Number> numbers = readNumbers(scope);
    if (numbers.size() < 2 || !take(","))
        return backTo(start);
    const std::vector<std::string_view> names = readOutputs();
    if (names.size() != numbers.size() - 1 || !take(")") || !take(";"))
        return backTo(start);
    // The first number is added to every offset, and the others are sizes with one output each.
    // For align_centers(4, 20, 30, &a, &b) the largest is 30, so a is 5 + 4 = 9 and b is 4.
    // Negative sizes do not bring the largest below 0.
    const int64_t largest = std::max(0, *std::max_element(numbers.begin() + 1, numbers.end()));
    for (std::size_t index = 0; index < names.size(); ++index)
        scope.define(names[index], static_cast<Number>((largest - numbers[index + 1]) / 2 + numbers[0]));
    return told(KelPiece::AlignCenters, start, true);
}

bool KelParser::readAssignment(CExpressionScope& scope)
{
    const std::size_t start = getPosition();
    const std::string_view name = readName();
    // A view also begins with a name; without the equals sign the position goes back, and
    // readViews can try it as a view.
    if (name.empty() || !take("="))
        return backTo(start);
    const auto value = readValue(scope, ";");
    if (!value || !take(";"))
        return backTo(start);
    scope.define(name, *value);
    return told(KelPiece::Assignment, start, true);
}

// Views.

std::vector<std::unique_ptr<CKelViewProxy>> KelParser::readViews(
    CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator)
{
    std::vector<std::unique_ptr<CKelViewProxy>> views;
    const std::size_t first = getPosition();
    for (;;) {
        // Statements and views may be mixed, and a statement serves what comes after it. The first
        // thing that is neither ends the list without a failure; the caller checks what stands
        // there.
        if (readStatement(scope))
            continue;
        const std::size_t start = getPosition();
        std::unique_ptr<CKelViewProxy> view = told(KelPiece::View, start, readView(scope, parent, generator));
        if (!view)
            break;
        tell(KelPiece::ListedView, start);
        views.push_back(std::move(view));
    }
    tell(KelPiece::ViewsAndStatements, first);
    return views;
}

std::unique_ptr<CKelViewProxy> KelParser::readView(
    CExpressionScope& scope, const CKelViewProxy* parent, CGenerator& generator)
{
    // Lives until the view with its whole body has been read, as inner views come back here
    // through readViews.
    const Nesting nesting(*this);
    const std::size_t start = getPosition();
    const std::string_view typeName = readName();
    if (typeName.empty() || !take("(")) {
        backTo(start);
        return {};
    }
    CExpressionScope arguments(&scope);
    readArguments(arguments, scope);
    if (!take(")")) {
        backTo(start);
        return {};
    }
    tell(KelPiece::ViewHead, start);
    // Made before the body is read, because the children take alignments from it and the generator
    // may have to act on the parent first. The generator can therefore hear of a view that is
    // given up further down.
    auto view = std::make_unique<CKelViewProxy>(std::string(typeName), arguments, parent, generator);
    if (take(";"))
        return view;
    const std::size_t bodyStart = getPosition();
    if (take("{")) {
        // Placed over the enclosing scope and not over the arguments: these stay with the view,
        // and what the body defines ends with the body.
        CExpressionScope body(&scope);
        view->children = readViews(body, view.get(), generator);
        if (told(KelPiece::ViewBody, bodyStart, take("}")))
            return view;
    }
    backTo(start);
    return {};
}

// Whole texts.

constexpr char kTextLeft[] = "Warning! (static_cast<long>(paramErr) == static_cast<long>(noErr))";

}

std::unique_ptr<CKelViewProxy> parseDefinition(
    std::string_view text, CExpressionScope& scope, CGenerator& generator)
{
    KelParser parser(text, KelParser::Syntax::Extended, scope);
    auto views = parser.readViews(scope, nullptr, generator);
    const bool isWhole = parser.isAtEnd();
    // Told before the checks, so a listener hears of the definition even when one of them fails.
    parser.tell(KelPiece::Definition, 0);
    if (!isWhole)
        parser.fail("Warning! (*definition == 0)");
    // Several views at the top fail like none at all. The line after this needs a first element,
    // so it relies on fail not returning.
    if (views.size() != 1)
        parser.fail("Warning! (viewProxyList->size() == 1)");
    return std::move(views.front());
}

int32_t evaluateExpression(std::string_view text, const CExpressionScope& scope)
{
    KelParser parser(text, KelParser::Syntax::Plain, scope);
    if (parser.isEmpty())
        return 0;
    // Whatever this level leaves unread makes the text fail below, as does a result that could not
    // be worked out.
    const auto value = parser.readExpression(scope, KelParser::kAdditiveLevel);
    if (!value || *value == kKelUndefined || !parser.isAtEnd())
        parser.fail(kTextLeft);
    return *value;
}

void evaluateStatements(std::string_view text, CExpressionScope& scope)
{
    KelParser parser(text, KelParser::Syntax::Plain, scope);
    if (parser.isEmpty())
        return;
    bool hasStatement = false;
    // Each statement takes effect as it is read, so those before a failure stay in the caller's
    // scope.
    while (parser.readStatement(scope))
        hasStatement = true;
    if (hasStatement)
        parser.tell(KelPiece::Statements, 0);
    if (!hasStatement || !parser.isAtEnd())
        parser.fail(kTextLeft);
}

CStr evaluateTextArgument(std::string_view text, const CExpressionScope& scope)
{
    KelParser parser(text, KelParser::Syntax::Plain, scope);
    if (parser.isAtEnd())
        return {};
    CStr result;
    if (const std::string_view name = parser.readName(); !name.empty()) {
        // A name that is not defined stands for itself: the argument title gives the text of the
        // variable title, or the word "title" if there is none.
        const LayoutValue* variable = scope.find(name);
        result =
            variable ? variable->text : CStr().assignUtf8(name.data(), static_cast<uint32_t>(name.size()));
        parser.tell(variable ? KelPiece::VariableArgument : KelPiece::NameArgument, 0);
    } else if (const auto quoted = parser.readText()) {
        result = quoted->text;
        parser.tell(KelPiece::TextArgument, 0);
    }
    if (!parser.isAtEnd())
        parser.fail(kTextLeft);
    return result;
}

bool evaluateCondition(std::string_view text, const CExpressionScope& scope)
{
    // Does not ask whether the text was read to its end; checkCondition does that. What cannot be
    // read or worked out counts as false.
    const auto value =
        KelParser(text, KelParser::Syntax::Extended, scope).readExpression(scope, KelParser::kConditionLevel);
    return value && *value != kKelUndefined && *value != 0;
}

bool checkCondition(std::string_view text, const CExpressionScope& scope)
{
    KelParser parser(text, KelParser::Syntax::Extended, scope);
    if (parser.isEmpty())
        return true;
    // Only the form matters here: a condition that is false or undefined passes as long as it can
    // be read to the end.
    if (!parser.readExpression(scope, KelParser::kConditionLevel) || !parser.isAtEnd())
        return false;
    parser.tell(KelPiece::Condition, 0);
    return true;
}

}
