/*
 * Reads a command's column entries and its optional selection from XML, and hands both on as one
 * list.
 */
#include "fl/control/vs/command/ChartBindingCommands.h"

#include "fl/control/vs/ElementLists.h"
#include "fl/data/ColumnSelection.h"

namespace fl {

Value GetChartColumnsCommand::getData() const
{
    return listOf<Value>({entries_, selection_});
}

bool GetChartColumnsCommand::parseContents(const Xml& element)
{
    entries_ = make<ValueList>();
    for (const Xml& entry : named(element, "entry")) {
        // An entry that yields no object is skipped, so the list can be shorter than the XML.
        if (const Ref<Object> object = Tool::createObject(entry))
            entries_->add(object);
    }
    selection_ = Tool::parseXNode<ColumnSelection>(element, "selection");
    return ViewsheetCommand::parseContents(element);
}

}  // namespace fl
