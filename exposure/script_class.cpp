/*
 * Keeps one shared list of the script classes, sorted by number, which a class enters while it is
 * being built and leaves in its destructor, and fills each class's parallel member and answer
 * lists from its table rows.
 */
#include "exposure/script_class.h"

#include "framework/core/lasting.h"
#include <algorithm>

namespace Plexa {

namespace {

std::vector<const ScriptClass*>& dictionary()
{
    return Zalmo::lasting<[] { return std::vector<const ScriptClass*>(); }>();
}

}

const std::vector<const ScriptClass*>& classDictionary()
{
    return dictionary();
}

const ScriptClass* findClassDescription(FourCharID classCode)
{
    const auto found = std::ranges::find(dictionary(), classCode, &ScriptClass::code);
    return found == dictionary().end() ? nullptr : *found;
}

ScriptClass::~ScriptClass()
{
    std::erase(dictionary(), this);
}

void ScriptClass::reserve(std::size_t count)
{
    m_places = IdIndex(count);
    m_members.reserve(count);
    m_answers.reserve(count);
    dictionary().insert(std::ranges::upper_bound(dictionary(), number, {}, &ScriptClass::number), this);
}

void ScriptClass::add(const MemberDescription& member, const Answer& answer)
{
    m_places.add(member.id, m_members.size());
    m_members.push_back(member);
    m_answers.push_back(answer);
    // For a repeated id the index gives the first row's place, so a later row's function fills
    // that place if it is still empty.
    Answer& known = m_answers[m_places[member.id]];
    if (!known.row)
        known = answer;
}

}
