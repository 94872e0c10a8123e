/*
 * Stacks blocks in a centred column and limits their width by the style `blockWidth`. Rows go into
 * a block of their own, without gaps, which then takes the same path as other blocks.
 */
#include "mobile/components/Form.h"

#include "mobile/components/StyleLabel.h"
#include "platform/control/Look.h"

namespace mobile {

using platform::LinearLayout;

Form::Form()
{
    setPercentWidth(100);
    setPercentHeight(100);
    const auto column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->horizontalAlign = platform::Align::middle;
    column->padding = platform::paddingOf(*this);
    column->gap = styleNumber(u"gap", 0);
    setLayout(column);
}

void Form::addRows(const std::vector<StyleLabel*>& rows)
{
    const auto column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = 0;
    const auto block = make<platform::Container>();
    block->setLayout(column);
    for (StyleLabel* row : rows)
        block->addElement(row);
    StyleLabel::join(rows);
    addBlock(block);
}

void Form::addBlock(const Ref<platform::Component>& block)
{
    block->setPercentWidth(100);
    // With a `blockWidth` of 600, room for 400 gives a block of 400, and room for 1000 one of 600.
    block->setMaxWidth(styleNumber(u"blockWidth"));
    addElement(block);
}

}  // namespace mobile
