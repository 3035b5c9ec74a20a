/*
 * Builds a dialog from a piece of script, lets a user act in it and returns what a last expression
 * gives. Script functions log the events that the elements hear.
 */
#pragma once

#include "tests/toolkit_backend/dialog_fixture.h"

// A dialog "Ask" that logs what its elements hear, and a user who does something in it before OK.
class Controls : public DialogTest
{
protected:
    Controls()
    {
        run("log = '';"
            "function say(text) { log += text + ' ' }"
            "function hear(element, names) {"
            "  names.split(' ').forEach(function (name) {"
            "    if (name.indexOf('on') == 0) element[name] = function () { say(name + ':' + this.value) };"
            "    else element.addEventListener(name, function (event) { say(event.type) }) }) }");
    }

    std::string show(const std::string& elements, const std::string& script,
        const std::function<void()>& user, const std::string& result)
    {
        // The elements are pasted between two commas, so they must not be empty or bring outer
        // commas.
        run(("log = ''; d = new Window(\"dialog { text: 'Ask', margins: 10, spacing: 10, alignChildren: "
             "'left', "
            + elements + ", ok: Button { text: 'OK' } }\");" + script)
                .c_str());
        // These steps are given before d.show(), which opens the dialog only in the last run; the
        // result is evaluated after it returns.
        WindowsDriver::waitForWindow(u"Ask");
        user();
        WindowsDriver::clickText(u"OK");
        return run(("d.show(); " + result).c_str());
    }
};
