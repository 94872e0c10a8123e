#include "platform/data/XmlDocument.h"

#include <algorithm>
#include <cstdlib>

namespace platform {

namespace {

// How much memory trees may take from now on.
std::size_t allowance = SIZE_MAX;

void* allocate(std::size_t size)
{
    if (size > allowance)
        return nullptr;
    allowance -= size;
    return std::malloc(size);
}

// Must run before any tree is made, since memory has to be freed the way it was allocated.
[[maybe_unused]] const bool isLimited =
    (pugi::set_memory_management_functions(&allocate, [](void* memory) { std::free(memory); }), true);

// An element without a name is part of no tree. It holds a root that was taken out of another tree.
bool isHolder(pugi::xml_node node)
{
    return node.type() != pugi::node_element || !*node.name();
}

}  // namespace

bool isTextNode(pugi::xml_node node)
{
    return node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata;
}

pugi::xml_node nextInTree(pugi::xml_node node, pugi::xml_node top)
{
    if (const pugi::xml_node child = node.first_child())
        return child;
    for (; node != top; node = node.parent()) {
        if (const pugi::xml_node next = node.next_sibling())
            return next;
    }
    return {};
}

pugi::xml_parse_result XmlDocument::load(QByteArray bytes, unsigned options)
{
    own_.bytes = std::move(bytes);
    // An element of four bytes takes sixteen times as many in the tree, and much more once it has been read.
    // This is enough for a million elements, or for half as many with a text.
    allowance = 72 << 20;
    const pugi::xml_parse_result result = own_.tree.load_buffer_inplace(
        own_.bytes.data(), std::size_t(own_.bytes.size()), options, pugi::encoding_utf8);
    allowance = SIZE_MAX;
    return result;
}

bool XmlDocument::isRoot(pugi::xml_node node)
{
    return isHolder(node.parent());
}

void XmlDocument::detach(pugi::xml_node node)
{
    if (isRoot(node))
        return;
    // Holders stand before the first root and have one child each, so no root has a next sibling.
    pugi::xml_node root = node.root();
    pugi::xml_node holders = root.first_child();
    if (!holders || !isHolder(holders))
        holders = root.prepend_child(pugi::node_element);
    holders.append_child(pugi::node_element).append_move(node);
}

pugi::xml_node XmlDocument::adopt(pugi::xml_node parent, pugi::xml_node node, XmlDocument& source)
{
    if (parent.root() == node.root())
        return parent.append_move(node);

    const pugi::xml_node copy = parent.append_copy(node);
    source.noteMove(node, copy, *this);
    detach(node);
    return copy;
}

void XmlDocument::noteMove(pugi::xml_node from, pugi::xml_node to, XmlDocument& target)
{
    int document = -1;
    if (&target != this) {
        // A document that others lead to must not lead on itself, or two documents could keep each other
        // alive for ever.
        target.takeInTargets();
        if (successor_)
            return target.noteMove(from, to, target);
        document = int(targets_.size());
        targets_.emplace_back(&target);
    }
    const pugi::xml_node top = from;
    const pugi::xml_node newTop = to;
    for (; from; from = nextInTree(from, top), to = nextInTree(to, newTop))
        moves_.push_back({from.internal_object(), to.internal_object(), document});
    isSorted_ = false;
    hasMovedNodes_ = true;
}

void XmlDocument::takeInTargets()
{
    while (!targets_.empty()) {
        const Ref<XmlDocument> target = targets_.back();
        targets_.pop_back();
        if (target == this || target->successor_ == this)
            continue;
        if (target->successor_) {
            targets_.push_back(target->successor_);
            continue;
        }
        takenIn_.push_back(std::make_unique<Memory>(std::move(target->own_)));
        std::move(target->takenIn_.begin(), target->takenIn_.end(), std::back_inserter(takenIn_));
        moves_.insert(moves_.end(), target->moves_.begin(), target->moves_.end());
        targets_.insert(targets_.end(), target->targets_.begin(), target->targets_.end());
        target->takenIn_.clear();
        target->moves_.clear();
        target->targets_.clear();
        target->successor_ = Ref<XmlDocument>(this);
        target->hasMovedNodes_ = true;
    }
    for (Move& move : moves_)
        move.document = -1;
    isSorted_ = false;
}

const XmlDocument::Move* XmlDocument::moveOf(pugi::xml_node_struct* node)
{
    const auto isBefore = [](const Move& a, const Move& b) {
        return std::less<const void*>()(a.from, b.from);
    };
    if (!isSorted_) {
        std::sort(moves_.begin(), moves_.end(), isBefore);
        isSorted_ = true;
    }
    const auto found = std::lower_bound(moves_.begin(), moves_.end(), Move{node, nullptr, 0}, isBefore);
    return found != moves_.end() && found->from == node ? &*found : nullptr;
}

void XmlDocument::findMoved(Ref<XmlDocument>& document, pugi::xml_node_struct*& node)
{
    while (document->hasMovedNodes_) {
        if (document->successor_) {
            document = Ref<XmlDocument>(document->successor_);
            continue;
        }
        const Move* move = document->moveOf(node);
        if (!move)
            return;
        node = move->to;
        if (move->document >= 0)
            document = Ref<XmlDocument>(document->targets_[std::size_t(move->document)]);
    }
}

}  // namespace platform
