#include "fl/gui/vs/object/output/VSTextObj.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

namespace {

// The format of the object with its highlight, if one applies.
Ref<VSCompositeFormat> highlighted(const OutputVSAssemblyInfo& info)
{
    const double foreground = info.getHighlightForeground(), background = info.getHighlightBackground();
    if (std::isnan(foreground) && std::isnan(background) && !info.getHighlightFont())
        return info.getFormat();
    const Ref<VSCompositeFormat> format =
        info.getFormat() ? cloneOf(info.getFormat()) : make<VSCompositeFormat>();
    VSFormat& user = *format->getUserDefinedFormat();
    if (!std::isnan(foreground))
        user.setForeground(foreground);
    if (!std::isnan(background))
        user.setBackground(background);
    if (info.getHighlightFont())
        user.setFont(info.getHighlightFont());
    return format;
}

}  // namespace

VSTextObj::VSTextObj() : cell_(make<VSCell>())
{
    cell_->setPaintingBG(false);
    cell_->setPaintingBorder(false);
}

void VSTextObj::createChildren()
{
    VSOutputObj::createChildren();
    addChild(cell_);
    listen(platform::on::tap, Handler(this, &VSTextObj::tapped));
}

Text VSTextObj::getText() const
{
    return cell_->getText();
}

void VSTextObj::setText(const Text& text)
{
    cell_->setText(text.orElse(u""));
}

void VSTextObj::processInfoChanged()
{
    const auto* info = infoAs<TextVSAssemblyInfo>();
    if (!info)
        return;
    cell_->setFormat(highlighted(*info));
    cell_->setCopyEnabled(!(info->isClickable() && isPermitted(VIEW)));
    cell_->setPermittedEdit(isPermitted(EDIT));
    setText(info->getText());
    VSOutputObj::processInfoChanged();
    placeCell();

    std::vector<platform::Filter> filters;
    if (info->isShadow()) {
        filters.push_back(platform::DropShadow{.distance = std::clamp(0.4 * cell_->textHeight(), 2.0, 6.0),
                                               .angle = 25,
                                               .alpha = 0.5,
                                               .passes = 2});
    }
    cell_->setFilters(std::move(filters));
    isPresenterDue_ = true;
    loadPresenter();
}

Dimension VSTextObj::getPixelSize() const
{
    if (getVSContext() && getVSContext()->isScaleToScreen() && !isObjectVisible())
        return {};
    const Dimension size = VSOutputObj::getPixelSize();
    const auto* info = infoAs<TextVSAssemblyInfo>();
    if (!info || !info->isAutoSize() || isMaxMode())
        return size;
    const double sides = width() - getContentWidth(), ends = height() - getContentHeight();
    const double needed = cell_->getLineFeedHeight(size.width - 2 * sides + 1) + ends;
    return {size.width, needed > 0 ? needed : size.height};
}

void VSTextObj::updateDisplayList(double width, double height)
{
    VSOutputObj::updateDisplayList(width, height);
    placeCell();
    loadPresenter();
}

void VSTextObj::placeCell()
{
    const platform::Rect content = getContentBounds();
    cell_->move(content.x, content.y);
    cell_->setActualSize(std::max(content.width, 0.0), std::max(content.height, 0.0));
}

// Loads the picture once for each info, as soon as the cell has a size.
void VSTextObj::loadPresenter()
{
    if (!isPresenterDue_ || !getVSContext() || cell_->bounds().isEmpty())
        return;
    isPresenterDue_ = false;
    const bool hasPresenter = cell_->getFormat() && cell_->getFormat()->getPresenter();
    const Text keys = u"&width=" + textOf(cell_->width()) + u"&height=" + textOf(cell_->height()) +
                      u"&timestamp=" + textOf(std::trunc(platform::Clock::now()));
    cell_->loadImage(hasPresenter ? drawnImageURL(*this, keys) : Text());
}

void VSTextObj::drawBackground(double colour)
{
    const auto* info = infoAs<TextVSAssemblyInfo>();
    VSOutputObj::drawBackground(info && std::isnan(colour) ? info->getHighlightBackground() : colour);
}

void VSTextObj::drawTipBackground(platform::Surface& surface)
{
    fillTipBackground(surface, getContentBounds());
}

void VSTextObj::tapped(Event& event)
{
    if (!getVSContext())
        return;
    if (isPermitted(EDIT))
        return countClick(event);
    if (!isPopComponent())
        return;
    showPopComponent();
    event.stop();
}

void VSTextObj::thisRollOut(platform::PointerEvent& event)
{
    VSOutputObj::thisRollOut(event);
    if (isPopComponent() && !isPermitted(EDIT))
        hidePopComponent(true);
}

void VSTextObj::provideAccessibility()
{
    screenRead(getText());
}

void VSTextObj::clear()
{
    VSOutputObj::clear();
    cell_->clear();
}

}  // namespace fl
