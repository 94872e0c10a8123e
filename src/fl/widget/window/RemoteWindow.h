#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/window/TitleWindow2.h"

namespace fl {

// The dialogs that this client has, by the module that they stand for: "/quorvane/fl/gui/ws/dialog/Name". No
// code ever comes from a server.
struct DialogModules
{
    // An `Application2`.
    static void add(const Text& path, const platform::ClassInfo& root);
    // None for a module that nothing stands for. An address or a file ending around the path does no harm.
    static Ref<platform::Component> make(const Text& source);
};

// Shows the dialog that stands for a module. Who opens it hands over named properties, and listens here for
// what the dialog tells. One window is kept and shown again; its properties last until it closes.
class RemoteWindow : public TitleWindow2
{
    CLASS_NAME(RemoteWindow, TitleWindow2, "quorvane.fl.widget.RemoteWindow")
public:
    // What a dialog sends from its window.
    inline static const Name OK_CLICKED = u"okClicked";
    inline static const Name CANCEL_CLICKED = u"cancelClicked";

    explicit RemoteWindow(const Text& source = {}, const Text& title = {}, bool modal = true,
                          bool closeButton = true);

    const Text& source() const { return source_; }
    bool isModal() const { return modal_; }

    void setProperty(const Text& name, const Value& value) { properties_->put(name, value); }
    Value getProperty(const Text& name) const { return properties_->get(name.view()); }
    void clearProperties() { properties_ = make<platform::Record>(); }

    // Nothing happens while it is open. The window shows when its dialog is ready, unless it is to stay
    // hidden.
    void popUp(platform::DisplayObject* parent, bool visible = true);
    void popDown();
    bool isPopDown() const;
    bool center() override;

    // The root of the dialog, once it is there.
    IApplication2* application() const { return as<IApplication2>(application_.get()); }
    void setApplication(platform::Component* root) { application_ = root; }

    void setMinWinSize(const Dimension& size) { minWinSize_ = size; }

    bool isRemoteWindow() const override { return true; }
    void initFocus() override;
    void setFocusIndex(double index) override;
    double getFocusIndex() const override;
    List<Text> getIDs() const override;
    void localize() override;

protected:
    // The dialog does the rest.
    void created() override {}
    void measure() override;
    platform::Size leastSize() const override { return {minWinSize_.width, minWinSize_.height}; }

private:
    bool hasContent();

    Text source_;
    bool modal_;
    bool visible_ = true;
    Ref<platform::Record> properties_ = make<platform::Record>();
    Weak<platform::Component> application_;
    Dimension minWinSize_{120, 80};
    // When it was shown last: it opens no smaller.
    platform::Size formerSize_;
};

}  // namespace fl
