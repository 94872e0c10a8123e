#pragma once

#include "fl/AppHost.h"
#include "fl/gui/action/ToolbarPane.h"
#include "fl/util/DesktopHostUtil.h"
#include "fl/widget/base/Application2.h"
#include "platform/app/Surroundings.h"

#include <map>

namespace platform {
class PageStack;
class ToolTips;
}  // namespace platform

namespace fl {
class AssetEntry;
class DefaultAnalyzerContext;
class EATreePane;
class TabbedPane;
class TabbedViewContext;
class XMLWebHandler;
}  // namespace fl

namespace host {

using platform::List;
using platform::Ref;
using platform::Text;

// Stands in for the application and the page around the designer, the desktop viewer or the wizard. It logs
// in, creates what their context needs and hands that over. It does nothing with sheets itself.
class Host : public fl::Application2,
             public fl::ContextHolder,
             public fl::AppHost,
             public platform::HostPage,
             public fl::SaveDialog
{
    CLASS_NAME(Host, fl::Application2, "quorvane.sample.Host")
public:
    enum class Kind { designer, viewer, wizard };
    struct Options
    {
        Kind kind = Kind::designer;
        Text server;
        // The path of a viewsheet that is opened at the start.
        Text viewsheet;
        // The parameters of the page, such as "windowId", "LayoutMode" and "urlPath".
        std::map<Text, Text> parameters;
    };
    // Sent when everything is handed over and the texts have arrived.
    inline static const platform::Name READY = u"ready";
    // Sent for each command to the page. The data is the command, a blank and its argument.
    inline static const platform::Name PAGE_COMMAND = u"pageCommand";

    explicit Host(Options options);
    ~Host() override;

    Ref<fl::AnalyzerContext> context() const override;
    const Ref<fl::TabbedPane>& tabs() const { return tabs_; }

    // Opens a viewsheet, also for a second start of the program.
    void openViewsheet(const Text& path);
    // Once the wizard has saved this worksheet, a new viewsheet is created from it.
    void setWizardsWorksheet(const Ref<fl::AssetEntry>& entry) { worksheet_ = entry; }

    Text startParameter(const Text& name) const override;
    bool isShowingLogin() const override { return isLoggedOut_; }
    void logout() override;
    void setFontFamily(const Text& family) override;
    bool call(const Text& function, const std::vector<Text>& arguments) override;
    std::optional<Text> ask(const Text& function, const std::vector<platform::Value>& arguments) override;
    bool replace(const Text& address) override;
    // Saves a file in the documents folder, without asking.
    void save(const Text& proposedName, const QByteArray& content) override;

    List<Text> getIDs() const override;
    void localize() override;

protected:
    void constructed() override;
    void createChildren() override;
    // Escape is left to whatever has the focus.
    void escaped(platform::KeyEvent& event) override {}

private:
    void logIn(const Text& user = {}, const Text& password = {});
    void loggedIn(const fl::XMLWebHandler& request);
    void showLogin();
    void logInAgain();
    // Begins a new session. The open sheets are dropped, since the server has forgotten them.
    void startAnew();
    void startAnewSoon();
    void becomeDesigner();
    void removeElements();
    void buildDesigner();
    void buildViewer();
    void buildWizard();
    void makeTabs();
    void begin();
    // True when the window has to stay open.
    bool closeSheetsFirst();
    void exitWhenHeard(double patience);
    // Makes the keys work that the tips of the visible toolbar name.
    void followToolbar();

    Options options_;
    bool isLoggedOut_ = false;
    bool isReady_ = false;
    Ref<fl::AssetEntry> worksheet_;
    Ref<platform::ToolTips> tips_;
    Ref<fl::TabbedViewContext> context_;
    Ref<fl::TabbedPane> tabs_;
    Ref<platform::PageStack> toolbars_;
    // The panes that need texts from the catalogue.
    std::vector<fl::IContainer2*> panes_;
    Ref<fl::EATreePane> trees_;
    fl::Actions shortcuts_;
    Ref<fl::AnalyzerAction> closeTab_;
};

}  // namespace host
