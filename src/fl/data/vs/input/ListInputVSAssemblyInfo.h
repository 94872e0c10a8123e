#pragma once

#include "fl/data/vs/input/InputVSAssemblyInfo.h"

namespace fl {

// Offers values to choose from. The server makes the list, from values of its own, from columns of a table,
// or from both.
class ListInputVSAssemblyInfo : public InputVSAssemblyInfo,
                                public ListBindableVSAssemblyInfo,
                                public ListValueInfo
{
    CLASS_NAME(ListInputVSAssemblyInfo, InputVSAssemblyInfo, "quorvane.fl.data.vs.ListInputVSAssemblyInfo",
               "quorvane.uql.viewsheet.ListInputVSAssemblyInfo")
public:
    // Where the list comes from.
    static constexpr int NONE_SOURCE = 0;
    static constexpr int EMBEDDED_SOURCE = 1;
    static constexpr int BOUND_SOURCE = 2;
    static constexpr int MERGE_SOURCE = 3;

    ListInputVSAssemblyInfo();

    double getSourceType() const override { return sourceType_; }
    void setSourceType(double type) override { sourceType_ = type; }
    Ref<ListData> getListData() const override { return data_; }
    void setListData(const Ref<ListData>& data) override { data_ = data; }
    Ref<BindingInfo> getBindingInfo() const override;
    Ref<ListBindingInfo> getListBindingInfo() const override { return binding_; }
    void setListBindingInfo(const Ref<ListBindingInfo>& binding) override { binding_ = binding; }
    // The type of the input, not that of its list data.
    Text getDataType() const override { return InputVSAssemblyInfo::getDataType(); }
    void setDataType(const Text& type) override { InputVSAssemblyInfo::setDataType(type); }

    // What the server made: values, and a label and a format for each. Groups of buttons use the first format
    // for all.
    List<Text> getValues() const;
    void setValues(const List<Text>& values) { values_ = values; }
    List<Text> getLabels() const;
    void setLabels(const List<Text>& labels) { labels_ = labels; }
    const List<Ref<VSCompositeFormat>>& getFormats() const { return formats_; }
    void setFormats(const List<Ref<VSCompositeFormat>>& formats) { formats_ = formats; }

    // The server's own settings, which the client only keeps.
    int getSortType() const { return sortType_.runtime; }
    int getSortTypeValue() const { return sortType_.design; }
    void setSortTypeValue(int type) { sortType_.design = type; }
    bool isEmbeddedDataDown() const { return isDataDown_.runtime; }
    bool isEmbeddedDataDownValue() const { return isDataDown_.design; }
    void setEmbeddedDataDownValue(bool flag) { isDataDown_.design = flag; }
    bool isForm() const { return isForm_; }
    void setForm(bool flag) { isForm_ = flag; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<ListData> data_;
    List<Text> values_;
    double sourceType_ = NONE_SOURCE;
    Ref<ListBindingInfo> binding_;
    List<Text> labels_;
    List<Ref<VSCompositeFormat>> formats_;
    bool isForm_ = false;
    Designed<bool> isDataDown_;
    Designed<int> sortType_;
};

// Opens a list of values, one of which can be selected.
class ComboBoxVSAssemblyInfo : public ListInputVSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(ComboBoxVSAssemblyInfo, ListInputVSAssemblyInfo, "quorvane.fl.data.vs.ComboBoxVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ComboBoxVSAssemblyInfo")
public:
    const Text& getSelectedObject() const { return selected_; }
    void setSelectedObject(const Text& value) { selected_ = value; }
    // Whether the user can type a value that isn't in the list, or gets a calendar in place of it.
    bool isTextEditable() const { return isEditable_; }
    void setTextEditable(bool flag) { isEditable_ = flag; }
    bool isCalendar() const { return isCalendar_; }
    void setCalendar(bool flag) { isCalendar_ = flag; }
    // How many rows it opens at most.
    double getRowCount() const { return rowCount_.runtime; }
    double getRowCountValue() const { return rowCount_.design; }
    // Does nothing unless the number is positive.
    void setRowCountValue(double rows);

    Ref<ValueList> getEntered() const override { return listOf<Value>({selected_}); }
    // Anything but a text selects nothing.
    void setDefaultValue(const Value& value) override { selected_ = value.text(); }
    Text getViewName() const override { return u"VSComboBox"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text selected_;
    bool isEditable_ = false;
    bool isCalendar_ = false;
    Designed<double> rowCount_{5, 5};
};

class CheckBoxVSAssemblyInfo : public ListInputVSAssemblyInfo, public CompoundVSAssemblyInfo
{
    CLASS_NAME(CheckBoxVSAssemblyInfo, ListInputVSAssemblyInfo, "quorvane.fl.data.vs.CheckBoxVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.CheckBoxVSAssemblyInfo")
public:
    // The values that are ticked; none while the server said nothing.
    const List<Text>& getSelectedObjects() const { return selected_; }
    void setSelectedObjects(const List<Text>& values) { selected_ = values; }

    Ref<ValueList> getEntered() const override;
    void setEntered(const ValueList& values) override;
    // Anything but a text changes nothing.
    void setDefaultValue(const Value& value) override;
    Text getViewName() const override { return u"VSCheckBox"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    List<Text> selected_;
};

class RadioButtonVSAssemblyInfo : public ListInputVSAssemblyInfo, public CompoundVSAssemblyInfo
{
    CLASS_NAME(RadioButtonVSAssemblyInfo, ListInputVSAssemblyInfo,
               "quorvane.fl.data.vs.RadioButtonVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.RadioButtonVSAssemblyInfo")
public:
    const Text& getSelectedObject() const { return selected_; }
    void setSelectedObject(const Text& value) { selected_ = value; }

    Ref<ValueList> getEntered() const override { return listOf<Value>({selected_}); }
    // Anything but a text changes nothing.
    void setDefaultValue(const Value& value) override;
    Text getViewName() const override { return u"VSRadioButton"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text selected_;
};

}  // namespace fl
