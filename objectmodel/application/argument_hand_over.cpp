#include "objectmodel/application/argument_hand_over.h"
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

const VxCore::Array* ArgumentHandOver::find(uint64_t number)
{
    auto found = handOvers().find(number);
    return found == handOvers().end() ? nullptr : found->second;
}
