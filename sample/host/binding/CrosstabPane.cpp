/*
 * Adds a choice of formula, for the first aggregate of the crosstab, to the list of fields.
 * populate() fills the list, moves the window beside the crosstab and offers the formulas that
 * suit the measure. formulaChosen() turns the chosen index back into a name through formulasFor(),
 * so both have to build the list by the same rule. The choice is written into the table's own info
 * and leaves through send() of the base class.
 */
#include "sample/host/binding/CrosstabPane.h"

#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/util/XSchema.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/window/PopUpable.h"
#include "platform/display/Stage.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;

namespace {

constexpr double kGap = 16;
constexpr double kWidth = 300;
constexpr double kHeight = 240;

// The first two need numbers.
const std::vector<Text> kFormulas = {u"Sum", u"Average", u"Count", u"DistinctCount", u"Max", u"Min"};

std::vector<Text> formulasFor(const VSAggregateRef& measure)
{
    // For a type that isn't numeric the first two are skipped, which leaves four, from Count to
    // Min. Index 0 then means Count instead of Sum.
    return {kFormulas.begin() + (XSchema::isNumericType(measure.getOriginalDataType()) ? 0 : 2),
            kFormulas.end()};
}

Ref<VSCrosstabInfo> bindingIn(const Ref<VSAssemblyInfo>& info)
{
    const auto crosstab = as<CrosstabVSAssemblyInfo>(info);
    return crosstab ? crosstab->getVSCrosstabInfo() : nullptr;
}

// The only one that the sample server takes.
Ref<VSAggregateRef> measureIn(const Ref<VSAssemblyInfo>& info)
{
    const Ref<VSCrosstabInfo> binding = bindingIn(info);
    return binding && !binding->getAggregates()->isEmpty() ? binding->getAggregates()->at(0) : nullptr;
}

}  // namespace

CrosstabPane::CrosstabPane()
    : BoundFieldsPane(u"What the crosstab shows. Drag other fields onto it."), formula_(make<ComboBox2>())
{
    setMinWidth(kWidth);
    setMinHeight(kHeight);
    formula_->listen(platform::on::change, Handler(this, &CrosstabPane::formulaChosen));
    // The base class has added the title, the list and the buttons, so the index is 2 and the row
    // lands just above the buttons.
    addElement(labelled(u"Formula", formula_), elementCount() - 1);
}

CrosstabPane::~CrosstabPane() = default;

void CrosstabPane::populate()
{
    BoundFieldsPane::populate();
    // Beside the crosstab, which takes the drops.
    auto* frame = platform::findAncestor<PopUpable>(this);
    if (const VSObject* crosstab = getVSObject(); crosstab && frame && stage()) {
        const platform::Point at = crosstab->localToStage({crosstab->width() + kGap, 0});
        // Kept from running over the right edge: on a stage 1000 wide, a window 300 wide starts at
        // 700 at most.
        frame->move(std::min(at.x, stage()->width() - frame->width()), at.y);
    }
    const Ref<VSAggregateRef> measure = measureIn(info());
    formula_->setEnabled(bool(measure));
    // Without a measure the whole list is there, but the choice is disabled.
    const std::vector<Text> formulas = measure ? formulasFor(*measure) : kFormulas;
    formula_->setItems(make<ValueList>(std::vector<Value>(formulas.begin(), formulas.end())));
    const auto shown = std::ranges::find(formulas, measure ? measure->getFormulaValue() : Text());
    // A formula that isn't on offer shows as no choice, which is -1.
    formula_->setSelectedIndex(shown == formulas.end() ? -1 : int(shown - formulas.begin()));
}

BoundFieldsPane::Fields CrosstabPane::fieldsIn(const Ref<VSAssemblyInfo>& info) const
{
    Fields fields;
    const Ref<VSCrosstabInfo> binding = bindingIn(info);
    if (!binding)
        return fields;
    const auto add = [&](const Text& place, const auto& refs) {
        // The function copies the reference and the index, so it outlives this loop. Its index
        // holds only until something is removed from the same list.
        for (int i = 0; i < refs->size(); ++i)
            fields.emplace_back(place + refs->at(i)->getName(), [=] { refs->removeAt(i); });
    };
    add(u"Row: ", binding->getRowHeaders());
    add(u"Column: ", binding->getColHeaders());
    add(u"Values: ", binding->getAggregates());
    return fields;
}

void CrosstabPane::formulaChosen()
{
    const Ref<VSAggregateRef> measure = measureIn(info());
    // With no choice the index is -1, which must not become a subscript.
    if (!measure || formula_->selectedIndex() < 0)
        return;
    measure->setFormulaValue(formulasFor(*measure)[std::size_t(formula_->selectedIndex())]);
    send();
}

}  // namespace host
