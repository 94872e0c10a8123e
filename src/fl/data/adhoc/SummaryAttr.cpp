/*
 * Manages the ordered aggregates of a summary and knows which formulas suit which data type.
 * Changes to the list are checked first, then made, then announced by an event, so listeners see
 * the new state. Aggregates are looked up in two ways: by column alone, or by column and index,
 * which tells several aggregates of one column apart. Reading and writing extend the filter
 * element of the base class with the aggregates.
 */
#include "fl/data/adhoc/SummaryAttr.h"

#include "fl/XConstants.h"
#include "fl/data/adhoc/AggregateField.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

bool DataAttr::parseXML(const Xml& element)
{
    clear();
    return XMLCloneable::parseXML(element);
}

void DataAttr::describe(Fields& f)
{
    f.required("filter node is invalid").element("filter");
    // An element of another class is refused before its properties are read.
    if (f.isReading() && f.xml().attribute("class") != serverName()) {
        trace(u"class is invalid");
        return f.fail();
    }
    f.entries("property", "name", "value", props);
}

// Each formula has a bit for every kind of type it suits, and the type picks one bit. MIN_FORMULA
// has 1 + 2 + 4 = 7, so a boolean, 8, doesn't get it. The order matters: AggregateField falls back
// on the second entry, so NONE_FORMULA must stay first and each kind needs a formula after it.
std::vector<Text> SummaryAttr::getFormulaList(const Text& dataType)
{
    using X = XConstants;
    enum : unsigned { kNumbers = 1, kDates = 2, kChars = 4, kFlags = 8, kAll = 15 };
    static const struct
    {
        Text name;
        unsigned types;
    } formulas[] = {
        {X::NONE_FORMULA, kAll},
        {X::SUM_FORMULA, kNumbers},
        {X::COUNT_FORMULA, kAll},
        {X::AVERAGE_FORMULA, kNumbers},
        {X::MIN_FORMULA, kNumbers | kDates | kChars},
        {X::MAX_FORMULA, kNumbers | kDates | kChars},
        {X::CONCAT_FORMULA, kNumbers | kChars},
        {X::CORRELATION_FORMULA, kNumbers},
        {X::COVARIANCE_FORMULA, kNumbers},
        {X::DISTINCTCOUNT_FORMULA, kAll},
        {X::FIRST_FORMULA, kAll},
        {X::LAST_FORMULA, kAll},
        {X::MEDIAN_FORMULA, kNumbers},
        {X::MODE_FORMULA, kNumbers},
        {X::NTHLARGEST_FORMULA, kNumbers | kDates | kChars},
        {X::NTHMOSTFREQUENT_FORMULA, kAll},
        {X::NTHSMALLEST_FORMULA, kNumbers | kDates | kChars},
        {X::POPULATIONSTANDARDDEVIATION_FORMULA, kNumbers},
        {X::POPULATIONVARIANCE_FORMULA, kNumbers},
        {X::PRODUCT_FORMULA, kNumbers},
        {X::PTHPERCENTILE_FORMULA, kNumbers | kDates | kChars},
        {X::STANDARDDEVIATION_FORMULA, kNumbers},
        {X::VARIANCE_FORMULA, kNumbers},
        {X::WEIGHTEDAVERAGE_FORMULA, kNumbers},
    };

    // A type that no branch below names gets the formulas for numbers.
    unsigned type = kNumbers;
    if (XSchema::isDateType(dataType))
        type = kDates;
    else if (dataType == XSchema::CHAR || dataType == XSchema::CHARACTER)
        type = kChars;
    else if (dataType == XSchema::BOOLEAN)
        type = kFlags;

    std::vector<Text> names;
    for (const auto& formula : formulas) {
        if (formula.types & type)
            names.push_back(formula.name);
    }
    return names;
}

// An aggregate with the same column and index is refused, even if its formula differs. Give it an
// index from getNextHighestIndex() first.
bool SummaryAttr::addAggregate(const Aggregate& aggregate, int position)
{
    if (containsAggregate(aggregate))
        return false;
    const int count = getAggregateCount();
    // -1 and places past the end append. Lower numbers count from the end: with three aggregates
    // -2 inserts at 1, and -5 is held at 0.
    const int place = position < -1 ? std::max(count + position, 0) : position;
    sums_->insert(isPlace(place) ? place : count, aggregate);
    fireEvent(u"addAggregate", aggregate);
    return true;
}

bool SummaryAttr::removeAggregate(int position)
{
    if (!isPlace(position))
        return false;
    sums_->removeAt(position);
    fireEvent(u"removeAggregate", position);
    return true;
}

// Replaces without looking for duplicates, unlike addAggregate(). An empty aggregate is refused
// because the searches call methods on every entry.
bool SummaryAttr::setAggregate(int position, const Aggregate& aggregate)
{
    if (!aggregate || !isPlace(position))
        return false;
    sums_->at(position) = aggregate;
    fireEvent(u"setAggregate", position);
    return true;
}

SummaryAttr::Aggregate SummaryAttr::getAggregate(int position) const
{
    return isPlace(position) ? sums_->at(position) : Aggregate();
}

// The index is ignored, so this finds the first of several aggregates of a column.
int SummaryAttr::indexOfField(const Ref<DataRef>& field) const
{
    const auto found =
        std::find_if(sums_->begin(), sums_->end(), [&](const Aggregate& sum) { return sum->equals(field); });
    return found == sums_->end() ? -1 : int(found - sums_->begin());
}

int SummaryAttr::indexOfAggregate(const Aggregate& aggregate) const
{
    const auto found = std::find_if(sums_->begin(), sums_->end(),
                                    [&](const Aggregate& sum) { return sum->equalsAggregate(aggregate); });
    return found == sums_->end() ? -1 : int(found - sums_->begin());
}

// Formulas of a single column have no second one and are passed over.
bool SummaryAttr::containsSecondFieldNameInSummary(const Ref<DataRef>& field) const
{
    return std::any_of(sums_->begin(), sums_->end(), [&](const Aggregate& sum) {
        const Ref<BaseField> second = sum->getSecondaryField();
        return second && field && field->equals(second);
    });
}

double SummaryAttr::getNextHighestIndex(const Ref<DataRef>& field) const
{
    double next = 0;
    for (const Aggregate& sum : *sums_) {
        // One above the highest in use, so gaps aren't filled: indexes 0 and 2 give 3. A lone
        // aggregate with -1 gives 0, as does a column that isn't there.
        if (sum->equals(field))
            next = std::max(next, sum->index + 1);
    }
    return next;
}

bool SummaryAttr::moveup(const Aggregate& aggregate)
{
    if (!canMoveup(aggregate))
        return false;
    const int place = indexOfAggregate(aggregate);
    // Needs canMoveup() to have refused the first place, as there is nothing before it. The event
    // carries the place before the move.
    std::swap(sums_->at(place - 1), sums_->at(place));
    fireEvent(u"moveup", place);
    return true;
}

bool SummaryAttr::canMovedown(const Aggregate& aggregate) const
{
    const int place = indexOfAggregate(aggregate);
    // An aggregate that isn't in the list has -1 and can't move, nor can the last: of three, place
    // 2 is refused.
    return place >= 0 && place < getAggregateCount() - 1;
}

bool SummaryAttr::movedown(const Aggregate& aggregate)
{
    if (!canMovedown(aggregate))
        return false;
    const int place = indexOfAggregate(aggregate);
    std::swap(sums_->at(place), sums_->at(place + 1));
    fireEvent(u"movedown", place);
    return true;
}

void SummaryAttr::renameSummaryField(const Ref<DataRef>& from, const Ref<DataRef>& to)
{
    for (int i = 0; i < getAggregateCount(); ++i) {
        if (!sums_->at(i)->equals(from))
            continue;
        // A copy is changed and put in place, so whoever holds the old aggregate sees no change,
        // and setAggregate() announces each replacement. The copy keeps the formula and the index.
        // The number of entries stays the same, so the loop can go on.
        const Aggregate copy = cloneOf(sums_->at(i));
        copy->setEntity(to->getEntity());
        copy->setAttribute(to->getAttribute());
        copy->setView(to->toView());
        setAggregate(i, copy);
    }
}

void SummaryAttr::clear()
{
    DataAttr::clear();
    sums_->clear();
    fireEvent(u"clearAggregate");
}

// The base class checks the element and its class and handles the properties before the aggregates
// follow. An aggregate that can't be read fails the whole summary.
void SummaryAttr::describe(Fields& f)
{
    DataAttr::describe(f);
    f.required("invalid aggregates node found!").within("aggregates", [&] {
        if (f.isWriting())
            f.items("dataRef", sums_);
        else if (!Tool::parseChildren(f.xml(), sums_))
            f.fail();
    });
}

}  // namespace fl
