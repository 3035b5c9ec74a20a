#pragma once

#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "standins/windows/input.h"
#include "standins/windows/windows_driver.h"
#include "tests/standins/engine/script_fixture.h"
#include "toolkit_backend/vantix_for_zalmo.h"
#include <functional>

// Scripts with real dialogs, and a user in front of them. What the user will do is said first, for "show"
// comes back when the dialog is closed.
class DialogTest : public ScriptTest
{
protected:
    DialogTest()
    {
        EXPECT_EQ(toolkit->init(process), 0);
        EXPECT_EQ(toolkit->registerApplicationFont("dialog", "Tahoma:12", nullptr), 0);
    }
    ~DialogTest() override
    {
        engine->destroy();
        engine = nullptr;
        toolkit->exit(nullptr);
        toolkit.reset();
        Zalmo::CService::destroyAll();
        WindowsDriver::reset();
    }

    static int noMethods(
        void*, VxCore::Variant*, const char*, const VxCore::BasicArray*, VxCore::Variant*, VxCore::Error*)
    {
        return VxCore::kUnknownMethod;
    }

    void letUserWork()
    {
        while (WindowsDriver::isUserBusy())
            process.processOneEvent(Zalmo::CProcess::kNeverWait);
    }

    // Hears of dialogs that begin and end.
    struct Process : Zalmo::CProcess
    {
        void notifyKeyHandler(bool isKey, bool isStateChange) override
        {
            if (isStateChange && onStateChange)
                onStateChange();
        }
        std::function<void()> onStateChange;
    } process;
    VxCore::Ref<Vantix::VantixForZalmo> toolkit = Vantix::newObject<Vantix::VantixForZalmo>(noMethods);
};
