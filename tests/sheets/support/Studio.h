#pragma once

#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "sample/host/Host.h"
#include "sample/kit/SampleServer.h"
#include "tests/sheets/support/ScriptedSheet.h"

namespace fl {
class WSPane;
}

namespace host {

// The host on a desktop, used by mouse and keyboard. Its server says what the test tells it to, or is the
// sample server.
//
//     Studio studio;
//     studio.openViewsheet({infoAt("Text", "Title", {10, 10, 200, 30})});
//     studio.click("Title");
//     studio.key('B', {.ctrl = true});
//     EXPECT_EQ(studio.last("ChangeFormatEvent").text("name"), "Title");
class Studio : public mobile::ScriptedServer
{
public:
    explicit Studio(Host::Options options = {}, const sample::SampleServer* sample = nullptr);
    ~Studio() override;

    // ---- With the scripted server. Each gives the id: "vs1", "ws2" ... What the opening sent is forgotten.
    QString openViewsheet(const std::vector<mobile::script::Element>& infos = {},
                          const QString& path = QStringLiteral("Sales/Q1"));
    QString openWorksheet(const QString& path = QStringLiteral("Sales/Orders"));

    fl::AnalyzerContext& analyzer() const override { return *host->context(); }
    fl::DefaultAnalyzerContext& designer() const
    {
        return dynamic_cast<fl::DefaultAnalyzerContext&>(analyzer());
    }
    // The worksheet in front. It throws when there is none.
    fl::WSPane& worksheet() const;
    QStringList tabTitles() const;

    // ---- The mouse. Each comes to rest, with toolbars that are up to date.
    // The middle of an object of the sheet, or else of what shows that text, has that name, or is the button
    // of the action with that label.
    platform::Point middleOf(const QString& what);
    void click(platform::Point at, platform::ModifierKeys keys = {});
    void click(const QString& what, platform::ModifierKeys keys = {}) { click(middleOf(what), keys); }
    void doubleClick(platform::Point at);
    void rightClick(platform::Point at);
    void drag(platform::Point from, platform::Point to, platform::ModifierKeys keys = {});
    void key(int code, platform::ModifierKeys keys = {});
    void rest() { step(350); }

    Ref<Host> host;
    // What the page was told.
    QStringList pageCommands;
    platform::ExitRecorder exits;
};

}  // namespace host
