// What an author does with a text.
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/output/VSTextObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/text/UITextField2.h"

namespace fl {

namespace {

// In milliseconds. Clicks within this time after the first are counted together.
constexpr double kClickTime = 700;

}  // namespace

std::vector<platform::Component*> VSTextObj::getMoveObject()
{
    return cell_->isEditing() ? std::vector<platform::Component*>() : std::vector<platform::Component*>{this};
}

// A second click edits the text, or a third one when it belongs to an embedded viewsheet.
void VSTextObj::countClick(Event& event)
{
    if (cell_->isEditing())
        return;
    if (++clicks_ == 1) {
        clickTimer_ = make<Timer>(kClickTime, 1, Callback<>(this, [this] { clicks_ = 0; }));
        clickTimer_->start();
    }
    if (clicks_ < (isEmbedded() ? 3 : 2))
        return;
    cell_->startEditing({.valueChanged = {this, [this](const Text& text) { edited(text); }}});
    // A click that comes right after that selects the whole text. The field doesn't pass it on, so its
    // release is caught here.
    const auto selectAll = [this](Event& release) {
        if (auto* field = as<UITextField2>(release.target); field && std::exchange(clicks_, 0) == 2)
            field->selectAll();
    };
    listen(platform::on::release, Handler(this, u"selectAll", selectAll), {.capture = true});
    event.stop();
}

void VSTextObj::edited(const Text& text)
{
    auto* info = infoAs<TextVSAssemblyInfo>();
    if (!info || !getVSContext())
        return;
    info->setTextValue(text);
    getVSContext()->fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo()));
}

}  // namespace fl
