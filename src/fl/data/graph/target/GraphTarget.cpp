/*
 * Describes a target line or band of a chart: its line and fill settings, the strategy that places
 * it, its label templates and its XML form. The constructor fills settings_ with a complete set of
 * defaults. Reading and writing both run through describe(), which hands the strategy and the
 * templates to helpers of their own. Equality compares the written XML, so whatever describe()
 * writes also decides whether two targets are equal.
 */
#include "fl/data/graph/target/GraphTarget.h"

#include "fl/ContextManager.h"
#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/target/TargetStrategies.h"

namespace fl {

Text GraphTarget::getLineStyleName(double style)
{
    using Z = ZandleConstants;
    const std::pair<int, Text> names[] = {
        {Z::NO_BORDER, u"NO_BORDER"},
        {Z::ULTRA_THIN_LINE, u"ULTRA_THIN_LINE"},
        {Z::THIN_THIN_LINE, u"THIN_THIN_LINE"},
        {Z::THIN_LINE, u"THIN_LINE"},
        {Z::MEDIUM_LINE, u"MEDIUM_LINE"},
        {Z::THICK_LINE, u"THICK_LINE"},
        {Z::DOUBLE_LINE, u"DOUBLE_LINE"},
        {Z::RAISED_3D, u"RAISED_3D"},
        {Z::LOWERED_3D, u"LOWERED_3D"},
        {Z::DOUBLE_3D_RAISED, u"DOUBLE_3D_RAISED"},
        {Z::DOUBLE_3D_LOWERED, u"DOUBLE_3D_LOWERED"},
        {Z::DOT_LINE, u"DOT_LINE"},
        {Z::DASH_LINE, u"DASH_LINE"},
        {Z::MEDIUM_DASH, u"MEDIUM_DASH"},
        {Z::LARGE_DASH, u"LARGE_DASH"},
    };
    for (const auto& [code, name] : names) {
        // The int code is compared as a double, so only an exact match finds a name. NaN equals
        // nothing and ends up as a number text below.
        if (code == style)
            return name;
    }
    return platform::numberText(style);
}

GraphTarget::GraphTarget(double lineStyle, double lineColor, double fillAbove, double fillBelow,
                         const List<Text>& templates)
{
    settings_.lineStyle = lineStyle;
    settings_.lineColor = lineColor;
    settings_.fillAbove = fillAbove;
    settings_.fillBelow = fillBelow;
    settings_.format = CompositeTextFormat::unrotated(u"ChartTargetLabels");
    settings_.strategy = make<DynamicLineStrategy>();
    // Only a missing list is replaced by the two "{0}" templates; an empty list is kept as it is.
    settings_.templates = templates ? templates : listOf<Text>({u"{0}", u"{0}"});
    settings_.bandFill = make<CategoricalColorFrame>();
    settings_.bandFill->setGlobal(false);
    // Bands 0 to 3 get these colours in turn; band is declared in the loop header and counts along
    // with them.
    for (int band = 0; const int color : {0xE4F2E9, 0xD8E5DD, 0xCCD9D0, 0xC0CCC4})
        settings_.bandFill->setUserColor(band++, color);
}

bool GraphTarget::equals(const Value& other) const
{
    const auto target = other.object<GraphTarget>();
    // The index is among the written attributes, so two targets that are alike except for their
    // position are not equal.
    return target && writeXML(Xml("target")).write() == target->writeXML(Xml("target")).write();
}

Text GraphTarget::toText() const
{
    Text label = getStrategy() ? getStrategy()->getGenericLabel() : Text();
    // With the label "Average", the field "Sales" and no field label, the text becomes "Average of
    // Sales[THIN_LINE]", given that "of" stays untranslated. A filled field label takes the place
    // of the field.
    if (getField() || getFieldLabel()) {
        label = label + u" " + ContextManager::getString(u"of") + u" " +
                (getFieldLabel().isFilled() ? getFieldLabel() : getField());
    }
    return label + u"[" + getLineStyleName(getLineStyle()) + u"]";
}

void GraphTarget::describe(Fields& f)
{
    f.plainElement("graphTarget");
    f.real().attribute("lineStyle", settings_.lineStyle);
    Text scope = settings_.spansAll ? Text(u"all") : Text(u"subchart");
    f.attribute("scope", scope);
    // On reading, scope now holds the attribute's text, and any text but "all" means a single
    // subchart. On writing, this only puts the same flag back.
    settings_.spansAll = scope == u"all";
    f.attribute("field", settings_.field);
    f.attribute("fieldLabel", settings_.fieldLabel);
    f.filled().attribute("lineColor", settings_.lineColor);
    f.filled().attribute("fillAbove", settings_.fillAbove);
    f.filled().attribute("fillBelow", settings_.fillBelow);
    f.attribute("index", index_);
    f.filled().attribute("dateField", settings_.isDate);

    f.wrapped("labelFormat", settings_.format);
    describeStrategy(f);
    describeInPlace(f, "legendFrame", settings_.bandFill);
    describeTemplates(f);
}

void GraphTarget::describeStrategy(Fields& f)
{
    Ref<TargetStrategy>& strategy = settings_.strategy;
    if (f.isReading()) {
        const Xml element = f.xml().child("strategy");
        strategy = TargetStrategy::create(element.attributeBytes("className"));
        // An element whose class name gives no strategy is kept as a copy, so that writing the
        // target does not lose it. Reading a known strategy drops an element kept earlier.
        settings_.foreignStrategy = element && !strategy ? element.clone() : Xml();
        if (strategy)
            strategy->parseXML(element);
    } else if (strategy) {
        strategy->writeXML(f.xml());
    } else if (settings_.foreignStrategy) {
        // Appends a fresh clone, so the kept element stays apart from the output and can serve the
        // next write, such as the one in equals().
        Xml(f.xml()).append(settings_.foreignStrategy.clone());
    }
}

// The element looks like this: <labelTemplates><label value="{0}"/></labelTemplates>
void GraphTarget::describeTemplates(Fields& f)
{
    List<Text>& templates = settings_.templates;
    // A missing or empty list writes no labelTemplates element at all.
    if (f.isWriting() && templates && !templates->isEmpty()) {
        Xml list = Xml(f.xml()).append("labelTemplates");
        for (const Text& text : *templates)
            list.append("label").setAttribute("value", text.orElse(u""));
    }
    // Without at least one label to read, the present templates stay as they are.
    if (const Xml list = f.xml().child("labelTemplates"); f.isReading() && list.child("label")) {
        // Starts a new list instead of emptying the old one, which may be the very list that a
        // caller passed to the constructor.
        templates = make<ListObject<Text>>();
        for (const Xml& label : named(list, "label"))
            templates->add(label.attribute("value"));
    }
}

}  // namespace fl
