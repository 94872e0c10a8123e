/*
 * Fills the toolbar of the viewsheet designer: buttons for files, undoing, the clipboard and
 * layouts, then two rows of small format controls. The buttons that depend on whether a sheet or a
 * layout is being edited are collected in two lists while they are added, and `contextPaneChanged`
 * shows one list and hides the other. The font and format painter actions are kept as well, since
 * later calls go to them. Until `addActions` has run, the methods that use them find null and do
 * nothing or answer false.
 */
#include "fl/gui/designer/toolbar/VSToolbarPane.h"

#include "fl/ContextManager.h"
#include "fl/gui/designer/action/ArrangeActions.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/format/FontActions.h"
#include "fl/gui/designer/format/LookActions.h"
#include "fl/gui/designer/format/NumberFormatActions.h"
#include "fl/gui/designer/layout/LayoutToolActions.h"
#include "fl/gui/designer/layout/LayoutUndoActions.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/list/ComboBox2.h"
#include "platform/control/Look.h"
#include "platform/display/Separator.h"

namespace fl {

using platform::Spacer;

namespace {

// Separates the two format rows and pads them at the left and right. The spacers in the font row
// are derived from it.
constexpr double GAP = 5;
constexpr double kRowHeight = 22;

Ref<HGroup2> makeRow()
{
    const auto row = make<HGroup2>();
    row->row().gap = 3;
    row->row().verticalAlign = platform::Align::middle;
    return row;
}

}  // namespace

void VSToolbarPane::addActions()
{
    AnalyzerContext* context = getContext().get();
    // Null if the context is of another class. The layout actions below receive this pointer, the
    // others the general one.
    auto* designer = as<DefaultAnalyzerContext>(context);
    // In either mode the buttons for new sheets, for saving under another name and for the
    // properties are left out. Saving and the preview remain.
    const bool isRestricted = ContextManager::isLayoutMode() || ContextManager::isSingleMode();

    if (!isRestricted) {
        addAction(make<NewWorksheetAction>(context, false));
        addAction(make<NewViewsheetAction>(context, true));
    }

    addAction(make<SaveVSAction>(context));

    if (!isRestricted) {
        addAction(make<SaveVSAsAction>(context));
        addAction(make<ShowVSPropertyAction>(context));
    }

    addAction(make<PreviewVSAction>(context));
    addSeparator();

    // The elements of a braced list are evaluated from left to right, so undo is added before
    // redo. Both pairs are in the toolbar at once, and `contextPaneChanged` picks the one to be
    // seen.
    layoutDisableBtns_ = {addAction(make<VSUndoAction>(context)), addAction(make<VSRedoAction>(context))};
    layoutVisibleBtns_ = {addAction(make<LayoutUndoAction>(designer)),
                          addAction(make<LayoutRedoAction>(designer))};
    addSeparator();

    addAction(make<CutAction>(context));
    addAction(make<CopyAction>(context));
    addAction(make<PasteAction>(context));
    addAction(formatPainterAction_ = make<FormatPainterAction>(context));
    addAction(make<LayoutAlignAction>(context));
    // These two have no counterpart for the sheet, so they only join the list that is shown for
    // layouts.
    layoutVisibleBtns_.push_back(addAction(make<EditPrintRegionAction>(designer)));
    layoutVisibleBtns_.push_back(addAction(make<LayoutGuidesAction>(context)));
    addSeparator();

    const auto formats = make<VGroup2>();
    formats->row().gap = GAP;
    formats->row().padding = {.left = GAP, .top = 12, .right = GAP};
    formats->addElement(createFontRow(context));
    formats->addElement(createStyleRow(context));
    addElement(formats);

    if (!ContextManager::isDesktopHost()) {
        addSeparator();
        addAction(make<CloseEAAction>(context));
    }
}

Ref<platform::Container> VSToolbarPane::createFontRow(AnalyzerContext* context)
{
    const Ref<HGroup2> row = makeRow();
    const auto size = make<FontSizeAction>(context);
    fontAction_ = make<FontAction>(context);
    // These two actions appear as boxes and not as buttons, so they are listed here instead of
    // going through `addAction`.
    listAction(fontAction_);
    listAction(size);

    for (const auto& [box, width] : {std::pair(fontAction_->fontCB(), 110), {size->createBox(), 70}}) {
        box->setExplicitSize(width, kRowHeight);
        row->addElement(box);
        // The spacer is 5 - 2 = 3 wide and has the row's own gap of 3 on both sides, which puts 9
        // between the two boxes.
        row->addElement(make<Spacer>(GAP - 2));
    }

    addSmall(make<BorderAction>(context), *row);
    addSmall(make<ForegroundAction>(context), *row);
    addSmall(make<BackgroundAction>(context), *row);
    return row;
}

Ref<platform::Container> VSToolbarPane::createStyleRow(AnalyzerContext* context)
{
    const Ref<HGroup2> row = makeRow();
    addSmall(make<BoldAction>(context), *row);
    addSmall(make<ItalicAction>(context), *row);
    addSmall(make<UnderlineAction>(context), *row);
    addSeparator(row.get());
    addSmall(make<LeftAlignmentAction>(context), *row);
    addSmall(make<CenterAlignmentAction>(context), *row);
    addSmall(make<RightAlignmentAction>(context), *row);
    addSeparator(row.get());
    addSmall(make<CurrencyFormatAction>(context), *row);
    addSmall(make<PercentFormatAction>(context), *row);
    addSmall(make<CommaAction>(context), *row);
    addSmall(make<IncreaseDecimalAction>(context), *row);
    addSmall(make<DecreaseDecimalAction>(context), *row);
    return row;
}

// Adds the action's button to the given row in the small style. The shortcut is registered here,
// and only for an action that has a mnemonic.
void VSToolbarPane::addSmall(const Ref<AnalyzerAction>& action, platform::Container& row)
{
    addAction(action, &row, TitleButton::SMALL_BUTTON);

    if (action->mnemonic())
        action->registerShortcut();
}

List<Text> VSToolbarPane::getIDs() const
{
    const List<Text> keys = ToolbarPane::getIDs();
    // The texts go into the very list that the base class returned, so that list must be a fresh
    // one for each call. In a shared one they would pile up.
    keys->items().insert(keys->end(),
                         {u"Default", u"Top Border", u"Bottom Border", u"Left Border", u"Right Border",
                          u"All Border", u"No Border", u"Align Top", u"Align Bottom", u"Align Left",
                          u"Align Right", u"Align Middle", u"Align Center", u"Distribute Horizontally",
                          u"Distribute Vertically", u"viewer.viewsheet.alignNotSupported"});
    return keys;
}

void VSToolbarPane::contextPaneChanged(bool isLayoutMode)
{
    // With true, the undo and redo of the layout, the print region and the guides appear, and the
    // undo and redo of the sheet vanish. With false it is the other way round.
    for (const Ref<TitleButton>& button : layoutVisibleBtns_)
        platform::showPart(button.get(), isLayoutMode);

    for (const Ref<TitleButton>& button : layoutDisableBtns_)
        platform::showPart(button.get(), !isLayoutMode);
}

bool VSToolbarPane::isPaintFormat() const
{
    return formatPainterAction_ && formatPainterAction_->isSelected();
}

void VSToolbarPane::initFonts()
{
    if (fontAction_)
        fontAction_->initFonts();
}

// The argument isn't looked at, so the painter is put away even if the caller asks to keep it.
void VSToolbarPane::clearTransaction(bool)
{
    if (isPaintFormat())
        formatPainterAction_->setSelected(false);
}

}  // namespace fl
