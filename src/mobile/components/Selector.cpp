/*
 * Shows the chosen and disabled state through one centred icon: the setters store a change and
 * request a properties pass, and that pass applies source, visibility and opacity together.
 */
#include "mobile/components/Selector.h"

#include "platform/control/Icon.h"
#include "platform/control/Look.h"

namespace mobile {

Selector::Selector() : image_(make<platform::Icon>())
{
    image_->setConstraints({.horizontalCenter = 0, .verticalCenter = 0});
    addElement(image_);
}

void Selector::setSelected(bool selected)
{
    if (std::exchange(selected_, selected) != selected)
        requestProperties();
}

void Selector::setDisable(bool disabled)
{
    if (std::exchange(disabled_, disabled) != disabled)
        requestProperties();
}

void Selector::setSource(const Value& source)
{
    if (source_ == source)
        return;
    source_ = source;
    requestProperties();
}

void Selector::commitProperties()
{
    // An empty source falls back to the style, which is read again in each pass.
    image_->setSource(source_ ? source_ : style(u"icon"));
    image_->setVisible(selected_);
    image_->setOpacity(disabled_ ? platform::disabledOpacity(*this) : 1);
}

}  // namespace mobile
