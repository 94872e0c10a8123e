#include "fl/control/vs/ViewsheetEvent.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/util/Texts.h"

namespace fl {

std::vector<Text> ViewsheetEvent::changedObjects() const
{
    std::vector<Text> names = namesUnder({u"name", u"names", u"tname", u"tableName"});
    if (const auto info = getObject(u"info").object<VSAssemblyInfo>())
        names.push_back(info->getAbsoluteName());
    return names;
}

std::vector<Text> ViewsheetEvent::namesUnder(std::initializer_list<Text> keys) const
{
    std::vector<Text> names;
    for (const Text& key : keys) {
        if (const List<Text> parts = Tool::split(getText(key), u"/"))
            names.insert(names.end(), parts->begin(), parts->end());
    }
    return names;
}

}  // namespace fl
