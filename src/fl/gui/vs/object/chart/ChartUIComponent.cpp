#include "fl/gui/vs/object/chart/ChartUIComponent.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/data/DataRef.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/region/DataAreas.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/ChartTiles.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/util/Tool.h"
#include "platform/control/Cursors.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"
#include "platform/net/Http.h"

namespace fl {

namespace {

constexpr double kPatience = 10'000;  // milliseconds
constexpr const Name* kTipEnds[] = {&on::press, &on::contextMenu, &on::keyDown};

Text operationAddress(const Text& operation, const EVPane& pane)
{
    return ContextManager::getUri() + u"?op=viewsheetweb&operation=" + operation + u"&vid=" +
           Tool::byteEncode(pane.getID());
}

Text sessionParameter()
{
    const Text session = ContextManager::getSessionId();
    return session ? u"&sessionid=" + session : Text();
}

Ref<platform::Component> makeLayer()
{
    const auto layer = make<platform::Component>();
    layer->setTakesPointer(false);
    return layer;
}

AreaList areasIn(const Ref<DefaultArea>& area)
{
    const auto* container = as<ContainerArea>(area);
    return container ? container->getAllAreas() : AreaList{area};
}

// Elements are numbered anew with each tree, so their numbers tell something only together with their tips.
// Where these hold no values, an element of a picture is the same one as long as it stays in its place.
Text idOf(const DefaultArea& area, bool hasPlace)
{
    const Ref<ChartDataPath> path = area.getChartDataPath();
    const auto* element = as<const InteractiveArea>(&area);
    if (!path || !element)
        return path ? path->getID() : Text();
    Text id = path->getID() + element->getToolTip();
    if (hasPlace && element->getTipTexts().empty()) {
        const Rect& box = element->getBounds();
        for (const double edge : {box.x, box.y, box.right(), box.bottom()})
            id = id + u" " + textOf(edge);
    }
    return id;
}

// An element stands for the values that it is grouped by, whatever it measures by now.
Text meaningOf(const DefaultArea& area, const VSChartInfo* binding)
{
    const auto* element = as<const InteractiveArea>(&area);
    const std::vector<Text> tip = element ? element->getTipTexts() : std::vector<Text>();
    // The author may have replaced all lines by a text of his own.
    Text meaning = element && tip.empty() ? element->getToolTip() : Text();
    for (std::size_t i = 0; i + 1 < tip.size(); i += 2) {
        if (!binding || !as<ChartAggregateRef>(binding->getFieldByName(tip[i])))
            meaning = meaning.orElse(textOf(element->getMeasureName())) + u"\n" + tip[i] + u"\t" + tip[i + 1];
    }
    return meaning;
}

auto byMeaning(const AreaList& areas, const VSChartInfo* binding)
{
    std::unordered_multimap<Text, Ref<DefaultArea>> meanings;
    for (const Ref<DefaultArea>& area : areas)
        meanings.emplace(meaningOf(*area, binding), area);
    return meanings;
}

}  // namespace

ChartUIComponent::ChartUIComponent() : window_(makeLayer()), content_(makeLayer()) {}

ChartUIComponent::~ChartUIComponent()
{
    platform::Cursors::remove(handCursor_);
}

void ChartUIComponent::constructed()
{
    UIComponent2::constructed();
    setVisible(false);
    setHitWhole(true);
    window_->setClips(true);
    window_->addChild(content_);
    addChild(window_);
    tiles_ = makeTiles();
    content_->addChild(tiles_);
    selectShape_ = addMarks();

    Tool::addLongPressListener(*this, {this, &ChartUIComponent::longPressHandler});
    listen(on::removedFromStage, Handler(this, &ChartUIComponent::leftStage));
    listen(on::contextMenu, Handler(this, &ChartUIComponent::openMenu));
    listenToDrags();
}

ChartContainer* ChartUIComponent::container() const
{
    return as<ChartContainer>(parent());
}

VSChartObj* ChartUIComponent::chart() const
{
    return container() ? container()->chart() : nullptr;
}

bool ChartUIComponent::setDataArea(const Ref<DefaultArea>& area)
{
    const AreaList former = selected_;
    const Ref<DefaultArea> formerArea = area_;
    forgetSelection();
    rolledOver_.reset();
    hideTip();

    area_ = area;
    setVisible(bool(area));
    if (!area)
        discardImage();
    const Dimension size = chart() ? chart()->getPictureSize() : Dimension();
    const bool isResized = std::exchange(pictureSize_, size) != size;
    for (const Ref<DefaultArea>& found : findLike(former, formerArea, isResized))
        addSelectedArea(found, false, true);
    paintSelectedAreas();
    return selected_.size() != former.size();
}

AreaList ChartUIComponent::findLike(const AreaList& former, const Ref<DefaultArea>& formerArea,
                                    bool isResized) const
{
    AreaList alike;
    if (!area_ || former.empty())
        return alike;
    const auto id = [&](const Ref<DefaultArea>& area) { return idOf(*area, formerArea && !isResized); };
    std::unordered_map<Text, bool> isHere;
    for (const Ref<DefaultArea>& area : former)
        isHere[id(area)] = false;
    for (const Ref<DefaultArea>& area : areasIn(area_)) {
        const auto found = isHere.find(id(area));
        if (found == isHere.end() || !found->first)
            continue;
        found->second = true;
        alike.push_back(area);
    }
    if (!formerArea || !chart() || std::ranges::all_of(isHere, [](const auto& area) { return area.second; }))
        return alike;
    const VSChartInfo* binding = chart()->getChartInfo();
    const auto then = byMeaning(areasIn(formerArea), binding), now = byMeaning(areasIn(area_), binding);
    for (const Ref<DefaultArea>& area : former) {
        const Text meaning = meaningOf(*area, binding);
        if (!isHere[id(area)] && meaning && then.count(meaning) == 1 && now.count(meaning) == 1)
            alike.push_back(now.find(meaning)->second);
    }
    return alike;
}

AreaList ChartUIComponent::presentOf(const AreaList& shown) const
{
    return shownArea() == area_ ? shown : findLike(shown, shown_);
}

Ref<DefaultArea> ChartUIComponent::presentOf(const Ref<DefaultArea>& shown) const
{
    const AreaList found = shown ? presentOf(AreaList{shown}) : AreaList();
    return found.empty() ? nullptr : found.front();
}

void ChartUIComponent::place(const Rect& box)
{
    move(box.x, box.y);
    setActualSize(box.width, box.height);
    scrollLayout();
}

void ChartUIComponent::scrollLayout()
{
    const Rect window = getWindow();
    const Point origin = getPrePosition();
    window_->move(window.x, window.y);
    window_->setActualSize(window.width, window.height);
    content_->move(-window.x - origin.x, -window.y - origin.y);
}

Rect ChartUIComponent::getImageBounds() const
{
    return {0, 0, area_->getBounds().width, area_->getBounds().height};
}

Point ChartUIComponent::pointer() const
{
    return isOnStage() ? stage()->pointer().placeIn(*this) : Point{kNaN, kNaN};
}

Ref<ChartTiles> ChartUIComponent::makeTiles()
{
    const auto tiles = make<ChartTiles>();
    tiles->tileFailed = {this, [this](const Text& reason, bool isLost) { tileFailed(reason, isLost); }};
    tiles->ended = {this, [this] {
                        if (container())
                            container()->pictureEnded();
                    }};
    return tiles;
}

Ref<platform::Shape> ChartUIComponent::addMarks()
{
    const auto shape = make<platform::Shape>();
    shape->setTakesPointer(false);
    content_->addChild(shape);
    return shape;
}

void ChartUIComponent::loadImage()
{
    if (const Text name = area_ ? getImageName() : Text())
        loadTiles(*tiles_, name, *area_, getImageBounds());
}

void ChartUIComponent::loadTiles(ChartTiles& tiles, const Text& name, const DefaultArea& area,
                                 const Rect& box) const
{
    const VSChartObj* view = chart();
    if (!view || !view->getContext())
        return;
    const Dimension size = view->getPictureSize();
    Text address = operationAddress(u"getAssemblyImage", *view->getContext()) + u"&aid=" +
                   Tool::byteEncode(view->getName());
    if (size.width > 0 && size.height > 0)
        address = address + u"&requiredSize=" + textOf(std::trunc(size.width)) + u"X" +
                  textOf(std::trunc(size.height));
    address = address + sessionParameter() + name + view->getPathParameter();
    tiles.load({address, textOf(platform::Clock::stamp()), area.getRows(), area.getCols(), box});
}

// Asks the server why a picture couldn't be made, and shows the reason.
void ChartUIComponent::tileFailed(const Text& reason, bool isLost)
{
    EVPane* pane = chart() ? chart()->getContext() : nullptr;
    if (!pane)
        return;
    // What the server can explain would only fail again.
    const Callback<> unexplained = isLost ? Callback<>(chart(), &VSChartObj::picturesLost) : Callback<>();
    const auto request = make<platform::HttpLoad>();
    request->complete = {pane, [pane, unexplained, answer = request.get()] {
                             const Text message(QString::fromUtf8(answer->body()));
                             const Ref<AnalyzerContext> context = pane->getAnalyzerContext();
                             if (context && message.isFilled())
                                 context->showMessage(message, ZandleConstants::ERROR, {});
                             else
                                 unexplained();
                         }};
    request->ioFailure = request->securityFailure = [reason, unexplained](const Text&) {
        trace(u"Image loading failed: " + reason);
        unexplained();
    };
    platform::HttpRequest question;
    question.address = operationAddress(u"getErrorMessage", *pane) + sessionParameter();
    question.timeLimit = kPatience;
    request->get(question);
}

void ChartUIComponent::discardImage()
{
    shown_.reset();
    for (ChartTiles* picture : pictures())
        picture->discard();
}

std::vector<ChartTiles*> ChartUIComponent::pictures() const
{
    return {tiles_.get()};
}

bool ChartUIComponent::isLoaded() const
{
    return tiles_->isLoaded();
}

void ChartUIComponent::clear()
{
    ChartUIComponent::setDataArea({});
    leftStage();
}

void ChartUIComponent::leftStage()
{
    hideTip();
    cancelHyperlinkCursor();
}

void ChartUIComponent::forgetSelection()
{
    selected_.clear();
    selectedSet_.clear();
}

void ChartUIComponent::clearSelectedAreas()
{
    if (selected_.empty())
        return;
    forgetSelection();
    selectionChanged();
}

void ChartUIComponent::setSelectionType(const Text& type)
{
    if (type != selectionType_)
        clearSelectedAreas();
    selectionType_ = type;
    setRolledOver({});
}

void ChartUIComponent::setSelection(const ChartUIComponent& other)
{
    selected_ = other.selected_;
    selectedSet_ = other.selectedSet_;
    selectionType_ = other.selectionType_;
}

Callback<> ChartUIComponent::keptSelection()
{
    return {this, [this, selected = selected_, area = area_, type = selectionType_] {
                forgetSelection();
                selectionType_ = type;
                for (const Ref<DefaultArea>& found : findLike(selected, area))
                    addSelectedArea(found, false, true);
                paintSelectedAreas();
            }};
}

void ChartUIComponent::reset()
{
    clearSelectedAreas();
    setRolledOver({});
}

void ChartUIComponent::notifySelected(const DefaultArea& area)
{
    container()->setSelectionType(dynamic_cast<const SelectableArea&>(area).getSelectionType());
}

void ChartUIComponent::selectArea(const Ref<DefaultArea>& area, platform::ModifierKeys keys)
{
    if (!area)
        return;
    notifySelected(*area);
    if (!isSelected(area.get()) && area->getLabel())
        Tool::setClipStr(area->getLabel());
    addSelectedArea(area, keys.ctrl && !keys.shift, keys.alt || keys.shift);
    if (keys.shift)
        selectRun();
    selectionChanged();
}

// Selects everything between the first and the last selected area.
void ChartUIComponent::selectRun()
{
    const AreaList all = areasIn(area_);
    const auto isChosen = [this](const Ref<DefaultArea>& area) { return isSelected(area.get()); };
    const auto end = std::find_if(all.rbegin(), all.rend(), isChosen).base();
    for (auto area = std::find_if(all.begin(), end, isChosen); area != end; ++area) {
        if (as<SelectableArea>(*area))
            addSelectedArea(*area, false, true);
    }
}

void ChartUIComponent::addSelectedArea(const Ref<DefaultArea>& area, bool toggle, bool keep)
{
    if (toggle && isSelected(area.get()))
        return removeSelectedArea(area.get());
    if (!toggle && !keep && !container()->isMultiSelect())
        forgetSelection();
    if (selectedSet_.insert(area.get()).second)
        selected_.push_back(area);
}

void ChartUIComponent::removeSelectedArea(const DefaultArea* area)
{
    if (selectedSet_.erase(area))
        std::erase(selected_, area);
}

void ChartUIComponent::selectionChanged()
{
    paintSelectedAreas();
    if (container())
        container()->resetActions();
}

void ChartUIComponent::setRolledOver(const Ref<DefaultArea>& area)
{
    if (rolledOver_ == area)
        return;
    rolledOver_ = area;
    paintSelectedAreas();
}

void ChartUIComponent::clearMarks()
{
    selectMarks().clear();
}

void ChartUIComponent::paintSelectedAreas()
{
    clearMarks();
    const VSChartObj* view = chart();
    if (!view)
        return;
    for (const Ref<DefaultArea>& area : selected_) {
        if (const auto* selectable = as<SelectableArea>(area); selectable && area != rolledOver_)
            selectable->paintSelectedArea(marksOf(*area), view->getSelectedColor(), view->getSelectedAlpha());
    }
    if (const auto* over = as<RollOverArea>(rolledOver_))
        over->paintRollOverArea(marksOf(*rolledOver_), view->getRollOverColor(), view->getRollOverAlpha());
}

void ChartUIComponent::longPressHandler()
{
    if (const Text text = getCurrentToolTip(); text.isFilled())
        showTip(text);
    // The finger was there to read.
    if (tipTimer_ && chart()->isOnTouchScreen()) {
        stage()->pointer().dropTap();
        stage()->pointer().unfollow(*this);
    }
}

void ChartUIComponent::showTip(const Text& text)
{
    tipTimer_ = make<Timer>(getTipDelay(), 1, Callback<>(this, [this, text] {
                                if (platform::mouseIn(*this))
                                    showTip0(text);
                            }));
    tipTimer_->start();
}

void ChartUIComponent::showTip0(const Text& text)
{
    hideTip();
    tip_ = make<ToolTip2>();
    tip_->setTakesPointer(false);
    tip_->setChildrenTakePointer(false);
    tip_->setMultiline(true);
    tip_->setText(text);
    stage()->tips().addChild(tip_);
    platform::validateNow(*tip_);
    const Point finger = stage()->pointer().place();
    tip_->move(finger.x + 10, finger.y + 5);
    for (const Name* ends : kTipEnds)
        stage()->listen(*ends, Handler(this, &ChartUIComponent::hideTip), {.capture = true});
}

void ChartUIComponent::hideTip()
{
    tipTimer_.reset();
    const Ref<ToolTip2> tip = std::exchange(tip_, {});
    if (!tip || !tip->parent())
        return;
    for (const Name* ends : kTipEnds)
        tip->stage()->unlisten(*ends, Handler(this, &ChartUIComponent::hideTip), true);
    tip->parent()->removeChild(tip.get());
}

void ChartUIComponent::checkHyperlink(const DefaultArea* area)
{
    const auto* links = as<const HyperlinkArea>(area);
    if (!links || links->getHyperlinks().empty() || !chart()->isPermitted(GridObject::VIEW))
        return cancelHyperlinkCursor();
    if (!handCursor_) {
        handCursor_ = platform::Cursors::add(platform::StyleSheet::declared(u".Cursors", u"HandMouse"),
                                             platform::Cursors::Priority::medium, {-3, 0});
    }
}

void ChartUIComponent::cancelHyperlinkCursor()
{
    if (handCursor_)
        platform::Cursors::remove(std::exchange(handCursor_, 0));
}

void ChartUIComponent::showHyperlinkMenu(const DefaultArea* area)
{
    const auto* linked = as<const HyperlinkArea>(area);
    if (!linked || !chart()->isPermitted(GridObject::VIEW))
        return;
    const std::vector<Text> links = linked->getHyperlinks(), labels = linked->getHyperlinkLabels();
    if (links.empty() || showHyperlink(links))
        return;
    std::vector<HyperlinkItem> items;
    for (std::size_t i = 0; i < links.size(); ++i) {
        const bool isNamed = labels[i] && Tool::trimString(links[i]).isFilled();
        items.push_back(VSUtil::linkItem(isNamed ? labels[i] : ContextManager::getString(u"Hyperlink"),
                                         links[i], chart()->getContext()));
    }
    VSUtil::showHyperLinkMenu(items, *this);
}

bool ChartUIComponent::canBrush() const
{
    return area_ && chart()->isInteractiveEnabled() && !chart()->isChangedByScript();
}

void ChartUIComponent::brush(const Text& keys) const
{
    if (keys.isFilled())
        chart()->fireAssetEvent(make<BrushEvent>(chart()->getName(), keys));
}

platform::ModifierKeys ChartUIComponent::keysOf(const platform::PointerEvent& event)
{
    return {event.ctrl, event.shift, event.alt};
}

}  // namespace fl
