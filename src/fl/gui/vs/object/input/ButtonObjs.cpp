/*
 * Carries a click on a submit button, with the queued values and chosen files, to the server. A
 * file chosen in an upload view either goes out at once or joins the pane's list of uploads. The
 * submit button then holds its click back, starts the loads of that list and lets the views call
 * it as their files arrive. Once no listed file is outstanding, the click takes the file infos and
 * the queued values with it. The two views meet only through that list, the callback and the
 * loaded flag in the info, so the flag must be set before the callback runs.
 */
#include "fl/gui/vs/object/input/ButtonObjs.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/util/Codings.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/Progress.h"
#include "platform/display/Frames.h"
#include "platform/net/Upload.h"

namespace fl {

using Z = ZandleConstants;

namespace {

constexpr double kDoubleClick = 500;  // milliseconds

void place(platform::Component& part, const platform::Rect& box)
{
    part.move(box.x, box.y);
    part.setMinHeight(0);
    part.setExplicitSize(box.width, box.height);
}

// The center bit is tested first, so it wins if the bottom bit is set too. With neither bit the
// text goes to the top.
Text verticalAlignOf(double alignment)
{
    const int bits = platform::toInt32(alignment);
    return bits & Z::V_CENTER ? Text(u"middle") : bits & Z::V_BOTTOM ? Text(u"bottom") : Text(u"top");
}

}  // namespace

// ---- Submit buttons.

VSSubmitObj::VSSubmitObj() : button_(make<Button2>())
{
    // The view itself takes the focus, which is why the key listener is added to the view and not
    // to the button.
    button_->setCanFocus(false);
}

void VSSubmitObj::createChildren()
{
    VSFloatableObj::createChildren();
    addChild(button_);
    listen(on::keyUp, Handler(this, &VSSubmitObj::keyReleased));
}

void VSSubmitObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    button_->setLabel(infoAs<SubmitVSAssemblyInfo>()->getLabelName());
    place(*button_, getContentBounds());
    if (const Ref<VSCompositeFormat> format = getFormat()) {
        const double ground = format->getBackground();
        VSUtil::applyFormat(button_.get(), format.get(), false);
        button_->setStyle(u"verticalAlign", verticalAlignOf(format->getAlignment()));
        // With a background set by the author, the button itself is transparent, and only darkens it while
        // pressed.
        button_->setStyleName(std::isnan(ground) ? Name(u"sheetButton") : Name(u"bareButton"));
        button_->setStyle(u"downColor", std::isnan(ground) ? Value() : VSUtil::darker(ground));
    }
    // A reader that is on the button hears it again, since the label may be new.
    if (hasFocus())
        provideAccessibility();
}

void VSSubmitObj::keyReleased(platform::KeyEvent& event)
{
    // Acting on the release makes a held key, which repeats only its press, count as one click.
    const bool isClick = event.code == platform::key::space || event.code == platform::key::enter;
    if (isClick && isInteractiveEnabled(true, false))
        button_->actionPerformed();
}

void VSSubmitObj::submitAfterUpload(const Ref<OnClickEvent>& event)
{
    // The second tap of a double click is the same tap.
    const double now = platform::Clock::now();
    // The first tap passes because clickedAt_ starts as NaN, and a comparison with NaN is false. A
    // dropped tap doesn't move the time on: of taps at 1000, 1300 and 1600 ms, the second is
    // dropped and the third, 600 ms after the first, counts.
    if (now - clickedAt_ < kDoubleClick)
        return;
    clickedAt_ = now;
    const EVPane::Views uploads = getVSContext()->inputs().uploads();
    if (uploads.empty())
        return VSFloatableObj::submitAfterUpload(event);
    // Must be set before the loads start, because processSubmit() gives up when no click is
    // waiting.
    waiting_ = event;
    for (const Ref<VSObject>& view : uploads) {
        auto* upload = as<VSUploadObj>(view);
        // The callback has to be in place before the load begins, as uploaded() uses it up when
        // the file arrives.
        upload->setSubmitFunc({this, &VSSubmitObj::processSubmit});
        upload->loadFile();
    }
}

// Runs after each file that arrives, and only the last one gets past the loop. With two files, the
// first call finds the second not loaded and returns, and the second call sends the click.
void VSSubmitObj::processSubmit()
{
    EVPane* pane = getVSContext();
    if (!pane || !waiting_)
        return;
    const auto infos = make<ListObject<Ref<VSAssemblyInfo>>>();
    for (const Ref<VSObject>& view : pane->inputs().uploads()) {
        const auto* info = view->infoAs<UploadVSAssemblyInfo>();
        // An upload that submits on change sends itself, so it doesn't hold the click back. Its
        // info is still added below.
        if (info && !info->isSubmitOnChange() && !info->isLoaded())
            return;
        if (info)
            infos->add(view->getAssemblyInfo());
    }
    // Emptying waiting_ makes a later arrival return at the check above, so one click isn't sent
    // twice.
    const Ref<OnClickEvent> click = std::exchange(waiting_, {});
    click->setUploadInfos(infos);
    // The queue of values is emptied by this event, so it also takes those that were added during the upload.
    if (!pane->inputs().events()->isEmpty())
        click->events = pane->inputs().events()->copy();
    pane->inputs().clearUploads();
    // Calls the base directly. This class's own override would take the click for a second tap or
    // start the uploads again.
    VSFloatableObj::submitAfterUpload(click);
}

void VSSubmitObj::provideAccessibility()
{
    screenRead(button_->label() + u" " + sentence(u"Button"),
               ContextManager::getString(u"Space to Activate"));
}

// ---- Uploads.

VSUploadObj::VSUploadObj() : fileLabel_(make<TextInput2>(false, true, false)), button_(make<Button2>())
{
    fileLabel_->field().setEditable(false);
    fileLabel_->setStyleName(u"sheetInput");
    // The field is enabled only by uploaded() and disabled again by fileChosen(), so a disabled
    // field with a name means a file that hasn't arrived.
    fileLabel_->setEnabled(false);
    button_->setCanFocus(false);
}

void VSUploadObj::createChildren()
{
    VSFloatableObj::createChildren();
    addChild(fileLabel_);
    addChild(button_);
    button_->listen(on::tap, Handler(this, &VSUploadObj::buttonTapped));
    // Space counts as a tap here, but Enter doesn't, unlike on the submit button.
    listen(on::keyUp, Handler(this, u"space", [this](Event& event) {
               if (dynamic_cast<platform::KeyEvent&>(event).code == platform::key::space)
                   buttonTapped();
           }));
}

void VSUploadObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    button_->setLabel(infoAs<UploadVSAssemblyInfo>()->getLabelName());
    if (const Ref<VSCompositeFormat> format = getFormat()) {
        dressField(*fileLabel_, *this);
        VSUtil::applyFormat(button_.get(), format.get(), false);
        button_->setStyle(u"textAlign", u"center");
        // Without a text color from the author, the button gets a dark gray.
        if (std::isnan(format->getForeground()))
            button_->setStyle(u"color", 0x333333);
    }
    // With a frame set by the author, the text and the button look like one field. Otherwise each has a frame
    // of its own.
    const bool isFramed = hasOwnBorders(*this);
    button_->setStyleName(isFramed ? Name(u"bareButton") : Name(u"sheetButton"));
    const platform::Rect content = getContentBounds();
    const double scale = markScaleOf(*this);
    for (const Name& side : {Name(u"paddingLeft"), Name(u"paddingRight")})
        button_->setStyle(side, 6 * scale);
    // The label and the paddings have just changed, so the button must be measured again before
    // its width is read.
    platform::validateNow(*button_);
    // The button takes the right end and the field the rest. With a content width of 200, a scale
    // of 1, a measured width of 60 and no frame, the button is 72 wide from 128 and the field 124,
    // leaving a gap of 4. If the content is narrower than the button, the button shrinks to it and
    // the field gets a width of 0.
    const double wide = std::max(BUTTON_WIDTH * scale, button_->measuredWidth());
    // Content lower than 18 doesn't shrink the parts. At a height of 10 they stay 18 high and
    // stand out by 4 above and below.
    const double high = std::max(BUTTON_HEIGHT, content.height);
    const double left = content.width - std::min(content.width, wide);
    const double top = content.y + (content.height - high) / 2;
    place(*fileLabel_, {content.x, top, std::max(0.0, left - (isFramed ? 0 : kFieldPadding * scale)), high});
    place(*button_, {content.x + left, top, content.width - left, high});
    if (hasFocus())
        provideAccessibility();
}

void VSUploadObj::buttonTapped()
{
    if (isPermitted(VIEW) && button_->isEnabled())
        AlertManager::alert(ContextManager::getString(u"mobile.upload.disabled"));
}

void VSUploadObj::fileChosen(const Text& name, const QByteArray& content)
{
    auto& info = *infoAs<UploadVSAssemblyInfo>();
    fileName_ = name;
    content_ = content;
    // A new file makes the former upload count for nothing, so a submit waits until this one has
    // arrived.
    info.setLoaded(false);
    fileLabel_->setEnabled(false);
    fileLabel_->setText(name);
    if (info.isSubmitOnChange())
        loadFile();
    else
        getVSContext()->inputs().addUpload(this);
}

void VSUploadObj::loadFile()
{
    if (!getVSContext())
        return;
    platform::HttpRequest request = platform::formWith(fileName_, content_);
    request.address = ContextManager::getUploadUri() + u"?op=viewsheetweb&operation=uploadFile&vid=" +
                      Tool::byteEncode(getVSContext()->getID()) + u"&fileName=" + Tool::byteEncode(fileName_);
    // A newer load replaces the one still under way, so that the two don't both report to this
    // view.
    if (upload_)
        upload_->abort();
    upload_ = make<platform::HttpLoad>();
    upload_->complete = {this, &VSUploadObj::uploaded};
    upload_->ioFailure = upload_->securityFailure = {this, &VSUploadObj::uploadFailed};
    showBusy(true);
    upload_->post(request);
}

void VSUploadObj::showBusy(bool isBusy)
{
    constexpr double kSide = 12;
    button_->setEnabled(!isBusy);
    // The old spinner goes first in either case, so two calls in a row with true leave only one.
    if (busy_)
        removeChild(std::exchange(busy_, {}).get());
    if (!isBusy)
        return;
    busy_ = make<platform::BusySpinner>();
    busy_->setOpacity(0.8);
    // Uses the field's present place, so processInfoChanged() must have laid the parts out before.
    place(*busy_, {fileLabel_->x() + fileLabel_->width() / 2, fileLabel_->y() + 3, kSide, kSide});
    addChild(busy_);
}

void VSUploadObj::uploaded()
{
    auto& info = *infoAs<UploadVSAssemblyInfo>();
    showBusy(false);
    fileLabel_->setEnabled(true);
    // Set before the callback below, since processSubmit() reads this flag to see whether files
    // are outstanding.
    info.setLoaded(true);
    info.setFileName(fileName_);
    if (info.isSubmitOnChange())
        getVSContext()->fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(getAssemblyInfo()));
    else
        std::exchange(arrived_, {})();
}

void VSUploadObj::uploadFailed(Text reason)
{
    showBusy(false);
    // Only the callback is dropped. The view stays in the pane's list of uploads, so the next
    // click on submit loads the file again.
    arrived_ = {};
    AlertManager::alert(fileName_ + u": " + reason);
}

void VSUploadObj::clear()
{
    // The load holds callbacks into this view, so it is stopped before the view is cleared.
    if (upload_)
        upload_->abort();
    VSFloatableObj::clear();
}

void VSUploadObj::provideAccessibility()
{
    screenRead(u"Upload " + sentence(u"Button"), ContextManager::getString(u"Space to Activate"));
}

}  // namespace fl
