#pragma once

#include "tests/objectmodel/script_fixture.h"

// Scripts have the two documents as "front", which is active, and "back", and the selection of the first as
// "selection".
class DocumentPartTest : public ScriptTest
{
protected:
    std::string run(std::string_view script) { return ScriptTest::run(kNames + std::string(script)); }
    std::string errorOf(std::string_view script)
    {
        return run(
            "try { " + std::string(script) + "; 'no error' } catch (e) { e.number + ': ' + e.message }");
    }

    // What the script plays: each event with its arguments, such as "slct [...]".
    std::vector<std::string> eventsOf(std::string_view script)
    {
        log();
        EXPECT_EQ(errorOf(script), "no error") << script;
        std::vector<std::string> events = log();
        for (std::string& event : events) {
            constexpr std::string_view frame = R"({"play":")", arguments = R"("arguments":)",
                                       end = R"(,"result":0})";
            const std::string id = event.substr(frame.size(), event.find('"', frame.size()) - frame.size());
            const std::size_t first = event.find(arguments) + arguments.size();
            event = id + ' ' + event.substr(first, event.size() - end.size() - first);
        }
        return events;
    }

private:
    inline static const std::string kNames =
        "var back = documents[0], front = documents[1], selection = front.selection;";
};
