#include "fl/gui/designer/layout/LayoutObject.h"

#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/output/ImageVSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/layout/LayoutUndoActions.h"
#include "fl/gui/designer/tree/ObjectKinds.h"
#include "fl/gui/resize/ResizeBox.h"
#include "fl/widget/text/Label2.h"
#include "platform/control/Icon.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kIconSize = 48;
constexpr double kLabelHeight = 20;

// The object can be dragged anywhere, and guides show when it is aligned with others in the layout.
class LayoutResizeBox : public ResizeBox
{
    CLASS_NAME(LayoutResizeBox, ResizeBox, "quorvane.fl.gui.vs.layout.LayoutResizeBox")
public:
    using ResizeBox::ResizeBox;

protected:
    std::vector<platform::Component*> getMoveObject() const override { return {component()}; }
    bool hasGuides() const override { return true; }
    std::vector<Ref<GridObject>> getNeighbours() const override
    {
        const LayoutPane* editor = as<LayoutObject>(component())->getContext();
        const LayoutPane::Objects objects = editor ? editor->getObjects() : LayoutPane::Objects();
        return {objects.begin(), objects.end()};
    }
    std::vector<Ref<GridObject>> getMovedAlong() const override
    {
        std::vector<Ref<GridObject>> objects = getNeighbours();
        std::erase_if(objects, [](const Ref<GridObject>& object) { return !object->isSelected(); });
        return objects;
    }
};

// Allows for rounding errors, which arise when the frame adds its margin to a fitted object and removes it
// again.
bool isSame(const Rect& a, const Rect& b)
{
    const auto near = [](double one, double other) { return std::abs(one - other) < 1e-6; };
    return near(a.x, b.x) && near(a.y, b.y) && near(a.width, b.width) && near(a.height, b.height);
}

}  // namespace

LayoutObject::LayoutObject(const Text& label, const Text& kind)
    : kind_(kind), icon_(make<platform::Icon>(style(iconOfKind(kind)))), label_(make<Label2>())
{
    label_->setText(label);
    label_->setStyle(u"textAlign", u"center");
    addChild(icon_);
    addChild(label_);
    setChildrenTakePointer(false);

    listen(on::press, Handler(this, &LayoutObject::pressed));
    listen(on::tap, Handler(this, &LayoutObject::clicked));
    const auto menu = make<ContextMenu>();
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &LayoutObject::fillMenu));
    setContextMenu(menu);
}

LayoutPane* LayoutObject::getContext() const
{
    return context_.get();
}

void LayoutObject::setLayoutContext(LayoutPane* editor)
{
    context_ = editor;
}

VSPane* LayoutObject::getVSContext() const
{
    return context_ ? context_->getVSContext() : nullptr;
}

void LayoutObject::clear()
{
    if (resizeBox_)
        resizeBox_->clear();
    if (parent())
        parent()->removeChild(this);
}

// ---- Its entry.

void LayoutObject::setAssemblyLayout(const Ref<VSAssemblyLayout>& entry)
{
    layout_ = entry;
    requestProperties();
}

Rect LayoutObject::entryBounds() const
{
    return {layout_->getPosition().x, layout_->getPosition().y, layout_->getSize().width,
            layout_->getSize().height};
}

Text LayoutObject::getName() const
{
    return layout_->getName();
}

Ref<VSAssemblyInfo> LayoutObject::getAssemblyInfo() const
{
    return layout_->getInfo();
}

void LayoutObject::commitProperties()
{
    GridObject::commitProperties();
    if (!layout_)
        return;
    const Rect place = entryBounds();
    setExplicitSize(place.width, place.height);
    move(place.x, place.y);
    refreshResizeBox();
}

void LayoutObject::updateDisplayList(double width, double height)
{
    const double side = std::max(0.0, std::min({width, height - kLabelHeight, kIconSize}));
    const double top = std::max(0.0, height - kLabelHeight - side) / 2;
    icon_->setVisible(side > 0);
    icon_->setStyle(u"iconSize", side);
    icon_->setActualSize(side, side);
    icon_->move((width - side) / 2, top);
    label_->setActualSize(width, kLabelHeight);
    label_->move(0, top + side);
    GridObject::updateDisplayList(width, height);
}

void LayoutObject::paint()
{
    surface().clear();
    surface().lineStyle({.colour = kind_ == MISSING ? 0xFF0000u : 0xAAAABBu, .alpha = 0.8, .snapped = true});
    surface().fill(0xBBBBCC, 0.6);
    surface().rect(0, 0, width(), height());
    surface().endFill();
}

// ---- Selection.

bool LayoutObject::setSelected(bool selected, bool, bool)
{
    firstSelected_ = firstSelected_ && selected;
    if (std::exchange(selected_, selected) == selected)
        return false;
    box().setVisible(selected);
    if (context_)
        context_->resetActions();
    return true;
}

void LayoutObject::setSelectedByMenu()
{
    if (context_ && !selected_)
        context_->setSelectedObjects({getName()});
}

void LayoutObject::pressed(platform::PointerEvent& event)
{
    selectOnMouseDown_ = !selected_;
    if (!context_ || selected_)
        return;
    if (!event.ctrl && !event.shift)
        context_->clearSelectedObjects(this);
    firstSelected_ = context_->getSelectedObjects().empty();
    setSelected(true);
}

void LayoutObject::clicked(platform::PointerEvent& event)
{
    if (context_ && !event.ctrl && !event.shift)
        context_->clearSelectedObjects(this);
    else if (event.ctrl && !selectOnMouseDown_)
        setSelected(false);
}

// ---- Drags.

ResizeBox& LayoutObject::box()
{
    if (!resizeBox_) {
        resizeBox_ = make<LayoutResizeBox>(this);
        resizeBox_->setVisible(selected_);
        for (const Name type : {ResizeBox::OBJECT_MOVE, ResizeBox::OBJECT_RESIZE})
            resizeBox_->listen(type, Handler(this, &LayoutObject::dragEnded));
        resizeBox_->listen(ResizeBox::MOVE_COMPLETE, Handler(this, &LayoutObject::refreshResizeBox));
    }
    return *resizeBox_;
}

void LayoutObject::startMove()
{
    box().startMoveResize(true);
}

void LayoutObject::refreshResizeBox()
{
    box().refresh();
}

void LayoutObject::dragEnded(ResizeBoxMoveEvent& event)
{
    // A resize is first reported as a move. Handling both would move the other objects twice.
    if (!context_ || (event.resized() && event.type == ResizeBox::OBJECT_MOVE))
        return;
    const LayoutPane::Objects selected = context_->getSelectedObjects();
    std::vector<Rect> places;
    platform::Point shift;
    for (const Ref<LayoutObject>& object : selected) {
        const Rect place = object == this    ? box().getRectangle()
                           : event.resized() ? object->entryBounds()
                                             : object->box().getRegion(false);
        shift = {std::max(shift.x, place.x <= 0 ? 1 - place.x : 0),
                 std::max(shift.y, place.y <= 0 ? 1 - place.y : 0)};
        places.push_back(place);
    }

    const double least = event.resized() ? 0 : 1;
    bool isChanged = false;
    for (std::size_t i = 0; i < places.size(); ++i) {
        const Rect& place = places[i];
        isChanged |=
            selected[i]->moveEntryTo({std::max(least, place.x + shift.x), std::max(least, place.y + shift.y),
                                      std::max(0.0, place.width), std::max(0.0, place.height)});
    }
    if (isChanged)
        context_->layoutChanged();
}

bool LayoutObject::moveEntryTo(const Rect& place)
{
    requestProperties();
    if (isSame(place, entryBounds()))
        return false;
    layout_->setPosition({place.x, place.y});
    layout_->setSize({place.width, place.height});
    if (auto* image = as<ImageVSAssemblyInfo>(getAssemblyInfo()))
        image->setPixelSize(layout_->getSize());
    return true;
}

// ---- The menu.

Ref<AnalyzerAction> LayoutObject::createPropertyAction()
{
    const Ref<VSAssemblyInfo> info = getAssemblyInfo();
    if (!info)
        return {};
    return ActionCatalog::make(
        as<TextVSAssemblyInfo>(info) ? Text(u"TextPropertyAction") : u"ImagePropertyAction", this);
}

Ref<FormatContainer> LayoutObject::makeFormats() const
{
    const Ref<VSAssemblyInfo> info = getAssemblyInfo();
    const auto provider = make<FormatProvider>();
    provider->id = provider->objName = info->getName();
    provider->defaultFormat = VSFormat::getDefaultFormat(info);
    provider->format = info->getFormat();
    if (!provider->format) {
        provider->format = make<VSCompositeFormat>();
        provider->format->setDefaultFormat(cloneOf(provider->defaultFormat));
    }
    provider->fontEnabled = provider->foregroundColorEnabled = !as<ImageVSAssemblyInfo>(info);
    provider->presenterEnabled = as<TextVSAssemblyInfo>(info);
    return make<FormatContainer>(FormatContainer::Providers{provider});
}

void LayoutObject::fillMenu()
{
    setSelectedByMenu();
    Actions actions;
    if (getAssemblyInfo())
        actions = {createPropertyAction(),
                   ActionCatalog::make(u"OpenFormatDialogAction", this, {false, makeFormats()})};
    actions.push_back(make<DeleteLayoutObjectAction>(getContext()));

    ContextMenu& menu = *getContextMenu();
    menu.customItems.clear();
    for (const Ref<AnalyzerAction>& action : actions) {
        if (action)
            GUITool::createComponent(menu, action);
    }
}

}  // namespace fl
