#pragma once

#include "fl/gui/vs/object/base/VSObject.h"
#include "mobile/MobileEVPane.h"
#include "sample/kit/wire/Answer.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/Look.h"
#include "tests/mobile/Device.h"
#include "tests/support/RecordingServer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

namespace platform {
class Navigator;
}

namespace mobile {

class MiniToolbar;
class MobileExploreView;
class MobileExploreViewContext;

// What the server of a scripted sheet says. `Element::parse` takes any XML as it is.
namespace script {

using sample::Element;
using sample::element;
using sample::Word;
using sample::Words;
using Commands = std::vector<Element>;

// The id of the first sheet that is opened; the next ones are "vs2" ...
inline constexpr char kSheet[] = "vs1";

// The info of an object of a kind such as "Text" or "SelectionList": at these cells of 70 by 18 pixels, or at
// these pixels.
//     infoAt("Text", "Title", {10, 10, 200, 30}).addTexts({{"text", "Sales"}})
Element info(const Word& kind, const Word& name, const platform::Rect& cells = {0, 0, 2, 2});
Element infoAt(const Word& kind, const Word& name, const platform::Rect& pixels);
// Gives the object, or a part of it, a format.
Element withLook(Element info, const sample::Look& look, const sample::Path& path = {sample::Path::Whole},
                 double fontScale = 1);

// A command for the sheet, by its name without "Command"; `sample::put` adds objects to it.
Element command(const Word& name, Words texts = {});
Element add(Element info);
Element refresh(Element info, Words texts = {});
Element remove(const Word& name);

// An event as the server got it.
struct Sent
{
    Element xml;

    QString name() const { return sample::Event(xml).name(); }
    // Empty or nameless when missing.
    QString text(const Word& key) const { return sample::Event(xml).text(key); }
    const Element& object(const Word& key) const { return sample::Event(xml).object(key); }
    QStringList keys() const;
};

}  // namespace script

// A device beside a server that says what the test tells it to. An event that nothing was prepared for gets
// an empty answer. A trace fails the test, unless it was taken.
class ScriptedServer
{
public:
    ScriptedServer(double width, double height, int density);
    virtual ~ScriptedServer();
    virtual fl::AnalyzerContext& analyzer() const = 0;

    // ---- What the sheet opens with; change them before `open`.
    // The grid's initialisation: "__permission__", "_rscaleFont_", "viewWidth" ...
    sample::Pairs gridKeys;
    // Beside the sheet's infos: "formTable", "__annotated__", "__annotation__".
    sample::Pairs sheetKeys;
    script::Element viewsheetInfo;
    script::Element ownInfo;
    // The commands that open a viewsheet under an id, and the first of them for any kind of entry.
    script::Commands opening(const QString& id, const std::vector<script::Element>& infos,
                             const QString& path = QStringLiteral("Sales/Q1")) const;
    script::Element initGrid(const QString& id, int type, const QString& path) const;

    // ---- The server. Events go by the last part of their class: "OnClickEvent".
    using Responder = std::function<void(const script::Sent&, sample::Answer&)>;
    // Answers every such event from now on.
    void on(const QString& event, Responder responder) { responders_[event] = std::move(responder); }
    void answer(const QString& event, const script::Commands& commands);
    // The server says that it failed, until the event is answered otherwise.
    void fail(const QString& event);
    // The connection breaks at the next `count` of these events, before the server has read them.
    void lose(const QString& event, int count = 3) { losses_[event] = count; }
    // Answers to this event wait until `release`; "texts" are those that a screen asks for before it opens.
    void hold(const QString& event) { holds_ << event; }
    void release();
    // Sends the client commands now, and comes to rest.
    void run(const script::Commands& commands);

    // The events in the order of their arrival: those of one name, or all. Those of the opening are
    // forgotten.
    std::vector<script::Sent> sent(const QString& event = {}) const;
    QStringList sentNames() const;
    // Fails the test when there is none.
    script::Sent last(const QString& event) const;
    void forgetSent() { sent_.clear(); }

    // What is fetched by an address: a null picture fails. Without this, each is a plain one of 10 by 10.
    std::function<QImage(const QString& address)> pictures;
    // All that was fetched so, but for the watermark.
    QStringList fetched;

    // ---- Time. Requests are answered and frames run until nothing waits; `step` lets timers fire meanwhile.
    void settle();
    void step(double milliseconds);

    // ---- The screen.
    fl::EVPane& pane() const;
    // Throws when there is none of that name and class.
    template <class View = fl::VSObject>
    View& view(const QString& name) const
    {
        return dynamic_cast<View&>(*pane().getObject(Text(name)));
    }
    bool shows(const QString& nameOrText) { return harness.find(nameOrText) != nullptr; }
    // What was traced since the last call.
    std::vector<Text> takeTraces();

    platform::Harness harness;
    Device device;
    platform::BrowserRecorder browser;
    test::RecordingServer server;

protected:
    // "vs1", "vs2" ...
    QString nextID(const QString& kind) { return kind + QString::number(++opened_); }
    void forgetSent(const QString& event);
    // How many answers wait until the test lets them go.
    virtual int heldAnswers() const { return int(held_.size()); }

private:
    test::Answer serve(const test::ReceivedRequest& request);
    test::Answer serveEvent(const script::Sent& event);
    test::Answer servePicture(const QString& address);

    std::map<QString, Responder> responders_;
    std::vector<script::Sent> sent_;
    QStringList holds_;
    std::map<QString, int> losses_;
    std::vector<int> held_;
    int opened_ = 0;
    std::size_t tracesTaken_ = 0;
};

// A viewsheet on the real screens of the touch client.
//
//     ScriptedSheet sheet;
//     sheet.open({infoAt("Submit", "Save", {10, 10, 80, 30})});
//     sheet.answer("OnClickEvent", {refresh(...)});
//     sheet.tap("Save");
//     EXPECT_EQ(sheet.last("OnClickEvent").text("name"), "Save");
class ScriptedSheet : public ScriptedServer
{
public:
    explicit ScriptedSheet(double width = 1024, double height = 768, int density = 160);
    ~ScriptedSheet() override;
    fl::AnalyzerContext& analyzer() const override;

    // A designer's pane fills the screen, in place of the touch client's screens.
    void openDesign(const std::vector<script::Element>& infos = {});
    // Opens "Sales/Q1" with these objects, and comes to rest.
    void open(const std::vector<script::Element>& infos = {});

    MobileExploreView& host() const;
    MiniToolbar& toolbar() const;
    // The middle of an object of the sheet, or else of what shows that text or has that name; then it
    // settles.
    void tap(const QString& what);
    // A point of something, in its own coordinates.
    void tap(const platform::DisplayObject& object, platform::Point at);
    void pinch(platform::Point around, double factor);

    Ref<platform::Navigator> navigator;
    Ref<MobileExploreViewContext> context;
};

// Requests that wait for their answer, pictures included.
int requestsUnderWay();
// Two fingers that move apart or together in a few steps, and are lifted.
void pinch(platform::Harness& harness, platform::Point around, double factor);

}  // namespace mobile
