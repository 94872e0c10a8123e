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

// Stands for the application and the page around the designer, the desktop viewer or the wizard. It logs in,
// makes what their context needs and hands it over; it does nothing with sheets itself.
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
        // The path of a viewsheet that opens at once.
        Text viewsheet;
        // Those of the page: "windowId", "LayoutMode", "urlPath" ...
        std::map<Text, Text> parameters;
    };
    // All is handed over, and the texts are there.
    inline static const platform::Name READY = u"ready";
    // The page was told something: the data is the command, a blank and its argument.
    inline static const platform::Name PAGE_COMMAND = u"pageCommand";

    explicit Host(Options options);
    ~Host() override;

    Ref<fl::AnalyzerContext> context() const override;
    const Ref<fl::TabbedPane>& tabs() const { return tabs_; }

    // Asks for the address of a second start, too.
    void openViewsheet(const Text& path);
    // Once the wizard has saved its worksheet, a viewsheet begins on it.
    void setWizardsWorksheet(const Ref<fl::AssetEntry>& entry) { worksheet_ = entry; }

    Text startParameter(const Text& name) const override;
    bool isShowingLogin() const override { return isLoggedOut_; }
    void logout() override;
    void setFontFamily(const Text& family) override;
    bool call(const Text& function, const std::vector<Text>& arguments) override;
    std::optional<Text> ask(const Text& function, const std::vector<platform::Value>& arguments) override;
    bool replace(const Text& address) override;
    // Into the documents folder, without asking.
    void save(const Text& proposedName, const QByteArray& content) override;

    List<Text> getIDs() const override;
    void localize() override;

protected:
    void constructed() override;
    void createChildren() override;
    // Escape belongs to what has the focus.
    void escaped(platform::KeyEvent& event) override {}

private:
    void logIn(const Text& user = {}, const Text& password = {});
    void loggedIn(const fl::XMLWebHandler& request);
    void showLogin();
    void logInAgain();
    // Without the sheets of the old session, which the server has forgotten.
    void startAnew();
    void startAnewSoon();
    void becomeDesigner();
    void removeElements();
    void buildDesigner();
    void buildViewer();
    void buildWizard();
    void makeTabs();
    void begin();
    // True while the window has to stay.
    bool closeSheetsFirst();
    void exitWhenHeard(double patience);
    // The keys that the tips of the toolbar in front promise.
    void followToolbar();

    Options options_;
    bool isLoggedOut_ = false;
    bool isReady_ = false;
    Ref<fl::AssetEntry> worksheet_;
    Ref<platform::ToolTips> tips_;
    Ref<fl::TabbedViewContext> context_;
    Ref<fl::TabbedPane> tabs_;
    Ref<platform::PageStack> toolbars_;
    // What has texts of the catalogue.
    std::vector<fl::IContainer2*> panes_;
    Ref<fl::EATreePane> trees_;
    fl::Actions shortcuts_;
    Ref<fl::AnalyzerAction> closeTab_;
};

}  // namespace host
