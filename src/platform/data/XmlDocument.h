#pragma once

#include "platform/base/Object.h"

#include <memory>
#include <pugixml.hpp>
#include <vector>

#include <QByteArray>

namespace platform {

bool isTextNode(pugi::xml_node node);
// The node that follows in the order of the document, within the tree below `top`; none at its end.
pugi::xml_node nextInTree(pugi::xml_node node, pugi::xml_node top);

// The memory behind the nodes of one tree and of what was taken out of it. Handles name nodes by address, so
// no node is freed before the document.
//
// A node that moves into another document is copied there. Its old address then leads to the new one, for
// the handles that still hold it.
class XmlDocument : public Object
{
public:
    pugi::xml_node root() { return own_.tree; }

    // Parses in place and keeps the bytes.
    pugi::xml_parse_result load(QByteArray bytes, unsigned options);

    // Makes `parent` of this document hold `node` of `source`; gives the node at its new place.
    pugi::xml_node adopt(pugi::xml_node parent, pugi::xml_node node, XmlDocument& source);

    // Takes a node out of its parent; it becomes a root of its own.
    static void detach(pugi::xml_node node);
    static bool isRoot(pugi::xml_node node);

    // Leads a handle to where its node stands now.
    static void follow(Ref<XmlDocument>& document, pugi::xml_node_struct*& node)
    {
        if (document->hasMovedNodes_) [[unlikely]]
            document->findMoved(document, node);
    }

private:
    struct Memory
    {
        QByteArray bytes;
        pugi::xml_document tree;
    };
    struct Move
    {
        pugi::xml_node_struct* from;
        pugi::xml_node_struct* to;
        int document;  // its place in `targets_`, or -1 for this one
    };

    static void findMoved(Ref<XmlDocument>& document, pugi::xml_node_struct*& node);
    const Move* moveOf(pugi::xml_node_struct* node);
    void noteMove(pugi::xml_node from, pugi::xml_node to, XmlDocument& target);
    void takeInTargets();

    Memory own_;
    std::vector<std::unique_ptr<Memory>> takenIn_;

    bool hasMovedNodes_ = false;
    bool isSorted_ = false;
    std::vector<Move> moves_;
    std::vector<Ref<XmlDocument>> targets_;
    // Set once another document has taken in this one's memory.
    Ref<XmlDocument> successor_;
};

}  // namespace platform
