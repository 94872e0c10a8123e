/*
 * Makes target strategies from the server's class names, turns their settings into typed text and
 * labels, and maps them to the strategy element. The strategies with a list share one path: typed
 * text is split at commas, and each piece has to pass the virtual accepts before it is kept. Each
 * describe calls that of its base first, then adds its own settings.
 */
#include "fl/data/graph/target/TargetStrategies.h"

#include "fl/ContextManager.h"
#include "fl/data/graph/ChartFields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

// The values are set once the strategy is fully constructed, so the accepts of the concrete class
// filters them.
template <class Strategy>
Ref<Strategy> withValues(const Text& values)
{
    const auto strategy = make<Strategy>();
    strategy->setValuesFromString(values);
    return strategy;
}

}  // namespace

Ref<TargetStrategy> TargetStrategy::create(std::string_view serverName)
{
    // A new concrete strategy has to be added here, or its server name yields none. The objects
    // come from their default constructors, so a list strategy starts empty, without the values of
    // getDefault.
    for (const platform::ClassInfo* type :
         {&DynamicLineStrategy::kClass, &ConfidenceIntervalStrategy::kClass, &PercentageStrategy::kClass,
          &PercentileStrategy::kClass, &QuantileStrategy::kClass, &StandardDeviationStrategy::kClass}) {
        if (type->serverName() == serverName)
            return as<TargetStrategy>(type->make());
    }
    return {};
}

void TargetStrategy::describe(Fields& f)
{
    f.element("strategy", "className");
}

Ref<TargetParameter> DynamicLineStrategy::get(int index) const
{
    return index >= 0 && index < getSize() ? lines_->at(index) : nullptr;
}

void DynamicLineStrategy::set(int index, const Value& value)
{
    const Ref<TargetParameter> parameter =
        !value || value.isText() ? make<TargetParameter>(value.text()) : value.object<TargetParameter>();
    // An object of another class ends up as null and is refused here, before the list is touched.
    if (!parameter)
        throw std::invalid_argument("can only accept a string or a TargetParameter");
    if (index < getSize())
        lines_->at(index) = parameter;
    else
        lines_->add(parameter);
}

Text DynamicLineStrategy::getGenericLabel() const
{
    Text label = ContextManager::getString(getName());
    if (getSize() > 0)
        label = label + u" " + get(0)->toText();
    return getSize() > 1 ? label + u" -> " + get(1)->toText() : label;
}

void DynamicLineStrategy::describe(Fields& f)
{
    TargetStrategy::describe(f);
    // The constructor has already added one empty parameter, which must not remain beside the
    // values that are read.
    if (f.isReading())
        clear();
    f.always().list("parameters", "parameter", lines_);
}

Text ConfidenceIntervalStrategy::getGenericLabel() const
{
    return level_ + u"% " + ContextManager::getString(getName());
}

void ConfidenceIntervalStrategy::describe(Fields& f)
{
    StatisticStrategy::describe(f);
    f.within("confidenceLevel", [&] { f.kept().attribute("val", level_); });
}

Text QuantileStrategy::getGenericLabel() const
{
    return count_ + u" " + ContextManager::getString(getName());
}

void QuantileStrategy::describe(Fields& f)
{
    StatisticStrategy::describe(f);
    f.within("quantileCount", [&] { f.kept().attribute("val", count_); });
}

Text ListStrategy::getGenericLabel() const
{
    return getValuesAsString() + u" " + ContextManager::getString(getName());
}

Text ListStrategy::getValuesAsString() const
{
    return Tool::arrayToString(values_, u", ");
}

void ListStrategy::setValuesFromString(const Text& text, bool single)
{
    // New text replaces the old settings, even when none of its pieces is accepted.
    clear();
    if (single)
        return values_->add(text);
    for (const QStringView piece : text.view().split(u',')) {
        // Spaces around a piece are dropped before the test: "10, x, 20" leaves "10" and "20".
        if (const Text value(piece.trimmed()); accepts(value))
            values_->add(value);
    }
}

bool ListStrategy::accepts(const Text& value) const
{
    return !std::isnan(platform::readReal(value));
}

// The element looks like this: <values><value val="80"/></values>
void ListStrategy::describe(Fields& f)
{
    StatisticStrategy::describe(f);
    f.within("values", [&] {
        Xml list = f.xml();
        if (f.isWriting()) {
            for (const Text& value : *values_)
                list.append("value").setAttribute("val", value);
            return;
        }
        // Values from the element are taken as they come, without asking accepts.
        clear();
        for (const Xml& value : named(list, "value"))
            values_->add(value.attribute("val"));
    });
}

Ref<PercentageStrategy> PercentageStrategy::getDefault()
{
    return withValues<PercentageStrategy>(u"80");
}

// With 80 percent of the default aggregate this reads "80 Percentages Max", as the catalogue has
// it.
Text PercentageStrategy::getGenericLabel() const
{
    return ListStrategy::getGenericLabel() + u" " + textOf(aggregate_);
}

void PercentageStrategy::describe(Fields& f)
{
    ListStrategy::describe(f);
    describeInPlace(f, "parameter", aggregate_);
}

Ref<PercentileStrategy> PercentileStrategy::getDefault()
{
    return withValues<PercentileStrategy>(u"50");
}

bool PercentileStrategy::accepts(const Text& value) const
{
    const double percent = platform::readWhole(value);
    // Text that is not a number gives NaN, which fails both comparisons. Of "0, 50, 101" only "50"
    // is kept.
    return percent > 0 && percent <= 100;
}

Ref<StandardDeviationStrategy> StandardDeviationStrategy::getDefault()
{
    return withValues<StandardDeviationStrategy>(u"-1, 1");
}

void StandardDeviationStrategy::describe(Fields& f)
{
    ListStrategy::describe(f);
    f.within("isSample", [&] { f.unlessFalse().attribute("value", isSample_); });
}

}  // namespace fl
