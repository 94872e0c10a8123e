#include "fl/gui/grid/AbstractGridObject.h"

#include "fl/control/Contexts.h"
#include "fl/data/ws/AssemblyInfo.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/display/Pointer.h"
#include "platform/display/Surface.h"

namespace fl {

// The running dashes around what was copied or cut.
class SourceMark : public platform::Component
{
    CLASS_NAME(SourceMark, platform::Component, "quorvane.fl.gui.SourceMark")

public:
    SourceMark() : timer_(make<Timer>(kPeriod, 0, Callback<>(this, &SourceMark::step)))
    {
        setTakesPointer(false);
        setTakesRoom(false);
        listen(platform::on::addedToStage, Handler(this, &SourceMark::start));
        listen(platform::on::removedFromStage, Handler(timer_.get(), &Timer::stop));
    }

private:
    static constexpr double kPeriod = 300;

    void start()
    {
        timer_->restart();
        step();
    }

    // Every other time each side begins two pixels further on.
    void step()
    {
        const double w = parent()->width(), h = parent()->height(), shift = isOdd_ ? 2 : 0;
        isOdd_ = !isOdd_;
        surface().clear();
        if (!(w > 0 && h > 0))
            return;
        surface().lineStyle({.snapped = true});
        GUITool::drawDashLine(surface(), {shift - 2, -2}, {w + shift, -2});
        GUITool::drawDashLine(surface(), {-2, -shift}, {-2, h + 2 - shift});
        GUITool::drawDashLine(surface(), {-shift, h + 2}, {w + 2 - shift, h + 2});
        GUITool::drawDashLine(surface(), {w + 2, shift - 2}, {w + 2, h + shift});
    }

    Ref<Timer> timer_;
    bool isOdd_ = false;
};

Position AbstractGridObject::getGridPosition() const
{
    const AssemblyInfo* info = getAssemblyInfo0();
    return info ? info->getPosition() : Position();
}

void AbstractGridObject::setGridPosition(const Position& position)
{
    if (AssemblyInfo* info = getAssemblyInfo0())
        info->setPosition(position);
}

Dimension AbstractGridObject::getGridSize() const
{
    const AssemblyInfo* info = getAssemblyInfo0();
    return info ? info->getSize() : Dimension();
}

void AbstractGridObject::setGridSize(const Dimension& size)
{
    if (AssemblyInfo* info = getAssemblyInfo0())
        info->setSize(size);
}

bool AbstractGridObject::intersects(const GridObject& other) const
{
    const auto cellsOf = [](const GridObject& object) {
        const Position corner = object.getGridPosition();
        const Dimension size = object.getGridSize();
        return platform::Rect{corner.x, corner.y, size.width, size.height};
    };
    return cellsOf(*this).intersects(cellsOf(other));
}

bool AbstractGridObject::setSelected(bool selected, bool, bool)
{
    if (selected_ == selected)
        return false;
    selected_ = selected;
    if (selected) {
        setCopySource(false);
        setCutSource(false);
    }
    return true;
}

Ref<AnalyzerAction> AbstractGridObject::createPropertyAction()
{
    trace(u"Unsupported method called!");
    return {};
}

void AbstractGridObject::setSourceFlag(bool& flag, bool value)
{
    if (flag == value)
        return;
    flag = value;
    if (GridContext* sheet = getGridContext(); sheet && value)
        sheet->clearSelectedObjects();
    refreshSource();
}

void AbstractGridObject::refreshSource()
{
    if (!isCopySource_ && !isCutSource_)
        return GUITool::removeElement(this, sourceMark_.get());
    if (!sourceMark_)
        sourceMark_ = make<SourceMark>();
    if (!sourceMark_->parent())
        addChild(sourceMark_);
    GUITool::activate(*sourceMark_);
}

// ---- Its resize box.

AbstractResizeBox* AbstractGridObject::getResizeBox() const
{
    return resizeBox_.get();
}

void AbstractGridObject::setResizeBox(const Ref<AbstractResizeBox>& box)
{
    if (resizeBox_)
        resizeBox_->clear();
    resizeBox_ = box;
}

void AbstractGridObject::startMove()
{
    if (resizeBox_)
        resizeBox_->startMoveResize();
}

void AbstractGridObject::refreshResizeBox()
{
    if (resizeBox_)
        resizeBox_->refresh();
}

void AbstractGridObject::activateResizeBox()
{
    if (resizeBox_ && parent() && resizeBox_->parent() == parent())
        GUITool::activate(*resizeBox_);
}

bool AbstractGridObject::isResizeBoxVisible() const
{
    return resizeBox_ && resizeBox_->isVisible();
}

bool AbstractGridObject::isResizeBoxResizing() const
{
    return resizeBox_ && resizeBox_->resizing();
}

void AbstractGridObject::dispatchMove(platform::PointerEvent& press)
{
    if (isResizeBoxVisible())
        resizeBox_->pressed(press);
}

void AbstractGridObject::clear()
{
    if (surfaceIfAny())
        surface().clear();
    setResizeBox({});
    setContextMenu({});
    removeAllChildren();
    sourceMark_.reset();
}

}  // namespace fl
