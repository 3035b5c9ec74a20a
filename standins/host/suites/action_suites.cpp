/*
 * Fills the tables through which a plug-in plays events, reads by reference, converts IDs, listens
 * to events, keeps descriptors and publishes suites of its own. The functions do their work in a
 * lambda under answer() and return the code it gives. Playing, getting and suspending history have
 * a second code from the work itself, which counts only when answer() gives 0.
 */
#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"

namespace host {

namespace {

// A failure that has nothing to say gives no descriptor.
HostResult handOver(Outcome outcome, CLxHostDescriptorHandle* result)
{
    // Result 0 with an empty answer still gives a descriptor, so a caller that passed a pointer
    // has one to free after each success.
    if (result && (outcome.result == 0 || !outcome.answer.isEmpty()))
        *result = handles().descriptors.add(std::move(outcome.answer));
    return outcome.result;
}

template <class Action> HostResult answerWith(CLxHostDescriptorHandle* result, Action action)
{
    HostResult code = 0;
    // Cleared first, so that the caller finds null instead of an old value when the action throws
    // or fails without an answer.
    if (result)
        *result = nullptr;
    const HostResult failure = answer([&] { code = handOver(action(), result); });
    return failure ? failure : code;
}

HostResult play(
    CLxHostDescriptorHandle* result, HostID event, CLxHostDescriptorHandle arguments, uint32_t dialogMode)
{
    return answerWith(result, [&] {
        // Checked before the cast, so that no number beyond the last accepted mode reaches the
        // editor.
        if (dialogMode > static_cast<uint32_t>(DialogMode::None))
            throw Refusal { kBadParameter };
        return Editor::current().play(
            event, arguments ? valueOf(arguments) : Descriptor(), static_cast<DialogMode>(dialogMode));
    });
}

HostResult get(CLxHostDescriptorHandle* result, CLxHostReferenceHandle reference)
{
    return answerWith(result, [&] { return Editor::current().get(valueOf(reference)); });
}

HostResult stringIDToTypeID(const char* name, HostID* id)
{
    return answer([&] {
        if (!name || !*name)
            throw Refusal { kBadParameter };
        *id = typeID(name);
    });
}

HostResult typeIDToStringID(HostID id, char* out, uint32_t capacity)
{
    return answer([&] {
        const std::string name = nameOf(id);
        // Capacity 0 has to be refused here, as capacity - 1 would wrap around to the largest
        // uint32_t below.
        if (name.empty() || capacity == 0)
            throw Refusal { kBadParameter };
        // copy() returns how much it wrote, which is where the NUL goes: with capacity 4, "layer"
        // becomes "lay" and a NUL at index 3. A name cut like this still gives result 0.
        out[name.copy(out, capacity - 1)] = '\0';
    });
}

using Notification = HostActionControlSuite::Notification;

HostResult addNotifier(HostPluginRef plugin, HostID event, Notification notification, void* data)
{
    return answer([&] { Editor::current().notifiers.add({ plugin, event, notification, data }); });
}

HostResult removeNotifier(HostPluginRef plugin, HostID event, Notification notification, void* data)
{
    return answer([&] { Editor::current().notifiers.remove({ plugin, event, notification, data }); });
}

HostResult suspendHistory(
    CLxHostReferenceHandle document, HostResult (*callback)(void* data), void* data, HostGlossaHandle name)
{
    HostResult result = 0;
    const HostResult failure = answer([&] {
        Model& model = Editor::current().model;
        // Name and document are read before the history is suspended, so a failure there leaves it
        // untouched and the callback does not run.
        const std::u16string stepName = valueOf(name);
        Document& suspended = model.document(valueOf(document));
        const uint32_t documentID = suspended.id();
        const uint32_t lastState = suspended.history().suspend();
        // An error code from the callback does not skip the resume; it is returned afterwards.
        result = callback(data);
        // The callback may have closed the document.
        if (Document* open = model.documents.findByID(documentID))
            open->history().resume(lastState, stepName);
    });
    return failure ? failure : result;
}

constexpr HostActionControlSuite kActionControlSuite = {
    .play = play,
    .get = get,
    .stringIDToTypeID = stringIDToTypeID,
    .typeIDToStringID = typeIDToStringID,
    .addNotifier = addNotifier,
    .removeNotifier = removeNotifier,
    .suspendHistory = suspendHistory,
};

HostResult keepDescriptor(const char* key, CLxHostDescriptorHandle descriptor, bool persistent)
{
    using Lifetime = DescriptorRegistry::Lifetime;
    return answer([&] {
        Editor::current().registry.put(
            key, valueOf(descriptor), persistent ? Lifetime::Persistent : Lifetime::Session);
    });
}

HostResult eraseDescriptor(const char* key)
{
    return answer([&] { Editor::current().registry.erase(key); });
}

HostResult findDescriptor(const char* key, CLxHostDescriptorHandle* out)
{
    return answer([&] {
        const Descriptor* kept = Editor::current().registry.find(key);
        *out = kept ? handles().descriptors.add(*kept) : nullptr;
    });
}

constexpr HostDescriptorRegistrySuite kRegistrySuite = {
    .put = keepDescriptor,
    .erase = eraseDescriptor,
    .get = findDescriptor,
};

HostResult addSuite(HostPluginRef, int32_t, const char* name, int32_t version, int32_t, const void* functions,
    void** reference)
{
    return answer([&] {
        if (!name || !functions)
            throw Refusal { kBadParameter };
        // Only the table's address is kept, which also serves as the reference, so the table has
        // to stay in place while the suite is in use.
        addedSuites().push_back({ name, version, functions });
        if (reference)
            *reference = const_cast<void*>(functions);
    });
}

constexpr HostSuitesSuite kSuitesSuite = { .add = addSuite };

}

std::span<const SuiteRow> actionSuites()
{
    // Static, since the returned span points into it. Versions 4 and 6 share one table:
    // suspendHistory stands last, so the older entries keep their places.
    static constexpr SuiteRow rows[] = {
        { HostActionControlSuite::kName, 4, &kActionControlSuite },
        { HostActionControlSuite::kName, 6, &kActionControlSuite },
        { HostDescriptorRegistrySuite::kName, 1, &kRegistrySuite },
        { HostSuitesSuite::kName, 2, &kSuitesSuite },
    };
    return rows;
}

}
