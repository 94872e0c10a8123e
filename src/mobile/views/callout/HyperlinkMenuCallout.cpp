/*
 * Shows a menu of hyperlinks beside the place that was touched and runs the action of the one
 * chosen. `install` registers the menu with the `fl` side, which opens it through an interface and
 * needs no knowledge of this class. `open` notes the touch and starts to watch presses on the
 * whole stage; `close` ends that watch. Rows and hyperlinks share their order, so the index of a
 * row finds its action.
 */
#include "mobile/views/callout/HyperlinkMenuCallout.h"

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/list/Items.h"
#include "platform/control/list/LabelRow.h"
#include "platform/control/window/CalloutSkin.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace mobile {

using platform::Stage;

namespace {

constexpr platform::Point kFromFinger{10, 5};

class HyperlinkItemRenderer : public platform::LabelRow
{
    CLASS_NAME(HyperlinkItemRenderer, platform::LabelRow,
               "quorvane.mobile.components.renderer.HyperlinkItemRenderer")
};

struct Menus : fl::HyperlinkMenus
{
    void show(const std::vector<fl::HyperlinkItem>& items, platform::DisplayObject& anchor) override
    {
        make<HyperlinkMenuCallout>(items)->open(&anchor);
    }
};

}  // namespace

HyperlinkMenuCallout::HyperlinkMenuCallout(const std::vector<fl::HyperlinkItem>& hyperlinks)
    : hyperlinks_(hyperlinks), hyperlinkList_(make<platform::ListBox>())
{}

void HyperlinkMenuCallout::install()
{
    // A pointer to this object is handed over, so it must live as long as the program; a local one
    // would leave it dangling.
    static Menus menus;
    fl::HyperlinkMenus::install(&menus);
}

void HyperlinkMenuCallout::createChildren()
{
    GlassyCallout::createChildren();
    const auto labels = make<ValueList>();
    // A missing label becomes an empty row instead of being skipped, which keeps the row indices
    // in step with `hyperlinks_`.
    for (const fl::HyperlinkItem& hyperlink : hyperlinks_)
        labels->add(hyperlink.label.orElse(u""));

    // This row and the label below are never shown. They supply the padding and font that the
    // width is measured with.
    const auto row = make<HyperlinkItemRenderer>();
    const platform::Edges padding = platform::paddingOf(*row);
    const auto sample = make<platform::Label>();
    sample->setStyle(u"fontSize", row->style(u"fontSize"));
    const double widest = platform::widthOfLabels(labels.get(), {}, sample->format()) + padding.left +
                          padding.right + platform::Label::kAround.width;

    hyperlinkList_->setTapsByKeys(true);
    hyperlinkList_->setItems(labels);
    hyperlinkList_->setRowFactory([] { return make<HyperlinkItemRenderer>(); });
    hyperlinkList_->setRowHeight(styleNumber(u"rowHeight"));
    // Long labels don't widen the menu without limit: with bounds of 100 and 300, a widest label
    // of 340 gives 300.
    hyperlinkList_->setWidth(std::clamp(widest, styleNumber(u"leastWidth"), styleNumber(u"mostWidth")));
    hyperlinkList_->setHeight(styleNumber(u"rowHeight") * std::min(labels->size(), VISIBLE_HYPERLINKS_COUNT));
    hyperlinkList_->listen(on::change, Handler(this, &HyperlinkMenuCallout::chosen));
    addElement(hyperlinkList_);
}

// A skin that leaves no room for an arrow.
Ref<platform::Skin> HyperlinkMenuCallout::makeSkin() const
{
    return make<platform::CalloutSkin>();
}

platform::Point HyperlinkMenuCallout::placeFor(const platform::Rect&, platform::Size size) const
{
    const Stage& stage = *Stage::current();
    // The menu is pushed back to fit the stage: a touch at 300 with a menu of 150 on a stage of
    // 400 gives min(310, 250) = 250. The outer max puts a menu larger than the stage at 0.
    return {std::max(0.0, std::min(touch_.x + kFromFinger.x, stage.width() - size.width)),
            std::max(0.0, std::min(touch_.y + kFromFinger.y, stage.height() - size.height))};
}

void HyperlinkMenuCallout::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    // The touch is read before the base opens the menu, because `placeFor` depends on it.
    touch_ = Stage::current()->pointer().place();
    GlassyCallout::open(owner, mode);
    // Listening in the capture phase notices a press even if the object below handles it and stops
    // it.
    Stage::current()->listen(on::press, Handler(this, &HyperlinkMenuCallout::pressedAnywhere),
                             {.capture = true});
}

void HyperlinkMenuCallout::close(bool commit, const Value& data)
{
    // The handler and the capture flag must match those in `open`, or the stage would keep calling
    // a closed menu.
    Stage::current()->unlisten(on::press, Handler(this, &HyperlinkMenuCallout::pressedAnywhere), true);
    GlassyCallout::close(commit, data);
}

void HyperlinkMenuCallout::pressedAnywhere(platform::PointerEvent& event)
{
    // An embedded viewsheet passes a press on to the object below it, which may be the one that opens this
    // menu.
    if (!bounds().contains(event.stage) && !as<fl::ViewsheetObject>(event.target))
        close();
}

void HyperlinkMenuCallout::chosen()
{
    // The index is read before closing, and the action runs after it, so that whatever it opens
    // doesn't compete with the menu. An index of -1 means that nothing was chosen.
    const int index = hyperlinkList_->selectedIndex();
    close();
    if (index >= 0)
        hyperlinks_[std::size_t(index)].action();
}

}  // namespace mobile
