/*
 * Composes an email with an exported sheet, on two pages: the mail itself and the content of the
 * attachment. Both pages are built at once and showPage only hides one, so verify and applyHandler
 * can read all controls whichever page is in front. The recipients live in the data and are edited
 * on the EmailBurst screen, whose result build merges on return. Applying checks the form and
 * submits it; notify ends the screen on success.
 */
#include "mobile/views/sharing/EmailView.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Texts.h"
#include "mobile/components/Form.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/views/sharing/EmailBurst.h"
#include "platform/control/Look.h"
#include "platform/control/input/TextArea.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/pane/TabBar.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Stage.h"
#include "platform/store/SharedStore.h"

namespace mobile {

using fl::ContextManager;
using fl::Tool::trimString;

namespace {

const Text kNoRecipients = u"viewer.mailto.norecipients";
const Text kNoSender = u"viewer.mailto.nosender";

constexpr int kMailPage = 0;
constexpr int kContentPage = 1;
constexpr double kMessageHeight = 160;

// Makes Enter in a row move on to the next control.
void leadOn(StyleLabel& row, platform::Component& next)
{
    row.textInput()->field().setReturnKey(platform::ReturnKey::next);
    row.listen(on::enterKey, Handler(&next, u"next", [&next] { next.setFocus(); }));
}

}  // namespace

EmailView::EmailView()
    : ContentFormView(u"Email", {u"Content", kNoRecipients, kNoSender, u"viewer.mailto.invalidRecipients"})
{}

Text EmailView::saved(const Text& key) const
{
    // Missing entries read as empty text, so the rows and the event get a text in any case.
    return data()->get(key.view()).text().orElse(u"");
}

void EmailView::build()
{
    // The chosen type, "to" or "cc", is itself the key under which the recipients are kept. This
    // must come before addMail, whose rows show the saved values.
    if (const Value recipients = chosen(u"emailAddress"))
        data()->put(chosen(u"emailType").text(), recipients);
    // The remembered sender is only a first proposal. Once the data has a `from`, even an empty
    // one that the user left, it stays.
    if (const Ref<platform::SharedStore> store = ContextManager::getShared(); store && !data()->has(u"from"))
        data()->put(u"from", store->get(u"fromMail"));

    pages_ = make<platform::TabBar>();
    pages_->setItems(listOf<Text>({u"Email", u"Content"}));
    pages_->setSelectedIndex(data()->get(u"isEmail") == false ? kContentPage : kMailPage);
    pages_->listen(on::change, Handler(this, &EmailView::showPage));
    form().addBlock(pages_);

    addMail();
    asLinkSwitch_ = switchRow(u"Include Link", data()->get(u"asLink").flag());
    contentBlock_ = addContent(asLinkSwitch_);
    // Needs pages_ and both blocks, so it comes last.
    showPage();
}

Ref<StyleLabel> EmailView::recipientsRow(const Text& key, const Text& type)
{
    // The saved recipients are looked up when the row is tapped, not when it is made.
    const Ref<StyleLabel> row = linkRow(key, [this, type] {
        choose(EmailBurst::kClass, recordOf({{u"emailType", type}, {u"address", saved(type)}}));
    });
    row->setValue(saved(type));
    return row;
}

void EmailView::addMail()
{
    from_ = inputRow(u"From", saved(u"from"));
    subject_ = inputRow(u"Subject", saved(u"subject"));
    msg_ = make<platform::TextArea>();
    msg_->setStyleName(u"formText");
    msg_->setMinHeight(kMessageHeight * platform::densityScale());
    msg_->setText(saved(u"msg"));
    leadOn(*from_, *subject_->textInput());
    leadOn(*subject_, *msg_);
    listen(on::tap, Handler(this, &EmailView::tapped));
    emailBlock_ = {
        addSection({}, {recipientsRow(u"Mail To", u"to"), recipientsRow(u"CC To", u"cc"), from_, subject_}),
        addSection(u"Message", msg_)};
}

// Enter doesn't end the message, so a tap outside closes the keyboard.
void EmailView::tapped(platform::PointerEvent& event)
{
    const platform::Component* focused = platform::FocusManager::focused();
    const auto* target = as<platform::DisplayObject>(event.target);
    // Acts only if the message has the focus and the tap fell outside it. Taps within the message,
    // and those made while another input has the focus, change nothing here.
    if (focused && focused->isInside(msg_.get()) && !target->isInside(msg_.get()))
        platform::FocusManager::clearFocus();
}

void EmailView::showPage()
{
    for (const Ref<platform::Container>& section : emailBlock_)
        platform::showPart(section.get(), pages_->selectedIndex() == kMailPage);
    for (const Ref<platform::Container>& section : contentBlock_)
        platform::showPart(section.get(), pages_->selectedIndex() == kContentPage);
}

void EmailView::localize()
{
    ContentFormView::localize();
    // Remembers the page, because replacing the tabs' labels may reset the selection.
    const int page = pages_->selectedIndex();
    pages_->setItems(
        listOf<Text>({ContextManager::getString(u"Email"), ContextManager::getString(u"Content")}));
    pages_->setSelectedIndex(page);
}

void EmailView::saveEdit()
{
    // The base saves the content page. The recipients need no saving, as they are already in the
    // data.
    ContentFormView::saveEdit();
    data()->put(u"from", from_->text());
    data()->put(u"subject", subject_->text());
    data()->put(u"msg", msg_->text());
    data()->put(u"asLink", asLinkSwitch_->isSelected());
    data()->put(u"isEmail", pages_->selectedIndex() == kMailPage);
}

// The recipients may be names of users, so their form isn't checked.
bool EmailView::verify() const
{
    const Text sender = trimString(from_->text());
    const bool hasRecipients = trimString(saved(u"to")).isFilled();
    // The checks run in order and stop at the first failure, so the user sees one alert at a time.
    // If both recipients and sender are missing, the recipients are named first. Copies alone
    // aren't enough: "to" must be filled.
    if (hasRecipients && sender.isFilled())
        return EmailBurst::verify(sender) && hasContent();
    alert(hasRecipients ? kNoSender : kNoRecipients);
    return false;
}

void EmailView::applyHandler(platform::PointerEvent&)
{
    if (!verify())
        return;
    submit(make<fl::EmailEvent>(saved(u"to"), saved(u"cc"), from_->text(), subject_->text(), msg_->text(),
                                asLinkSwitch_->isSelected(), options()),
           this);
}

void EmailView::notify(const Text& name, const Value& body)
{
    // The base takes the reply with the bookmarks, which comes through this same method as the
    // answer to the email.
    ContentFormView::notify(name, body);
    // Any other answer leaves the form open with its contents.
    if (name == fl::ZandleConstants::LEVEL_MESSAGE && body == fl::ZandleConstants::OK)
        finish();
}

}  // namespace mobile
