#pragma once

#include "fl/widget/button/LabelledControl.h"
#include "platform/control/pane/Accordion.h"

namespace fl {

// The header of an accordion's page. The first letter of its label opens the page.
class AccordionHeader2 : public LabelledControl<platform::AccordionHeader>
{
    CLASS_NAME(AccordionHeader2, platform::AccordionHeader, "quorvane.fl.widget.AccordionHeader2")
public:
    using LabelledControl::LabelledControl;

    void setLabel(const Text& label) override;
    void actionPerformed(Event* event = nullptr) override;

protected:
    void measure() override;
};

}  // namespace fl
