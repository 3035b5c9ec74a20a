#pragma once

#include "tests/standins/engine/script_fixture.h"
#include "tests/toolkit/recording_back_end.h"
#include "toolkit/elements/group_element.h"

// Scripts and the toolkit without a screen. "root" is a group that belongs to no window.
class ToolkitTest : public ScriptTest
{
protected:
    ToolkitTest()
    {
        root = Vantix::newObject<Vantix::GroupElement>(nullptr, "group");
        define("root", root);
    }
    ~ToolkitTest() override
    {
        engine->destroy();
        engine = nullptr;
        root.reset();
    }

    // Gives root and all that is in it widgets, as the first "show" of a window does.
    void makeWidgets()
    {
        Vantix::Error error;
        EXPECT_EQ(root->createWidgets(&error), 0) << error.getFullText().toUtf8();
    }
    RecordingWidget& widgetOf(Vantix::ElementBase& element)
    {
        return static_cast<RecordingWidget&>(*element.getValidWidget());
    }
    Vantix::ElementBase& childAt(std::size_t index) { return *root->getChildren().at(index); }

    // Runs the script and gives what the widgets were told.
    RecordingWidget::Log logOf(const char* script)
    {
        backEnd.takeLog();
        result = run(script);
        return backEnd.takeLog();
    }

    RecordingBackEnd backEnd;
    Vantix::Ref<Vantix::ElementBase> root;
    std::string result;
};
