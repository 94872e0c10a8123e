#include "mobile/components/ActionCallout.h"

#include "mobile/components/ActionButton.h"
#include "mobile/util/MobileTool.h"
#include "platform/control/window/CalloutSkin.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace mobile {

using platform::Container;
using platform::LinearLayout;

namespace {

Ref<Container> makeLine(LinearLayout::Direction direction, double gap)
{
    const Ref<LinearLayout> layout = make<LinearLayout>(direction);
    layout->gap = gap;
    layout->horizontalAlign = platform::Align::middle;
    const Ref<Container> line = make<Container>();
    line->setLayout(layout);
    return line;
}

}  // namespace

ActionCallout::ActionCallout(const std::vector<Ref<ActionButton>>& buttons, double iOSGap)
{
    setPositions(Position::middle, Position::before);
    // A release on an icon goes no further up.
    listen(on::release, Handler(this, &ActionCallout::released), {.capture = true});

    // Names reach beyond their buttons.
    const double margin = styleNumber(u"sideMargin", 0) + iOSGap / 2, gap = std::trunc(iOSGap * 2 / 3);
    const double room = MobileTool::getScreenSize().width - 2 * (margin + styleNumber(u"arrowLength", 0));
    const Ref<Container> rows = makeLine(LinearLayout::Direction::vertical, 0);
    dynamic_cast<LinearLayout&>(*rows->layout()).padding = {margin, 0, margin, 0};
    // When one row is too short, the buttons are spread evenly over several.
    const double count = double(buttons.size());
    const double fit =
        buttons.empty() ? 1 : std::max(std::floor((room + gap) / (buttons[0]->width() + gap)), 1.0);
    const double perRow = std::ceil(count / std::max(std::ceil(count / fit), 1.0));
    Ref<Container> row;
    for (const Ref<ActionButton>& button : buttons) {
        if (!row || row->elementCount() >= perRow) {
            row = makeLine(LinearLayout::Direction::horizontal, gap);
            rows->addElement(row);
        }
        row->addElement(button);
    }
    addElement(rows);
}

Ref<platform::Skin> ActionCallout::makeSkin() const
{
    return make<platform::CalloutSkin>();
}

void ActionCallout::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    GlassyCallout::open(owner, mode);
    stage()->listen(on::press, Handler(this, &ActionCallout::pressedAnywhere), {.capture = true});
}

void ActionCallout::close(bool commit, const Value& data)
{
    if (stage())
        stage()->unlisten(on::press, Handler(this, &ActionCallout::pressedAnywhere), true);
    GlassyCallout::close(commit, data);
}

void ActionCallout::pressedAnywhere(Event& event)
{
    if (!as<DisplayObject>(event.target)->isInside(this))
        close();
}

void ActionCallout::released(Event& event)
{
    const auto* button = platform::findAncestor<ActionButton>(as<DisplayObject>(event.target));
    if (button && stage()->pointer().makesClick(*button))
        stage()->pointer().afterRelease({this, [this] { close(); }});
}

}  // namespace mobile
