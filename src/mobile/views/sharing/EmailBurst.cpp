/*
 * Edits one list of recipients, split into typed addresses and users picked from the server's
 * list. build parts the passed text: valid addresses go to the input, other entries wait in
 * waitingUsers_ until notify receives the users and marks them. recipients joins both halves
 * again, and counts the waiting names as long as there are any. Anonymous users get no user list.
 */
#include "mobile/views/sharing/EmailBurst.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/Identities.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "fl/util/ItemList.h"
#include "fl/util/Texts.h"
#include "mobile/components/ButtonLabel.h"
#include "mobile/components/ChoiceList.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/util/MobileTool.h"
#include "platform/control/Look.h"
#include "platform/control/input/TextInput.h"

namespace mobile {

using fl::Tool::trimString;

namespace {

const Text kInvalid = u"viewer.mailto.invalidRecipients";

// The users in a list that was parted at its commas. A name may hold some, and a shorter name.
std::vector<Text> usersIn(const std::vector<Text>& list, std::vector<Text> users)
{
    // Longer names are looked for first, or "Ann" would use up a piece of "Smith,Ann".
    std::ranges::sort(users, std::greater(), &Text::length);
    QString rest = QStringLiteral(",");
    for (const Text& part : list)
        rest += part.string() + u',';
    // Each find is cut out of the text, and ",," keeps the commas its neighbours need. With users
    // "Smith,Ann" and "Ann", the parts "Smith" and "Ann" give ",Smith,Ann,". The long name is
    // found and leaves ",,", so "Ann" alone is no longer there and is dropped from the result.
    std::erase_if(users, [&](const Text& user) {
        const QString name = u',' + user.string() + u',';
        const qsizetype at = rest.indexOf(name);
        if (at >= 0)
            rest.replace(at, name.size(), QStringLiteral(",,"));
        return at < 0;
    });
    return users;
}

bool listsUsers()
{
    return fl::principal() != u"anonymous";
}

}  // namespace

EmailBurst::EmailBurst() : FormView(u"Mail To", {u"CC To", kInvalid}) {}

bool EmailBurst::verify(const Text& addresses)
{
    // Stops at the first address that fails, so the user gets one alert however many are wrong.
    for (const QStringView address : addresses.view().split(u';')) {
        if (!MobileTool::isValidEmail(trimString(Text(address)))) {
            alert(kInvalid);
            return false;
        }
    }
    return true;
}

void EmailBurst::build()
{
    leadBack(u"OK");
    platform::showPart(&backwardDis(), true);

    QStringList addresses;
    const Text passed = data()->get(u"address").text();
    for (const QStringView entry : passed.view().split(u',', Qt::SkipEmptyParts)) {
        // An entry that isn't an address is taken for a user, or for a piece of a user's name that
        // holds a comma; usersIn puts such pieces together later. Without a user list these
        // entries are left out.
        if (MobileTool::isValidEmail(Text(entry)))
            addresses << entry.toString();
        else if (listsUsers())
            waitingUsers_.emplace_back(entry);
    }
    notifyTF_ = inputRow({}, Text(addresses.join(u',')));
    notifyTF_->textInput()->field().setKeyboardType(platform::KeyboardType::url);
    addSection(u"Others", std::vector{notifyTF_});

    userList_ = make<ChoiceList>(Selector::Side::left);
    userSelectedArea_ = addSection(u"Users", userList_);
    platform::showPart(userSelectedArea_.get(), listsUsers());
}

void EmailBurst::localize()
{
    FormView::localize();
    if (data()->get(u"emailType") != u"to")
        setTitle(fl::ContextManager::getString(u"CC To"));
}

void EmailBurst::populate()
{
    if (!listsUsers())
        return;
    const auto event = make<fl::GetIdentitiesModelEvent>(u"Users", fl::IdentityNode::USERS);
    event->putFlag(u"onlyUsers", true);
    pane()->fireAssetEvent(event, this);
}

void EmailBurst::notify(const Text& name, const Value& body)
{
    const Ref<Record> reply = name == fl::ZandleConstants::DATA_MESSAGE ? body.record() : nullptr;
    if (!reply)
        return;
    std::vector<Text> users;
    if (const auto nodes = reply->get(u"list").object<fl::ItemList>()) {
        for (const Value& item : *nodes->toArray()) {
            const auto node = item.object<fl::IdentityNode>();
            // Only nodes that stand for single users are offered.
            if (node && node->getType() == fl::AbstractIdentity::USER)
                users.push_back(node->getName());
        }
    }
    userList_->setLabels(users);
    // Emptying waitingUsers_ makes recipients read the marks from now on. Names that the server
    // doesn't list are dropped here.
    userList_->mark(usersIn(std::exchange(waitingUsers_, {}), users));
    platform::showPart(userSelectedArea_.get(), !users.empty());
}

Text EmailBurst::recipients() const
{
    const List<Text> all = listOf<Text>({});
    if (const Text typed = trimString(notifyTF_->text()); typed.isFilled())
        all->add(typed);
    // Until the users have come the list has no marks, so the waiting names stand in for them.
    // Leaving the screen early therefore loses nobody.
    for (const Text& user : waitingUsers_.empty() ? userList_->markedLabels() : waitingUsers_)
        all->add(user);
    return fl::Tool::arrayToString(all);
}

void EmailBurst::saveEdit()
{
    data()->put(u"address", recipients());
}

void EmailBurst::applyHandler(platform::PointerEvent&)
{
    const Text typed = trimString(notifyTF_->text());
    // An empty input is fine, since the recipients may all be users.
    if (!typed.isFilled() || verify(typed))
        close();
}

void EmailBurst::backwardHandler(platform::PointerEvent&)
{
    // Cancelling puts the whole original text, users included, into the input and clears the other
    // two sources. recipients then yields the original list; with the marks left in place, users
    // would appear twice.
    waitingUsers_.clear();
    userList_->mark({});
    notifyTF_->setText(data()->get(u"address").text());
    close();
}

Value EmailBurst::result() const
{
    return recordOf({{u"emailAddress", recipients()}, {u"emailType", data()->get(u"emailType")}});
}

}  // namespace mobile
