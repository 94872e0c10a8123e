#include "platform/display/Skin.h"

#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace platform {

namespace {

constexpr std::uint32_t kDrawnFor = 0xCCCCCC;

std::unordered_map<Name, const ClassInfo*>& classes()
{
    static auto& classes = *new std::unordered_map<Name, const ClassInfo*>();
    return classes;
}

ColourMatrix tinting(std::uint32_t colour)
{
    const auto shift = [&](int bits) {
        return double((colour >> bits) & 0xFF) - double((kDrawnFor >> bits) & 0xFF);
    };
    return {{1, 0, 0, 0, shift(16),  //
             0, 1, 0, 0, shift(8),   //
             0, 0, 1, 0, shift(0),   //
             0, 0, 0, 1, 0}};
}

}  // namespace

Name look::stateOf(bool isEnabled, bool isDown, bool isOver, bool isSelected)
{
    if (!isEnabled)
        return isSelected ? disabledAndSelected : disabled;
    if (isDown)
        return isSelected ? downAndSelected : down;
    if (isOver)
        return isSelected ? overAndSelected : over;
    return isSelected ? upAndSelected : up;
}

Skin::Skin()
{
    setTakesPointer(false);
}

SkinnedComponent* Skin::host() const
{
    return host_.get();
}

DisplayObject* Skin::part(Name name) const
{
    const auto found =
        std::find_if(parts_.begin(), parts_.end(), [&](const Part& part) { return part.name == name; });
    return found == parts_.end() ? nullptr : found->object.get();
}

void Skin::setPart(Name name, const Ref<DisplayObject>& part)
{
    const auto old =
        std::find_if(parts_.begin(), parts_.end(), [&](const Part& p) { return p.name == name; });
    if (old != parts_.end()) {
        const Ref<DisplayObject> gone = old->object;
        if (gone == part)
            return;
        parts_.erase(old);
        if (host_)
            host_->detachPart(name, *gone);
    }
    if (!part)
        return;
    parts_.push_back({name, part});
    if (host_)
        host_->attachPart(name, *part);
}

void Skin::dropParts()
{
    while (!parts_.empty())
        setPart(parts_.back().name, {});
}

bool Skin::isIn(const look::States& states) const
{
    return std::find(states.begin(), states.end(), state_) != states.end();
}

void Skin::setState(Name state)
{
    if (state_ == state)
        return;
    state_ = state;
    for (std::size_t i = 0; i < rules_.size(); ++i) {
        if (rules_[i].isIn == isIn(rules_[i].states))
            continue;
        rules_[i].isIn = !rules_[i].isIn;
        const StateRule rule = rules_[i];  // it may add others
        rule.apply(rule.isIn);
    }
    stateChanged();
    requestLayout();
}

void Skin::during(const look::States& states, std::function<void(bool)> apply)
{
    const bool isIn = this->isIn(states);
    rules_.push_back({states, apply, isIn});
    if (isIn)
        apply(true);
}

void Skin::showDuring(const look::States& states, const Ref<DisplayObject>& child, Name part)
{
    const auto show = [this, child, part](bool isIn) {
        child->setVisible(isIn);
        child->setTakesRoom(isIn);
        if (!part.isNone())
            setPart(part, isIn ? child : Ref<DisplayObject>());
    };
    show(false);
    during(states, show);
}

void Skin::setTint(double colour)
{
    if (sameNumber(tint_, colour))
        return;
    tint_ = colour;
    for (const Ref<DisplayObject>& child : children())
        tint(*child);
}

void Skin::keepColours(const Ref<DisplayObject>& child)
{
    untinted_.emplace_back(child);
    if (!std::isnan(tint_))
        child->setFilters({});
}

void Skin::childAdded(DisplayObject& child)
{
    Container::childAdded(child);
    if (!std::isnan(tint_))
        tint(child);
}

void Skin::tint(DisplayObject& child)
{
    if (std::find(untinted_.begin(), untinted_.end(), Weak<DisplayObject>(&child)) != untinted_.end())
        return;
    child.setFilters(std::isnan(tint_) ? std::vector<Filter>() : std::vector<Filter>{tinting(rgb24(tint_))});
}

void Skin::registerClass(const ClassInfo& skin)
{
    classes()[Name(Text::fromUtf8(skin.bareName()))] = &skin;
}

Ref<Skin> Skin::createFrom(const Value& skinClass)
{
    if (skinClass.isNone())
        return {};
    const ClassInfo* info = skinClass.token().info;
    if (const Text name = skinClass.text()) {
        const auto found = classes().find(Name(name));
        info = found == classes().end() ? nullptr : found->second;
    }
    const Ref<Object> made = info && info->make ? info->make() : Ref<Object>();
    const Ref<Skin> skin(dynamic_cast<Skin*>(made.get()));
    if (!skin)
        trace(u"no such skin: " + textOf(skinClass));
    return skin;
}

}  // namespace platform
