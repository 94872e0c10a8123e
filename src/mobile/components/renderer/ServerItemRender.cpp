/*
 * Draws a list of servers as one block and turns taps into requests to add or edit. A row whose
 * server has no URL is the entry for a new one: it has another icon and colour, no address and no
 * mark. The layout first sets the icon's column aside at the right and divides the rest between
 * name and address. The tap uses the same column, so both must keep to the same part of the width.
 */
#include "mobile/components/renderer/ServerItemRender.h"

#include "mobile/components/Selector.h"
#include "mobile/data/Server.h"
#include "mobile/event/MobileEvent.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace mobile {

using platform::Label;

namespace {

// The sizes are parts of the row, and of the room that its icon leaves.
constexpr double kIconPart = 0.1;
// In a row 400 wide the icon's column takes 40. Of the other 360, the name gets up to 108 and the
// address 216, or the name of a new entry up to 324.
constexpr double kNamePart = 0.3;
constexpr double kAddressPart = 0.6;
constexpr double kNewPart = 0.9;

Ref<Label> makeLabel(const Name& styleName)
{
    const auto label = make<Label>();
    label->setStyleName(styleName);
    label->setCentred(true);
    label->setTakesPointer(false);
    return label;
}

}  // namespace

ServerItemRender::ServerItemRender()
{
    listen(on::tap, Handler(this, &ServerItemRender::tapped));
}

void ServerItemRender::createChildren()
{
    mark_ = make<Selector>();
    mark_->setTakesPointer(false);
    name_ = makeLabel(u"serverName");
    address_ = makeLabel(u"serverAddress");
    icon_ = make<platform::Icon>();
    for (const Ref<platform::Component>& part :
         std::initializer_list<Ref<platform::Component>>{mark_, name_, address_, icon_})
        addChild(part);
}

bool ServerItemRender::isNew() const
{
    return !item().object<Server>()->url;
}

void ServerItemRender::itemChanged()
{
    const Ref<Server> server = item().object<Server>();
    name_->setText(server->name.orElse(u""));
    name_->setStyle(u"color", isNew() ? style(u"newColor") : Value());
    address_->setText(server->url.orElse(u""));
    icon_->setSource(style(isNew() ? Name(u"addIcon") : Name(u"editIcon")));
    requestLayout();
}

void ServerItemRender::lookChanged()
{
    ListRow::lookChanged();
    // The row for a new server shows no mark even when the list has selected it.
    mark_->setSelected(isSelected() && !isNew());
}

void ServerItemRender::updateDisplayList(double width, double height)
{
    const double scale = platform::densityScale();
    const double iconPlace = width * (1 - kIconPart);
    // The icon is a square that fits both its column and the row. With a column of 40 from 360 and
    // an icon of 24, it stands at 368.
    const double icon = std::min({icon_->preferredWidth(), width - iconPlace, height});
    icon_->setActualSize(icon, icon);
    icon_->move(std::round(iconPlace + (width - iconPlace - icon) / 2), std::round((height - icon) / 2));

    double x = 8 * scale;
    const double mark = 14 * scale;
    mark_->setActualSize(mark, height);
    mark_->move(x, 0);
    x += mark + 8 * scale;
    // The name starts after the mark, at 30 for a scale of 1, and may not reach into the icon's
    // column. In the row of 400 it ends at 138, and the address, which is set against the column,
    // starts at 144.
    const double nameWidth = std::min(iconPlace * (isNew() ? kNewPart : kNamePart), iconPlace - x);
    name_->setActualSize(nameWidth, height);
    name_->move(x, 0);
    const double addressWidth = isNew() ? 0 : std::min(iconPlace * kAddressPart, iconPlace - x - nameWidth);
    address_->setActualSize(addressWidth, height);
    address_->move(iconPlace - addressWidth, 0);

    // Must come before the line, since it clears the surface.
    drawGround(width, height);
    surface().fill(std::uint32_t(styleNumber(u"lineColor")));
    const double line = platform::lineWidth(*this);
    // The last row has no line, as the block ends there.
    if (!isLast())
        surface().rect(x, height - line, width - x, line);
}

bool ServerItemRender::isLast() const
{
    return index() == list()->items()->size() - 1;
}

// All rows together look like one block.
void ServerItemRender::drawGround(double width, double height)
{
    const double radius = styleNumber(u"cornerRadius", 0);
    // Only the outer corners of the block are round. A single row is both first and last, so all
    // four of its corners are.
    const double top = index() == 0 ? radius : 0, bottom = isLast() ? radius : 0;
    surface().clear();
    surface().fill(std::uint32_t(styleNumber(isPressed() ? Name(u"pressedColor") : Name(u"rowColor"))));
    surface().roundRectCorners(0, 0, width, height, top, top, bottom, bottom);
    surface().endFill();
}

void ServerItemRender::tapped(platform::PointerEvent& event)
{
    // The row still knows whether it was selected before this tap.
    const bool opens = isSelected() || event.local().x >= width() * (1 - kIconPart);
    // A new entry reacts anywhere in the row. For an existing server, a tap left of the icon's
    // column sends nothing unless the row was already selected.
    if (isNew())
        list()->send(make<MobileEvent>(MobileEvent::ADD_ITEM, true));
    else if (opens)
        list()->send(make<MobileEvent>(MobileEvent::EDIT_ITEM, true));
}

}  // namespace mobile
