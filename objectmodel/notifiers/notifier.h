#pragma once

#include "objectmodel/binding/element_proxy.h"

struct NotifierRecord;
namespace VxCore {
class FileSpec;
}

// A script file that the editor's events start. After its removal all that one asks it is error 1302.
class CLxNotifier : public TElementProxy<CLxNotifier, uint32_t>
{
public:
    static constexpr ClassNumber kClassNumber = 25020;
    static constexpr FourCharID classID = 'EN02';

    explicit CLxNotifier(Key id);

    VxCore::String getEvent() const;
    VxCore::FileSpec getEventFile() const;
    VxCore::String getEventClass() const;
    int32_t getIndex() const;
    void remove();

private:
    const NotifierRecord& record() const;
};
