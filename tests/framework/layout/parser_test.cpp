/*
 * Tests the layout language, from single expressions up to whole descriptions, mostly with tables
 * of texts and expected results. A text is evaluated or parsed against a CExpressionScope, and the
 * test then looks at the returned value, at the names left in the scope or at the CKelError
 * thrown. Where a whole description is needed, a generator that makes nothing takes the place of
 * real views. The last test expects no particular results, only that parsing ends, normally or
 * with a CKelError.
 */
#include "framework/layout/parser.h"

#include "framework/layout/catalogue.h"
#include "framework/layout/parse_listener.h"
#include <gmock/gmock.h>
#include <random>

namespace Zalmo {
namespace {

// parseDefinition needs a generator, and this one lets the tests read descriptions without making
// a view.
struct NoViews : CGenerator
{
    void openNode(CKelViewProxy&, const CExpressionScope&) override { }
};

// What a name stands for, such as "7" or "'abc'" or "'Save' 1399944805".
std::string describe(const CExpressionScope& scope, const char* name)
{
    const LayoutValue* value = scope.find(name);
    // "nothing" is for a name that was not found, "unknown" for one that is there but has neither
    // text nor number.
    if (!value)
        return "nothing";
    std::string text = value->isText ? '\'' + std::string(value->text.utf8()) + '\'' : "";
    if (value->number != kKelUndefined)
        text += (text.empty() ? "" : " ") + std::to_string(value->number);
    // An empty text still gives two quotes here, so it cannot be taken for "unknown".
    return text.empty() ? "unknown" : text;
}

TEST(LayoutLanguage, Statements)
{
    // Division and remainder round towards zero, so 7 / -2 is -3 and -7 % 3 is -1. Sums wrap
    // around in 32 bits: 2147483647 + 2 becomes -2147483647, while a literal that is too large is
    // unknown. An unknown operand makes a sum or min() unknown, but max() passes over it and ==
    // gives 0. In step(10, 5, ...) the third target gets 10 + 2 * 5 = 20. In align_centers(4, 10,
    // 20, ...) the first gets 4 + (20 - 10) / 2 = 9.
    const struct
    {
        const char* text;
        const char* name;
        // In the form that describe() gives.
        const char* value;
    } cases[] = {
        { "a = 7 % 3;", "a", "1" },
        { "a = -7 % 3;", "a", "-1" },
        { "a = 7 / -2;", "a", "-3" },
        { "a = 7 / 0;", "a", "unknown" },
        { "a = 1 + 2 * (3 - 5) - -4;", "a", "1" },
        { "a = 2147483647 + 2;", "a", "-2147483647" },
        { "a = 2147483648;", "a", "unknown" },
        { "a = 1 + b;", "a", "unknown" },
        { "a = (b == 0);", "a", "0" },
        { "a = (1 < 2 && !(3 == 4) || 0);", "a", "1" },
        { "a = min(4, x, 2);", "a", "unknown" },
        { "a = max(4, x, 2);", "a", "4" },
        { "a = dim(5, 3) + 10 * dim(3, 5);", "a", "2" },
        { "a = in(3, 1, 3, 40);", "a", "1" },
        { "a = in(40, 40) + in(3);", "a", "0" },
        { "minimum = 3; a = minimum;", "a", "3" },
        { "step(10, 5, &a, &b, &c);", "c", "20" },
        { "align_centers(4, 10, 20, &a, &b);", "a", "9" },
        { "align_centers(4, -3, -5, &a, &b);", "b", "6" },
        { "a = 'abc';", "a", "'abc'" },
        { "a = '';", "a", "''" },
        { "x = 'Save'; a = x;", "a", "'Save' 1398896229" },
        { "a = 1; a = 2;", "a", "2" },
    };
    for (const auto& [text, name, value] : cases) {
        // A new scope for each case, as names left by an earlier one could hide that a statement
        // did nothing.
        CExpressionScope scope;
        NoViews generator;
        // Statements stand in a description, where conditions are allowed in parentheses.
        parseDefinition(std::string(text) + " View();", scope, generator);
        EXPECT_EQ(describe(scope, name), value) << text;
    }
}

TEST(LayoutLanguage, MoreValuesThanAnybodyWrites)
{
    // The call gets 601 arguments: the start 0, the sizes 0 to 299 and one target for each size.
    std::string sizes, names;
    for (int number = 0; number < 300; ++number) {
        sizes += ", " + std::to_string(number);
        names += ", &n" + std::to_string(number);
    }
    CExpressionScope scope;
    evaluateStatements("align_centers(0" + sizes + names + ");", scope);
    // The largest size is 299, so the smallest starts at (299 - 0) / 2 = 149 and the largest
    // itself at 0.
    EXPECT_EQ(describe(scope, "n0"), "149");
    EXPECT_EQ(describe(scope, "n299"), "0");
}

TEST(LayoutLanguage, PartsByThemselves)
{
    // Names missing in the inner scope are looked up in the outer one, which is how "wide" and
    // "label" are found below.
    CExpressionScope outer, scope(&outer);
    outer.defineInt("wide", 90);
    outer.define("label", "Width");
    scope.defineInt("zero", 0);

    EXPECT_EQ(evaluateExpression(" (wide + 10) / 4 ", scope), 25);
    // Empty text counts as 0, but a single blank is an error.
    EXPECT_EQ(evaluateExpression("", scope), 0);
    for (const char* wrong : { " ", "1 +", "!wide", "2 < 3", "nobody", "1 2" })
        EXPECT_THROW(evaluateExpression(wrong, scope), CKelError) << wrong;
    // "1 2" fails after "nobody" but has no name in it, so the last undefined name stays.
    EXPECT_EQ(scope.getLastUndefinedName(), "nobody");
    EXPECT_THROW(evaluateStatements("View();", scope), CKelError);

    // A known name gives its text, an unknown one stands for itself, and quotes are taken off.
    EXPECT_TRUE(evaluateTextArgument("label", scope) == "Width");
    EXPECT_TRUE(evaluateTextArgument("height", scope) == "height");
    EXPECT_TRUE(evaluateTextArgument("'a b'", scope) == "a b");
    EXPECT_THROW(evaluateTextArgument("'open", scope), CKelError);

    // Reading stops where the condition ends, so the words after it do no harm.
    EXPECT_TRUE(evaluateCondition("wide > 80 && !zero and so on", scope));
    // Empty text and unknown names count as false here, without an exception.
    EXPECT_FALSE(evaluateCondition("", scope) || evaluateCondition("nobody", scope));
    // Empty text passes this check although it evaluates to false: the check is about whether a
    // condition can be read, not about its outcome.
    EXPECT_TRUE(checkCondition("wide >= (80 || zero)", scope) && checkCondition("", scope));
    EXPECT_FALSE(checkCondition("wide > ", scope) || checkCondition(" ", scope));
}

TEST(LayoutLanguage, ClientsAddFunctions)
{
    struct : CClientFunctions
    {
        int32_t call(std::string_view name, const CExpressionScope& arguments) override
        {
            // Arguments arrive as a scope and are found by label, so a call of "twice" has to have
            // an "of". For other names the answer is kKelUndefined.
            return name == "twice" ? 2 * arguments.find("of")->number : kKelUndefined;
        }
    } functions;
    // The functions belong to the outer scope, and the expression is evaluated in an inner one
    // without any, so they must be found through the parent: 1 + 2 * 20 = 41.
    const CExpressionScope scope(nullptr, &functions);
    EXPECT_EQ(evaluateExpression("1 + twice(of: 20)", CExpressionScope(&scope)), 41);
}

// For editors; each function can be written as it is described.
TEST(LayoutLanguage, DescribesItself)
{
    EXPECT_EQ(kelAttributes(ViewChildren::None).size(), 11u);
    EXPECT_EQ(kelAttributes(ViewChildren::Some).size(), 22u);
    EXPECT_EQ(kelFunctions().size(), 6u);
    for (const KelFunction& function : kelFunctions()) {
        std::string text = function.name;
        // Only parameters that occur exactly once are written, as "1" for an input and "&a" for an
        // output. While the text is still the bare name, the next parameter opens the parenthesis.
        for (const auto& [direction, count] : function.parameters)
            if (count == KelParameter::Count::One)
                text += std::string(text == function.name ? "(" : ", ")
                    + (direction == KelParameter::Direction::In ? "1" : "&a");
        CExpressionScope scope;
        if (function.use == KelFunction::Use::Statement)
            EXPECT_NO_THROW(evaluateStatements(text + ");", scope)) << text;
        else
            EXPECT_NO_THROW(evaluateExpression(text + ")", scope)) << text;
    }
}

TEST(LayoutLanguage, ListenersHearOfEachPiece)
{
    struct Listener : CKelParseListener
    {
        void notify(KelPiece piece, std::string_view text) override
        {
            // The text is copied, as a string_view does not keep its characters alive. The number
            // is the value of the KelPiece, so reordering that enumeration changes the expected
            // lists.
            heard.push_back(std::to_string(static_cast<int>(piece)) + ' ' + std::string(text));
        }
        std::vector<std::string> heard;
    } listener;
    CExpressionScope scope(nullptr, nullptr, &listener);
    evaluateStatements("a = -b;", scope);
    // Inner pieces are reported before those around them: "b", then "-b", then the whole
    // statement. The exchange empties the list for the second parse.
    EXPECT_THAT(std::exchange(listener.heard, {}),
        testing::ElementsAre("45 a", "47 =", "47 -", "45 b", "33 b", "32 b", "31 b", "36 -b", "31 -b",
            "27 -b", "9 -b", "15 -b", "47 ;", "12 a = -b;", "2 a = -b;", "1 a = -b;"));

    NoViews generator;
    parseDefinition("CPane(width: a) { c = max(1, 2); }", scope, generator);
    // Only these pieces are required, in whatever order, among others.
    EXPECT_THAT(listener.heard,
        testing::IsSupersetOf({ "13 a", "40 width: a", "43 max(1, 2)", "52 CPane(width: a)",
            "53 { c = max(1, 2); }", "48 CPane(width: a) { c = max(1, 2); }" }));
}

TEST(LayoutLanguage, ErrorsNameTheLine)
{
    const struct
    {
        const char* text;
        const char* error;
        // Counted from 1, also for an empty text.
        int32_t line;
    } cases[] = {
        { "View()\n{\n  a = 1;\n  Button(width: 10;\n}", "Warning! (*definition == 0)", 4 },
        { "View() {\n Button(width: );\n}", "Warning! (*definition == 0)", 2 },
        { "View(); \n View();", "Warning! (viewProxyList->size() == 1)", 2 },
        { "", "Warning! (viewProxyList->size() == 1)", 1 },
        { "a = 1;\n b = nobody;\n View();", "Warning! (variable != NULL)", 2 },
        { "View(); }", "Warning! (*definition == 0)", 1 },
    };
    for (const auto& [text, error, line] : cases) {
        CExpressionScope scope;
        NoViews generator;
        try {
            parseDefinition(text, scope, generator);
            ADD_FAILURE() << text;
        } catch (const CKelError& caught) {
            EXPECT_TRUE(std::string_view(caught.what())
                            .starts_with(std::string(error) + " in line " + std::to_string(line) + " at "))
                << caught.what();
        }
    }
}

TEST(LayoutLanguage, AnyTextEnds)
{
    // The byte \xFF is never valid UTF-8. The null character needs a string with a given length,
    // as a literal would end before it.
    const std::vector<std::string> pieces = { "View", "(", ")", "{", "}", ";", ",", ":", "=", "'", "'a b'",
        "a", "width", "12", "99999999999", "-", "!", "+", "*", "/", "%", "<", "==", "&&", "||", "&a", "min(",
        "dim(", "step(", "align_centers(", "in(", " ", "\n", "\xFF", std::string(1, '\0'), "placement: 1",
        "margin: -7" };
    // A fixed seed gives the same texts in each run, so a failure can be repeated.
    std::mt19937 random(7);
    // What can be parsed is also laid out. Exceptions other than CKelError are not caught and fail
    // the test.
    const auto parse = [](const std::string& text) {
        CExpressionScope scope;
        NoViews generator;
        try {
            solveLayout(*parseDefinition(text, scope, generator));
        } catch (const CKelError&) {
        }
    };
    // Odd rounds begin inside an open view, so that the pieces get past the outermost level more
    // often.
    for (int round = 0; round < 20'000; ++round) {
        std::string text = round % 2 ? "View(width: 100) { View(" : "";
        for (auto left = random() % 40; left > 0; --left)
            text += pieces[random() % pieces.size()];
        parse(text);
    }
    // Each piece opens something that is never closed, 20,000 levels deep, which must not exhaust
    // the stack.
    for (const char* piece : { "(", "-", "View(){", "min(", "View(a:", "((a+" }) {
        std::string text = "a = ";
        for (int depth = 0; depth < 20'000; ++depth)
            text += piece;
        parse(text);
        // Without "a = " the same nesting starts the description itself.
        parse(text.substr(4));
    }
}

}
}
