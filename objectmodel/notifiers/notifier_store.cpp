#include "objectmodel/notifiers/notifier_store.h"

#include "framework/core/process/program_turn.h"
#include "framework/core/whole_file.h"
#include "hostactions/active_document.h"
#include "hostactions/borrowed_descriptor.h"
#include "hostactions/events.h"
#include "hostactions/target_state.h"
#include "hostactions/targets.h"
#include "objectmodel/actions/action_descriptor.h"
#include "objectmodel/application/argument_hand_over.h"
#include "objectmodel/application/dialog_modes.h"
#include "objectmodel/application/last_message.h"
#include "objectmodel/notifiers/opened_document.h"
#include "standins/engine/array.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/file.h"
#include "standins/windows/files.h"
#include <algorithm>
#include <cstdio>
#include <functional>
#include <tuple>
#include <utility>

using VxCore::FileSpec;
using VxCore::String;

NotifierStore& NotifierStore::instance()
{
    static auto& store = *new NotifierStore;
    return store;
}

// The file: whether notifiers are enabled, then a line for each, with the event, the file and the class.

namespace {

FileSpec storeFile()
{
    FileSpec folder = CLxActionUtils().getPath(CurrentTarget('capp'), "preferencesFolder");
    return folder.changePath("tw0001.dat");
}

String lineOf(const NotifierRecord& record)
{
    // Encoded, a path has no comma that would end it.
    return record.event + "," + record.file.getAbsoluteURI(true) + "," + record.eventClass + "\n";
}

// The class may be missing.
NotifierRecord readLine(const String& line)
{
    const std::u16string_view text = line;
    const std::size_t fileBegin = text.find(u',') + 1;
    const std::size_t fileEnd = std::min(text.find(u',', fileBegin), text.size());
    return { text.substr(0, fileBegin - 1), FileSpec(text.substr(fileBegin, fileEnd - fileBegin)),
        text.substr(std::min(fileEnd + 1, text.size())) };
}

bool isSame(const NotifierRecord& left, const NotifierRecord& right)
{
    return left.event == right.event && left.file == right.file && left.eventClass == right.eventClass;
}

}

void NotifierStore::load()
{
    m_records.clear();
    addHostNotifier(getPluginRef(), 'All ', onHostEvent);
    read();
}

// Notifiers that were there keep their ids, so that script objects for them stay valid. False when there is a
// file that cannot be read.
bool NotifierStore::read()
{
    VxCore::File file(storeFile());
    String line;
    if (const int code = file.open())
        return code == VxCore::kFileNotFound;
    if (file.readln(line) != VxCore::kDone)
        return false;
    const bool isEnabled = line == "true";
    std::vector<NotifierRecord> records;
    while (!file.isEof() && file.readln(line) == VxCore::kDone) {
        if (line.view().find(u',') == std::u16string_view::npos)
            continue;
        NotifierRecord record = readLine(line);
        const auto known = std::ranges::find_if(m_records, std::bind_front(isSame, record));
        record.id = known != m_records.end() ? known->id : m_nextID++;
        records.push_back(std::move(record));
    }
    m_isEnabled = isEnabled;
    m_records = std::move(records);
    return true;
}

bool NotifierStore::write() const
{
    String text = m_isEnabled ? "true\n" : "false\n";
    for (const NotifierRecord& record : m_records)
        text += lineOf(record);
    return Zalmo::writeWholeFile(storeFile().getPath(), text.toUtf8());
}

// Several editors share the file, and each changes the latest state of it. What the file does not take does
// not happen.
template <class Change> void NotifierStore::change(Change change)
{
    const Zalmo::ProgramTurn turn("notifiers");
    const auto require = [](bool isDone) {
        // Without a home folder they live as long as the editor, which has told the user so.
        if (isDone || !homeFolderError().empty())
            return;
        VxCore::Error error;
        error.pushWithArgument(VxCore::kInputOutput, storeFile().getPath());
        throw error;
    };
    require(read());
    std::pair before(m_isEnabled, m_records);
    try {
        change();
        require(write());
    } catch (...) {
        std::tie(m_isEnabled, m_records) = std::move(before);
        throw;
    }
}

void NotifierStore::release()
{
    m_records.clear();
    m_isEnabled = false;
}

// What scripts change.

void NotifierStore::setEnabled(bool isEnabled)
{
    change([&] { m_isEnabled = isEnabled; });
}

std::size_t NotifierStore::positionOf(uint32_t id) const
{
    const auto record = std::ranges::find(m_records, id, &NotifierRecord::id);
    if (record == m_records.end())
        Plexa::throwError(Fault::NoSuchElement);
    return record - m_records.begin();
}

uint32_t NotifierStore::add(NotifierRecord record)
{
    // No event has such a name, and the file would be read back as something else.
    for (const String& name : { record.event, record.eventClass }) {
        if (name.view().find_first_of(u",\r\n") != std::u16string_view::npos)
            Plexa::throwError(Fault::IllegalArgument, "Commas and line breaks are not possible in names");
    }
    change([&] {
        if (std::ranges::any_of(m_records, std::bind_front(isSame, record)))
            throwPluginError(Fault::NotifierAlreadyInstalled);
        record.id = m_nextID++;
        m_records.push_back(record);
    });
    return record.id;
}

void NotifierStore::remove(uint32_t id)
{
    if (std::ranges::find(m_records, id, &NotifierRecord::id) != m_records.end())
        change([&] { std::erase_if(m_records, [id](const auto& record) { return record.id == id; }); });
}

void NotifierStore::removeAll()
{
    change([&] { m_records.clear(); });
}

// What the editor reports.

void NotifierStore::onHostEvent(HostID event, CLxHostDescriptorHandle arguments, uint32_t, void*) noexcept
{
    ignoringErrors([&] { instance().notify(event, *BorrowedDescriptor(arguments)); });
}

namespace {

bool isToBeRemoved(const NotifierRecord& notifier)
{
    String title = "$$$/Dirivo/Notifiers/AlertTitle=File not found";
    localizeString(title);
    String question = "$$$/Dirivo/Notifiers/NoFile=The file ^0 does not exist. Do you want me to remove the "
                      "notifier?";
    localizeString(question);
    std::u16string text(question.view());
    if (const std::size_t place = text.find(u"^0"); place != text.npos)
        text.replace(place, 2, notifier.file.getPath().view());
    return VxCore::Dialogs::confirm(title, text, true);
}

}

void NotifierStore::notify(HostID event, const CLxHostDescriptor& arguments)
{
    // What a notifier's script plays is reported, too, and what runs because of that is the end of it:
    // several notifiers that answer each other would multiply with every further step.
    constexpr std::size_t kDeepest = 2;
    if (!m_isEnabled || m_runs.size() >= kDeepest || isOwnEvent(arguments))
        return;
    // Apart from the list, since scripts may add and remove notifiers.
    std::vector<NotifierRecord> called;
    std::ranges::copy_if(m_records, std::back_inserter(called),
        [&](const NotifierRecord& notifier) { return notifier.isFor(event, arguments); });
    for (const NotifierRecord& notifier : called) {
        if (std::ranges::find(m_records, notifier.id, &NotifierRecord::id) == m_records.end())
            continue;
        if (notifier.file.exists())
            ignoringErrors([&] { run(notifier, event, arguments); });
        else if (isToBeRemoved(notifier)) {
            ignoringErrors([&] { remove(notifier.id); });
            // With a full disk the user would be asked again at once.
            std::erase_if(m_records, [&](const auto& record) { return record.id == notifier.id; });
        }
    }
}

class NotifierStore::RunScope
{
public:
    RunScope(std::vector<const VxCore::Array*>& runs, const VxCore::Array& arguments)
        : m_runs(runs)
    {
        m_runs.push_back(&arguments);
    }
    RunScope(const RunScope&) = delete;
    RunScope& operator=(const RunScope&) = delete;
    ~RunScope() { m_runs.pop_back(); }

private:
    std::vector<const VxCore::Array*>& m_runs;
};

namespace {

// Puts the current layer and the channels that are worked on back, but only when the script has made others
// current. What was done to them stays.
class SameTargetScope
{
public:
    SameTargetScope() = default;
    SameTargetScope(const SameTargetScope&) = delete;
    SameTargetScope& operator=(const SameTargetScope&) = delete;
    ~SameTargetScope()
    {
        ignoringErrors([this] {
            if (!m_layer.isCurrent())
                m_layer.restore();
        });
        ignoringErrors([this] {
            if (isActiveDocument(m_layer.documentID()) && readTargetChannels() != m_channels)
                selectChannels(m_channels);
        });
    }

private:
    CLxTargetState m_layer = CLxTargetState::capture();
    ChannelIndices m_channels = readTargetChannels();
};

// The script has no caller that could get the error, and a message box for each event would stop the work.
void reportFailure(const NotifierRecord& notifier, const String& message)
{
    // Without one the script has only said "cancel".
    if (message.isEmpty())
        return;
    std::string line = (notifier.file.getPath() + u": " + message).toUtf8();
    std::ranges::replace_if(
        line, [](char sign) { return sign == '\r' || sign == '\n'; }, ' ');
    std::fprintf(stderr, "%s\n", line.c_str());
}

}

// Whatever the script does stays its own affair: it gets a copy of the event, and a script or program that
// caused the event goes on with its document, its layer, its channels and its dialog mode.
void NotifierStore::run(const NotifierRecord& notifier, HostID event, const CLxHostDescriptor& arguments)
{
    const auto description = newProxy<CLxActionDescriptor>();
    arguments.copyTo(description->getHostDescriptor());
    const VxCore::Array scriptArguments { description, static_cast<int32_t>(event) };
    const ArgumentHandOver handOver(scriptArguments);
    CLxHostDescriptor job;
    job.putPath('jsCt', notifier.file);
    handOver.putInto(job);

    const RunScope run(m_runs, scriptArguments);
    const DialogModeScope dialogMode(HostDialogMode { applicationDialogMode });
    // The document comes back first, since the editor looks for channels in the active one.
    std::optional<SameTargetScope> target;
    std::optional<CLxActiveDocumentSaver> activeDocument;
    if (isPlayingEvent()) {
        // No document may be open.
        ignoringErrors([&] {
            activeDocument.emplace();
            target.emplace();
        });
    }
    const OpenedDocumentScope openedDocument(event, arguments);
    if (tryPlayEventSilently("OxbelScriptAutomation Scripts", job) != 0)
        reportFailure(notifier, takeLastMessage());
}

// The editor reports the event by which a notifier's script runs, too. A notifier of every event would start
// itself for ever.
bool NotifierStore::isOwnEvent(const CLxHostDescriptor& arguments) const
{
    return !m_runs.empty() && ArgumentHandOver::find(arguments) == m_runs.back();
}
