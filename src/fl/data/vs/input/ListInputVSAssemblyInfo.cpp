#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"

#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/input/ListData.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

ListInputVSAssemblyInfo::ListInputVSAssemblyInfo()
    : data_(make<ListData>()), binding_(make<ListBindingInfo>())
{}

Ref<BindingInfo> ListInputVSAssemblyInfo::getBindingInfo() const
{
    return binding_;
}

List<Text> ListInputVSAssemblyInfo::getValues() const
{
    return Tool::orEmpty(values_);
}

List<Text> ListInputVSAssemblyInfo::getLabels() const
{
    return Tool::orEmpty(labels_);
}

void ListInputVSAssemblyInfo::describe(Fields& f)
{
    InputVSAssemblyInfo::describe(f);
    f.attribute("sourceType", sourceType_);
    f.attribute("form", isForm_);
    f.attribute("sortType", sortType_);
    f.attribute("edataDown", isDataDown_);
    f.kept().object("listData", data_);
    f.kept().object("bindingInfo", binding_);
    f.evenEmpty().list("values", "value", values_);
    f.evenEmpty().list("labels", "label", labels_);
    f.evenEmpty().list("formats", "VSCompositeFormat", formats_);
}

Text ListInputVSAssemblyInfo::toText() const
{
    return InputVSAssemblyInfo::toText() + Tool::bracketed({data_, values_, sourceType_, binding_, labels_});
}

void ComboBoxVSAssemblyInfo::setRowCountValue(double rows)
{
    if (rows > 0 && std::isfinite(rows))
        rowCount_.design = rows;
}

void ComboBoxVSAssemblyInfo::describe(Fields& f)
{
    ListInputVSAssemblyInfo::describe(f);
    describePixels(f);
    f.attribute("textEditable", isEditable_);
    f.attribute("calendar", isCalendar_);
    f.kept().attribute("rowCount", rowCount_);
    f.child("selectedObject", selected_);
}

Text ComboBoxVSAssemblyInfo::toText() const
{
    return ListInputVSAssemblyInfo::toText() +
           Tool::bracketed({selected_, isEditable_, isCalendar_, rowCount_.runtime});
}

Ref<ValueList> CheckBoxVSAssemblyInfo::getEntered() const
{
    return selected_ ? make<ValueList>(std::vector<Value>(selected_->begin(), selected_->end()))
                     : make<ValueList>();
}

void CheckBoxVSAssemblyInfo::setEntered(const ValueList& values)
{
    selected_ = listOf<Text>({});
    for (const Value& value : values)
        selected_->add(value.text());
}

void CheckBoxVSAssemblyInfo::setDefaultValue(const Value& value)
{
    if (value.isText())
        selected_ = listOf({value.text()});
}

void CheckBoxVSAssemblyInfo::describe(Fields& f)
{
    ListInputVSAssemblyInfo::describe(f);
    describeTitle(f);
    // An empty selection is a selection, too.
    if (f.isReading() && f.xml().child("selectedObjects"))
        selected_ = make<ListObject<Text>>();
    f.evenEmpty().list("selectedObjects", "selectedObject", selected_);
}

Text CheckBoxVSAssemblyInfo::toText() const
{
    return ListInputVSAssemblyInfo::toText() + Tool::bracketed({getTitleValue(), selected_});
}

void RadioButtonVSAssemblyInfo::setDefaultValue(const Value& value)
{
    if (value.isText())
        selected_ = value.text();
}

void RadioButtonVSAssemblyInfo::describe(Fields& f)
{
    ListInputVSAssemblyInfo::describe(f);
    f.child("selectedObject", selected_);
    describeTitle(f);
}

Text RadioButtonVSAssemblyInfo::toText() const
{
    return ListInputVSAssemblyInfo::toText() + Tool::bracketed({getTitleValue(), selected_});
}

}  // namespace fl
