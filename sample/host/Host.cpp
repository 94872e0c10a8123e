/*
 * Runs the sheet programs in a window of their own, as designer, viewer or worksheet wizard. The
 * start goes from createChildren() to logIn(), whose answer comes to loggedIn(); that builds the
 * chosen screen and asks for its texts, after which begin() opens what was asked for and sends
 * READY. startAnew() takes the screen down and goes back to logIn(), which is also how a wizard
 * becomes a designer. Until begin() has run, isReady_ holds back openings, and context_ is null
 * while no screen is built. The rest stands in for the page around the program: it prints, saves
 * and closes.
 */
#include "sample/host/Host.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/control/vs/event/SessionEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/gui/designer/file/EntryActions.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/shell/CloseTabAction.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/gui/designer/toolbar/VSToolbarPane.h"
#include "fl/gui/designer/toolbar/WSToolbarPane.h"
#include "fl/gui/designer/tree/EATreePane.h"
#include "fl/gui/designer/worksheet/WorksheetModule.h"
#include "fl/gui/vs/LoadingButton.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/util/DeferredCalls.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/util/Download.h"
#include "mobile/util/LoginHandler.h"
#include "platform/app/Application.h"
#include "platform/app/Browser.h"
#include "platform/control/Progress.h"
#include "platform/control/pane/DividedBox.h"
#include "platform/control/window/ToolTips.h"
#include "platform/display/Frames.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/store/Files.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using platform::Container;
using platform::DividedBox;
using platform::PageStack;

namespace {

constexpr double kSideWidth = 280;
constexpr double kSignSize = 22;
// Taken off in steps of 50, so exitWhenHeard() waits at most 20 times.
constexpr double kExitPatience = 1000;
constexpr double kExitStep = 50;

template <class T, class... Arguments>
Ref<T> filling(Arguments... arguments)
{
    const Ref<T> component = make<T>(arguments...);
    component->setPercentWidth(100);
    component->setPercentHeight(100);
    return component;
}

// Shows only while it is enabled, which is while the server is at work.
class WorkSign : public platform::BusySpinner
{
    CLASS_NAME(WorkSign, platform::BusySpinner, "quorvane.sample.WorkSign")
public:
    void setEnabled(bool enabled) override
    {
        BusySpinner::setEnabled(enabled);
        setVisible(enabled);
    }
};

}  // namespace

// Puts itself into slots that the whole program shares, so only one Host can stand at a time. The
// server's address is handed over as a function instead of a text, after setUri() has stored it.
Host::Host(Options options) : options_(std::move(options))
{
    setHorizontalScrollPolicy(u"off");
    setVerticalScrollPolicy(u"off");
    AppHost::install(this);
    HostPage::set(this);
    SaveDialog::install(this);
    MessageDialogs::install(nullptr);
    AlertManager::listenForServerMessages();
    addDialogs();
    ContextManager::setUri(options_.server);
    platform::setServerAddress(&ContextManager::getUri);
}

// Empties the slots in the reverse order of the constructor, so that none of them points to a Host
// that is gone.
Host::~Host()
{
    platform::setServerAddress(nullptr);
    SaveDialog::install(nullptr);
    HostPage::set(nullptr);
    AppHost::install(nullptr);
}

// Null before the first login, and again from startAnew() until the next login has succeeded.
Ref<AnalyzerContext> Host::context() const
{
    return context_;
}

// ---- The start.

void Host::constructed()
{
    Application2::constructed();
    ContextManager::setRoot(this);
    platform::Application& application = platform::Application::current();
    application.listen(platform::on::invoked,
                       Handler(this, u"open", [this](Event& event) { openViewsheet(event.data.text()); }));
    // The application is taken out of the context before the window closes, while timers still work.
    application.listen(platform::on::aboutToExit, Handler(this, u"end", [] { ContextManager::setRoot({}); }));
}

void Host::createChildren()
{
    Application2::createChildren();
    tips_ = make<platform::ToolTips>(*stage());
    logIn();
}

// Doesn't wait for the server; success and failure both arrive in loggedIn(). Without arguments it
// asks for a login without a name.
void Host::logIn(const Text& user, const Text& password)
{
    make<mobile::LoginHandler>(user, password)->executeCommunication({this, [this](XMLWebHandler& request) {
                                                                          loggedIn(request);
                                                                      }});
}

// The page comes onto a host that loggedIn() has emptied, so a second failed login replaces it
// instead of adding another below.
void Host::showLogin()
{
    const auto explanation = make<Label2>();
    explanation->setText(u"The server at " + options_.server + u" doesn't answer, or asks for a login.");
    const auto user = make<TextInput2>();
    const auto password = make<TextInput2>();
    password->field().setMasked(true);
    const auto button = make<Button2>();
    button->setLabel(u"Log In");
    button->listen(platform::on::tap, Handler(this, u"logIn", [=, this] {
                       // Without a name, the server is only asked to let the user in.
                       user->text().isFilled() ? logIn(user->text(), password->text()) : logIn();
                   }));
    const auto page = make<VGroup2>();
    arrangeRows(*page);
    for (const Ref<platform::Component>& row : std::initializer_list<Ref<platform::Component>>{
             explanation, labelled(u"User", user), labelled(u"Password", password), button})
        page->addElement(row);
    addElement(page);
}

void Host::logInAgain()
{
    // Only a designer is asked for unsaved work; for the other kinds the cast gives null and the
    // logout follows without a question.
    const auto* designer = as<DefaultAnalyzerContext>(context_);
    if (!designer || !designer->hasUnsavedWork())
        return logout();
    const auto answered = [this](int answer) {
        if (answer == Answer::YES)
            logout();
    };
    Alert2::show({.text = u"What isn't saved will be lost. Log in again?",
                  .title = ContextManager::getString(u"Confirm"),
                  .flags = Answer::YES | Answer::NO,
                  .defaultButton = Answer::NO},
                 this, {this, answered});
}

void Host::logout()
{
    isLoggedOut_ = true;
    startAnewSoon();
}

// Starts anew in the next frame, since whoever asks for it may be inside something that is removed.
void Host::startAnewSoon()
{
    platform::nextFrame(Callback<>(this, &Host::startAnew));
}

void Host::startAnew()
{
    // Nothing is left to do when it was asked for twice.
    if (!context_)
        return;
    // From here until begin(), openViewsheet() only stores its path, since context_ goes away
    // below.
    isReady_ = false;
    // The list is emptied before the loop runs, and the keys are given up while the toolbars that
    // the actions come from still stand.
    for (const Ref<AnalyzerAction>& action : std::exchange(shortcuts_, {}))
        action->deregisterShortcut();
    if (const Ref<AnalyzerAction> action = std::exchange(closeTab_, {}))
        action->deregisterShortcut();
    // The viewsheets are collected before their panes are cleared. Worksheets are cleared too but
    // not collected, so they don't come back.
    const auto open = make<ListObject<Ref<AssetEntry>>>();
    for (const IRef<GridContext>& sheet : context_->getContexts()) {
        if (sheet->getEntry() && sheet->getEntry()->isViewsheet())
            open->add(sheet->getEntry());
        AbstractGridPane::of(sheet.get())->clear();
    }
    // A viewer shows nothing beside its sheets, so they are opened again.
    const Handler again(this, u"open again", [this, open] {
        // The list is emptied as it is read: READY is sent after every start, and the sheets
        // should open only once.
        platform::validateNow(*this);
        for (const Ref<AssetEntry>& entry : std::exchange(open->items(), {}))
            make<OpenAction>(context_.get(), entry)->actionPerformed();
    });
    // Takes away the handler of an earlier restart first, so a viewer has one at most, and a
    // viewer that became a designer has none.
    unlisten(READY, again);
    if (options_.kind == Kind::viewer)
        listen(READY, again);
    removeElements();
    // These are plain pointers to the toolbars, so they have to go together with them; getIDs()
    // and localize() would follow them otherwise.
    panes_.clear();
    trees_ = nullptr;
    toolbars_ = nullptr;
    tabs_ = nullptr;
    context_ = nullptr;
    logIn();
}

void Host::removeElements()
{
    while (elementCount() > 0)
        removeElement(elementAt(0));
}

void Host::loggedIn(const XMLWebHandler& request)
{
    removeElements();
    if (request.getState() != XMLWebHandler::TRANSACTION_SUCCESSFUL)
        return showLogin();
    isLoggedOut_ = false;
    if (options_.kind == Kind::designer)
        buildDesigner();
    else if (options_.kind == Kind::viewer)
        buildViewer();
    else
        buildWizard();
    context_->setLoading(make<LoadingButton>());

    // Comes after the building, because getIDs() also asks the toolbars and the trees. begin()
    // waits for the texts, since it puts them on the screen by localize().
    const auto texts = make<CatalogHandler>();
    texts->putAll(getIDs());
    texts->executeCommunication({this, [this](XMLWebHandler&) { begin(); }});
}

// Needs context_ to be set already. The action for closing a tab is kept apart from shortcuts_,
// which followToolbar() replaces at each change of toolbar.
void Host::makeTabs()
{
    tabs_ = filling<TabbedPane>();
    tabs_->setStyleName(u"sheetTabs");
    context_->setTabPane(tabs_);
    closeTab_ = make<CloseTabAction>(context_.get());
    closeTab_->registerShortcut();
}

void Host::buildDesigner()
{
    const auto designer = make<DefaultAnalyzerContext>();
    context_ = designer;
    designer->setRoot(this);
    makeTabs();

    // The left side shows the trees, or one of the three panes that edit a binding.
    const auto side = make<PageStack>();
    side->setWidth(kSideWidth);
    side->setMinWidth(kSideWidth / 2);
    side->setPercentHeight(100);
    trees_ = filling<EATreePane>();
    side->addElement(trees_);
    const TabbedViewContext::Loaders loaders{filling<Container>(), filling<Container>(),
                                             filling<Container>()};
    for (const Ref<Container>& loader : loaders)
        side->addElement(loader);
    designer->setLeftContainer(side);
    designer->setTreePane(trees_);
    designer->loadModules(loaders);
    trees_->setContext(designer.get());

    toolbars_ = make<PageStack>();
    toolbars_->setPercentWidth(100);
    const auto composing = filling<WSToolbarPane>();
    const auto designing = filling<VSToolbarPane>();
    toolbars_->addElement(composing);
    toolbars_->addElement(designing);
    designer->setToolbarContainer(toolbars_);
    designer->setWSToolbar(composing);
    designer->setVSToolbar(designing);
    panes_ = {composing.get(), designing.get()};

    const auto sign = make<WorkSign>();
    sign->setExplicitSize(kSignSize, kSignSize);
    designer->setLoading2(sign);

    const auto top = make<HBox2>();
    top->setStyleName(u"hostToolbars");
    top->setPercentWidth(100);
    top->setVerticalAlign(platform::Align::middle);
    top->setPaddingRight(12);
    top->setHorizontalScrollPolicy(u"off");
    top->setVerticalScrollPolicy(u"off");
    // In a browser, one would reload the page. Here, this button starts the designer anew when its session
    // has ended.
    const auto again = make<Button2>();
    again->setLabel(u"Log In Again");
    // The largest index puts the button last in the order of the Tab key.
    again->setTabIndex(std::numeric_limits<int>::max());
    again->listen(platform::on::tap, Handler(this, &Host::logInAgain));
    top->addElement(toolbars_);
    top->addElement(sign);
    top->addElement(again);
    addElement(top);
    const auto line = make<platform::Separator>();
    line->setPercentWidth(100);
    addElement(line);

    const auto body = filling<DividedBox>(platform::LinearLayout::Direction::horizontal);
    body->setStyleName(u"hostBody");
    body->addElement(side);
    body->addElement(tabs_);
    addElement(body);

    // followToolbar() is called once by hand for the toolbar that is in view from the start; later
    // ones come by the change event.
    toolbars_->listen(platform::on::change, Handler(this, &Host::followToolbar));
    followToolbar();
    stage()->onButton(platform::Stage::Button::close, this, [this] { return closeSheetsFirst(); });
}

// The window's own button does the same as the one in the toolbar: the context asks about unsaved sheets
// first.
bool Host::closeSheetsFirst()
{
    // No tabs exist in the wizard, on the login page or during a restart. Then, and with no sheet
    // open, false leaves the closing to the window.
    if (!tabs_ || tabs_->getTabCount() == 0)
        return false;
    // While a dialog is open, it has to be answered first.
    if (!activedWindow())
        context_->closeEA();
    return true;
}

// Sets neither trees_ nor toolbars_ and leaves panes_ empty, so getIDs(), localize() and begin()
// pass over them.
void Host::buildViewer()
{
    context_ = make<TabbedViewContext>();
    makeTabs();
    const auto body = filling<DividedBox>(platform::LinearLayout::Direction::horizontal);
    body->addElement(tabs_);
    addElement(body);
    context_->setContainer(body);
    context_->loadModules();
    stage()->onButton(platform::Stage::Button::close, this, [this] { return closeSheetsFirst(); });
}

// Makes no tabs, so tabs_ stays null. The folder comes from the start parameter urlPath and is
// empty without it.
void Host::buildWizard()
{
    const auto wizard = make<WorksheetWizardContext>();
    context_ = wizard;
    wizard->setRoot(this);
    wizard->setFolder(startParameter(u"urlPath"));
    wizard->loadModules();

    // Offers another try when the dialog was cancelled or refused.
    const auto again = make<Button2>();
    again->setLabel(u"New Data Set");
    again->listen(platform::on::tap, Handler(this, u"again", [this] {
                      make<NewWorksheetAction>(context_.get(), true)->actionPerformed();
                  }));
    const auto page = filling<HBox2>();
    page->setHorizontalAlign(platform::Align::middle);
    page->setVerticalAlign(platform::Align::middle);
    page->addElement(again);
    addElement(page);
}

void Host::begin()
{
    localize();
    context_->fireAssetEvent(make<LoadFaceIDsEvent>(ContextManager::get(u"theme")));
    context_->fireAssetEvent(make<RefreshEmailEvent>());
    if (trees_)
        context_->fireAssetEvent(refreshOfTree(*context_));
    // Has to come before openViewsheet(), which would otherwise store the path again instead of
    // opening it.
    isReady_ = true;
    if (options_.viewsheet)
        openViewsheet(std::exchange(options_.viewsheet, {}));
    // The wizard begins with its dialog for a new worksheet. When it has led on to the designer, that creates
    // one without a dialog.
    if (options_.kind == Kind::wizard || startParameter(u"createWorksheetOnOpen") == u"true")
        make<NewWorksheetAction>(context_.get(), options_.kind == Kind::wizard)->actionPerformed();
    // Used up like the path above, so that a later restart doesn't make another worksheet.
    options_.parameters.erase(u"createWorksheetOnOpen");
    // Taken out as well: a worksheet is carried over one restart, after which call() exits instead
    // of turning to the designer.
    if (const Ref<AssetEntry> worksheet = std::exchange(worksheet_, {}))
        context_->fireAssetEvent(make<NewViewsheetEvent>(worksheet));
    // Comes last, so the viewer's handler from startAnew() finds everything in place for opening
    // its sheets.
    send(READY);
}

void Host::openViewsheet(const Text& path)
{
    if (!isReady_) {
        // Only one path is kept; a later one replaces it.
        options_.viewsheet = path;
        return;
    }
    // It is as wide as the tabs, which may not have been laid out yet.
    platform::validateNow(*this);
    const auto entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, path);
    make<OpenAction>(context_.get(), entry)->actionPerformed();
}

// Gathers the keys of the texts that loggedIn() asks the server for. The list is new for each
// call, a key that occurs twice stays in it twice, and without a context it is empty.
List<Text> Host::getIDs() const
{
    const List<Text> keys = listOf<Text>({});
    if (!context_)
        return keys;
    const auto add = [&](const List<Text>& more) {
        keys->items().insert(keys->end(), more->begin(), more->end());
    };
    for (const List<Text>& more : {DefaultAnalyzerContext::ids(), EVPane::ids(), WSPane::dialogIDs(),
                                   WorksheetModule::ids(), AlertManager::ids(), mobile::downloadKeys()})
        add(more);
    for (const IContainer2* pane : panes_)
        add(pane->getIDs());
    if (trees_)
        add(trees_->getIDs());
    return keys;
}

void Host::localize()
{
    for (IContainer2* pane : panes_)
        pane->localize();
    if (trees_)
        trees_->localize();
}

void Host::followToolbar()
{
    // Only the toolbar in view has its keys registered, so those of the former one are given up
    // first. The list is emptied before the loop and filled again below.
    for (const Ref<AnalyzerAction>& action : std::exchange(shortcuts_, {}))
        action->deregisterShortcut();
    for (const Ref<AnalyzerAction>& action :
         as<ToolbarPane>(toolbars_->elementAt(toolbars_->selectedIndex()))->getActions()) {
        // The context itself registers the keys for undoing, redoing and deleting.
        const Text keys = action->mnemonic();
        if (!keys.isFilled() || keys == u"Ctrl+Z" || keys == u"Ctrl+Y" || keys == u"Delete")
            continue;
        action->registerShortcut();
        shortcuts_.push_back(action);
    }
}

// ---- The page.

Text Host::startParameter(const Text& name) const
{
    const auto found = options_.parameters.find(name);
    // A missing parameter reads as empty text, so callers can compare it without asking first.
    return found == options_.parameters.end() ? Text() : found->second;
}

void Host::setFontFamily(const Text& family)
{
    platform::StyleSheet::setGlobal(u"fontFamily", family);
}

// It saves exports and shows printed pages, since a browser would not have the session, and closes its
// window. All else is left to the program.
bool Host::call(const Text& function, const std::vector<Text>& arguments)
{
    // The command is the first argument, not the function, which isn't looked at here.
    if (arguments.size() == 2 && (arguments[0] == u"export" || arguments[0] == u"previewPrintLayout")) {
        DesktopHostUtil::runCommand(arguments[0], arguments[1]);
        return true;
    }
    if (arguments.empty() || (arguments[0] != u"ok" && arguments[0] != u"evclose"))
        return false;
    const auto told = make<Event>(PAGE_COMMAND);
    // An ok with a second argument of 5 is sent as "ok 5", while evclose alone stays as it is.
    told->data = arguments.size() > 1 ? arguments[0] + u" " + arguments[1] : arguments[0];
    send(told);
    // With a worksheet to carry over, the program goes on as a designer, where begin() uses it.
    // Otherwise it ends, once the server has heard.
    if (worksheet_)
        becomeDesigner();
    else
        exitWhenHeard(kExitPatience);
    return true;
}

// Prints a viewsheet by opening it as a PDF in the system's browser.
std::optional<Text> Host::ask(const Text& function, const std::vector<Value>& arguments)
{
    const EVPane* sheet = EVPane::of(context_->getCurrentContext().get());
    if (function == u"popViewsheet") {
        AlertManager::alert(u"This host has only one window.", u"", u"info");
        // An empty text means answered, whereas the empty optional below means that the function
        // is left to others.
        return Text();
    }
    if (function != u"printViewsheet" || !sheet)
        return {};
    DesktopHostUtil::runCommand(u"previewPrintLayout",
                                exportAddress(*sheet, FileFormatInfo::EXPORT_TYPE_PDF) + u"&print=true");
    return Text();
}

// Waits until the server has heard that the last sheet is closed.
void Host::exitWhenHeard(double patience)
{
    // Exits at once without a context or a pending event, else waits one step and asks again with
    // less patience, so a silent server can't hold the window for good.
    if (patience <= 0 || !context_ || !context_->isEventPending())
        return platform::Application::current().exit();
    Tool::invokeLater(Callback<>(this, [=, this] { exitWhenHeard(patience - kExitStep); }), kExitStep);
}

void Host::save(const Text& proposedName, const QByteArray& content)
{
    if (content.isEmpty())
        return AlertManager::alert(u"The server gave no file.");
    platform::Files& files = platform::Files::current();
    const Text folder = files.documentsFolder();
    // The name is made fit for a file first and then set against the names in the folder. Without
    // a folder or a name nothing is written, and path stays empty, which leads to the same message
    // as a failed writing.
    const Text name = platform::Files::safeName(proposedName);
    const Text path =
        folder && name ? files.createFile(folder, mobile::getFileName(files.namesIn(folder), name), content)
                       : Text();
    if (path)
        AlertManager::alert(u"Saved to " + path, u"Export", u"info");
    else
        AlertManager::alert(u"The file could not be saved.");
}

bool Host::replace(const Text& address)
{
    const auto told = make<Event>(PAGE_COMMAND);
    told->data = u"replace " + address;
    send(told);
    // begin() reads this after the restart and makes a worksheet without a dialog, since the kind
    // is no longer wizard. The address itself is only reported, not followed.
    options_.parameters[u"createWorksheetOnOpen"] = u"true";
    becomeDesigner();
    return true;
}

void Host::becomeDesigner()
{
    // The kind changes at once, the screen only after the next frame and a new login, when
    // loggedIn() builds by it.
    options_.kind = Kind::designer;
    startAnewSoon();
}

}  // namespace host
