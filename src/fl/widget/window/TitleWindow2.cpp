/*
 * Gives a title window its help button, its resizing and its start. Once the window is complete,
 * `created` waits a frame and fetches the texts for `getIDs`; `textsArrived` then fills the
 * window, sets the focus and centres it. A subclass that overrides `created` replaces this whole
 * course. The help button is made when the title bar arrives, so its settings are stored until
 * then.
 */
#include "fl/widget/window/TitleWindow2.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/widget/keys/FocusManager2.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/app/Browser.h"
#include "platform/app/Surroundings.h"
#include "platform/control/button/Button.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"

namespace fl {

namespace {

// The address of the help, a setting of whatever surrounds the program. Without it, no help button shows.
Text helpAddress()
{
    return platform::HostPage::current().parameter(u"helpAddress");
}

}  // namespace

TitleWindow2::TitleWindow2()
{
    setShowsCloseButton(false);
    setLayout(make<platform::LinearLayout>(platform::LinearLayout::Direction::vertical));
    // The window is its own hover area, so the cursor can show along its whole border.
    resizer_ = make<EdgeResizer>(*this, *this, EdgeResizer::AtLimit::stays, [this] { return leastSize(); });
    listen(on::creationComplete, Handler(this, &TitleWindow2::created));
    listenForDialogKeys(*this);
}

void TitleWindow2::setVerticalGap(double gap)
{
    // Needs the linear layout from the constructor; with another kind the cast throws. The gap is
    // a plain field, so the change has to be announced afterwards.
    dynamic_cast<platform::LinearLayout&>(*layout()).gap = gap;
    layoutChanged();
}

void TitleWindow2::setShowHelpButton(bool shows)
{
    // Stored even without a button, because `addHelpButton` reads it later.
    showHelpButton_ = shows;
    if (helpButton_)
        helpButton_->setVisible(shows && helpAddress().isFilled());
}

void TitleWindow2::setHelpCommand(const Text& command)
{
    // An empty command leaves the former one in place.
    if (command.isFilled())
        helpCommand_ = command;
}

void TitleWindow2::partAdded(Name name, platform::DisplayObject& part)
{
    TitleWindow::partAdded(name, part);
    auto* titleBar = dynamic_cast<platform::Container*>(&part);
    if (name == u"topGroup" && titleBar && !helpButton_)
        addHelpButton(*titleBar);
}

void TitleWindow2::addHelpButton(platform::Container& titleBar)
{
    helpButton_ = make<platform::Button>();
    helpButton_->setStyleName(u"windowHelp");
    helpButton_->setToolTip(ContextManager::getString(u"Help"));
    helpButton_->setVisible(showHelpButton_ && helpAddress().isFilled());
    helpButton_->setCanFocus(false);
    helpButton_->listen(on::tap, Handler(this, &TitleWindow2::showHelp));
    titleBar.addElement(helpButton_);
    // It stands to the left of the close button.
    const double side = styleNumber(u"headerHeight", 0);
    // The button is a square as high as the header, moved in by its own width: with a height of 30
    // it covers 30 to 60 from the right edge.
    helpButton_->setExplicitSize(side, side);
    helpButton_->setConstraints({.top = 0, .right = side});
}

void TitleWindow2::showHelp()
{
    platform::openAddress(helpAddress() + u"#" + helpId_);
    GUITool::runCommand(helpCommand_, helpId_);
}

bool TitleWindow2::center()
{
    // When `moveCenter_` is false the window isn't moved, and it isn't made visible here either.
    return moveCenter_ && centerOver(*this, openedOver());
}

bool centerOver(platform::Component& window, const platform::DisplayObject* object)
{
    if (!window.isOnStage() || !object || !object->isOnStage())
        return false;
    // Goes by way of the stage, since the object and the window may have different parents and
    // scales.
    const platform::Point middle =
        window.parent()->stageToLocal(object->localToStage({object->width() / 2, object->height() / 2}));
    // Rounds down to whole coordinates: a middle of 400 and a drawn width of 301 give 249.5, so
    // 249.
    window.move(std::floor(middle.x - window.width() * window.scaleX() / 2),
                std::floor(middle.y - window.height() * window.scaleY() / 2));
    // Shown only once it is in place, so that it doesn't appear elsewhere and jump.
    window.setVisible(true);
    return true;
}

bool TitleWindow2::mouseIn() const
{
    return platform::mouseIn(*this);
}

List<Text> TitleWindow2::getIDs() const
{
    return listOf<Text>({u"Help"});
}

Ref<platform::FocusManager> TitleWindow2::makeFocusManager()
{
    return make<FocusManager2>(*this);
}

void TitleWindow2::created()
{
    platform::nextFrame(Callback<>(this, [this] {
        const Ref<CatalogHandler> catalog = make<CatalogHandler>();
        // The IDs are gathered a frame after completion, so a subclass's `getIDs` sees what was
        // added meanwhile.
        catalog->putAll(getIDs());
        catalog->executeCommunication({this, [this](XMLWebHandler&) { textsArrived(); }});
    }));
}

// Also called when the texts couldn't be fetched; then the keys show.
void TitleWindow2::textsArrived()
{
    // The texts come first, so that `populate` can build on them. Centring comes last because it
    // also shows the window, which by then has its texts and data.
    localize();
    setFocusIndex(1);
    initFocus();
    populate();
    center();
}

}  // namespace fl
