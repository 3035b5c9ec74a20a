#pragma once

#include "hostactions/action_utils.h"

// Objects of the editor that are read without a script object for them.

// The current one of a class: 'capp', 'Dcmn'.
class CurrentTarget : public CLxTargetGenerator
{
public:
    explicit CurrentTarget(HostID classID)
        : m_classID(classID)
    {
    }
    void addTarget(CLxHostReference& reference) const override { reference.putTarget(m_classID); }

private:
    HostID m_classID;
};

class DocumentTarget : public CLxTargetGenerator
{
public:
    explicit DocumentTarget(uint32_t documentID)
        : m_documentID(documentID)
    {
    }
    void addTarget(CLxHostReference& reference) const override
    {
        reference.putIdentifier('Dcmn', m_documentID);
    }

private:
    uint32_t m_documentID;
};
