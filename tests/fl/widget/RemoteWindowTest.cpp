#include "fl/ContextManager.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/BindingFields.h"
#include "fl/data/adhoc/FieldItemList.h"
#include "fl/gui/ws/dialog/FormulaManager.h"
#include "fl/widget/base/Application2.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/app/Surroundings.h"
#include "platform/control/FocusRing.h"
#include "platform/display/FocusManager.h"
#include "tests/support/Harness.h"
#include "tests/support/Printers.h"
#include "tests/support/Recorders.h"

#include <gtest/gtest.h>

using namespace fl;

namespace key = platform::key;

namespace {

const Text kModule = u"/quorvane/fl/gui/vs/dialog/TestDialog";

class TestDialog : public Application2
{
    CLASS_NAME(TestDialog, Application2, "quorvane.test.TestDialog")
public:
    static inline QStringList log;

    void populate() override
    {
        const Value name = dynamic_cast<RemoteWindow&>(*window()).getProperty(u"name");
        log << QStringLiteral("populate ") + textOf(name).string();
    }
    void initFocus() override
    {
        log << QStringLiteral("focus");
        setFocus();
    }

protected:
    void createChildren() override
    {
        Application2::createChildren();
        const Ref<platform::Component> block = make<platform::Component>();
        block->setExplicitSize(200, 100);
        addElement(block);
    }
};

// A page that says where the help stands.
class HelpfulPage : public platform::HostPage
{
public:
    HelpfulPage() { set(this); }
    ~HelpfulPage() override { set(nullptr); }
    Text parameter(const Text& name) override
    {
        return name == u"helpAddress" ? Text(u"https://help.example/designer") : Text();
    }
};

}  // namespace

TEST(RemoteWindowTest, TheHelpButtonOpensTheTopicWhereThereIsHelp)
{
    platform::Harness harness(800, 600);
    platform::BrowserRecorder browser;
    DialogModules::add(kModule, TestDialog::kClass);
    const auto helpButton = [&] {
        const Ref<RemoteWindow> window = make<RemoteWindow>(kModule, u"Test");
        window->setShowHelpButton(true);
        window->setHelpId(u"Sorting");
        window->popUp(&harness.application());
        harness.settle();
        return harness.findWhere([](platform::DisplayObject& object) {
            const auto* button = dynamic_cast<platform::Component*>(&object);
            return button && button->toolTip() == u"Help";
        });
    };
    EXPECT_FALSE(helpButton());
    const HelpfulPage page;
    platform::DisplayObject* button = helpButton();
    ASSERT_TRUE(button);
    harness.tap(*button);
    EXPECT_EQ(browser.opened, std::vector<Text>{u"https://help.example/designer#Sorting"});
}

TEST(RemoteWindowTest, ADialogIsFilledEachTimeItsWindowShows)
{
    platform::Harness harness(800, 600);
    DialogModules::add(kModule, TestDialog::kClass);
    TestDialog::log.clear();
    const Ref<RemoteWindow> window =
        make<RemoteWindow>(u"http://h/s?op=Resource&name=" + kModule + u".dlg", u"Test");
    int ready = 0;
    window->listen(Application2::INIT_COMPLETE, Handler(window.get(), u"ready", [&] { ++ready; }));
    window->setProperty(u"name", u"a");
    window->popUp(&harness.application());
    harness.settle();
    EXPECT_EQ(TestDialog::log.join(u','), u"populate a,focus");
    EXPECT_EQ(ready, 1);
    EXPECT_TRUE(window->isVisible());
    EXPECT_NEAR(window->x() + window->width() / 2, 400, 1);

    harness.key(key::escape);
    EXPECT_TRUE(window->isPopDown());
    EXPECT_FALSE(window->getProperty(u"name"));

    // The window was kept. It gets no smaller, and is filled again, unseen this time.
    const double width = window->width();
    const auto* dialog = dynamic_cast<TestDialog*>(window->elementAt(0));
    dynamic_cast<platform::Component*>(dialog->elementAt(0))->setExplicitSize(20, 100);
    TestDialog::log.clear();
    window->setProperty(u"name", u"b");
    window->popUp(&harness.application(), false);
    harness.settle();
    EXPECT_EQ(TestDialog::log.join(u','), u"populate b,focus");
    EXPECT_FALSE(window->isVisible());
    EXPECT_EQ(window->width(), width);
    window->popDown();
}

TEST(RemoteWindowTest, AMissingDialogIsSaidAndLeavesNothingOpen)
{
    platform::Harness harness(800, 600);
    const Ref<RemoteWindow> window = make<RemoteWindow>(u"/quorvane/fl/gui/vs/dialog/Unknown");
    for (int i = 0; i < 2; ++i) {
        window->setProperty(u"name", u"a");
        window->popUp(&harness.application());
        harness.settle();
        EXPECT_TRUE(window->isPopDown());
        EXPECT_FALSE(window->getProperty(u"name"));
        auto* alert = harness.find<Alert2>();
        ASSERT_TRUE(alert);
        alert->removeAlert(u"OK");
    }
}

TEST(FormulaManagerTest, AFormulaIsEditedAndHandedBack)
{
    platform::Harness harness(800, 600);
    const Ref<FieldItemList> fields = make<FieldItemList>();
    fields->addFields(u"Table", listOf<Ref<DataRef>>({make<AttributeRef>(Text(), Text(u"Total"))}));
    Ref<FormulaField> edited;
    FormulaRequest request;
    request.availableFields = fields;
    request.formula = make<FormulaField>(u"Double", u"");
    request.formula->setScript(u"2*");
    request.finish = make<platform::Call>([&](const Value& arguments) {
        edited = arguments.list()->at(0).object<FormulaField>();
        return Value();
    });
    request.treeEnableMark = listOf<Value>({false, false});
    request.isMV = true;
    const Ref<RemoteWindow> window = FormulaManager::showFormulaWindow(&harness.application(), request);
    harness.settle();
    harness.save(QStringLiteral("formula"));
    EXPECT_TRUE(request.treeEnableMark->at(0).flag());

    // A double click inserts it once.
    harness.tapText(QStringLiteral("Total"));
    harness.tapText(QStringLiteral("Total"));
    harness.type(QStringLiteral("+"));
    harness.step(600);
    harness.tapText(QStringLiteral("Total"));
    harness.tapText(QStringLiteral("OK"));
    ASSERT_TRUE(edited);
    EXPECT_EQ(edited->getScript(), u"2*Total+Total");
    EXPECT_EQ(request.formula->getScript(), u"2*");
    EXPECT_TRUE(window->isPopDown());
    EXPECT_EQ(FormulaManager::getWindow(), window);
    EXPECT_FALSE(FormulaManager::getWindow(u"Other"));
}

TEST(Application2Test, TheProgramNeverLosesTheFocus)
{
    platform::Harness harness(800, 600);
    const Ref<Application2> root = make<Application2>();
    root->setExplicitSize(800, 600);
    ContextManager::setRoot(root);
    harness.show(root);
    EXPECT_TRUE(root->hasFocus());
    platform::FocusManager::clearFocus();
    harness.step(1000);
    EXPECT_TRUE(root->hasFocus());

    const Ref<PopUpable> popUp = make<PopUpable>(make<platform::Component>());
    popUp->popUp();
    EXPECT_EQ(root->activedWindow(), popUp.get());
    platform::FocusManager::clearFocus();
    harness.step(1000);
    EXPECT_FALSE(root->hasFocus());
    popUp->popDown();
    EXPECT_FALSE(root->activedWindow());
    harness.step(1000);
    EXPECT_TRUE(root->hasFocus());

    // The window in use may change while all stay open.
    const Ref<PopUpable> second = make<PopUpable>(make<platform::Component>());
    popUp->popUp();
    second->popUp();
    second->popDown();
    EXPECT_EQ(root->activedWindow(), popUp.get());
    const Ref<Button2> button = make<Button2>();
    root->addElement(button);
    harness.settle();
    harness.tap(*button);
    EXPECT_FALSE(root->activedWindow());
    root->removeElement(button.get());
    harness.step(1000);
    EXPECT_TRUE(root->hasFocus());
    ContextManager::setRoot({});
}

TEST(Application2Test, APressShowsWhereTheFocusIsIfWanted)
{
    platform::Harness harness(800, 600);
    const Ref<Application2> root = make<Application2>();
    const Ref<Button2> first = make<Button2>(), second = make<Button2>();
    root->addElement(first);
    root->addElement(second);
    harness.show(root);
    harness.tap(*first);
    harness.settle();
    EXPECT_FALSE(harness.find<platform::FocusRing>());

    root->setMouseFocusIndicator(true);
    for (const Ref<Button2>& button : {first, second, second}) {
        harness.tap(*button);
        harness.settle();
        ASSERT_TRUE(harness.find<platform::FocusRing>());
        EXPECT_EQ(harness.find<platform::FocusRing>()->parent(), button.get());
    }
}
