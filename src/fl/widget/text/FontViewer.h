#pragma once

#include "fl/widget/base/UIComponent2.h"

namespace fl {

class Label2;
class ZandleFont;

// Shows a sample of a font: a text in the middle of its box, struck through if the font is.
class FontViewer : public UIComponent2
{
    CLASS_NAME(FontViewer, UIComponent2, "quorvane.fl.widget.FontViewer")
public:
    FontViewer();

    const Text& text() const;
    void setText(const Text& text);
    void setFont(const ZandleFont& font);

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<Label2> label_;
};

}  // namespace fl
