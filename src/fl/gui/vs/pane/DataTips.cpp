#include "fl/gui/vs/pane/DataTips.h"

#include "fl/control/Observers.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/gui/vs/RowsWait.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetViews.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kBesidePointer = 5;

// The opacity that an object wants for what it shows.
double alphaOf(const VSObject& asker)
{
    const auto* tip = asker.infoAs<TipVSAssemblyInfo>();
    const auto* pop = asker.infoAs<PopVSAssemblyInfo>();
    if (!tip && !pop)
        return -1;
    const double percent = platform::readInt(tip ? tip->getAlpha() : pop->getAlpha());
    return std::isnan(percent) ? 1 : percent / 100;
}

// Places an object inside a window, whose corner is the origin for everything in it. The places in an answer
// are meant like that, too.
void placeInside(VSAssemblyInfo& info, const Position& place, const Position& corner)
{
    if (auto* floating = as<FloatableVSAssemblyInfo>(&info))
        floating->setPixelOffset({});
    info.setPixelPosition(Position(place.x - corner.x, place.y - corner.y));
}

}  // namespace

class DataTips::Request : public ExpiringObserver
{
public:
    Request(DataTips& tips, const Subject& subject)
        : ExpiringObserver(Callback<bool>(&tips,
                                          [&tips, subject](bool gotThrough) {
                                              if (!gotThrough)
                                                  tips.failed(subject);
                                          })),
          tips_(&tips),
          subject_(subject),
          asked_(tips.asked_[subject])
    {}
    bool hasExpired() const override
    {
        return !tips_ || (subject_.first != Kind::flyoverInTurn && tips_->asked_[subject_] != asked_);
    }

private:
    Weak<DataTips> tips_;
    Subject subject_;
    std::pair<Text, Text> asked_;
};

DataTips::~DataTips()
{
    for (const Ref<DataTipView>& window : windows_)
        window->clear();
}

void DataTips::request(VSObject& asker, const Text& name, const Text& condition,
                       const std::optional<platform::Point>& point)
{
    if (!name.isFilled())
        return;
    const bool isTip = asker.infoAs<TipVSAssemblyInfo>();
    const Observer waiting = latest(isTip ? Kind::tip : Kind::popComponent, asker, condition);
    if (const Ref<DataTipView> known = window(name)) {
        known->cancelHide();
        if (known->isPopped() && known->getCondition() == condition)
            return;
    } else {
        createWindow(name, asker.getName());
    }
    asker_ = &asker;

    const platform::Point at =
        point ? pane_.localToStage(*point) : platform::Stage::current()->pointer().place();
    const auto event = make<GetTipViewEvent>(asker.getName(), condition,
                                             Position(at.x + kBesidePointer, at.y + kBesidePointer));
    const platform::Rect area = pane_.getTipArea();
    event->putNumber(u"xOrigin", area.x);
    event->putNumber(u"yOrigin", area.y);
    event->putNumber(u"w", area.width);
    event->putNumber(u"h", area.height);
    pane_.fireAssetEvent(event, waiting);
}

Observer DataTips::latest(Kind kind, const VSObject& asker, const Text& condition)
{
    const Subject subject(kind, kind >= Kind::flyover ? asker.getName() : Text());
    asked_[subject] = {asker.getName(), condition};
    const Ref<Request> request = make<Request>(*this, subject);
    if (kind == Kind::flyover)
        flyover_ = request;
    return request;
}

void DataTips::failed(const Subject& subject)
{
    // The same can be asked for again.
    TipUtil::reset();
    // What follows an object goes on with what was selected there until it hears that nothing is.
    const auto tellAgain = [this, subject] {
        const auto& [name, condition] = asked_[subject];
        const Ref<VSObject> asker = pane_.getObject(name);
        if (subject.first == Kind::flyoverInTurn && !condition.isFilled() && asker)
            TipUtil::refreshFlyover(asker.get(), condition);
    };
    if (pane_.awaitsRows())
        RowsWait::whenKnown(&pane_, {this, tellAgain});
}

void DataTips::noteRequest(const AssetEvent& request, const VSObject& asker)
{
    const bool shows = bool(request.getObject(u"tipX"));
    if (const auto* tip = asker.infoAs<TipVSAssemblyInfo>()) {
        if (shows)
            requested_.insert(asker.siblingName(tip->getTipView()));
        else if (tip->getFlyoverViews())
            for (const Text& name : *tip->getFlyoverViews())
                requested_.erase(asker.siblingName(name));
    } else if (const auto* pop = asker.infoAs<PopVSAssemblyInfo>(); pop && shows) {
        requested_.insert(asker.siblingName(pop->getPopComponent()));
    }
}

void DataTips::createWindow(const Text& name, const Text& askerName)
{
    const Ref<VSObject> shown = pane_.getBaseObject(name), asker = pane_.getBaseObject(askerName);
    if (!shown || !asker)
        return;
    EVPane::Views originals = SheetViews::stacked(shown->getChildren());
    std::erase(originals, shown);
    originals.insert(originals.begin(), shown);

    const double alpha = alphaOf(*asker);
    const bool hasGround = as<VSText>(shown) || !(as<VSOutput>(shown) || as<VSGroupContainer>(shown));
    const auto tip = make<DataTipView>(name, &pane_);
    tip->setAlpha(hasGround ? alpha : 0);
    for (const Ref<VSObject>& original : originals) {
        // What was chosen in an earlier copy, and not applied, went to the original.
        const Ref<Object> unapplied = original->isVisible() ? nullptr : original->unapplied();
        if (unapplied)
            original->takeBack();
        const Ref<Object> marked = original->isVisible() ? nullptr : original->marked();
        const Ref<VSAssemblyInfo> info = cloneOf(original->getAssemblyInfo());
        // The text isn't copied with the info. The server sends it, but an answer may leave out a child.
        if (auto* text = as<TextVSAssemblyInfo>(info))
            text->setText(original->infoAs<TextVSAssemblyInfo>()->getText());
        if (original != shown)
            placeInside(*info, original->getPixelPosition(), shown->getPixelPosition());
        const Ref<VSObject> view = pane_.createVSObject(info);
        if (asker->infoAs<TipVSAssemblyInfo>()) {
            view->setTipViewMode(true);
            view->setTipViewAlpha(alpha);
        } else if (asker->infoAs<PopVSAssemblyInfo>()) {
            view->setPopComponentMode(true);
            view->setPopComponentAlpha(alpha);
        }
        tip->addComponent(view);
        // The copy takes them with the answer.
        if (unapplied && !original->unapplied())
            pane_.unapplied_[original->getName()] = unapplied;
        if (marked) {
            pane_.marked_[original->getName()] = marked;
            // The next tap elsewhere would clear it there, and take it off what follows it.
            original->restoreMarked({});
        }
    }
    tip->listen(DataTipView::DATATIP_OUT, Handler(this, u"out", [this, name] { hide(name, false); }));

    if (const Ref<DataTipView> outer = window(askerName))
        outer->setDataTipView(tip);
    windows_.push_back(tip);
    pane_.views_->forgetContainers();
    tip->init();
}

void DataTips::show(const Ref<VSAssemblyInfo>& info, const Ref<ValueList>& childInfos, const Text& condition)
{
    if (!info)
        return;
    childInfos_ = childInfos;
    const Ref<DataTipView> tip = window(info->getAbsoluteName());
    if (!tip)
        return;
    tip->hide(true);
    for (const Ref<VSObject>& view : tip->getComponents()) {
        // A child that the answer leaves out keeps its present info.
        if (const auto own = view->getName() == tip->getName() ? info : childInfo(view->getName()))
            pane_.refreshVSObject(*view, own);
    }
    tip->setCondition(condition);
    // Another sheet may be in front by now.
    if (asker_ && asker_->isOnStage() && asker_->isShown())
        tip->show();
}

Ref<VSAssemblyInfo> DataTips::childInfo(const Text& name) const
{
    for (int i = 0; childInfos_ && i < childInfos_->size(); ++i) {
        const auto info = childInfos_->at(i).object<VSAssemblyInfo>();
        if (info && info->getAbsoluteName() == name)
            return info;
    }
    return {};
}

void DataTips::keepPlace(VSAssemblyInfo& info) const
{
    const Ref<VSObject> shown = view(info.getAbsoluteName());
    if (!shown)
        return;
    info.setPixelPosition(shown->getAssemblyInfo()->getPixelPosition());
    const auto* placed = shown->infoAs<FloatableVSAssemblyInfo>();
    if (auto* floating = as<FloatableVSAssemblyInfo>(&info); floating && placed)
        floating->setPixelOffset(placed->getPixelOffset());
}

void DataTips::hide(const Text& name, bool atOnce)
{
    if (const Ref<DataTipView> tip = window(name))
        tip->hide(atOnce);
}

void DataTips::hideAll()
{
    for (const Ref<DataTipView>& window : windows_)
        window->hide(true, true);
}

void DataTips::clear()
{
    for (const Ref<VSObject>& view : views()) {
        if (const Ref<Object> marked = view->marked())
            pane_.marked_[view->getName()] = marked;
        const Ref<Object> unapplied = view->unapplied();
        if (unapplied)
            pane_.unapplied_[view->getName()] = unapplied;
        // The original keeps it until there is another copy.
        if (const Ref<VSObject> original = pane_.getBaseObject(view->getName()))
            pane_.refreshVSObject(*original, original->getAssemblyInfo());
    }
    for (const Ref<DataTipView>& window : std::exchange(windows_, {}))
        window->clear();
    pane_.views_->forgetContainers();
}

Ref<DataTipView> DataTips::window(const Text& name) const
{
    const auto found = std::find_if(windows_.begin(), windows_.end(),
                                    [&](const auto& window) { return window->getName() == name; });
    return found == windows_.end() ? nullptr : *found;
}

Ref<VSObject> DataTips::view(const Text& name) const
{
    for (const Ref<VSObject>& view : views()) {
        if (view->getName() == name)
            return view;
    }
    return {};
}

std::vector<Ref<VSObject>> DataTips::views() const
{
    std::vector<Ref<VSObject>> all;
    for (const Ref<DataTipView>& window : windows_)
        all.insert(all.end(), window->getComponents().begin(), window->getComponents().end());
    return all;
}

std::vector<Ref<VSObject>> DataTips::visibleViews() const
{
    std::vector<Ref<VSObject>> all = views();
    std::erase_if(all, [](const Ref<VSObject>& view) { return !view->isShown(); });
    return all;
}

}  // namespace fl
