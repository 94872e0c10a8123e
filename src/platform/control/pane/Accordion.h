#pragma once

#include "platform/control/button/ToggleButton.h"
#include "platform/control/pane/PageStack.h"

namespace platform {

// Shows a page's name; a tap opens the page.
class AccordionHeader : public ToggleButton
{
    CLASS_NAME(AccordionHeader, ToggleButton, "quorvane.AccordionHeader")
public:
    using ToggleButton::ToggleButton;

protected:
    // Does nothing: the accordion selects the header, since one page is always open.
    void toggle() override {}
};

// Pages below each other, each under its header. One is open and has the room that the headers leave. Opening
// one takes the time of the style `openDuration`.
class Accordion : public PageStack
{
    CLASS_NAME(Accordion, PageStack, "quorvane.Accordion")
public:
    Accordion();

    AccordionHeader* headerAt(int index) const;

protected:
    virtual Ref<AccordionHeader> makeHeader();

    void pagesChanged() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void opened(Event& change);
    void frame();
    void endOpening();

    std::vector<Ref<AccordionHeader>> headers_;
    // The page that is closing, and since when.
    Weak<DisplayObject> closing_;
    double openedAt_ = kNaN;
};

}  // namespace platform
