#include "fl/util/Names.h"

namespace fl::Tool {

namespace {

const QStringView kDiscretePrefix = u"discrete_";

}  // namespace

bool isDynamicValue(const Value& value)
{
    const Text text = value.text();
    return isScriptValue(text) || (text.length() > 2 && text.view().startsWith(u"$("));
}

bool isScriptValue(const Text& text)
{
    return text.view().startsWith(u'=');
}

bool isDataTypeSummable(const Text& type)
{
    static const Text others[] = {u"timeInstant", u"date", u"time", u"char", u"character", u"boolean"};
    return std::find(std::begin(others), std::end(others), type) == std::end(others);
}

bool isFloatValue(const Text& text)
{
    const QStringView view = text.view();
    if (text.isFilled() && std::isnan(platform::readReal(text)))
        return false;
    if (view.count(u'.') > 1)
        return false;
    return view.lastIndexOf(u'-') <= 0 || view.contains(u'e', Qt::CaseInsensitive);
}

std::span<const Text> formulaNames()
{
    static const Text names[] = {u"Sum",
                                 u"Average",
                                 u"Max",
                                 u"Min",
                                 u"Median",
                                 u"Mode",
                                 u"First",
                                 u"Last",
                                 u"Count",
                                 u"DistinctCount",
                                 u"Correlation",
                                 u"Covariance",
                                 u"Variance",
                                 u"StandardDeviation",
                                 u"PopulationVariance",
                                 u"PopulationStandardDeviation",
                                 u"WeightedAverage"};
    return names;
}

bool isAggregateColumn(const Text& name)
{
    const QStringView view = name.view();
    const qsizetype open = view.indexOf(u'(');
    if (open < 0 || !view.endsWith(u')'))
        return false;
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
    const Text name = trimDiscrete(fullName);
    QStringView view = name.view();
    const qsizetype last = view.lastIndexOf(u'.');
    // A running number behind the name tells two columns of one name apart.
    if (last >= 0 && !std::isnan(platform::readInt(Text(view.mid(last + 1)))))
        view = view.left(last);
    return Text(view.mid(view.lastIndexOf(u'.') + 1));
}

}  // namespace fl::Tool
