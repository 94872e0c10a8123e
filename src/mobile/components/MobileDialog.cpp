#include "mobile/components/MobileDialog.h"

#include "platform/display/Stage.h"

namespace mobile {

void MobileDialog::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    if (isOpen())
        return;
    setMaxHeight(platform::Stage::current()->height());
    PopUpContainer::open(owner, mode);
    stage()->listen(on::resize, Handler(this, &MobileDialog::stageResized));
    center();
}

void MobileDialog::close(bool commit, const Value& data)
{
    if (platform::Stage* stage = this->stage())
        stage->unlisten(on::resize, Handler(this, &MobileDialog::stageResized));
    PopUpContainer::close(commit, data);
}

void MobileDialog::stageResized()
{
    setMaxHeight(stage()->height());
    center();
}

// Its size may change while it is open.
void MobileDialog::updateDisplayList(double width, double height)
{
    PopUpContainer::updateDisplayList(width, height);
    center();
}

void MobileDialog::center()
{
    if (isOpen())
        platform::PopUps::center(*this);
}

}  // namespace mobile
