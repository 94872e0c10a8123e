#include "fl/widget/tip/ToolTip2.h"

#include "fl/ContextManager.h"
#include "platform/control/Icon.h"
#include "platform/display/Pointer.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/text/Markup.h"
#include "platform/text/TextField.h"

namespace fl {

using platform::Component;
using platform::densityScale;
using platform::LinearLayout;
using platform::TextField;

namespace {

constexpr double kPadding = 5;
constexpr double kGap = 3;
constexpr double kNameGap = 10;
constexpr double kWidth = 200;
constexpr double kWidthOfLarge = 500;
constexpr qsizetype kLarge = 2000;  // characters
constexpr double kFromEdge = 20;
constexpr double kAround = 10;

bool isBlank(const Text& text)
{
    return text.view().trimmed().isEmpty();
}

Text cut(const Text& text)
{
    return text.length() > kLarge
               ? Text(text.view().first(kLarge)) + u" (" + ContextManager::getString(u"More") + u")"
               : text;
}

void show(Component& part, bool shows)
{
    part.setVisible(shows);
    part.setTakesRoom(shows);
}

Ref<LinearLayout> layoutOf(LinearLayout::Direction direction, double gap)
{
    const Ref<LinearLayout> layout = make<LinearLayout>(direction);
    layout->gap = gap;
    return layout;
}

}  // namespace

ToolTip2::ToolTip2(const Texts& texts) : texts_(texts), maxWidth_(kWidth * densityScale())
{
    texts_.description = cut(texts.description);
    setTakesRoom(false);
    setTakesPointer(false);
    setChildrenTakePointer(false);
}

Ref<ToolTip2> ToolTip2::createCustomTip(platform::TipEvent& event, const Texts& texts, double maxWidth)
{
    const Ref<ToolTip2> tip = make<ToolTip2>(texts);
    auto* owner = dynamic_cast<Component*>(event.target.get());
    if (!std::isnan(maxWidth))
        tip->maxWidth_ = maxWidth;
    else if (const auto* wish = as<HasTipWidth>(owner))
        tip->maxWidth_ = wish->getToolTipMaxWidth();
    else if (texts.description.length() > kLarge)
        tip->maxWidth_ = kWidthOfLarge * densityScale();

    const Component* parent = owner ? owner->parent() : nullptr;
    while (parent && !dynamic_cast<const KeepsTipsOut*>(parent))
        parent = parent->parent();
    if (parent)
        tip->dodgeX_ = parent->localToStage({parent->width(), 0}).x + kAround;
    event.tip = tip;
    return tip;
}

void ToolTip2::attach(Component& component)
{
    component.listen(platform::on::tipCreate, Handler(&component, u"ToolTip2", [&component](Event& event) {
                         createCustomTip(dynamic_cast<platform::TipEvent&>(event),
                                         {.description = component.toolTip()});
                     }));
}

void ToolTip2::setText(const Text& text)
{
    const Text shown = cut(text);
    if (text == u" " || shown == texts_.description ||
        (!isBlank(texts_.name) && !isBlank(texts_.description)))
        return;
    texts_.description = shown;
    requestProperties();
}

void ToolTip2::setTipText(const Text& text)
{
    const bool saysMore = texts_.name.isFilled() || texts_.help.isFilled();
    if (texts_.description || !saysMore)
        setText(text);
}

void ToolTip2::setMultiline(std::optional<bool> multiline)
{
    if (multiline_ == multiline)
        return;
    multiline_ = multiline;
    requestProperties();
}

void ToolTip2::setMaxTipWidth(double width)
{
    if (maxWidth_ == width)
        return;
    maxWidth_ = width;
    requestProperties();
}

void ToolTip2::setTip(const Text& text)
{
    setMultiline(true);
    setText(text);
}

void ToolTip2::createChildren()
{
    Container::createChildren();
    const double scale = densityScale(), padding = kPadding * scale;
    const Ref<LinearLayout> column = layoutOf(LinearLayout::Direction::vertical, 0);
    column->padding = {padding, padding, padding, padding};
    setLayout(column);

    name_ = make<TextField>();
    nameGap_ = make<platform::Spacer>(0, kNameGap * scale);
    description_ = make<TextField>();
    help_ = make<TextField>();
    const Ref<platform::Container> helpLine = make<platform::Container>();
    const Ref<LinearLayout> helpLayout = layoutOf(LinearLayout::Direction::horizontal, kGap * scale);
    helpLayout->verticalAlign = platform::Align::middle;
    helpLine->setLayout(helpLayout);
    helpLine->addElement(make<platform::Icon>(style(u"helpIcon")));
    helpLine->addElement(help_);
    const Ref<platform::Separator> line = make<platform::Separator>();
    line->setPercentWidth(100);
    helpRow_ = make<platform::Container>();
    helpRow_->setLayout(layoutOf(LinearLayout::Direction::vertical, kGap * scale));
    helpRow_->addElement(line);
    helpRow_->addElement(helpLine);
    helpRow_->setPercentWidth(100);
    for (const Ref<Component>& part :
         {Ref<Component>(name_), nameGap_, Ref<Component>(description_), Ref<Component>(helpRow_)})
        addElement(part);
}

void ToolTip2::commitProperties()
{
    Container::commitProperties();
    fill(*name_, texts_.isNameMultiline ? texts_.name : u"<b>" + texts_.name + u"</b>", false);
    fill(*description_, texts_.description, true);
    fill(*help_, texts_.help, true);

    show(*name_, texts_.name.isFilled());
    show(*nameGap_, texts_.name.isFilled() && texts_.description.isFilled());
    show(*description_, texts_.description.isFilled());
    show(*helpRow_, texts_.help.isFilled());
    const bool isAlone = !texts_.name.isFilled() && !texts_.description.isFilled();
    dynamic_cast<LinearLayout&>(*helpRow_->layout()).padding.top = isAlone ? 0 : kGap * densityScale();
    helpRow_->layoutChanged();
}

void ToolTip2::fill(TextField& field, const Text& markup, bool mayWrap)
{
    field.setMarkup(markup.orElse(u""));
    const double width =
        platform::TextLayout(field.content(), field.format()).width() + TextField::kAround.width;
    const bool wraps = mayWrap && multiline_.value_or(true) && width > maxWidth_;
    field.setWraps(wraps);
    field.setWidth(wraps ? maxWidth_ : kNaN);
}

void ToolTip2::updateDisplayList(double width, double height)
{
    Container::updateDisplayList(width, height);
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    surface().clear();
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor", 0)), styleNumber(u"backgroundAlpha", 1));
    surface().roundRect(0, 0, width, height, corner, corner);
}

void ToolTip2::move(double x, double y)
{
    platform::Stage* stage = this->stage();
    if (!stage || !needsMove_)
        return Container::move(x, y);
    // Everything is in the coordinates of the parent, which may lie anywhere.
    const platform::Point finger = stage->pointer().placeIn(*parent());
    const platform::Point begin = parent()->stageToLocal({});
    const platform::Point end = parent()->stageToLocal({stage->width(), stage->height()});
    x = std::isnan(dodgeX_) ? std::max(x, finger.x + 1) : dodgeX_;
    const double tooWide = finger.x + width() + kAround + kFromEdge - end.x;
    if (tooWide > 0) {
        x = std::max(begin.x, x - tooWide);
        y = std::max(y, finger.y + kFromEdge);
    }
    if (finger.y + height() + kAround + kFromEdge > end.y)
        y = std::max(begin.y, finger.y - height() - kAround);
    Container::move(x, y);
}

void PlacedTip::move(double x, double y)
{
    const platform::Point place = place_ ? place_({width(), height()}) : platform::Point{x, y};
    Container::move(place.x, place.y);
}

}  // namespace fl
