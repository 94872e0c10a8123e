#include "fl/data/ws/TableAssemblyInfo.h"

#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

TableAssemblyInfo::TableAssemblyInfo()
    : privateColumns_(make<ColumnSelection>()), publicColumns_(make<ColumnSelection>())
{}

const Ref<ColumnSelection>& TableAssemblyInfo::getPublicColumnSelection()
{
    if (publicColumns_->isEmpty()) {
        publicColumns_ = cloneOf(privateColumns_);
        std::erase_if(publicColumns_->getAttributes()->items(), [](const Ref<DataRef>& ref) {
            const auto* column = as<ColumnRef>(ref);
            return column && !column->isVisible();
        });
    }
    return publicColumns_;
}

void TableAssemblyInfo::clear()
{
    WSAssemblyInfo::clear();
    privateColumns_ = make<ColumnSelection>();
    publicColumns_ = make<ColumnSelection>();
    maxRows_ = maxDisplayRows_ = -1;
    distinct_ = live_ = runtime_ = aggregate_ = hasAggregate_ = hasCondition_ = false;
    mergeable_ = visibleTable_ = true;
}

void TableAssemblyInfo::describe(Fields& f)
{
    WSAssemblyInfo::describe(f);
    f.attribute("maxRow", maxRows_, -1);
    f.attribute("maxDisplayRow", maxDisplayRows_, -1);
    f.attribute("distinct", distinct_);
    f.attribute("live", live_);
    f.attribute("runtime", runtime_);
    f.attribute("aggregate", aggregate_);
    f.attribute("hasAggregate", hasAggregate_);
    f.attribute("hasCondition", hasCondition_);
    f.attribute("mergeable", mergeable_, true);
    f.attribute("visibleTable", visibleTable_, true);

    f.strict().wrapped("normalColumnSelection", *privateColumns_);
    f.strict().wrapped("crosstabColumnSelection", *publicColumns_);
    f.child("estimatedTime", estimatedTime_);
    if (f.isWriting() && !formats_.isEmpty())
        writeFormats(f.xml());
    else if (const Xml formats = f.xml().child("formatMap"); f.isReading() && formats)
        readFormats(formats);
}

void TableAssemblyInfo::writeFormats(Xml element) const
{
    Xml formats = element.append("formatMap");
    for (const auto& [column, format] : formats_) {
        Xml entry = formats.append("formats");
        Tool::createVNode(entry, "column", column);
        format.object<VSCompositeFormat>()->writeXML(entry);
    }
}

void TableAssemblyInfo::readFormats(const Xml& element)
{
    formats_.clear();
    for (const Xml& entry : named(element, "formats")) {
        const Text column = Tool::parseVNode(entry, "column");
        const auto format = make<VSCompositeFormat>();
        if (column && format->parseXML(entry.child("VSCompositeFormat")))
            formats_.put(column, format);
    }
}

void EmbeddedTableAssemblyInfo::describe(Fields& f)
{
    TableAssemblyInfo::describe(f);
    f.kept().attribute("count", rowCount_);
}

BoundTableAssemblyInfo::BoundTableAssemblyInfo() : source_(make<SourceInfo>()) {}

void BoundTableAssemblyInfo::describe(Fields& f)
{
    TableAssemblyInfo::describe(f);
    f.kept().wrapped("source", source_);
}

}  // namespace fl
