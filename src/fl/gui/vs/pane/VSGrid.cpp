#include "fl/gui/vs/pane/VSGrid.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/control/Cursors.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/text/TextLayout.h"

namespace fl {

using platform::KeyEvent;

VSGrid::VSGrid(EVPane* pane, bool gridEnabled) : SGrid(pane, gridEnabled)
{
    componentsPane().listen(on::press, Handler(this, &VSGrid::pressed), {.priority = 1});
    componentsPane().listen(on::keyDown, Handler(this, &VSGrid::keyComes), {.capture = true});
    listen(EVPane::LAYOUT_VS_OBJECT, Handler(this, &VSGrid::requestMeasure));
}

EVPane* VSGrid::context() const
{
    return static_cast<EVPane*>(pane());
}

void VSGrid::createChildren()
{
    SGrid::createChildren();
    if (!context() || context()->isPreviewPane())
        return;
    listen(on::keyDown, Handler(this, &VSGrid::keyPressed));
    listen(on::keyUp, Handler(this, &VSGrid::keyReleased));
    componentsPane().listen(on::doubleTap, Handler(this, &VSGrid::openEditor));

    const auto menu = make<ContextMenu>();
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &VSGrid::fillMenu));
    setContextMenu(menu);
}

void VSGrid::clear()
{
    SGrid::clear();
    textEditor_.reset();
    templateLines_.reset();
}

// Measures the sheet again when annotations have changed, since one may have been dragged past its end.
void VSGrid::repaintNow()
{
    SGrid::repaintNow();
    if (context() && !context()->isScaleToScreen() && context()->isAnnotationChanged())
        requestMeasure();
}

void VSGrid::pressed(Event& event)
{
    if (event.target != &componentsPane() || !context())
        return;
    context()->clearSelectedObjects();
    context()->clearFormatProviders();
}

void VSGrid::fillMenu()
{
    ContextMenu& menu = *getContextMenu();
    const platform::Pointer& pointer = stage()->pointer();
    const platform::Point at = pointer.placeIn(*this);
    const std::optional<Position> cell = locateCell(at.x, at.y, 0, 0, true);
    menu.customItems.clear();

    if (!context() || !cell || platform::findAncestor<VSObject>(pointer.target(pointer.place())))
        return;

    bool separates = false;
    const auto add = [&](const Text& name) {
        if (const Ref<AnalyzerAction> action = ActionCatalog::make(name, context(), {cell->x, cell->y}))
            GUITool::createComponent(menu, action, action->isEnabled(), std::exchange(separates, false));
    };

    if (cell->x < 0 || cell->y < 0) {
        setSelectedLabel(int(cell->x), int(cell->y));
        add(u"HeaderInsertCellAction");
        add(u"HeaderDeleteCellAction");
    } else {
        context()->setSelectedPosition(cell);
        add(u"PasteAction");
        add(u"InsertCellAction");
        add(u"DeleteCellAction");
    }

    separates = true;

    if (!ContextManager::isLayoutMode() && !ContextManager::isSingleMode())
        add(u"ShowVSPropertyAction");

    add(u"PreviewVSAction");
}

void VSGrid::showTemplate(double width, double height)
{
    if (!templateLines_) {
        templateLines_ = make<platform::Shape>();
        templateLines_->setTakesPointer(false);
        componentsPane().addChild(templateLines_);
    }
    templateLines_->surface().clear();
    if (width > 0 && height > 0)
        GUITool::drawRect(templateLines_->surface(), 0, 0, width, height, kNaN, ZandleConstants::DOT_LINE, 0);
}

void VSGrid::fireResizeEvent(const Text& type, const Ref<ValueList>& indexes, double size)
{
    context()->getAnalyzerContext()->fireAssetEvent(make<ResizeViewsheetEvent>(type, indexes, size));
}

// ---- Keys.

// Objects that take no taps take no keys either. What is typed into a field is no choice yet.
void VSGrid::keyComes(KeyEvent& event)
{
    if (!componentsPane().childrenTakePointer() && !platform::Keyboard::receiver() && !event.ctrl)
        event.stopNow();
}

void VSGrid::keyPressed(KeyEvent& event)
{
    if (event.code == key::ctrl)
        setScrollPosition(true);
    const Position step((event.code == key::right) - (event.code == key::left),
                        (event.code == key::down) - (event.code == key::up));
    if (step != Position() && moveSelection(step, event.ctrl))
        event.stop();
}

void VSGrid::keyReleased(KeyEvent& event)
{
    if (event.code == key::ctrl)
        setScrollPosition(false);
}

bool VSGrid::moveSelection(const Position& step, bool inPixels)
{
    QStringList names;
    for (const Ref<VSObject>& selected : context()->getSelectedViews()) {
        const VSObject* outermost = selected.get();
        while (const VSObject* container = outermost->getContainer())
            outermost = container;
        names << outermost->getName().string();
    }
    names.removeDuplicates();
    if (!names.isEmpty())
        context()->fireAssetEvent(make<MoveVSAssemblyEvent>(Text(names.join(u'/')), step, inPixels));
    return !names.isEmpty();
}

// ---- The rubber band.

bool VSGrid::isInLockedObj(platform::DisplayObject* item) const
{
    const auto* lockable = platform::findAncestor<VSLockable>(item);
    return lockable && lockable->islocked();
}

void VSGrid::resetSelectedObjects(const Rect& band)
{
    context()->clearSelectedObjects();
    EVPane::Views hidden;
    for (const Ref<VSObject>& view : context()->getObjects()) {
        Rect box = view->getPixelBounds();
        if (view->scrollWindow())
            box.height = view->scrollWindow()->height;
        if (!intersects0(box.width, box.height, band.width, band.height, box.x, box.y, band.x, band.y))
            continue;
        if (view->isLockedObj()) {
            if (box.united(band) != box)
                as<VSObjectObj>(view)->flashLockIcon();
        } else if (view->isVisible()) {
            select(*view);
        } else {
            hidden.push_back(view);
        }
    }
    for (const Ref<VSObject>& view : hidden) {
        if (view->getContainer() && view->getContainer()->isSelected())
            select(*view);
    }
}

void VSGrid::select(VSObject& view)
{
    if (view.isInGroupContainer())
        select(*view.getContainer());
    context()->setSelectedObject(&view, false);
}

// ---- A text that is typed into a cell.

void VSGrid::openEditor(Event& event)
{
    const std::optional<Position> cell = getCurrentPos();
    if (event.target != &componentsPane() || platform::Cursors::current() != 0 || !cell)
        return;
    if (!textEditor_) {
        textEditor_ = make<platform::InPlaceEditor>();
        textEditor_->setName(u"TextEditor");
        textEditor_->listen(on::change, Handler(this, &VSGrid::editorTyped));
        textEditor_->listen(on::changing, Handler(this, &VSGrid::addText));
    }
    textEditor_->close(true);
    componentsPane().addChild(textEditor_);
    cell_ = *cell;
    span_ = 1;
    const int col = int(cell->x), row = int(cell->y);
    textEditor_->move(cols().start(col), rows().start(row) - 1);
    textEditor_->setExplicitSize(cols().size(col), rows().size(row) + 2);
    textEditor_->setText(u"");
    textEditor_->open();
}

void VSGrid::editorTyped()
{
    const double needed =
        platform::measureText(textEditor_->text(), textEditor_->field().format()).width + 10;
    while (needed >= textEditor_->width() && int(cell_.x) + span_ < cols().count())
        textEditor_->setWidth(textEditor_->width() + cols().size(int(cell_.x) + span_++));
}

void VSGrid::addText()
{
    if (textEditor_->text().isFilled())
        context()->fireAssetEvent(make<NewTextEvent>(textEditor_->text(), span_, cell_));
}

}  // namespace fl
