#pragma once

#include "sample/host/dialogs/Form.h"

#include <array>

namespace fl {
class DataRef;
}

namespace host {

// A new join of two tables, by one column of each.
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

    std::array<Side, 2> sides_;
    platform::Weak<fl::ComboBox2> kept_;
};

}  // namespace host
