/*
 * Writes and reads the condition lists of a table by walking one array of element names and member
 * pointers, so both directions use the same names.
 */
#include "fl/control/ws/TableConditions.h"

#include "fl/data/ConditionList.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

// A list added to the struct needs a row here, or it is neither written nor read.
const std::pair<const char*, Ref<ConditionList> TableConditions::*> kLists[] = {
    {"preconds", &TableConditions::preconds},
    {"postconds", &TableConditions::postconds},
    {"topns", &TableConditions::topns},
    {"mvUpdatePreConds", &TableConditions::mvUpdatePreConds},
    {"mvUpdatePostConds", &TableConditions::mvUpdatePostConds},
    {"mvDeletePreConds", &TableConditions::mvDeletePreConds},
    {"mvDeletePostConds", &TableConditions::mvDeletePostConds},
};

}  // namespace

void TableConditions::write(Xml element) const
{
    for (const auto& [name, list] : kLists) {
        if (this->*list)
            Tool::createXNode(element, name, this->*list);
    }
    Tool::createVNode(element, "mvForceAppendUpdates", mvForceAppendUpdates);
}

void TableConditions::read(const Xml& element)
{
    // Assigns every list, so nothing from before the read remains.
    for (const auto& [name, list] : kLists)
        this->*list = Tool::parseXNode<ConditionList>(element, name);
    mvForceAppendUpdates = Tool::parseVNode(element, "mvForceAppendUpdates") == u"true";
}

}  // namespace fl
