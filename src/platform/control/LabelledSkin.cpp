#include "platform/control/LabelledSkin.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"

namespace platform {

void LabelledSkin::createParts(const Ref<Component>& lead)
{
    lead_ = lead;
    label_ = make<Label>();
    label_->setTakesPointer(false);
    addElement(lead_);
    addElement(label_);
    setPart(u"labelDisplay", label_);
}

void LabelledSkin::measure()
{
    const Component& host = *this->host();
    const Edges padding = paddingOf(host);
    const Size lead = lead_->takesRoom() ? lead_->preferredSize() : Size();
    const Size label = label_->takesRoom() ? label_->preferredSize() : Size();
    const double gap = lead.width > 0 && label.width > 0 ? host.styleNumber(u"gap", 0) : 0;
    const double width = padding.left + lead.width + gap + label.width + padding.right;
    const double height = padding.top + std::max(lead.height, label.height) + padding.bottom;
    setMeasured(std::max(up(width), host.styleNumber(u"minWidth", 0)),
                std::max(up(height), host.styleNumber(u"minHeight", 0)));
}

void LabelledSkin::updateDisplayList(double width, double height)
{
    const Component& host = *this->host();
    const Edges padding = paddingOf(host);
    const Size lead = lead_->takesRoom() ? lead_->preferredSize() : Size();
    const double gap = lead.width > 0 && label_->takesRoom() ? host.styleNumber(u"gap", 0) : 0;
    const double room = std::max(0.0, width - padding.left - padding.right);
    const Size label{std::clamp(label_->takesRoom() ? label_->preferredWidth() : 0, 0.0,
                                std::max(0.0, room - lead.width - gap)),
                     label_->preferredHeight()};

    const double spare = std::max(0.0, room - lead.width - gap - label.width);
    const Text align = host.styleText(u"textAlign");
    const double left = padding.left + (align == u"center" ? spare / 2 : align == u"right" ? spare : 0);
    const auto place = [&](Component& part, double x, Size size) {
        const double free = height - padding.top - padding.bottom - size.height;
        part.setActualSize(size.width, size.height);
        part.move(nearest(x), nearest(padding.top + free / 2));
    };
    place(*lead_, left, lead);
    place(*label_, left + lead.width + gap, label);
}

}  // namespace platform
