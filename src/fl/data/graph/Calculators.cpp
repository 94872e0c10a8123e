/*
 * Names, compares and stores the calculations that can be applied to a measure, and puts together
 * the choices offered for them. The built-in calculators are shared by the whole program:
 * `setBuildInCalcs` must supply them first, or `getDefaultCalcs` offers nothing. In each
 * calculation `getName0` builds a fixed English name, `toView0` builds a display text from
 * translated parts, and `describe` adds its own attributes to those of the base.
 */
#include "fl/data/graph/Calculators.h"

#include "fl/ContextManager.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

using platform::numberText;
using platform::sameNumber;

namespace {

Text localised(const Text& key, const Value& argument = {})
{
    return ContextManager::getString(key, argument);
}

struct Offer
{
    List<Ref<AbstractCalc>> calculators;
    // The choices are made from the calculators when somebody first asks for them: by then the texts are
    // there. A label stays as it was then.
    std::vector<AbstractCalc::Choice> choices;
};

Offer& offer()
{
    // Allocated once and never deleted, so it can still be used while other static objects are
    // destroyed at exit.
    static Offer& offer = *new Offer;
    return offer;
}

// The result is empty for a number that has no word.
Text wordOf(double number, std::initializer_list<const char16_t*> words)
{
    // NaN fails the comparisons and gives no word, so it never reaches the cast to int.
    return number >= 0 && number < double(words.size()) ? Text(words.begin()[int(number)]) : Text();
}

}  // namespace

List<Ref<AbstractCalc>> AbstractCalc::getBuildInCalcs()
{
    return Tool::orEmpty(offer().calculators);
}

void AbstractCalc::setBuildInCalcs(const List<Ref<AbstractCalc>>& calculators)
{
    // Emptying the choices makes the next `getDefaultCalcs` build them anew from this list.
    offer() = {calculators, {}};
}

std::vector<AbstractCalc::Choice> AbstractCalc::getDefaultCalcs(const Text& columnName)
{
    const List<Ref<AbstractCalc>> calculators = getBuildInCalcs();
    if (calculators->isEmpty())
        return {};

    std::vector<Choice>& choices = offer().choices;
    if (choices.empty()) {
        choices.push_back({localised(u"None"), {}});
        for (const Ref<AbstractCalc>& calculator : *calculators)
            choices.push_back({calculator->getName(), calculator});
    }

    // The kept choices are copied, since the rest depends on the column. The last calculator has
    // to be the one that needs a column name, because it is dropped when there is none: three
    // calculators then give None, two of them and Custom, so four choices. With a name there are
    // five.
    std::vector<Choice> offered = choices;
    if (!columnName) {
        offered.pop_back();
    } else if (const Ref<ChangeCalc> change =
                   cloneOf(Ref<ChangeCalc>(as<ChangeCalc>(offered.back().calculator)))) {
        // A copy is offered, because a measure that took this choice before would get the column's name too.
        change->setColumnName(columnName);
        offered.back().calculator = change;
    }
    offered.push_back({localised(u"Custom") + u"...", custom()});
    return offered;
}

const Ref<AbstractCalc>& AbstractCalc::custom()
{
    // One instance serves every caller, so a change made to it would show everywhere.
    static const Ref<AbstractCalc> custom = make<AbstractCalc>();
    return custom;
}

bool AbstractCalc::equals(const Value& other) const
{
    return bool(other.object<AbstractCalc>());
}

void AbstractCalc::describe(Fields& f)
{
    f.element("calc");
    f.attribute("alias", alias_);
    f.attribute("prefix", prefix_);
}

void AbstractCalc::describeNumber(Fields& f, const char* name, double& number, double unset)
{
    // Writing goes through a local, so an unset NaN is stored as `unset` while the field itself
    // stays NaN. Reading fills the field directly.
    double written = std::isnan(number) ? unset : number;
    f.whole().attribute(name, f.isWriting() ? written : number);
}

// ---- Percentages.

Text PercentCalc::whole() const
{
    if (columnName_.isFilled())
        return columnName_;
    return Text(level_ == SUB_TOTAL ? u"Subtotal" : u"Total");
}

Text PercentCalc::getName0() const
{
    return u"Percent(" + whole() + u")";
}

Text PercentCalc::toView0() const
{
    // A column name is data and goes in as it is; only Total and Subtotal are translated.
    return localised(u"Percent of") + u" " + (columnName_.isFilled() ? columnName_ : localised(whole()));
}

bool PercentCalc::equals(const Value& other) const
{
    const auto calc = other.object<PercentCalc>();
    // `alias_` and `prefix_` are stored but not compared, here and in the other calculations.
    return calc && sameNumber(level_, calc->level_) && columnName_ == calc->columnName_;
}

void PercentCalc::describe(Fields& f)
{
    AbstractCalc::describe(f);
    describeNumber(f, "level", level_, GRAND_TOTAL);
    f.attribute("columnName", columnName_);
}

// ---- Changes.

Text ChangeCalc::fromWord() const
{
    return wordOf(from_, {u"first", u"previous", u"next", u"last"}).orElse(u"");
}

Text ChangeCalc::described(const Text& from) const
{
    const Text column = columnName_.isFilled() ? u" " + columnName_ : Text();
    // With 1 in `from_`, percent on and the column State, `getName0` gives Change(% previous
    // State).
    return Text(asPercent_ ? u"% " : u"") + from + column;
}

Text ChangeCalc::getName0() const
{
    return u"Change(" + described(fromWord()) + u")";
}

Text ChangeCalc::toView0() const
{
    // The whole phrase, such as "Change from previous", is the key for translation, so each
    // direction needs its own entry.
    return described(localised(u"Change from " + fromWord()));
}

bool ChangeCalc::equals(const Value& other) const
{
    const auto calc = other.object<ChangeCalc>();
    return calc && columnName_ == calc->columnName_ && asPercent_ == calc->asPercent_ &&
           sameNumber(from_, calc->from_);
}

void ChangeCalc::describe(Fields& f)
{
    AbstractCalc::describe(f);
    f.attribute("columnName", columnName_);
    f.attribute("asPercent", asPercent_);
    describeNumber(f, "from", from_, FIRST);
}

// ---- Running totals.

// There is no word for a total by seconds.
static constexpr auto kLevels = {u"year", u"quarter", u"month", u"week", u"day", u"hour", u"minute"};

int RunningTotalCalc::getDatePriority(double level)
{
    // Counts back from SECOND, which itself gives 0, so a coarser level gets a higher number.
    // Whatever lies outside the range, NaN included, gets SECOND + 1.
    return level >= YEAR && level <= SECOND ? SECOND - int(level) : SECOND + 1;
}

Text RunningTotalCalc::getName0() const
{
    const Text level = wordOf(resetlvl_, kLevels);
    return u"RunningTotal(" + aggregate_ + (level ? u"," + level : Text()) + u")";
}

Text RunningTotalCalc::toView0() const
{
    const Text level = wordOf(resetlvl_, kLevels);
    // The keys are "Running of year" and the like, "Running aggregate" for NONE, and plain
    // "Running" for a level without a word. The aggregate is passed as the argument.
    const Text span = level ? u" of " + level : Text(resetlvl_ == NONE ? u" aggregate" : u"");
    return localised(u"Running" + span, localised(aggregate_));
}

bool RunningTotalCalc::equals(const Value& other) const
{
    const auto calc = other.object<RunningTotalCalc>();
    return calc && aggregate_ == calc->aggregate_ && sameNumber(resetlvl_, calc->resetlvl_);
}

void RunningTotalCalc::describe(Fields& f)
{
    AbstractCalc::describe(f);
    f.attribute("aggregate", aggregate_);
    describeNumber(f, "resetlvl", resetlvl_, YEAR);
}

// ---- Moving formulas.

Text MovingCalc::getName0() const
{
    // Two before, one after and the current value give Moving(Sum 4). One before and two after
    // give the same name, so it takes `equals` to tell them apart.
    const double count = previous_ + next_ + (includeCurrentValue_ ? 1 : 0);
    return u"Moving(" + aggregate_ + u" " + numberText(count) + u")";
}

Text MovingCalc::toView0() const
{
    return localised(u"Moving") + u" " + localised(aggregate_);
}

bool MovingCalc::equals(const Value& other) const
{
    const auto calc = other.object<MovingCalc>();
    return calc && aggregate_ == calc->aggregate_ && sameNumber(previous_, calc->previous_) &&
           sameNumber(next_, calc->next_) && includeCurrentValue_ == calc->includeCurrentValue_ &&
           nullIfNoEnoughValue_ == calc->nullIfNoEnoughValue_;
}

void MovingCalc::describe(Fields& f)
{
    AbstractCalc::describe(f);
    f.attribute("aggregate", aggregate_);
    describeNumber(f, "previous", previous_, 0);
    describeNumber(f, "next", next_, 0);
    f.attribute("includeCurrentValue", includeCurrentValue_);
    f.attribute("nullIfNoEnoughValue", nullIfNoEnoughValue_);
}

}  // namespace fl
