#include "fl/widget/base/Groups.h"

#include "fl/widget/tools/GUITool.h"
#include "platform/control/Look.h"
#include "platform/display/Picture.h"
#include "platform/display/Pointer.h"

namespace fl {

void GroundGroup::addBackgroundImage()
{
    const Value source = style(u"backgroundImage");
    if (!source)
        return;
    background_ = make<platform::Picture>();
    background_->setSource(source);
    background_->setKeepsRatio(false);
    background_->setTakesRoom(false);
    addChild(background_, 0);
}

void GroundGroup::updateDisplayList(double width, double height)
{
    Container::updateDisplayList(width, height);
    if (background_)
        background_->setActualSize(width, height);
    GUITool::processBackground(*this);
}

Group2::Group2()
{
    setChildrenCanFocus(true);
    setTabStop(false);
    addBackgroundImage();
}

RowGroup::RowGroup(platform::LinearLayout::Direction direction)
{
    setLayout(make<platform::LinearLayout>(direction));
}

platform::LinearLayout& RowGroup::row() const
{
    return dynamic_cast<platform::LinearLayout&>(*layout());
}

void RowGroup::createChildren()
{
    GroundGroup::createChildren();
    addBackgroundImage();
    // Styles that only say 0 don't override paddings set by code.
    if (platform::paddingOf(*this) != platform::Edges())
        takePaddings();
}

void RowGroup::takePaddings()
{
    platform::Edges& padding = row().padding;
    padding = {styleNumber(u"paddingLeft", padding.left), styleNumber(u"paddingTop", padding.top),
               styleNumber(u"paddingRight", padding.right), styleNumber(u"paddingBottom", padding.bottom)};
    layoutChanged();
}

void SinglePane::createChildren()
{
    HGroup2::createChildren();
    takePaddings();
}

IContainer2* SinglePane::pane() const
{
    for (int i = 0; i < elementCount(); ++i) {
        if (auto* pane = as<IContainer2>(elementAt(i)))
            return pane;
    }
    return nullptr;
}

void SinglePane::initFocus()
{
    if (auto* pane = dynamic_cast<IStylePane*>(this->pane()))
        pane->initFocus();
}

void SinglePane::setFocusIndex(double index)
{
    focusIndex_ = index;
    if (IContainer2* pane = this->pane())
        pane->setFocusIndex(index);
}

List<Text> SinglePane::getIDs() const
{
    const IContainer2* pane = this->pane();
    return pane ? pane->getIDs() : listOf<Text>({});
}

void SinglePane::localize()
{
    if (IContainer2* pane = this->pane())
        pane->localize();
}

bool SinglePane::mouseIn() const
{
    return platform::mouseIn(*this);
}

}  // namespace fl
