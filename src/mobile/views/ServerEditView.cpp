/*
 * Lets the user add a server, or change or delete the one given as `server` in the screen's data.
 * The rows are filled from that server before the texts are asked for, and localize puts the
 * labels on them afterwards. Applying trims and checks the input and passes it to ServerManager,
 * and the screen closes only if the server was accepted or the name is empty. Going back closes it
 * without saving.
 */
#include "mobile/views/ServerEditView.h"

#include "fl/ContextManager.h"
#include "fl/util/Texts.h"
#include "mobile/components/Form.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileAlertManager.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/navigation/Navigator.h"

#include <QUrl>

namespace mobile {

using fl::ContextManager;
using fl::Tool::trimString;
using platform::FocusManager;

namespace {

constexpr QStringView kProtocol = u"http://";

Ref<StyleLabel> makeInput()
{
    const auto row = make<StyleLabel>();
    row->setComponent(StyleLabel::Part::textInput);
    return row;
}

// A whole address may have been pasted behind the "http://" that a new server begins with.
Text addressIn(const Text& typed)
{
    const QStringView behind = typed.view().mid(kProtocol.size());
    const bool isWhole = behind.startsWith(kProtocol, Qt::CaseInsensitive) ||
                         behind.startsWith(u"https://", Qt::CaseInsensitive);
    return typed.view().startsWith(kProtocol) && isWhole ? Text(behind) : typed;
}

}  // namespace

ServerEditView::ServerEditView()
{
    // The user may be here to correct a server that can't be reached.
    setSuppressCommunicateError(true);
}

List<Text> ServerEditView::getIDs() const
{
    return keys({u"Name", u"URL", u"Delete Server", u"Server Editing", u"mobile.serverSetting.edit",
                 u"Duplicate server name!"},
                StyleView::getIDs());
}

void ServerEditView::createChildren()
{
    nameInput_ = makeInput();
    urlInput_ = makeInput();
    // Done before the texts come, so that nothing that the user types meanwhile is lost.
    fill();
    // Made for a new server too, though it isn't added to the form then, because localize sets its
    // label in either case.
    deleteServerBtn_ = make<StyleLabel>();
    deleteServerBtn_->setStyle(u"labelAlign", u"center");
    deleteServerBtn_->setLabelStyleName(u"formAction");
    deleteServerBtn_->listen(on::tap, Handler(this, &ServerEditView::deleteServer));
    const auto form = make<Form>();
    form->addRows({nameInput_.get(), urlInput_.get()});
    if (edited())
        form->addRows({deleteServerBtn_.get()});
    addElement(form);
    StyleView::createChildren();
    setDecorated(true);
    // Shows the keys until the texts have come.
    localize();
}

void ServerEditView::executeCommunication()
{
    // With this flag no request is made and catalogOver is called at once.
    if (data()->get(u"skipCommunication").flag())
        catalogOver(nullptr);
    else
        fetchTexts(u"initMobile");
}

// Runs first from createChildren, so the three rows have to exist before that call.
void ServerEditView::localize()
{
    StyleView::localize();
    setTitle(ContextManager::getString(u"Server Editing"));
    nameInput_->setLabel(ContextManager::getString(u"Name"));
    urlInput_->setLabel(ContextManager::getString(u"URL"));
    deleteServerBtn_->setLabel(ContextManager::getString(u"Delete Server"));
}

void ServerEditView::fill()
{
    const Ref<Server> server = edited();
    // A new server starts with a name and the beginning of an address, which applyHandler doesn't
    // accept until a host is added.
    nameInput_->setText(server ? server->name : Text(u"Default"));
    urlInput_->setText(server ? server->url : Text(kProtocol));

    nameInput_->textInput()->field().setReturnKey(platform::ReturnKey::next);
    nameInput_->listen(on::enterKey, Handler(this, &ServerEditView::nameEntered));
    urlInput_->textInput()->field().setKeyboardType(platform::KeyboardType::url);
    urlInput_->listen(on::enterKey, Handler(this, u"urlEntered", [] { FocusManager::clearFocus(); }));
    for (StyleLabel* row : {nameInput_.get(), urlInput_.get()})
        row->listen(on::focusIn, Handler(this, &ServerEditView::focused));
}

void ServerEditView::nameEntered()
{
    FocusManager::clearFocus();
    urlInput_->textInput()->setFocus();
}

// Puts the caret after the text, even if the press has set it elsewhere.
void ServerEditView::focused(Event& event)
{
    // The field is held weakly because it may be gone by the next frame. A target that isn't a
    // text field gives null.
    const Weak<platform::TextField> field(dynamic_cast<platform::TextField*>(event.target.get()));
    platform::nextFrame({this, [field] {
                             // A missing field and an empty text both give 0, and then nothing is
                             // done. For "Default" the caret goes to 7.
                             if (const int end = field ? int(field->text().length()) : 0)
                                 field->select(end, end);
                         }});
}

// Null means that a new server is being added. This decides the first texts, the delete button and
// what addServer is told to replace.
Ref<Server> ServerEditView::edited() const
{
    return data()->get(u"server").object<Server>();
}

void ServerEditView::applyHandler(platform::PointerEvent&)
{
    // Phones add a blank to a word that they suggest.
    const Text name = trimString(nameInput_->text()), url = addressIn(trimString(urlInput_->text()));
    // An empty name skips both the check and the saving, so the screen just closes.
    if (name.isFilled()) {
        if (!url.view().startsWith(u"http", Qt::CaseInsensitive) || QUrl(url.string()).host().isEmpty())
            return MobileAlertManager::alert(ContextManager::getString(u"mobile.serverSetting.edit"));
        // If the manager refuses the server, the screen stays open with what was typed.
        if (!ServerManager::getManager()->addServer(name, url, edited()))
            return;
    }
    navigator()->popScreen(*this);
}

void ServerEditView::backwardHandler(platform::PointerEvent&)
{
    navigator()->popScreen(*this);
}

void ServerEditView::deleteServer()
{
    // Takes the stored name, not the one in the input, which may have been changed without being
    // applied. The button is in the form only when there is a server, so edited() isn't null here.
    ServerManager::getManager()->removeServer(edited()->name);
    navigator()->popScreen(*this);
}

Value ServerEditView::result() const
{
    // Handed back just as it came in, however the screen was closed.
    return recordOf({{u"oldServer", data()->get(u"oldServer")}});
}

}  // namespace mobile
