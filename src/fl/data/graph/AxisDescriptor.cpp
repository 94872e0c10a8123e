/*
 * Stores the settings of a chart axis as XML, compares two sets of them, and hands out label
 * formats for single columns. `describe` serves reading and writing alike, so one list of names
 * fixes the format in both directions. Column formats are made on demand, and once made they are
 * written out with the rest.
 */
#include "fl/data/graph/AxisDescriptor.h"

#include "fl/util/Fields.h"

namespace fl {

using platform::sameNumber;

namespace {

constexpr char16_t kLabels[] = u"ChartAxisLabels";

}  // namespace

Ref<CompositeTextFormat> AxisDescriptor::newLabelFormat()
{
    return CompositeTextFormat::unrotated(kLabels);
}

void AxisDescriptor::setAxisCSS(const Text& axis)
{
    if (labels_)
        labels_->getCSSFormat()->addCSSAttribute(u"axis", axis);
}

Ref<CompositeTextFormat> AxisDescriptor::getColumnTextFormat(const Text& column)
{
    if (const auto* format = columns_->find(column.view()))
        return *format;
    // Asking for a column stores a format for it, so a mere query adds an entry that
    // `describeColumns` will write. Later calls return that same object, even after the common
    // format has been replaced.
    const Ref<CompositeTextFormat> format = labels_ ? cloneOf(labels_) : newLabelFormat();
    format->getCSSFormat()->setCSSType(kLabels);
    columns_->put(column, format);
    return format;
}

bool AxisDescriptor::equals(const Value& other) const
{
    const auto axis = other.object<AxisDescriptor>();
    // An unset scale is NaN, which `==` finds unequal to itself, hence `sameNumber`. A new member
    // of `flags_` is compared without a change here; any other new field must be added.
    return axis && sameNumber(increment_, axis->increment_) && sameNumber(maximum_, axis->maximum_) &&
           sameNumber(minimum_, axis->minimum_) && sameNumber(minorInc_, axis->minorInc_) &&
           sameNumber(lineColor_, axis->lineColor_) && sameNumber(fixedWidth_, axis->fixedWidth_) &&
           sameNumber(fixedHeight_, axis->fixedHeight_) && flags_ == axis->flags_ &&
           looseEquals(labels_, axis->labels_) && aliases_ == axis->aliases_;
}

void AxisDescriptor::describe(Fields& f)
{
    f.plainElement("axisDescriptor");
    f.kept().real().filled().attribute("increment", increment_);
    f.kept().real().filled().attribute("lineColor", lineColor_);
    f.kept().real().filled().attribute("maximum", maximum_);
    f.kept().real().filled().attribute("minimum", minimum_);
    f.kept().real().filled().attribute("minorInc", minorInc_);
    f.kept().real().filled().attribute("fixedWidth", fixedWidth_);
    f.kept().real().filled().attribute("fixedHeight", fixedHeight_);
    f.kept().attribute("lineVisible", flags_.lineVisible);
    f.kept().attribute("logScale", flags_.logScale);
    f.kept().attribute("reversed", flags_.reversed);
    f.kept().attribute("nonull", flags_.nonull);
    f.kept().attribute("truncate", flags_.truncate);
    f.kept().attribute("shared", flags_.shared);
    f.kept().attribute("ticksVisible", flags_.ticksVisible);
    f.kept().attribute("axisLblVisible", flags_.labelVisible);
    f.wrapped("axisLblFmt", labels_);
    aliases_.describe(f, "titles", "title", u"");
    describeColumns(f);
}

// The element looks like this: <formats><format><key>a</key><compositeTextFormat ../></format></formats>
void AxisDescriptor::describeColumns(Fields& f)
{
    f.within("formats", [&] {
        if (f.isWriting()) {
            Xml formats = f.xml();
            for (const auto& [column, format] : *columns_) {
                Xml element = formats.append("format");
                element.append("key").appendText(column);
                format->writeXML(element);
            }
            return;
        }
        for (const Xml& element : named(f.xml(), "format")) {
            // Elements are taken by position: the key first, then the format, as the writer puts
            // them. A format that can't be parsed is not stored, so its column gets a new one when
            // next asked for.
            const Xml column = element.firstElement();
            const auto format = make<CompositeTextFormat>();
            if (format->parseXML(column.nextElement()))
                columns_->put(column.text().orElse(u""), format);
        }
    });
}

}  // namespace fl
