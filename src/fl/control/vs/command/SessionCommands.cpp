/*
 * Spreads the names and calculations that a session's commands bring over shared holders.
 * `LoadFaceIDsCommand` splits each text value at its semicolons and lets the key choose the
 * receiver: first `takeChartNames` tries the chart settings, then a numeric key leads to
 * `ContextManager` or to the context. `ApplyBuildInCalcsCommand` hands its calculators to
 * `AbstractCalc` and leaves the context alone.
 */
#include "fl/control/vs/command/SessionCommands.h"

#include "fl/ContextManager.h"
#include "fl/control/Contexts.h"
#include "fl/data/graph/Calculators.h"
#include "fl/util/ChartConfig.h"
#include "fl/util/ItemList.h"

namespace fl {

namespace {

constexpr int kFonts = 300;
constexpr int kUserFormats = 400;

// The shapes of charts, or the classes that scripts know in a scope. False for any other key.
bool takeChartNames(const Text& key, const List<Text>& names)
{
    const QStringView text = key.view();
    const auto before = [&](QStringView ending) { return Text(text.first(text.indexOf(ending))); };
    // "GLOBAL_CLASSES" has to be tested before the general ending, which it would match as well. A
    // key "bar_CLASSES" sets the chart APIs of "bar", and "bar_GLOBALCLASSES" its global ones.
    if (key == u"shapes")
        ChartConfig::setImageShapes(names);
    else if (key == u"GLOBAL_CLASSES")
        ChartConfig::setGlobalAPIs(u"GLOBAL", names);
    else if (text.indexOf(u"_CLASSES") > 0)
        ChartConfig::setChartAPIs(before(u"_CLASS"), names);
    else if (text.indexOf(u"_GLOBALCLASSES") > 0)
        ChartConfig::setGlobalAPIs(before(u"_GLOBALCLASSES"), names);
    else
        return false;
    return true;
}

}  // namespace

void LoadFaceIDsCommand::execute(AnalyzerContext& context)
{
    for (const auto& [key, value] : map) {
        if (!value.isText())
            continue;
        const auto names = make<ListObject<Text>>();
        const Text joined = value.text();
        for (const QStringView name : joined.view().split(u';'))
            names->add(Text(name));

        const double type = platform::readInt(key);
        // The number must survive the trip through 32 bits before it is cast to int: 3000000000 is
        // skipped, and so is NaN, which equals nothing.
        if (takeChartNames(key, names) || type != platform::toInt32(type))
            continue;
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
    // Stays empty when there is no `ItemList`, and is set even then.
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
