#include "fl/control/vs/command/SessionCommands.h"

#include "fl/ContextManager.h"
#include "fl/control/Contexts.h"
#include "fl/data/graph/Calculators.h"
#include "fl/util/ItemList.h"

namespace fl {

namespace {

constexpr int kFonts = 300;
constexpr int kUserFormats = 400;

}  // namespace

void LoadFaceIDsCommand::execute(AnalyzerContext& context)
{
    for (const auto& [key, value] : map) {
        const double type = platform::readInt(key);
        if (!value.isText() || type != platform::toInt32(type))
            continue;
        const auto names = make<ListObject<Text>>();
        const Text joined = value.text();
        for (const QStringView name : joined.view().split(u';'))
            names->add(Text(name));

        if (type == kFonts) {
            ContextManager::setFonts(names);
            context.initFonts();
        } else if (type == kUserFormats) {
            ContextManager::setUserFormats(names);
        } else {
            context.setFaceIDs(int(type), names);
        }
    }
}

void ApplyBuildInCalcsCommand::execute(AnalyzerContext&)
{
    const auto calculators = make<ListObject<Ref<AbstractCalc>>>();
    if (const Ref<ItemList> items = getObject(u"BuildInCalcs").object<ItemList>()) {
        for (const Value& item : *items->toArray()) {
            if (const Ref<AbstractCalc> calculator = item.object<AbstractCalc>())
                calculators->add(calculator);
        }
    }
    AbstractCalc::setBuildInCalcs(calculators);
}

}  // namespace fl
