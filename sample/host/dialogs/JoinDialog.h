#pragma once

#include "sample/host/dialogs/Form.h"

#include <array>

namespace fl {
class DataRef;
class Operator;
}  // namespace fl

namespace host {

// A join of two tables, by one column of each: a new one, or one that is there.
class JoinDialog : public Form
{
    CLASS_NAME(JoinDialog, Form, "quorvane.sample.JoinDialog")

protected:
    void fill() override;
    void accept() override;

private:
    struct Side
    {
        Text table;
        std::vector<Ref<fl::DataRef>> columns;
        std::vector<Text> names;
        platform::Weak<fl::ComboBox2> choice;
    };

    Ref<fl::Operator> presentCondition() const;

    std::array<Side, 2> sides_;
    platform::Weak<fl::ComboBox2> kept_;
};

}  // namespace host
