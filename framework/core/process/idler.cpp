/*
 * Keeps the running idlers in one list, sorted by falling priority, and gives each turn to the
 * first one that is not already at work. An idler moves behind its equals before it works rather
 * than after, because the work may stop or delete it. When a piece says that it was the last, stop
 * takes the idler out of the list.
 */
#include "framework/core/process/idler.h"

#include "framework/core/errors/reporter.h"
#include "framework/core/work_mark.h"

namespace Zalmo {

CIdler::~CIdler()
{
    if (m_isRunning)
        unlink();
}

void CIdler::start(AmongEquals place)
{
    if (m_isRunning)
        return;
    link(place);
    m_isRunning = true;
    onStart();
}

void CIdler::stop()
{
    unlink();
    m_isRunning = false;
    onStop();
}

void CIdler::setRunning(bool isRunning, AmongEquals place)
{
    if (isRunning)
        start(place);
    else if (m_isRunning)
        stop();
}

void CIdler::link(AmongEquals place)
{
    CIdler* next = first();
    // With 5, 3, 3, 1 in the list, a new 3 lands before the 1 as Last, and before both other 3s as
    // First.
    while (next
        && (next->m_priority > m_priority || (next->m_priority == m_priority && place == AmongEquals::Last)))
        next = next->next();
    linkBefore(next);
}

void CIdler::letEqualsGoFirst()
{
    unlink();
    link(AmongEquals::Last);
}

bool CIdler::work()
{
    const AliveGuard self(*this);
    const bool goesOn = idle();
    // The guard is asked first: if idle() has deleted this object, m_isRunning must not be read.
    if (!self || !m_isRunning)
        return false;
    if (!goesOn)
        stop();
    return goesOn;
}

void CIdler::runOne()
{
    if (!m_isRunning || m_isAtWork)
        return;
    const WorkMark atWork(*this, &CIdler::m_isAtWork);
    letEqualsGoFirst();
    try {
        work();
    } catch (...) {
        reportCurrentException();
    }
}

void CIdler::runUntilDone()
{
    if (!m_isRunning || m_isAtWork)
        return;
    const WorkMark atWork(*this, &CIdler::m_isAtWork);
    letEqualsGoFirst();
    while (work()) { }
}

CIdler* CIdler::firstWaiting()
{
    CIdler* idler = first();
    while (idler && idler->m_isAtWork)
        idler = idler->next();
    return idler;
}

bool CIdler::runNext()
{
    if (CIdler* idler = firstWaiting())
        idler->runOne();
    return hasIdlers();
}

}
