#pragma once

#include "mobile/Platform.h"
#include "mobile/components/Selector.h"
#include "platform/control/list/ListBox.h"

namespace mobile {

// Texts to mark, as a block of a form. It is as high as its rows; only a very long one scrolls by itself.
class ChoiceList : public platform::ListBox
{
    CLASS_NAME(ChoiceList, platform::ListBox, "quorvane.mobile.components.ChoiceList")
public:
    explicit ChoiceList(Selector::Side markSide = Selector::Side::right);

    // None of them is marked.
    void setLabels(const std::vector<Text>& labels);
    void mark(const std::vector<Text>& labels);
    // From the top.
    std::vector<int> markedIndices() const;
    std::vector<Text> markedLabels() const;

protected:
    void updateDisplayList(double width, double height) override;
};

}  // namespace mobile
