#include "fl/control/vs/event/InputEvents.h"

#include "fl/control/vs/ElementLists.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/util/Texts.h"

namespace fl {

void SetInputObjectValueEvent::writeContents(Xml element) const
{
    if (values)
        Tool::createVNodes(element, "values", "value", *values);
}

bool SetInputObjectValueEvent::parseContents(const Xml& element)
{
    values = Tool::parseVNodes(element, "values", "value");
    return true;
}

std::vector<Text> OnClickEvent::changedObjects() const
{
    std::vector<Text> names = ViewsheetEvent::changedObjects();
    // An event without values gives an empty list here, which has to live through the loop.
    const auto values = Tool::orEmpty(events);
    for (const Ref<SetInputObjectValueEvent>& value : *values)
        names.push_back(value->getName());
    return names;
}

void OnClickEvent::writeContents(Xml element) const
{
    if (events && !events->isEmpty())
        Tool::createXNode(element, "events", events);
    if (uploadInfos_)
        Tool::createXNode(element, "uploadInfos", uploadInfos_);
}

// A click that the user confirms goes out as a copy, which must carry all that the server put into it.
bool OnClickEvent::parseContents(const Xml& element)
{
    events = Tool::parseXNodes<SetInputObjectValueEvent>(element, "events");
    if (const Xml infos = element.child("uploadInfos"))
        uploadInfos_ = Tool::createObjects<VSAssemblyInfo>(elements(infos));
    return true;
}

}  // namespace fl
