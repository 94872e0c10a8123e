#pragma once

#include "mobile/Platform.h"
#include "mobile/components/Selector.h"
#include "platform/control/list/ListBox.h"

namespace mobile {

// A list of texts that can be marked, as a block of a form. It is as high as its rows; only a very long one
// scrolls.
class ChoiceList : public platform::ListBox
{
    CLASS_NAME(ChoiceList, platform::ListBox, "quorvane.mobile.components.ChoiceList")
public:
    explicit ChoiceList(Selector::Side markSide = Selector::Side::right);

    // Replaces the texts. None of them is marked then.
    void setLabels(const std::vector<Text>& labels);
    void mark(const std::vector<Text>& labels);
    // In order, from the top.
    std::vector<int> markedIndices() const;
    std::vector<Text> markedLabels() const;

protected:
    void updateDisplayList(double width, double height) override;
};

}  // namespace mobile
