#pragma once

#include "objectmodel/notifiers/notifier_record.h"
#include <vector>

class CLxHostDescriptor;
namespace VxCore {
class Array;
}

// The notifiers of the user. They stay in a file of the editor's preferences folder, which is written after
// every change.
class NotifierStore
{
public:
    static NotifierStore& instance();

    // From the plug-in's start until it is unloaded.
    void load();
    void release();

    // Without it the notifiers are kept but do nothing.
    bool isEnabled() const { return m_isEnabled; }
    void setEnabled(bool isEnabled);

    const std::vector<NotifierRecord>& records() const { return m_records; }
    // Error 1302 when there is none.
    std::size_t positionOf(uint32_t id) const;

    // Answers the id, which no other notifier gets as long as the process lives. Error 8008 for one that is
    // there already.
    uint32_t add(NotifierRecord record);
    void remove(uint32_t id);
    void removeAll();

private:
    class RunScope;

    static void onHostEvent(HostID event, CLxHostDescriptorHandle arguments, uint32_t, void*) noexcept;
    void notify(HostID event, const CLxHostDescriptor& arguments);
    void run(const NotifierRecord& notifier, HostID event, const CLxHostDescriptor& arguments);
    bool isOwnEvent(const CLxHostDescriptor& arguments) const;
    bool read();
    bool write() const;
    template <class Change> void change(Change change);

    bool m_isEnabled = false;
    std::vector<NotifierRecord> m_records;
    uint32_t m_nextID = 0;
    // The arguments of the scripts that run because of an event, the innermost last.
    std::vector<const VxCore::Array*> m_runs;
};
