#include "fl/skins/Box2Skin.h"

#include "platform/control/pane/Scroller.h"
#include "platform/display/Picture.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace fl {

void Box2Skin::createChildren()
{
    Skin::createChildren();
    background_ = make<platform::Picture>();
    background_->setKeepsRatio(false);
    addChild(background_);

    const Ref<platform::Container> content = make<platform::Container>();
    scroller_ = make<platform::Scroller>();
    scroller_->setId(u"scroller");
    scroller_->setIsPane(true);
    scroller_->setContent(content);
    addChild(scroller_);
    setPart(u"contentGroup", content);
    setPart(u"scroller", scroller_);
}

double Box2Skin::borderWidth() const
{
    return host()->styleFlag(u"borderVisible") ? 1 : 0;
}

void Box2Skin::measure()
{
    const platform::Size content = scroller_->content()->preferredSize();
    setMeasured(content.width + 2 * borderWidth(), content.height + 2 * borderWidth());
}

void Box2Skin::updateDisplayList(double width, double height)
{
    const double border = borderWidth();
    for (platform::Component* part : {static_cast<platform::Component*>(background_.get()),
                                      static_cast<platform::Component*>(scroller_.get())}) {
        part->move(border, border);
        part->setActualSize(std::max(0.0, width - 2 * border), std::max(0.0, height - 2 * border));
    }
    const Value picture = host()->style(u"backgroundImage");
    background_->setVisible(bool(picture));
    if (picture != background_->source())
        background_->setSource(picture);

    surface().clear();
    if (border == 0)
        return;
    surface().lineStyle({.colour = platform::rgb24(host()->styleNumber(u"borderColor", 0)), .snapped = true});
    surface().rect(0, 0, width - 1, height - 1);
}

}  // namespace fl
