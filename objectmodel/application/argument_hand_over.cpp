#include "objectmodel/application/argument_hand_over.h"

#include "hostactions/host_descriptor.h"
#include <cstring>
#include <map>

namespace {

std::map<uint64_t, const VxCore::Array*>& handOvers()
{
    static std::map<uint64_t, const VxCore::Array*> table;
    return table;
}

}

ArgumentHandOver::ArgumentHandOver(const VxCore::Array& arguments)
{
    static uint64_t lastNumber = 0;
    m_number = ++lastNumber;
    handOvers().emplace(m_number, &arguments);
}

ArgumentHandOver::~ArgumentHandOver()
{
    handOvers().erase(m_number);
}

void ArgumentHandOver::putInto(CLxHostDescriptor& job) const
{
    job.putData('jsAr', { reinterpret_cast<const char*>(&m_number), sizeof m_number });
}

const VxCore::Array* ArgumentHandOver::find(const CLxHostDescriptor& job)
{
    if (!job.hasKey('jsAr') || job.getType('jsAr') != 'tdta')
        return nullptr;
    VxCore::String data;
    job.getData('jsAr', data);
    const std::string bytes = VxCore::Encoder::toBinary(data);
    uint64_t number = 0;
    if (bytes.size() != sizeof number)
        return nullptr;
    std::memcpy(&number, bytes.data(), sizeof number);
    auto found = handOvers().find(number);
    return found == handOvers().end() ? nullptr : found->second;
}
