#include "mobile/components/MessageDialog.h"

#include "fl/widget/tools/GUITool.h"
#include "platform/control/Label.h"
#include "platform/control/button/Button.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Frames.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"

namespace mobile {

using platform::Label;
using platform::LinearLayout;

namespace {

// These are pixels at the lowest density.
constexpr double PADDING_LEFT_RIGHT = 30;
constexpr double PADDING_TOP_DOWN = 20;
constexpr double GAP_HEIGHT = 10;
constexpr double MIN_WIDTH = 270;
constexpr double BUTTON_HEIGHT = 40;

Ref<Label> makeLabel(Name styleName, const Text& text)
{
    const Ref<Label> label = make<Label>(text);
    label->setStyleName(styleName);
    label->setWraps(true);
    label->setPercentWidth(100);
    return label;
}

}  // namespace

MessageDialog::MessageDialog(const Text& message, const Text& description)
    : message_(makeLabel(u"alertMessage", message)),
      description_(makeLabel(u"alertMsgDescriptor", {})),
      texts_(make<platform::Container>()),
      buttonRow_(make<platform::Container>())
{
    const double scale = platform::densityScale();
    const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = GAP_HEIGHT * scale;
    column->padding = {PADDING_LEFT_RIGHT * scale, PADDING_TOP_DOWN * scale, PADDING_LEFT_RIGHT * scale,
                       PADDING_TOP_DOWN * scale};
    texts_->setLayout(column);
    texts_->setPercentWidth(100);
    texts_->addElement(message_);
    texts_->addElement(description_);
    setMessageDesc(description);

    buttonRow_->setPercentWidth(100);

    const Ref<LinearLayout> all = make<LinearLayout>(LinearLayout::Direction::vertical);
    all->gap = 0;
    setLayout(all);

    const platform::Stage* stage = platform::Stage::current();
    const double side = stage ? std::min(stage->width(), stage->height()) : 0;
    setMinWidth(MIN_WIDTH * scale);
    // The width stays the same when the device is turned.
    setMaxWidth(std::max(MIN_WIDTH * scale, side - 2 * PADDING_LEFT_RIGHT * scale));
}

void MessageDialog::createChildren()
{
    MobileDialog::createChildren();
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
    scroller->setContent(texts_);
    scroller->setHorizontalAxis(platform::Scroller::Axis::off);
    scroller->setPercentWidth(100);
    scroller->setPercentHeight(100);
    addElement(scroller);
    const Ref<platform::Separator> line = make<platform::Separator>();
    line->setPercentWidth(100);
    addElement(line);
    addElement(buttonRow_);
}

void MessageDialog::setMessage(const Text& message)
{
    message_->setText(message);
}

void MessageDialog::setMessageDesc(const Text& description)
{
    description_->setText(description);
    description_->setVisible(!description.isNone());
    description_->setTakesRoom(!description.isNone());
}

void MessageDialog::addButton(const Text& label, const Callback<>& handler, bool closing)
{
    const Ref<platform::Button> button = make<platform::Button>(label);
    button->setStyleName(u"dialogButton");
    button->setPercentWidth(100);
    button->setHeight(BUTTON_HEIGHT * platform::densityScale());
    if (handler)
        button->listen(on::click, Handler(button.get(), u"handler", [handler] { handler(); }));
    if (closing)
        button->listen(on::click, Handler(this, u"close", [this] { close(); }));
    buttons_.push_back(button);
    areButtonsNew_ = true;
    requestProperties();
}

void MessageDialog::dispose()
{
    buttons_.clear();
    areButtonsNew_ = true;
    requestProperties();
}

void MessageDialog::commitProperties()
{
    MobileDialog::commitProperties();
    if (std::exchange(areButtonsNew_, false))
        arrangeButtons();
}

void MessageDialog::arrangeButtons()
{
    double needed = 0;
    for (const Ref<platform::Button>& button : buttons_) {
        platform::validateNow(*button);
        button->setMinWidth(button->measuredWidth());
        needed += button->measuredWidth();
    }
    const bool isRow = needed <= maxWidth();
    using Direction = LinearLayout::Direction;
    const Ref<LinearLayout> layout = make<LinearLayout>(isRow ? Direction::horizontal : Direction::vertical);
    layout->gap = 0;
    buttonRow_->removeAllElements();
    buttonRow_->setLayout(layout);
    for (const Ref<platform::Button>& button : buttons_) {
        using Line = platform::Separator;
        if (buttonRow_->elementCount() > 0)
            buttonRow_->addElement(
                make<Line>(isRow ? Line::Direction::vertical : Line::Direction::horizontal));
        buttonRow_->addElement(button);
    }
}

void MessageDialog::close(bool commit, const Value& data)
{
    MobileDialog::close(commit, data);
    dispose();
}

void MessageDialog::updateDisplayList(double width, double height)
{
    MobileDialog::updateDisplayList(width, height);
    fl::GUITool::processBackground(*this);
}

}  // namespace mobile
