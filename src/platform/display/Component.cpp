/*
 * Runs a component's life in the display tree: joining and leaving a parent, wanted and given
 * sizes, the deferred passes, and styles. Children come in through addChild and go out through
 * removeChild, which tell the handlers and leave the list itself to attach and detach. Handlers
 * may change the tree meanwhile, so the loops that call them go over copies, and parents are
 * checked again afterwards. Changes to a wanted size reach the parent through childResized, and
 * runPass carries out the passes. Style changes travel down the subtree and sideways to borrowers.
 */
#include "platform/display/Component.h"

#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"

#include <cmath>
#include <limits>

namespace platform {

namespace {

const Name kEnabled = u"enabled";

}  // namespace

// The properties that most components never set.
struct Component::Rules
{
    // In hundredths of the parent's size: 50 in a room of 300 gives 150. NaN turns the share off.
    double percentWidth = kNaN;
    double percentHeight = kNaN;
    // NaN means no limit, because each comparison with it in `within` is false.
    double minWidth = kNaN;
    double minHeight = kNaN;
    double maxWidth = kNaN;
    double maxHeight = kNaN;
    Constraints constraints;
    int tabIndex = -1;
    Text toolTip;
    Weak<FocusManager> focusManager;
    Weak<Component> styleLender;
    std::vector<Name> borrowedStyles;
    // The way back from a lender to those that borrow from it. Entries may be out of date until
    // tellBorrowers sweeps them out.
    std::vector<Weak<Component>> borrowers;
};

// All three passes count as asked for from the start, so the first round needs no request.
Component::Component()
    : styleAge_(StyleSheet::age()),
      enabled_(true),
      childrenTakePointer_(true),
      hitWhole_(false),
      canFocus_(false),
      tabStop_(true),
      childrenCanFocus_(true),
      created_(false),
      complete_(false),
      sizeGiven_(false),
      asked_(Frames::properties | Frames::measuring | Frames::layout)
{
    // componentOf casts on the strength of this flag alone, so it may be true only for objects of
    // this class.
    isComponent_ = true;
}

Component::~Component()
{
    // A child outlives its parent when somebody else holds a Ref to it, and must not go on
    // pointing here.
    for (const Ref<DisplayObject>& child : children_)
        child->parent_ = nullptr;
}

// For writing: the block is allocated at first use and then stays. Many setters compare with the
// current value first, so that setting a default allocates nothing.
Component::Rules& Component::rules()
{
    if (!rules_)
        rules_ = std::make_unique<Rules>();
    return *rules_;
}

// For reading: components without rules share one default block. It is never freed, so it can
// still be read while static objects are destroyed at exit.
const Component::Rules& Component::rulesOrDefault() const
{
    static const Rules& unset = *new Rules();
    return rules_ ? *rules_ : unset;
}

// ---- The tree.

DisplayObject* Component::childAt(int index) const
{
    if (index < 0 || index >= childCount())
        detail::throwMissing("no child at this index");
    return children_[std::size_t(index)].get();
}

int Component::childIndex(const DisplayObject* child) const
{
    for (std::size_t i = 0; i < children_.size(); ++i) {
        if (children_[i] == child)
            return int(i);
    }
    return -1;
}

// A negative index puts the child in front of all others. Handlers of the removal and of `added`
// may move the child again, so the steps for the stage run only if it is still here.
void Component::addChild(const Ref<DisplayObject>& given, int index, Place place)
{
    const Ref<DisplayObject> child = given;  // the caller's may stand in the list that it leaves now
    if (!child)
        detail::throwMissing("no child to add");
    if (isInside(child.get()))
        throw std::invalid_argument("an object can't become its own child");
    if (child->parent_ == this) {
        setChildIndex(child.get(), index < 0 ? childCount() - 1 : index);
        return;
    }
    if (index > childCount())
        detail::throwMissing("no place for a child at this index");

    Hold hold;
    if (Component* before = child->parent_) {
        if (place == Place::kept) {
            // The position goes out through the old parent and back in through this one. With
            // parents at x 100 and 30, unscaled, a child at 10 lies at 110 on the stage and gets
            // 80 here.
            const Point kept = stageToLocal(before->localToStage({child->x_, child->y_}));
            before->removeChild(child.get());
            child->move(kept.x, kept.y);
        } else {
            before->removeChild(child.get());
        }
        // The child was moved in a handler of its own removal, so the removal is completed here.
        if (child->parent_)
            child->parent_->detach(*child);
    }

    attach(child, index);
    child->tell(on::added, true);

    // Off the stage the work ends here; enterStage tells the child once this component arrives
    // there itself.
    if (child->parent_ != this || !toldOnStage_)
        return;
    enterStage(*child);
    Component* component = componentOf(child.get());
    if (!component || !component->toldOnStage_)
        return;
    component->create();
    // detach has noted the old parent if the child was created by then. Back under the same parent
    // it needs no notice, but under another one any inherited style may differ.
    if (component->styledIn_.wasSet() && component->styledIn_ != this)
        component->tellStyleChanged({});
}

// Only changes the list and sends no events; Container::takeElements relies on that. The child
// must have left its old parent by now.
void Component::attach(const Ref<DisplayObject>& child, int index)
{
    // Handlers of a removal may have changed the list since the index was given.
    const bool isLast = index < 0 || index > childCount();
    children_.insert(isLast ? children_.end() : children_.begin() + index, child);
    child->parent_ = this;
    if (Component* component = componentOf(child.get()))
        Frames::passUp(*component);
    child->damage();
    childAdded(*child);
    if (layoutDependsOn(*child))
        childrenChanged();
}

// The child stays in the list until its handlers have run, so they still find its parent.
// `leaving_` makes a second removal from inside a handler do nothing.
void Component::removeChild(DisplayObject* given)
{
    if (!given || given->parent_ != this || given->leaving_)
        return;
    Hold hold;
    const Ref<DisplayObject> child(given);
    child->leaving_ = true;
    if (child->toldOnStage_) {
        FocusManager::leaving(*child);
        leaveStage(*child);
    }
    child->tell(on::removed, true);
    child->leaving_ = false;
    // If a handler gave the child to another parent, addChild has detached it already.
    if (child->parent_ == this)
        detach(*child);
}

void Component::removeAllChildren()
{
    for (const Ref<DisplayObject>& child : std::vector(children_))
        removeChild(child.get());
}

// The caller must hold a Ref to the child: erasing it from the list may drop the last other one,
// and the child is still used after that.
void Component::detach(DisplayObject& child)
{
    if (isOnStage()) {
        Renderer::damageLeaving(child);
        Frames::wake();
    }
    if (Component* component = componentOf(&child)) {
        // A size given by this parent binds no longer, so the next fit is free to follow the
        // child's own wish.
        component->sizeGiven_ = false;
        if (component->created_)
            component->styledIn_ = this;
    }
    // Asked before childRemoved, since Container drops the child from its elements there and might
    // then answer no.
    const bool isMissed = layoutDependsOn(child);
    children_.erase(children_.begin() + childIndex(&child));
    child.parent_ = nullptr;
    childRemoved(child);
    if (isMissed)
        childrenChanged();
}

void Component::setChildIndex(DisplayObject* child, int index)
{
    const int from = childIndex(child);
    if (from < 0 || index < 0 || index >= childCount())
        detail::throwMissing("no such child or index");
    if (from == index)
        return;
    // Rotating shifts the children in between by one. Moving A from 0 to 2 turns A B C D into B C
    // A D; moving D from 3 to 1 turns it into A D B C.
    const auto first = children_.begin();
    if (from < index)
        std::rotate(first + from, first + from + 1, first + index + 1);
    else
        std::rotate(first + index, first + from, first + from + 1);
    child->damage();
}

// Handlers may change the tree meanwhile. So this goes through copies of the lists; children that come later
// are told by `addChild`.
void Component::enterStage(DisplayObject& object)
{
    if (object.toldOnStage_)
        return;
    // Set before telling, so that a handler that leads back here doesn't have the object told
    // twice.
    object.toldOnStage_ = true;
    object.tell(on::addedToStage);
    Component* component = componentOf(&object);
    if (!component)
        return;
    for (const Ref<DisplayObject>& child : std::vector(component->children_)) {
        if (child->parent_ == component && component->toldOnStage_)
            enterStage(*child);
    }
}

// Goes from parent to child, as on the way in. An object that isn't marked as on the stage is
// skipped with everything below it.
void Component::leaveStage(DisplayObject& object)
{
    if (!object.toldOnStage_)
        return;
    object.toldOnStage_ = false;
    object.tell(on::removedFromStage);
    Component* component = componentOf(&object);
    if (!component)
        return;
    for (const Ref<DisplayObject>& child : std::vector(component->children_)) {
        if (child->parent_ == component)
            leaveStage(*child);
    }
}

// May run many times: later calls only catch up with a changed style sheet and go on to the
// children. `created_` is set before createChildren, so a nested call can't start that again.
void Component::create()
{
    if (styleAge_ != StyleSheet::age()) {
        styleAge_ = StyleSheet::age();
        guarded([&] { styleChanged({}); });
    }
    if (!created_) {
        created_ = true;
        guarded([&] { createChildren(); });
    }
    for (const Ref<DisplayObject>& child : std::vector(children_)) {
        if (Component* component = componentOf(child.get()); component && component->parent() == this)
            component->create();
    }
}

// ---- Pointer and keys.

void Component::setEnabled(bool enabled)
{
    if (enabled_ == enabled)
        return;
    enabled_ = enabled;
    tellChange(kEnabled, !enabled, enabled);
    // Looked at after the change was told, since a handler may have moved the focus already.
    if (!enabled && hasFocus())
        FocusManager::passOn(*this);
}

bool Component::hits(Point local) const
{
    return (hitWhole_ && Rect{0, 0, width(), height()}.contains(local)) || DisplayObject::hits(local);
}

int Component::tabIndex() const
{
    return rulesOrDefault().tabIndex;
}

void Component::setTabIndex(int index)
{
    if (tabIndex() != index)
        rules().tabIndex = index;
}

// The base only translates the part into the parent's coordinates and hands it up; scrolling takes
// an override on the way.
void Component::bringIntoSight(const Rect& part)
{
    if (parent())
        parent()->bringIntoSight(mapped(toParent(), part));
}

void Component::setFocus()
{
    if (FocusManager* manager = focusManager())
        manager->setFocus(this);
}

bool Component::hasFocus() const
{
    return FocusManager::focused() == this;
}

// The nearest manager wins, beginning with one set on this component itself.
FocusManager* Component::focusManager() const
{
    for (const Component* owner = this; owner; owner = owner->parent()) {
        if (FocusManager* manager = owner->rulesOrDefault().focusManager.get())
            return manager;
    }
    return nullptr;
}

void Component::setFocusManager(FocusManager* manager)
{
    rules().focusManager = manager;
}

Text Component::toolTip() const
{
    return rulesOrDefault().toolTip;
}

void Component::setToolTip(const Text& tip)
{
    if (toolTip() != tip)
        rules().toolTip = tip;
}

// ---- Sizes.

namespace {

// The minimum is applied last and so beats a smaller maximum: 50 with a minimum of 40 and a
// maximum of 30 becomes 30, then 40.
double within(double size, double least, double most)
{
    if (size > most)
        size = most;
    return size < least ? least : size;
}

double pick(double first, double second)
{
    return std::isnan(first) ? second : first;
}

}  // namespace

// A room of NaN makes every percentage NaN too, which leaves the explicit or measured size.
Size Component::preferredSize() const
{
    return sizeIn({kNaN, kNaN});
}

// With 25 percent, a room 400 wide and no explicit width, the result is 400 * 25 / 100 = 100,
// whatever was measured. If the room or the percentage is NaN, so is the product, and the measured
// width counts.
Size Component::sizeIn(Size room) const
{
    const Rules& rules = rulesOrDefault();
    return withinLimits(
        {pick(explicitWidth_, pick(room.width * rules.percentWidth / 100, measuredWidth_)),
         pick(explicitHeight_, pick(room.height * rules.percentHeight / 100, measuredHeight_))});
}

Size Component::withinLimits(Size size) const
{
    const Rules& rules = rulesOrDefault();
    return {within(size.width, rules.minWidth, rules.maxWidth),
            within(size.height, rules.minHeight, rules.maxHeight)};
}

// Runs a change that affects the wanted size, and tells the parent if that size has changed.
template <class Change>
void Component::changeWish(Change change)
{
    // Both sizes are compared, as either can change alone: the wish while the parent's size holds,
    // or the real size through a percentage, which preferredSize leaves out.
    const Size wished = preferredSize();
    const Size size{width(), height()};
    change();
    fit();
    if (parent() && (wished != preferredSize() || size != Size{width(), height()}))
        parent()->childResized(*this);
}

// Decides for each axis: an explicit size beats the one that the parent gave, and that one beats
// percentage and measurement.
void Component::fit()
{
    const Size wished = sizeIn(parent() ? Size{parent()->width(), parent()->height()} : Size{kNaN, kNaN});
    const bool isGiven = sizeGiven_;
    setActualSize(isGiven && std::isnan(explicitWidth_) ? width() : wished.width,
                  isGiven && std::isnan(explicitHeight_) ? height() : wished.height);
    // setActualSize marks any size as given by the parent. This one was the component's own
    // choice, so the earlier mark is put back.
    sizeGiven_ = isGiven;
}

void Component::setExplicitSize(double width, double height)
{
    changeWish([&] {
        explicitWidth_ = width;
        explicitHeight_ = height;
        // An explicit size replaces the percentage on its axis, while NaN only withdraws the
        // explicit size and leaves the percentage alone.
        if (!std::isnan(width) && !std::isnan(percentWidth()))
            rules().percentWidth = kNaN;
        if (!std::isnan(height) && !std::isnan(percentHeight()))
            rules().percentHeight = kNaN;
    });
}

void Component::setWidth(double width)
{
    setExplicitSize(width, explicitHeight_);
}

void Component::setHeight(double height)
{
    setExplicitSize(explicitWidth_, height);
}

void Component::setActualSize(double width, double height)
{
    // Set even when the size stays the same, since from now on the parent's choice holds against a
    // new measurement.
    sizeGiven_ = true;
    if (sameNumber(width, this->width()) && sameNumber(height, this->height()))
        return;
    DisplayObject::setActualSize(width, height);
    requestLayout();
}

void Component::setMeasured(double width, double height)
{
    const auto store = [&] {
        measuredWidth_ = width;
        measuredHeight_ = height;
    };
    // In the measuring pass, sizes are compared only at its end, since subclasses add to what their base has
    // measured.
    if (running_ & Frames::measuring)
        store();
    else
        changeWish(store);
}

void Component::childResized(DisplayObject& child)
{
    if (layoutDependsOn(child))
        childrenChanged();
}

bool Component::layoutDependsOn(const DisplayObject& child) const
{
    return child.takesRoom_ && child.isComponent_;
}

double Component::percentWidth() const
{
    return rulesOrDefault().percentWidth;
}

double Component::percentHeight() const
{
    return rulesOrDefault().percentHeight;
}

double Component::minWidth() const
{
    return rulesOrDefault().minWidth;
}

double Component::minHeight() const
{
    return rulesOrDefault().minHeight;
}

double Component::maxWidth() const
{
    return rulesOrDefault().maxWidth;
}

double Component::maxHeight() const
{
    return rulesOrDefault().maxHeight;
}

void Component::setPercentWidth(double percent)
{
    if (sameNumber(percent, percentWidth()))
        return;
    rules().percentWidth = percent;
    // Otherwise the explicit width would win in sizeIn and the percentage would have no effect.
    if (!std::isnan(percent))
        explicitWidth_ = kNaN;
    fit();
    // Told without comparing, because preferredSize ignores percentages and would show no
    // difference.
    if (parent())
        parent()->childResized(*this);
}

void Component::setPercentHeight(double percent)
{
    if (sameNumber(percent, percentHeight()))
        return;
    rules().percentHeight = percent;
    if (!std::isnan(percent))
        explicitHeight_ = kNaN;
    fit();
    if (parent())
        parent()->childResized(*this);
}

void Component::setMinWidth(double width)
{
    if (!sameNumber(width, minWidth()))
        changeWish([&] { rules().minWidth = width; });
}

void Component::setMinHeight(double height)
{
    if (!sameNumber(height, minHeight()))
        changeWish([&] { rules().minHeight = height; });
}

void Component::setMaxWidth(double width)
{
    if (!sameNumber(width, maxWidth()))
        changeWish([&] { rules().maxWidth = width; });
}

void Component::setMaxHeight(double height)
{
    if (!sameNumber(height, maxHeight()))
        changeWish([&] { rules().maxHeight = height; });
}

Component::Constraints Component::constraints() const
{
    return rulesOrDefault().constraints;
}

void Component::setConstraints(const Constraints& constraints)
{
    const Constraints now = this->constraints();
    if (sameNumber(now.left, constraints.left) && sameNumber(now.top, constraints.top) &&
        sameNumber(now.right, constraints.right) && sameNumber(now.bottom, constraints.bottom) &&
        sameNumber(now.horizontalCenter, constraints.horizontalCenter) &&
        sameNumber(now.verticalCenter, constraints.verticalCenter))
        return;
    // Constraints play no part in sizeIn, so there is nothing to fit; the parent's layout has to
    // act on them.
    rules().constraints = constraints;
    if (parent())
        parent()->childResized(*this);
}

// ---- Passes.

void Component::runPass(unsigned char pass)
{
    asked_ &= ~pass;
    // While this bit is set, setMeasured only stores. If a base measures 100 and its subclass then
    // 120, the changeWish around `measure` compares once, with 120.
    running_ |= pass;
    if (pass == Frames::properties)
        guarded([&] { commitProperties(); });
    else if (pass == Frames::measuring)
        changeWish([&] { guarded([&] { measure(); }); });
    else
        layOut();
    running_ &= ~pass;
}

void Component::layOut()
{
    // A child that is resized may add other children.
    for (std::size_t i = 0; i < children_.size(); ++i) {
        const Ref<DisplayObject> object = children_[i];
        Component* child = componentOf(object.get());
        // A percentage follows this component's size, so it is worked out before each layout. fit
        // leaves `sizeGiven_` off, so the next layout does it again.
        if (child && !child->sizeGiven_ && child->hasPercent())
            child->fit();
    }
    guarded([&] { updateDisplayList(width(), height()); });
}

bool Component::hasPercent() const
{
    return rules_ && !(std::isnan(rules_->percentWidth) && std::isnan(rules_->percentHeight));
}

void Component::requestProperties()
{
    Frames::request(*this, Frames::properties);
}

void Component::requestMeasure()
{
    Frames::request(*this, Frames::measuring);
}

void Component::requestLayout()
{
    Frames::request(*this, Frames::layout);
}

void Component::requestAll()
{
    requestProperties();
    requestMeasure();
    requestLayout();
}

// ---- Styles.

Value Component::style(Name key) const
{
    return StyleSheet::lookUp(*this, key);
}

double Component::styleNumber(Name key, double fallback) const
{
    const Value value = style(key);
    return value.isNumber() ? value.number() : fallback;
}

Text Component::styleText(Name key) const
{
    return style(key).text();
}

bool Component::styleFlag(Name key) const
{
    return style(key).flag();
}

Value Component::ownStyle(Name key) const
{
    const Value own = styles_ ? styles_->get(key) : Value();
    if (own || !rules_)
        return own;
    const std::vector<Name>& borrowed = rules_->borrowedStyles;
    const bool isBorrowed = std::find(borrowed.begin(), borrowed.end(), key) != borrowed.end();
    const Ref<Component> lender = isBorrowed ? rules_->styleLender.lock() : Ref<Component>();
    // The lender does its full lookup, so the borrower also gets what the lender itself only
    // inherits.
    return lender ? lender->style(key) : Value();
}

void Component::setStyle(Name key, const Value& value)
{
    if (!styles_)
        styles_ = std::make_unique<StyleNode>();
    if (!styles_->set(key, value))
        return;
    // An inherited style may show anywhere below, so the whole subtree is told, borrowers
    // included. Any other concerns just this component and its borrowers.
    if (StyleSheet::isInherited(key)) {
        tellStyleChanged(key);
        return;
    }
    guarded([&] { styleChanged(key); });
    tellBorrowers(key);
}

void Component::setStyleName(Name name)
{
    if (styleName_ == name)
        return;
    styleName_ = name;
    tellStyleChanged({});
}

// Replaces an earlier lender, whose list keeps its entry until tellBorrowers there sees that
// `styleLender` points elsewhere. Lenders must not form a ring, since notices follow these links.
void Component::borrowStyles(Component& from, std::vector<Name> keys)
{
    rules().styleLender = &from;
    rules().borrowedStyles = std::move(keys);
    std::vector<Weak<Component>>& borrowers = from.rules().borrowers;
    // Keeps one entry for each borrower, which would otherwise be told twice.
    std::erase(borrowers, Weak<Component>(this));
    borrowers.emplace_back(this);
    tellStyleChanged({});
}

void Component::styleChanged(Name)
{
    requestMeasure();
    requestLayout();
}

void Component::tellStyleChanged(Name key)
{
    // Brings the age up to date, so that `create` doesn't announce the same style sheet again.
    styleAge_ = StyleSheet::age();
    guarded([&] { styleChanged(key); });
    tellBorrowers(key);
    for (const Ref<DisplayObject>& child : std::vector(children_)) {
        if (Component* component = componentOf(child.get()))
            component->tellStyleChanged(key);
    }
}

void Component::tellBorrowers(Name key)
{
    if (!rules_ || rules_->borrowers.empty())
        return;
    std::erase_if(rules_->borrowers, [&](const Weak<Component>& borrower) {
        return !borrower || borrower->rulesOrDefault().styleLender != this;
    });
    // A borrower that is told may borrow anew and change the list, hence the copy.
    for (const Weak<Component>& weak : std::vector(rules_->borrowers)) {
        const Ref<Component> borrower = weak.lock();
        if (!borrower)
            continue;
        const std::vector<Name>& keys = borrower->rules_->borrowedStyles;
        if (key.isNone() || std::find(keys.begin(), keys.end(), key) != keys.end())
            borrower->tellStyleChanged(key);
    }
}

}  // namespace platform
