/*
 * Shows a trap message, acts on the answer, and turns a condition trap command into a record.
 * execute only opens the alert; the answer comes back through finish, which passes it to the base
 * class and then either stops or runs the held commands.
 */
#include "fl/control/vs/command/TrapCommands.h"

#include "fl/control/Alerts.h"
#include "fl/data/ConditionList.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemList.h"

namespace fl {

void VSTrapMessageCommand::execute(AnalyzerContext& context)
{
    Alerts::get().trap({}, answered(context));
}

// A question that is merely closed counts as a no: else the client would go on showing a change that the
// server never took.
void VSTrapMessageCommand::finish(AnalyzerContext& context, int answer)
{
    const bool goesOn = answer == Answer::YES;
    MessageCommand::finish(context, goesOn ? Answer::YES : Answer::NO);
    // Without a sheet under this id, none of the held commands run, not even those that take the
    // analyzer's context.
    const IRef<VSContext> sheet = context.getContext(getText(u"__ID__")).object();
    if (goesOn || !sheet)
        return;
    // Commands run in the order they are held. A GridCommand gets the sheet's context, the rest
    // get the analyzer's.
    for (int i = 0; i < getCommandCount(); ++i) {
        if (auto* command = as<GridCommand>(getCommand(i)))
            command->execute(*sheet);
        else
            getCommand(i)->execute(context);
    }
}

Value VSConditionTrapCommand::getData() const
{
    // A missing list becomes an empty one, so the record has a list in either case.
    const auto fields = getObject(u"grayedFields").object<ItemList>();
    return recordOf({{u"grayedFields", fields ? fields->toArray() : make<ValueList>()},
                     {u"oconds", conditions_},
                     {u"isClose", getFlag(u"isClose")}});
}

bool VSConditionTrapCommand::parseContents(const Xml& element)
{
    // The conditions live in a field of their own, so they are read here before the base class
    // parses the element.
    conditions_ = Tool::parseXNode<ConditionList>(element, "oconds");
    return ViewsheetCommand::parseContents(element);
}

}  // namespace fl
