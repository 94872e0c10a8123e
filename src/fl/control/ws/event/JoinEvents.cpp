/*
 * Writes and reads the two operator lists of EditJoinTypeOverEvent, the new one and the one from
 * before the edit. Each list has a node of its own, and the names used for writing must match
 * those used for reading.
 */
#include "fl/control/ws/event/JoinEvents.h"

#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/util/Elements.h"

namespace fl {

void EditJoinTypeOverEvent::writeContents(Xml element) const
{
    // A missing list is handed on as nullptr, whereas an empty one still goes through toArray.
    Tool::createXNode(element, "operator", operators_ ? operators_->toArray() : nullptr);
    Tool::createXNode(element, "operatorOld", before_ ? before_->toArray() : nullptr);
}

// The server may hand the event back to be confirmed, and then needs its operators again.
bool EditJoinTypeOverEvent::parseContents(const Xml& element)
{
    const auto read = [&](const char* name) {
        const auto operators = make<ItemList>();
        // An "operator" node can hold items also called "operator". Those become Operator objects;
        // an item of another name is read as a TableAssemblyOperator.
        for (const Xml& item : elements(element.child(name))) {
            // One branch is converted by hand because the two make calls give unrelated types, and
            // the conditional needs a common one.
            const Ref<XMLCloneable> one = item.name() == std::string_view("operator")
                                              ? Ref<XMLCloneable>(make<Operator>())
                                              : make<TableAssemblyOperator>();
            one->parseXML(item);
            operators->addItem(one);
        }
        return operators;
    };
    // Both fields hold a list after this, even if no item was found. A list that was null before
    // writing therefore comes back empty, not null.
    operators_ = read("operator");
    before_ = read("operatorOld");
    return true;
}

}  // namespace fl
