/*
 * Lays out a bar of three rows: the sides get the width they ask for and the middle gets the rest.
 * The title is an element of the middle row, made on first use and dropped when the text is none.
 * It holds a large and a small label, and chooses between them at layout, when its width is known.
 */
#include "platform/control/window/ActionBar.h"

#include "platform/control/Label.h"
#include "platform/control/window/ActionBarSkin.h"
#include "platform/text/FittedText.h"

namespace platform {

namespace {

Ref<Container> makeRow()
{
    const Ref<LinearLayout> layout = make<LinearLayout>();
    layout->gap = 0;
    layout->horizontalAlign = layout->verticalAlign = Align::middle;
    const Ref<Container> row = make<Container>();
    row->setLayout(layout);
    return row;
}

}  // namespace

// Shows one large line if it fits, else two smaller ones.
class ActionBar::Title : public Component
{
    CLASS_NAME(Title, Component, "quorvane.ActionBar.Title")
public:
    Title()
    {
        large_->setStyleName(u"barTitle");
        small_->setStyleName(u"longBarTitle");
        small_->setWraps(true);
        // The small label is placed by hand in `updateDisplayList`.
        small_->setTakesRoom(false);
        addChild(large_);
        addChild(small_);
    }

    const Text& text() const { return large_->text(); }
    void setText(const Text& text)
    {
        large_->setText(text);
        requestLayout();
    }

protected:
    // Only the large line counts, so the title asks for its full one-line width whichever label is
    // showing.
    void measure() override { setMeasured(large_->preferredWidth(), large_->preferredHeight()); }

    void updateDisplayList(double width, double height) override
    {
        const bool fits = large_->preferredWidth() <= width;
        large_->setVisible(fits);
        large_->setActualSize(width, height);
        small_->setVisible(!fits);
        if (fits)
            return;
        // The width goes first, because the height of wrapped text depends on it. The height
        // follows once the fitted text is set.
        small_->setActualSize(width, small_->height());
        const TextFormat format = small_->format();
        const TextRoom twoLines{width - TextField::kAround.width, 2 * measureText(u"", format).height, true};
        small_->setText(FittedText({text(), {}}, format, twoLines).text);
        small_->setActualSize(width, small_->textHeight() + TextField::kAround.height);
        // A label 36 high in a title 44 high starts at 4.
        small_->move(0, std::round((height - small_->height()) / 2));
    }

private:
    const Ref<Label> large_ = make<Label>();
    const Ref<Label> small_ = make<Label>();
};

ActionBar::ActionBar() : left_(makeRow()), middle_(makeRow()), right_(makeRow())
{
    setPercentWidth(100);
    setHitWhole(true);
}

// Defined here, where `Title` is a complete type, because the bar holds a `Ref` to it.
ActionBar::~ActionBar() = default;

Text ActionBar::title() const
{
    // This is the large label's text, which stays whole even when the small label shows a fitted
    // version.
    return title_ ? title_->text() : Text();
}

void ActionBar::setTitle(const Text& title)
{
    if (this->title() == title)
        return;
    if (!title) {
        middle_->removeElement(title_.get());
        title_.reset();
        return;
    }
    if (!title_) {
        title_ = make<Title>();
        title_->setPercentWidth(100);
        middle_->addElement(title_);
    }
    title_->setText(title);
}

Ref<Skin> ActionBar::makeSkin() const
{
    return make<ActionBarSkin>();
}

void ActionBar::createChildren()
{
    SkinnedComponent::createChildren();
    addChild(middle_);
    addChild(left_);
    addChild(right_);
}

void ActionBar::measure()
{
    const double highest =
        std::max({left_->preferredHeight(), middle_->preferredHeight(), right_->preferredHeight()});
    // The widths are simply added up. With unequal sides this is less than centring needs: 60, 100
    // and 20 give 180, where a centred middle would need 220.
    setMeasured(left_->preferredWidth() + middle_->preferredWidth() + right_->preferredWidth(),
                std::max(highest, styleNumber(u"minHeight", 0)));
}

void ActionBar::updateDisplayList(double width, double height)
{
    SkinnedComponent::updateDisplayList(width, height);
    const double left = left_->preferredWidth(), right = right_->preferredWidth();
    left_->move(0, 0);
    left_->setActualSize(left, height);
    right_->move(width - right, 0);
    right_->setActualSize(right, height);

    const double side = std::max(left, right);
    // Centring reserves the wider side twice. In a width of 320 with sides of 60 and 20, a middle
    // that wants up to 200 gets 60 to 260. One that wants more gets 60 to 300, off centre but
    // wider.
    const bool isCentred = middle_->preferredWidth() <= width - 2 * side;
    const double start = isCentred ? side : left;
    middle_->move(start, 0);
    middle_->setActualSize(std::max(0.0, width - start - (isCentred ? side : right)), height);
}

}  // namespace platform
