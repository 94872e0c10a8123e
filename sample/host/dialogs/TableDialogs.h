#pragma once

#include "sample/host/dialogs/Form.h"

namespace fl {
class CheckBox2;
class TextInput2;
}  // namespace fl

namespace host {

// What is set for a table of a worksheet.

class TableDialog : public Form
{
    CLASS_NAME(TableDialog, Form, "quorvane.sample.TableDialog")

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<fl::TextInput2> name_;
    platform::Weak<fl::CheckBox2> isDistinct_;
};

// How two tables of a stack follow each other.
class StackDialog : public Form
{
    CLASS_NAME(StackDialog, Form, "quorvane.sample.StackDialog")

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<fl::ComboBox2> operation_;
};

// What an embedded table's column holds.
class ColumnTypeDialog : public Form
{
    CLASS_NAME(ColumnTypeDialog, Form, "quorvane.sample.ColumnTypeDialog")

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<fl::ComboBox2> type_;
};

}  // namespace host
