/*
 * Works out, compares and stores what a table cell is bound to. The name that formulas use is not
 * stored but made on demand from the kind of cell, its column and, for a group, the option of its
 * order, so asking for a name can create that order. Comparison and storage both go through the
 * private fields, so a new field has to be added to `equals` and `describe` by hand.
 */
#include "fl/data/adhoc/TableCellBinding.h"

#include "fl/data/adhoc/GroupOrder.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/util/Fields.h"

#include <tuple>

namespace fl {

using platform::sameNumber;

namespace {

Text validName(const Text& text)
{
    QString name = text.string();
    for (const QChar c : {u'(', u')', u':', u' '})
        name.replace(c, u'_');
    return Text(std::move(name));
}

// For the word "Year", "Year(OrderDate)" gives "OrderDate".
Text withoutWord(const Text& text, const Text& word)
{
    const QString start = word.string() + u'(';
    // The 1 is for the closing parenthesis: "Year(OrderDate)" with the word "Year" gives 15 - 5 -
    // 1 = 9 characters. Text that does not start with the word and a parenthesis comes back
    // unchanged.
    const qsizetype length = text.length() - start.size() - 1;
    return text.string().startsWith(start) ? Text(text.string().mid(start.size(), length)) : text;
}

}  // namespace

// Only an order made here has its interval cleared; one that was set before is returned untouched.
// The result refers to the member itself, so a later `setOrder` changes what the caller sees.
const Ref<OrderInfo>& TableCellBinding::ensureOrder()
{
    if (!order_) {
        order_ = make<OrderInfo>();
        order_->clearInterval();
    }
    return order_;
}

const Ref<TopNInfo>& TableCellBinding::ensureTopN()
{
    if (!topN_)
        topN_ = make<TopNInfo>();
    return topN_;
}

Text TableCellBinding::getRuntimeCellName()
{
    // The cell's own name is returned as it is, without passing through `validName`.
    if (name_ || isEmpty())
        return name_;
    if (btype_ == GROUP) {
        // A group cell without an order gets one here, which is why this method cannot be const.
        const int option = platform::toInt32(ensureOrder()->option);
        if (option <= 0)
            return validName(value_);
        const Text word = DateRangeRef::getRangeValue(option);
        // With the word "Year", the value "Year(OrderDate)" becomes "OrderDate_Year".
        return validName(withoutWord(value_, word)) + u"_" + word;
    }
    if (btype_ == SUMMARY) {
        // The formula may carry an argument.
        const QString& formula = formula_.string();
        // Cuts the argument off at the first parenthesis or, failing that, at the first angle
        // bracket. With neither, -1 makes `left` return the whole formula. "Sum" on "Sales" gives
        // "Sum(Sales)", which `validName` turns into "Sum_Sales_".
        qsizetype end = formula.indexOf(u'(');
        if (end <= 0)
            end = formula.indexOf(u'<');
        return validName(Text(formula.left(end > 0 ? end : -1)) + u"(" + value_ + u")");
    }
    return {};
}

bool TableCellBinding::equals(const Value& other) const
{
    const auto cell = other.object<TableCellBinding>();
    if (!cell)
        return false;
    const auto content = [](const TableCellBinding& c) {
        return std::tie(c.pageAfter_, c.mergeCells_, c.name_, c.mergeRowGroup_, c.mergeColGroup_, c.rowGroup_,
                        c.colGroup_, c.value_, c.formula_, c.expression_, c.topN_);
    };
    const auto source = [](const TableCellBinding& c) {
        return std::tie(c.source_, c.sourceType_, c.sourcePrefix_);
    };
    // A cell without a source can equal two cells whose sources differ, so this equality is not
    // transitive.
    const bool haveSources = source_ && cell->source_;
    // The numbers stay out of the tuples because == finds two NaN values different.
    return content(*this) == content(*cell) && (!haveSources || source(*this) == source(*cell)) &&
           looseEquals(order_, cell->order_) && sameNumber(type_, cell->type_) &&
           sameNumber(btype_, cell->btype_) && sameNumber(expansion_, cell->expansion_);
}

Text TableCellBinding::toText() const
{
    // A formula cell with the value "total" gives "=total-3", a plain text cell "total-1".
    Text text = value_.orElse(u"");
    if (type_ == BIND_COLUMN)
        text = u"[" + text + u"]";
    else if (type_ == BIND_FORMULA)
        text = u"=" + text;
    return text + u"-" + platform::numberText(type_);
}

void TableCellBinding::describe(Fields& f)
{
    f.plainElement("cellBinding");
    f.filled().whole().attribute("type", type_);
    f.filled().whole().attribute("btype", btype_);
    f.filled().whole().attribute("grplvl", groupLevel_);
    f.filled().whole().attribute("rowsumlvl", rowSumLevel_);
    f.filled().whole().attribute("colsumlvl", colSumLevel_);
    f.filled().whole().attribute("expansion", expansion_);
    f.attribute("pageAfter", pageAfter_);
    f.attribute("mergeCells", mergeCells_);

    f.child("name", name_);
    f.child("mergeRowGrp", mergeRowGroup_);
    f.child("mergeColGrp", mergeColGroup_);
    f.child("rowGroup", rowGroup_);
    f.child("colGroup", colGroup_);
    f.child("source", source_);
    // When reading, this tests the source that the line above has just read, so the source must
    // come first.
    if (source_) {
        f.child("sourceType", sourceType_);
        f.child("sourcePrefix", sourcePrefix_);
    }
    f.object("groupSort", order_);
    f.object("topn", topN_);
    f.child("value", value_);
    f.child("formula", formula_);
    f.child("expression", expression_);
}

}  // namespace fl
