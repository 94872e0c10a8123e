/*
 * Lines up, spreads out and resizes the selected objects, and offers the menus for a device
 * layout's guides and a print layout's region. A clicked command is looked up by its label in
 * `kCommands`, and the row found drives `arrange`, which computes on plain boxes and writes them
 * back through `put`. The overloads of `boxOf` and `put` let one template serve both the entries
 * of a layout and the views on the sheet. The guides and region actions depend on the class of the
 * current layout, and hand the choice to the `LayoutPane` or to the context.
 */
#include "fl/gui/designer/layout/LayoutToolActions.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/gui/designer/layout/Arrangement.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/designer/shell/UndoWait.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/menu/VSMenu.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

using namespace arrangement;
using Align = LayoutAlignObjectAction;

// `line` is given for alignments. The other kinds keep its default, which `arrange` still passes
// on when it puts the boxes in order.
struct Command
{
    enum Kind { align, distribute, toLargest, toSmallest };

    Text type;
    Kind kind;
    Axis axis;
    Line line = Line::start;

    bool resizes() const { return kind == toLargest || kind == toSmallest; }
};

// The type is both the label of the menu entry and the key by which `actionPerformed` finds the
// row, so a type without a row does nothing. The menu shows the commands in this order.
const Command kCommands[] = {
    {Align::UP, Command::align, Axis::vertical, Line::start},
    {Align::MIDDLE, Command::align, Axis::vertical, Line::middle},
    {Align::DOWN, Command::align, Axis::vertical, Line::end},
    {Align::LEFT, Command::align, Axis::horizontal, Line::start},
    {Align::CENTER, Command::align, Axis::horizontal, Line::middle},
    {Align::RIGHT, Command::align, Axis::horizontal, Line::end},
    {Align::DIST_H, Command::distribute, Axis::horizontal},
    {Align::DIST_V, Command::distribute, Axis::vertical},
    {Align::SIZE_MAXW, Command::toLargest, Axis::horizontal},
    {Align::SIZE_MINW, Command::toSmallest, Axis::horizontal},
    {Align::SIZE_MAXH, Command::toLargest, Axis::vertical},
    {Align::SIZE_MINH, Command::toSmallest, Axis::vertical},
};

// In the order of their numbers.
const Text kGuides[] = {u"layout.vsLayout.guidesNone", u"layout.vsLayout.guidesPortrait16_9",
                        u"layout.vsLayout.guidesPortrait4_3", u"layout.vsLayout.guidesLandscape16_9",
                        u"layout.vsLayout.guidesLandscape4_3"};

// None without a context, or while the current pane isn't a `VSPane`. Callers have to test for it.
VSPane* paneOf(const AnalyzerContext* context)
{
    return context ? as<VSPane>(EVPane::current(*context)) : nullptr;
}

// Tells whether the layout that is being edited is of this class. Guides need a `ViewsheetLayout`
// and regions a `PrintLayout`, so these two tools are told apart here.
template <class Layout>
bool edits(const AnalyzerContext* context)
{
    return paneOf(context) && as<Layout>(paneOf(context)->getCurrentLayout());
}

// ---- What the commands need of the two kinds of objects.

Rect boxOf(const LayoutObject& object)
{
    return object.entryBounds();
}

Rect boxOf(const VSObjectObj& view)
{
    const Position place = view.getPixelPosition();
    const Dimension size = view.getPixelSize();
    return {place.x, place.y, size.width, size.height};
}

// Writes either the size or the position, never both, so an alignment can't change a size. The
// entry is changed first and then set on its object again, so the object is handed the new bounds.
void put(LayoutObject& object, const Rect& box, bool resizes)
{
    const Ref<VSAssemblyLayout> entry = object.getAssemblyLayout();
    resizes ? entry->setSize({box.width, box.height}) : entry->setPosition({box.x, box.y});
    object.setAssemblyLayout(entry);
}

// The cast to a reference throws for a view that isn't `VSFloatable`. `actionPerformed` turns such
// views away before it calls `arrange`.
void put(VSObjectObj& view, const Rect& box, bool resizes)
{
    auto& floating = dynamic_cast<VSFloatable&>(view);
    resizes ? floating.setPixelSize({box.width, box.height}) : floating.setPixelPosition({box.x, box.y});
}

template <class T>
void arrange(const std::vector<Ref<T>>& selected, const Command& command)
{
    Boxes unsorted, boxes;
    std::vector<Ref<T>> objects;

    for (const Ref<T>& object : selected)
        unsorted.push_back(boxOf(*object));

    // `orderOf` yields indices into `unsorted`. Both lists are filled from the same index, so
    // `objects[i]` and `boxes[i]` stay a pair until the boxes are written back. Resizing has no
    // line to sort by and takes the horizontal order, even for heights.
    for (const std::size_t i :
         orderOf(unsorted, command.resizes() ? Axis::horizontal : command.axis, command.line)) {
        objects.push_back(selected[i]);
        boxes.push_back(unsorted[i]);
    }

    if (objects.empty())
        return;

    if (command.kind == Command::align) {
        // No object has moved yet, so the box read from the first selected one is still its old
        // place. If none is marked as the first, the first box in sorted order is the reference.
        const auto first =
            std::ranges::find_if(objects, [](const Ref<T>& each) { return each->isFirstSelected(); });
        align(boxes, first == objects.end() ? boxes.front() : boxOf(**first), command.axis, command.line);
    } else if (command.kind == Command::distribute) {
        distribute(boxes, command.axis);
    } else {
        equalize(boxes, command.axis, command.kind == Command::toLargest);
    }

    for (std::size_t i = 0; i < objects.size(); ++i)
        put(*objects[i], boxes[i], command.resizes());
}

Text nameOfRegion(int region)
{
    if (region == LayoutPane::PRINT_HEADER)
        return u"Header";

    return region == LayoutPane::PRINT_FOOTER ? Text(u"Footer") : Text(u"Content");
}

Text iconOfRegion(int region)
{
    // The header gives "printHeader_icon".
    return u"print" + nameOfRegion(region) + u"_icon";
}

}  // namespace

// ---- Aligning.

LayoutAlignAction::LayoutAlignAction(AnalyzerContext* context)
    : ButtonMenuAction(u"Align", u"fl.action.LayoutAlignDes"), context_(context)
{
    Actions commands;

    for (const Command& command : kCommands)
        commands.push_back(make<LayoutAlignObjectAction>(context, command.type));

    menu().setActions(commands);
}

// In a layout, two selected objects are enough. On the sheet only floating views count: one
// floating view and one other give 1, and the button stays disabled.
bool LayoutAlignAction::isEnabled() const
{
    VSPane* pane = paneOf(context_.get());

    if (!pane || pane->isPreviewPane())
        return false;

    if (pane->getCurrentLayout())
        return pane->getLayoutPane()->getSelectedObjects().size() > 1;

    const auto floats = [](const Ref<VSObject>& view) { return as<VSFloatable>(view) != nullptr; };
    return std::ranges::count_if(pane->getSelectedViews(), floats) > 1;
}

// The icon's name is the label without its spaces: "Align Top" gives "AlignTop_icon".
LayoutAlignObjectAction::LayoutAlignObjectAction(AnalyzerContext* context, const Text& type)
    : ActionOn(context, type, {}, false, u"", Text(QString(type.string()).remove(u' ')) + u"_icon")
{
    setHelp(HELP_DESC);
}

void LayoutAlignObjectAction::actionPerformed(Event*)
{
    VSPane* pane = paneOf(subject());
    const Command* command = std::ranges::find(kCommands, getLabel(), &Command::type);

    // When `UndoWait::keep` returns true, nothing is moved in this call.
    if (!pane || command == std::end(kCommands) || UndoWait::keep(*this, subject()))
        return;

    if (pane->getCurrentLayout()) {
        arrange(pane->getLayoutPane()->getSelectedObjects(), *command);
        // Reported once, after all the objects have their new bounds, so one command counts as one
        // edit.
        return pane->getLayoutPane()->layoutChanged();
    }

    std::vector<Ref<VSObjectObj>> views;

    // The whole selection is checked before anything moves. Two floating views and one other
    // enable the button, but end in the alert with all three left where they were.
    for (const Ref<VSObject>& view : pane->getSelectedViews()) {
        if (!as<VSFloatable>(view))
            return AlertManager::alert(ContextManager::getString(u"viewer.viewsheet.alignNotSupported"));

        views.emplace_back(as<VSObjectObj>(view));
    }

    arrange(views, *command);
}

// ---- Guides.

LayoutGuidesAction::LayoutGuidesAction(AnalyzerContext* context)
    : ActionOn(context, u"Guides", {}, true, u"fl.action.LayoutGuidesDes")
{}

bool LayoutGuidesAction::isEnabled() const
{
    return edits<ViewsheetLayout>(subject());
}

Ref<TitleButton> LayoutGuidesAction::createTitleButton()
{
    const Ref<TitleButton> button = ActionOn::createTitleButton();
    // The menu button only provides the look. A plain menu is opened instead of its own.
    const auto picture = make<ButtonMenu>();
    picture->setIcon(getIconResource());
    button->setComponent(picture);
    return button;
}

// Adds the keys whose texts the menu looks up when it opens. This order is independent of the
// menu, which runs through `kGuides` from 0 to 4.
List<Text> LayoutGuidesAction::getIDs() const
{
    const List<Text> keys = ActionOn::getIDs();

    for (const int type : {0, 3, 4, 1, 2})
        keys->add(kGuides[type]);

    return keys;
}

void LayoutGuidesAction::actionPerformed(Event*)
{
    // Also guards the next step, which uses the pane without a test of its own.
    if (!isEnabled())
        return;

    const Ref<LayoutPane> editor = paneOf(subject())->getLayoutPane();
    const auto menu = make<VSIconMenu>();

    // The index is at the same time the number that `setGuidesType` takes, so `kGuides` must
    // follow the GUIDES constants. With the type at 1, the second entry gets the chosen icon.
    for (int type = 0; type < std::ssize(kGuides); ++type) {
        const auto choose = [editor = editor.get(), type](const Value&) { editor->setGuidesType(type); };
        menu->customItems.push_back(
            {.label = ContextManager::getString(kGuides[type]),
             .action = {editor.get(), choose},
             .iconRes = getStyle(type == editor->guidesType() ? Text(u"chosenIcon") : Text(u"otherIcon"))});
    }

    // The button is released when the menu goes away, whether or not an entry was chosen.
    menu->listen(VSMenu::POP_DOWN, Handler(this, u"release", [this] { setSelected0(false); }));
    menu->popUp(getComponent());
    // The menu is laid out at once, so that `alignWith` can work with its real size.
    platform::validateNow(*menu);
    menu->alignWith(getComponent());
}

// ---- Regions of a page.

EditPrintRegionAction::EditPrintRegionAction(DefaultAnalyzerContext* context)
    : ButtonMenuAction({}, u"fl.action.layoutPrintRegionDesc", iconOfRegion(LayoutPane::PRINT_CONTENT)),
      context_(context)
{
    setHelp(HELP_DESC);
    menu().setActions({make<SetPrintRegionAction>(context, LayoutPane::PRINT_HEADER),
                       make<SetPrintRegionAction>(context, LayoutPane::PRINT_CONTENT),
                       make<SetPrintRegionAction>(context, LayoutPane::PRINT_FOOTER)});
}

// Falls back to the content once the context is gone, so the label and the icon can still be made.
int EditPrintRegionAction::region() const
{
    return context_ ? context_->getPrintRegion() : LayoutPane::PRINT_CONTENT;
}

Text EditPrintRegionAction::getLabel() const
{
    return u"Edit " + nameOfRegion(region());
}

bool EditPrintRegionAction::isEnabled() const
{
    return edits<PrintLayout>(context_.get());
}

// The region can change while the button is shown, so its icon and title are brought up to date
// along with the enabled state. For the footer they become "printFooter_icon" and the text for
// "Edit Footer".
void EditPrintRegionAction::checkEnabled()
{
    ButtonMenuAction::checkEnabled();
    menu().setIcon(getStyle(iconOfRegion(region())));

    if (auto* button = as<TitleButton>(getComponent()))
        button->setTitle(ContextManager::getString(getLabel()));
}

SetPrintRegionAction::SetPrintRegionAction(DefaultAnalyzerContext* context, int region)
    : ActionOn(context, u"Edit " + nameOfRegion(region), {}, false, u"", iconOfRegion(region)),
      region_(region)
{
    setHelp(HELP_DESC);
}

// Only passes the region on. The button that drops this menu down reads it back from the context
// in its next `checkEnabled`.
void SetPrintRegionAction::actionPerformed(Event*)
{
    if (subject())
        subject()->setPrintRegion(region_);
}

}  // namespace fl
