#include "fl/gui/designer/layout/LayoutPane.h"

#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/designer/layout/LayoutFrames.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/tree/ObjectKinds.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "platform/control/DragManager.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kBarRoom = 18;
constexpr double kCascade = 15;

// The label of an object. It says if the object is only shown as a tip of another one.
Text labelOf(const Text& name, const EVPane& pane)
{
    for (const Ref<VSObject>& view : pane.getObjects()) {
        if (const auto* tip = view->infoAs<TipVSAssemblyInfo>(); tip && tip->getTipView() == name)
            return name + u" (Data Tip View)";
        if (const auto* pop = view->infoAs<PopVSAssemblyInfo>(); pop && pop->getPopComponent() == name)
            return name + u" (Pop Component)";
    }
    return name;
}

Ref<LayoutObject> makeObject(const VSAssemblyLayout& entry, const VSPane& pane)
{
    const Text& name = entry.getName();
    if (as<const VSEditableAssemblyLayout>(&entry))
        return make<LayoutObject>(name, name.view().contains(u"Text") ? Text(u"VSTextObj") : u"VSImageObj");
    const Ref<VSObject> view = pane.getVSObject(name);
    return make<LayoutObject>(labelOf(name, pane), view ? kindOf(*view) : LayoutObject::MISSING);
}

// The size of an object with everything in it. The box of a tab only contains its labels, and its children
// are below that.
Dimension wholeSize(const VSObject& view)
{
    const Dimension own = view.getPixelSize();
    Dimension largest(0, 0);
    if (as<const VSTab>(&view)) {
        for (const Ref<VSObject>& child : view.getChildren()) {
            const Dimension size = child->getContainer() == &view ? wholeSize(*child) : Dimension(0, 0);
            largest = {std::max(largest.width, size.width), std::max(largest.height, size.height)};
        }
    }
    return {std::max(own.width, largest.width), own.height + largest.height};
}

std::optional<Position> stepOf(int code)
{
    switch (code) {
        case key::up:
            return Position(0, -1);
        case key::down:
            return Position(0, 1);
        case key::left:
            return Position(-1, 0);
        case key::right:
            return Position(1, 0);
        default:
            return {};
    }
}

}  // namespace

LayoutPane::LayoutPane(VSPane* pane)
    : vscontext_(pane),
      canvas_(make<LayoutCanvas>()),
      scroller_(make<platform::Scroller>()),
      statusBar_(make<StatusBar>())
{
    setCanFocus(true);
    scroller_->setIsPane(true);
    scroller_->setContent(canvas_);
    addChild(scroller_);
    addChild(statusBar_);

    for (const Name type : {on::dragEnter, on::dragOver, on::dragDrop})
        listen(type, Handler(this, &LayoutPane::dnd));
    listen(on::keyDown, Handler(this, &LayoutPane::keyPressed));
    canvas_->listen(on::press, Handler(this, &LayoutPane::setFocus));
}

void LayoutPane::constructed()
{
    UIComponent2::constructed();
    statusBar_->setVSContext(getVSContext());
    statusBar_->resetLayoutValues();
    vscontext_->fireAssetEvent(make<LoadInfoDictionaryEvent>(), this);
}

VSPane* LayoutPane::getVSContext() const
{
    return vscontext_.get();
}

void LayoutPane::notify(const Text& name, const Value& body)
{
    if (const auto map = body.record(); map && name == ZandleConstants::DATA_MESSAGE)
        infoDic_ = map;
}

void LayoutPane::updateDisplayList(double width, double height)
{
    const platform::Size room{width, std::max(0.0, height - AbstractGridPane::TF_HEIGHT)};
    const bool isResized = room != scroller_->viewport();
    scroller_->setActualSize(room.width, room.height);
    statusBar_->move(0, room.height);
    statusBar_->setActualSize(width, AbstractGridPane::TF_HEIGHT);
    if (isResized)
        paintLayoutRect();
    UIComponent2::updateDisplayList(width, height);
}

void LayoutPane::paint()
{
    surface().clear();
    surface().fill(0xFFFFFF);
    surface().rect(0, 0, width(), height());
    surface().endFill();
}

// ---- What shows.

void LayoutPane::setLayout(const Ref<AbstractLayout>& layout, bool isCheckPoint)
{
    if (!vscontext_)
        return;
    if (layout != layout_ && !as<PrintLayout>(layout))
        region_ = PRINT_CONTENT;
    layout_ = layout;
    populate();
    statusBar_->setSelectedLayout(layout->getID());

    std::vector<Ref<VSAssemblyInfo>> infos;
    for (const Ref<VSObject>& view : vscontext_->getAllVSObjects())
        infos.push_back(view->getAssemblyInfo());
    layout->setObjectList(infos);
    refreshStatus();

    if (isCheckPoint) {
        send(UNDO_REDO);
        vscontext_->setLastChanged();
    }
}

void LayoutPane::setPrintRegion(int region)
{
    region_ = region;
    populate();
}

List<Ref<VSAssemblyLayout>> LayoutPane::entries() const
{
    const auto* page = as<PrintLayout>(layout_);
    if (page && region_ != PRINT_CONTENT)
        return region_ == PRINT_HEADER ? page->getHeaderLayouts() : page->getFooterLayouts();
    return layout_->getVSAssemblyLayouts(true);
}

void LayoutPane::populate()
{
    canvas_->clear();
    scroller_->setPosition({});
    if (!layout_ || !vscontext_)
        return;
    for (const Ref<VSAssemblyLayout>& entry : *entries())
        addObject(entry);
    paintLayoutRect();
}

void LayoutPane::addObject(const Ref<VSAssemblyLayout>& entry)
{
    const Ref<LayoutObject> object = makeObject(*entry, *getVSContext());
    object->setLayoutContext(this);
    canvas_->add(object);
    object->setAssemblyLayout(entry);
}

void LayoutPane::setGuidesType(int type)
{
    guidesType_ = type;
    paintLayoutRect();
}

Dimension LayoutPane::getLayoutPreviewSize(double width, double height) const
{
    return deviceFrame(guidesType_, {width, height});
}

void LayoutPane::paintLayoutRect()
{
    if (const auto* page = as<PrintLayout>(layout_))
        return canvas_->showFrames(pageFrames(*page, region_, LayoutCanvas::kHeight));
    if (!layout_)
        return;
    const Dimension screen =
        getLayoutPreviewSize(scroller_->width() - kBarRoom, scroller_->height() - kBarRoom);
    std::vector<platform::Rect> frames;
    if (guidesType_ != GUIDES_NONE)
        frames.push_back({1, 1, screen.width, screen.height});
    canvas_->showFrames(frames);
    fitObjects(screen.width);
}

// Scales the objects to the new width. This isn't an edit, since devices do the same.
void LayoutPane::fitObjects(double width)
{
    double right = 0;
    for (const Ref<LayoutObject>& object : canvas_->objects())
        right = std::max(right, object->entryBounds().right());
    if (width <= 0 || right <= 0)
        return;
    for (const Ref<LayoutObject>& object : canvas_->objects()) {
        object->getAssemblyLayout()->scale(width / right);
        object->setAssemblyLayout(object->getAssemblyLayout());
    }
}

// ---- Selection.

LayoutPane::Objects LayoutPane::getObjects() const
{
    return canvas_->objects();
}

LayoutPane::Objects LayoutPane::getSelectedObjects() const
{
    Objects selected = getObjects();
    std::erase_if(selected, [](const Ref<LayoutObject>& object) { return !object->isSelected(); });
    return selected;
}

void LayoutPane::setSelectedObjects(const std::vector<Text>& names, bool clearsFirst)
{
    if (clearsFirst)
        clearSelectedObjects();
    select(names, true);
}

void LayoutPane::clearSelectedObjects(const LayoutObject* spared)
{
    for (const Ref<LayoutObject>& object : canvas_->objects()) {
        if (object != spared)
            object->setSelected(false);
    }
}

void LayoutPane::clearSelectedObjects0(const std::vector<Text>& names)
{
    select(names, false);
}

void LayoutPane::select(const std::vector<Text>& names, bool selected)
{
    for (const Ref<LayoutObject>& object : canvas_->objects()) {
        if (std::ranges::find(names, object->getName()) != names.end())
            object->setSelected(selected);
    }
}

// ---- Edits.

bool LayoutPane::removeObjects(const Objects& objects)
{
    for (const Ref<LayoutObject>& object : objects) {
        if (const int place = entries()->indexOf(object->getAssemblyLayout()); place >= 0)
            entries()->removeAt(place);
        canvas_->remove(object);
    }
    return !objects.empty();
}

void LayoutPane::keyPressed(platform::KeyEvent& event)
{
    const Objects selected = getSelectedObjects();
    if (event.code == key::del) {
        // Otherwise the shortcut of the application would remove them again.
        event.stopNow();
        if (removeObjects(selected))
            layoutChanged();
        return;
    }
    const std::optional<Position> step = stepOf(event.code);
    if (!step || selected.empty())
        return;
    for (const Ref<LayoutObject>& object : selected) {
        const Ref<VSAssemblyLayout> entry = object->getAssemblyLayout();
        const Position from = entry->getPosition();
        entry->setPosition({std::max(0.0, from.x + step->x), std::max(0.0, from.y + step->y)});
        object->setAssemblyLayout(entry);
    }
    event.stop();
    layoutChanged();
}

void LayoutPane::layoutChanged()
{
    if (!vscontext_)
        return;
    send(LAYOUT_CHANGE);
    vscontext_->setLastChanged();
    vscontext_->setChanged(true);
    refreshStatus();
}

void LayoutPane::refreshStatus()
{
    statusBar_->refreshLayoutStatus();
    resetActions();
}

void LayoutPane::resetActions()
{
    if (vscontext_)
        vscontext_->resetActions();
}

// ---- Drops from the layout tree.

void LayoutPane::dnd(platform::DragEvent& event)
{
    const Ref<AssetTransferable> assets = as<AssetTransferable>(Transferable::dragged());
    if (!assets || !layout_ || !vscontext_)
        return;
    const List<Ref<AssetEntry>>& dragged = assets->getAssetEntries();
    if (!std::ranges::all_of(dragged->items(), [this](const auto& entry) { return isAcceptable(*entry); }))
        return;
    if (event.type != on::dragDrop) {
        DragManager::accept(*this);
        return DragManager::setAction(platform::DragAction::copy);
    }
    platform::Point at = canvas_->stageToLocal(event.stage);
    for (const Ref<AssetEntry>& each : *dragged) {
        const Ref<VSAssemblyLayout> entry = makeEntry(*each, {std::floor(at.x), std::floor(at.y)});
        entries()->add(entry);
        addObject(entry);
        layoutChanged();
        at = at + platform::Point{kCascade, kCascade};
    }
}

bool LayoutPane::isAcceptable(const AssetEntry& entry) const
{
    if (entry.getType() == AssetEntry::COMPONENT)
        return !layout_->containAssembly(entry.getName()) && vscontext_->getObject(entry.getName());
    return entry.getType() == TOOLBOX_ELEMENT && as<PrintLayout>(layout_) && region_ != PRINT_CONTENT &&
           prototypeOf(entry);
}

Ref<VSAssemblyInfo> LayoutPane::prototypeOf(const AssetEntry& element) const
{
    return infoDic_ ? infoDic_->get(element.getName().view()).object<VSAssemblyInfo>() : nullptr;
}

Ref<VSAssemblyLayout> LayoutPane::makeEntry(const AssetEntry& dropped, const Position& place) const
{
    const Text name = dropped.getName();
    if (dropped.getType() == TOOLBOX_ELEMENT) {
        const Ref<VSAssemblyInfo> info = cloneOf(prototypeOf(dropped));
        info->setName(getNextObjectName(name));
        return make<VSEditableAssemblyLayout>(info, info->getName(), place,
                                              Dimension(70, name == u"Text" ? 18 : 36));
    }
    const Ref<VSObject> view = vscontext_->getObject(name);
    const auto entry = make<VSAssemblyLayout>(name, place, wholeSize(*view));
    entry->setDoubleCalendar(isDoubleCalendar(view.get()));
    return entry;
}

Text LayoutPane::getNextObjectName(const Text& kind) const
{
    const Text region = region_ == PRINT_HEADER   ? u"Header_"
                        : region_ == PRINT_FOOTER ? Text(u"Footer_")
                                                  : u"Content_";
    for (int number = 1;; ++number) {
        if (const Text name = region + kind + textOf(number); !layout_->containAssembly(name))
            return name;
    }
}

bool LayoutPane::isDoubleCalendar(const VSObject* view)
{
    const auto* calendar = as<const VSCalendar>(view);
    return calendar && calendar->isDoubleCalendar();
}

}  // namespace fl
