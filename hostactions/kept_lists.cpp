/*
 * Enters each holder of lists at its construction, so that releaseAll can empty them together.
 * Entries are not removed, so a holder must outlive the last releaseAll.
 */
#include "hostactions/kept_lists.h"

namespace {

std::vector<KeptListsBase*>& allKeptLists()
{
    static auto& all = *new std::vector<KeptListsBase*>;
    return all;
}

}

KeptListsBase::KeptListsBase()
{
    allKeptLists().push_back(this);
}

void KeptListsBase::releaseAll()
{
    for (KeptListsBase* lists : allKeptLists())
        lists->release();
}
