/*
 * Shows texts as rows on a rounded background, of which several can be marked at once. Marks are
 * set by text and read by index or by text, in both cases against the current items. Each row
 * after the first draws a line at its top, which parts it from the one above.
 */
#include "mobile/components/ChoiceList.h"

#include "mobile/components/renderer/LabelItemRenderer2.h"
#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

#include <algorithm>

namespace mobile {

namespace {

// With more rows the list scrolls, since all rows in sight must exist at once.
constexpr int kMostRows = 12;

class ChoiceRow : public LabelItemRenderer2
{
    CLASS_NAME(ChoiceRow, LabelItemRenderer2, "quorvane.mobile.components.ChoiceRow")
protected:
    void itemChanged() override
    {
        LabelItemRenderer2::itemChanged();
        // Whether a row draws its line depends on its index, which may differ once it shows
        // another item.
        requestLayout();
    }

    void updateDisplayList(double width, double height) override
    {
        LabelItemRenderer2::updateDisplayList(width, height);
        if (index() <= 0)
            return;
        surface().fill(platform::rgb24(styleNumber(u"lineColor")));
        surface().rect(0, 0, width, platform::lineWidth(*this));
        surface().endFill();
    }
};

}  // namespace

ChoiceList::ChoiceList(Selector::Side markSide)
{
    setMultiple(true);
    // The side is captured by value, since the factory can run after the constructor has ended.
    setRowFactory([markSide] {
        const auto row = make<ChoiceRow>();
        row->setSelectAlignment(markSide);
        return row;
    });
    setLabels({});
}

void ChoiceList::setLabels(const std::vector<Text>& labels)
{
    setItems(make<ValueList>(std::vector<Value>(labels.begin(), labels.end())));
    // No texts still ask for one row, 5 ask for 5, and 40 ask for 12.
    setRequestedRowCount(std::clamp(itemCount(), 1, kMostRows));
}

void ChoiceList::mark(const std::vector<Text>& labels)
{
    std::vector<int> indices;
    for (int i = 0; i < itemCount(); ++i) {
        // Rows are compared by text, so equal texts are all marked, and a label that no row has is
        // ignored.
        if (std::ranges::count(labels, items()->at(i).text()) > 0)
            indices.push_back(i);
    }
    setSelectedIndices(indices);
}

std::vector<int> ChoiceList::markedIndices() const
{
    std::vector<int> indices = selectedIndices();
    // A selection of 4, 1 becomes 1, 4, which also puts `markedLabels` in the order of the rows.
    std::ranges::sort(indices);
    return indices;
}

std::vector<Text> ChoiceList::markedLabels() const
{
    std::vector<Text> labels;
    for (const int index : markedIndices())
        labels.push_back(items()->at(index).text());
    return labels;
}

void ChoiceList::updateDisplayList(double width, double height)
{
    ListBox::updateDisplayList(width, height);
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    surface().clear();
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor")));
    surface().roundRect(0, 0, width, height, corner, corner);
}

}  // namespace mobile
