#include "fl/widget/text/FontViewer.h"

#include "fl/util/ZandleFont.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/tools/LineStyles.h"

namespace fl {

FontViewer::FontViewer() : label_(make<Label2>())
{
    label_->setTakesPointer(false);
    label_->setStyle(u"paddingTop", 0);
    addChild(label_);
}

const Text& FontViewer::text() const
{
    return label_->text();
}

void FontViewer::setText(const Text& text)
{
    label_->setText(text);
}

void FontViewer::setFont(const ZandleFont& font)
{
    GUITool::setFont(*label_, font);
}

void FontViewer::measure()
{
    setMeasured(label_->preferredWidth(), label_->preferredHeight());
}

void FontViewer::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    const platform::Size size = label_->preferredSize();
    const double labelWidth = std::min(width, size.width), labelHeight = std::min(height, size.height);
    label_->setActualSize(labelWidth, labelHeight);
    label_->move((width - labelWidth) / 2, (height - labelHeight) / 2);
}

}  // namespace fl
