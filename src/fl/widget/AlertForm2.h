#pragma once

#include "fl/Platform.h"
#include "platform/display/Container.h"

namespace fl {

// The message of an alert, beside its icon. A long one scrolls.
class AlertForm2 : public platform::Container
{
    CLASS_NAME(AlertForm2, platform::Container, "quorvane.fl.widget.AlertForm2")
public:
    explicit AlertForm2(const Text& message = {}, const Value& icon = {});

protected:
    void createChildren() override;

private:
    Text message_;
    Value icon_;
};

}  // namespace fl
