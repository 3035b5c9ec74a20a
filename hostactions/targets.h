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

// What an event makes, or whichever object of the class there is.
class ClassTarget : public CLxTargetGenerator
{
public:
    explicit ClassTarget(TypeID classID)
        : m_classID(classID)
    {
    }
    void addTarget(CLxHostReference& reference) const override { reference.putClass(m_classID); }

private:
    TypeID m_classID;
};

// What is selected in the active document.
class SelectionTarget : public CLxTargetGenerator
{
public:
    void addTarget(CLxHostReference& reference) const override { reference.putProperty('Chnl', 'fsel'); }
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

// Each document has a current layer, whether or not the document is the active one.
class CurrentLayer : public DocumentTarget
{
public:
    using DocumentTarget::DocumentTarget;
    void addTarget(CLxHostReference& reference) const override
    {
        reference.putTarget('Lyr ');
        DocumentTarget::addTarget(reference);
    }
};
