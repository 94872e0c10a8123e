/*
 * Judges names and design values by their spelling alone, without looking up any column or
 * variable. Formula names and the "discrete_" prefix are defined here once, and the tests for
 * aggregates build on both. The prefix is taken off before a name is examined further, so a
 * discrete column is treated like its plain form.
 */
#include "fl/util/Names.h"

#include "fl/XConstants.h"

namespace fl::Tool {

namespace {

const QStringView kDiscretePrefix = u"discrete_";

}  // namespace

bool isDynamicValue(const Value& value)
{
    const Text text = value.text();
    // A bare "$(" is too short to count, while "$(x" does. A lone "=" already counts as a script.
    return isScriptValue(text) || (text.length() > 2 && text.view().startsWith(u"$("));
}

bool isScriptValue(const Text& text)
{
    return text.view().startsWith(u'=');
}

bool isDataTypeSummable(const Text& type)
{
    static const Text others[] = {u"timeInstant", u"date", u"time", u"char", u"character", u"boolean"};
    // Only the types listed are refused; one that isn't known here counts as summable.
    return std::find(std::begin(others), std::end(others), type) == std::end(others);
}

bool isFloatValue(const Text& text)
{
    const QStringView view = text.view();
    if (text.isFilled() && std::isnan(platform::readReal(text)))
        return false;
    if (view.count(u'.') > 1)
        return false;
    // A minus may stand only in front, unless there is an exponent: "-5" and "1e-5" pass, "1-2"
    // doesn't.
    return view.lastIndexOf(u'-') <= 0 || view.contains(u'e', Qt::CaseInsensitive);
}

std::span<const Text> formulaNames()
{
    using X = XConstants;
    static const Text names[] = {X::SUM_FORMULA,
                                 X::AVERAGE_FORMULA,
                                 X::MAX_FORMULA,
                                 X::MIN_FORMULA,
                                 X::MEDIAN_FORMULA,
                                 X::MODE_FORMULA,
                                 X::FIRST_FORMULA,
                                 X::LAST_FORMULA,
                                 X::COUNT_FORMULA,
                                 X::DISTINCTCOUNT_FORMULA,
                                 X::CORRELATION_FORMULA,
                                 X::COVARIANCE_FORMULA,
                                 X::VARIANCE_FORMULA,
                                 X::STANDARDDEVIATION_FORMULA,
                                 X::POPULATIONVARIANCE_FORMULA,
                                 X::POPULATIONSTANDARDDEVIATION_FORMULA,
                                 X::WEIGHTEDAVERAGE_FORMULA};
    return names;
}

bool isAggregateColumn(const Text& name)
{
    const QStringView view = name.view();
    const qsizetype open = view.indexOf(u'(');
    if (open < 0 || !view.endsWith(u')'))
        return false;
    // "discrete_Sum(Sales)" is cut at the first bracket to "discrete_Sum" and then trimmed to
    // "Sum", which is looked up.
    const Text formula = trimDiscrete(Text(view.left(open)));
    const std::span<const Text> names = formulaNames();
    return std::find(names.begin(), names.end(), formula) != names.end();
}

Text trimDiscrete(const Text& name)
{
    return name.view().startsWith(kDiscretePrefix) ? Text(name.view().mid(kDiscretePrefix.size())) : name;
}

Text getOriginalName(const Text& fullName)
{
    // Must stay a variable, since the view below points into its text.
    const Text name = trimDiscrete(fullName);
    QStringView view = name.view();
    const qsizetype last = view.lastIndexOf(u'.');
    // A number after the name distinguishes two columns of the same name.
    if (last >= 0 && !std::isnan(platform::readInt(Text(view.mid(last + 1)))))
        view = view.left(last);
    // For "Orders.Sales.1" the number is gone by now, and "Sales" follows the last point. Without
    // a point, lastIndexOf gives -1 and the whole name remains.
    return Text(view.mid(view.lastIndexOf(u'.') + 1));
}

}  // namespace fl::Tool
