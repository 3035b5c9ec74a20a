#pragma once

#include "standins/engine/array.h"
#include "standins/engine/error.h"
#include "standins/engine/notifications.h"
#include <memory>

namespace VxCore {
class LiveComponent;
class LiveObject;
class OBInterface;
}

namespace VxScript {

class DebugAPI;
class Debugger;

// What an engine tells the listeners of its broadcaster while all that its scripts hold is still there.
constexpr uint32_t kEngineEnding = 'enSh';

// Adds script classes to every engine that it is attached to. Its maker owns it, and keeps it longer than the
// engines.
class STANDIN_API Dispatcher
{
public:
    virtual ~Dispatcher();
    virtual void attach(class Engine& engine) = 0;
};

// Services of an engine, asked for with Engine::getService.
class STANDIN_API ParserAPI
{
public:
    static constexpr uint32_t kServiceID = 'pars';
    const VxCore::String& getIncludePath() const { return m_includePath; }
    void setIncludePath(const VxCore::String& path) { m_includePath = path; }

private:
    VxCore::String m_includePath;
};

class STANDIN_API LiveObjectAPI
{
public:
    static constexpr uint32_t kServiceID = 'live';
    explicit LiveObjectAPI(class Engine& engine)
        : m_engine(engine)
    {
    }
    // The global object as native code sees it: names created on it, and the members of components added to
    // it, are global names of the engine's scripts. It belongs to the engine.
    VxCore::LiveObject* getGlobalObject() const;

    // Adds a class that only this engine's scripts make objects of. It works like a factory.
    void addClass(VxCore::LiveObject* prototype) const;

private:
    class Engine& m_engine;
};

// A world of scripts of its own. Several live at once, and a script in one may run a script in another.
class STANDIN_API Engine
{
public:
    static constexpr uint32_t kJavaScript = 0x10000;

    // Null when the engine library is not started, or has no memory left for scripts.
    static Engine* createEngine(uint32_t type);
    static const std::vector<Engine*>& getAll();
    // The engine whose script runs at this moment, the innermost one.
    static Engine* getCurrent();
    static Engine* findEngine(const VxCore::String& name);
    // Makes every script object of a native class invalid, in all engines.
    static void invalidateClassAll(const VxCore::String& className);

    // Deletes the engine and all that its scripts left behind; a running one when its script has ended.
    void destroy();

    // Code that goes on with an engine after a script of it has run holds one of these: an engine that is
    // destroyed meanwhile goes with the last of them.
    class STANDIN_API Hold
    {
    public:
        explicit Hold(Engine& engine);
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;
        ~Hold();

    private:
        Engine& m_engine;
    };

    const VxCore::String& getName() const;
    // False when another engine has the name.
    bool setName(const VxCore::String& name);

    int getDebugLevel() const;
    void setDebugLevel(int level);
    uint32_t getOptions() const;
    void setOptions(uint32_t options);
    // What the host keeps the engine's scripts from doing; each class has bits of its own.
    uint32_t getRestrictions() const;
    void setRestrictions(uint32_t restrictions);
    // Whether answers to messages of its scripts may still come, so that the program has to go on.
    bool isAwaitingAnswers() const;
    void setAwaitingAnswers(bool isAwaiting);

    // Runs a text. The result is its completion value; a failure leaves it and sets the engine's error.
    // "thisObject" null stands for the global object.
    bool evaluate(const VxCore::String& text, VxCore::Variant& result, int firstLine = -1, int flags = 1,
        VxCore::LiveObject* thisObject = nullptr, const VxCore::String& fileName = {},
        void* context = nullptr);

    // A script of that file name, in its first line, is about to give the text to "eval". An error in the
    // text is then told with its own line.
    void expectEval(const VxCore::String& fileName, const VxCore::String& text);

    // The function of that name in a script object or live object; an empty value stands for the global
    // object.
    int callFunction(const VxCore::Variant& object, const VxCore::String& name,
        const VxCore::BasicArray& arguments, VxCore::Variant& result, VxCore::Error* error = nullptr);

    // The error of the last run: its entry has code, message, source and 0-based line.
    bool hasError() const;
    const VxCore::Error& getError() const;
    void setError(const VxCore::Error& error);
    void clearError();
    void resetRunState();

    template <class Service> Service* getService() const
    {
        return static_cast<Service*>(getService(Service::kServiceID));
    }
    void* getService(uint32_t id) const;

    // Once for each dispatcher; a second time changes nothing.
    void addDispatcher(Dispatcher* dispatcher, uint32_t flags = 0);
    // Gives back the debugger that was set before.
    Debugger* setDebugger(Debugger* debugger);
    Debugger* getDebugger() const;
    void setPlayerInterface(VxCore::OBInterface* player);

    // Sends kEngineEnding and then VxCore::kObjectDeleted when the engine goes; the message's object is the
    // engine.
    VxCore::Broadcaster& getBroadcaster();

    class Implementation;
    Implementation& implementation() const { return *m_implementation; }

private:
    explicit Engine(class ScriptRuntime& runtime);
    ~Engine();
    std::unique_ptr<Implementation> m_implementation;
};

}
