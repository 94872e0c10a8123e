#include "fl/widget/text/DragLabel.h"

#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"

namespace fl {

DragLabel::DragLabel(const Text& text, const Value& icon) : text_(text), icon_(icon) {}

void DragLabel::createChildren()
{
    HBox2::createChildren();
    setPaddingLeft(25);
    setPaddingRight(10);
    setPaddingTop(8);
    setPaddingBottom(5);
    setVerticalAlign(platform::Align::middle);
    setHorizontalScrollPolicy(u"off");
    setVerticalScrollPolicy(u"off");
    setFilters({platform::paperShadow()});
    if (icon_) {
        const Ref<platform::Icon> icon = make<platform::Icon>(icon_);
        icon->borrowStyles(*this, {u"iconSize"});
        addElement(icon);
    }
    addElement(make<platform::Label>(text_));
}

QImage DragLabel::picture()
{
    platform::validateNow(*this);
    // Leaves room for the shadow around the label.
    const double shadow = platform::reach(platform::paperShadow());
    const Ref<platform::Component> sheet = make<platform::Component>();
    sheet->addChild(this);
    sheet->setActualSize(width() + shadow, height() + shadow);
    const QImage picture = platform::snapshot(*sheet);
    sheet->removeChild(this);
    return picture;
}

}  // namespace fl
