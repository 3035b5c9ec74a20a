/*
 * Turns a path key into an editor reference, after checking that the key's document is the active
 * one.
 */
#include "objectmodel/paths/path_key.h"

#include "hostactions/active_document.h"

PathTarget::PathTarget(const CLxPathItemKey& path)
    : m_path(path)
{
    requireFrontmostDocument(path.documentID);
}

void PathTarget::addTarget(CLxHostReference& reference) const
{
    // The path id matters only for saved paths; the other places are named without it.
    switch (m_path.place) {
    case PathPlace::WorkPath:
        return reference.putProperty('Path', 'WrPt');
    case PathPlace::VectorMask:
        return reference.putEnumerated('Path', 'Ordn', "vectorMask");
    case PathPlace::TextShape:
        return reference.putEnumerated('Path', 'Ordn', "textShape");
    case PathPlace::Saved:
        return reference.putIdentifier('Path', m_path.pathID);
    }
}
