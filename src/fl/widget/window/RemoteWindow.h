#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/window/TitleWindow2.h"

#include <deque>

namespace fl {

// The dialogs that this client has, by the module that each replaces: "/quorvane/fl/gui/ws/dialog/Name". No
// code is ever loaded from a server.
struct DialogModules
{
    // `root` is a class of `Application2`.
    static void add(const Text& path, const platform::ClassInfo& root);
    // Makes the dialog for a module; null when there is none. Only the path counts, not the address before it
    // or the file ending.
    static Ref<platform::Component> make(const Text& source);
};

// Shows the dialog that replaces a module. Whoever opens it sets named properties and listens here for what
// the dialog sends. The window is kept and can be shown again; its properties last until it closes.
class RemoteWindow : public TitleWindow2
{
    CLASS_NAME(RemoteWindow, TitleWindow2, "quorvane.fl.widget.RemoteWindow")
public:
    // Events that a dialog sends from its window.
    inline static const Name OK_CLICKED = u"okClicked";
    inline static const Name CANCEL_CLICKED = u"cancelClicked";

    explicit RemoteWindow(const Text& source = {}, const Text& title = {}, bool modal = true,
                          bool closeButton = true);

    const Text& source() const { return source_; }
    bool isModal() const { return modal_; }

    void setProperty(const Text& name, const Value& value) { properties_->put(name, value); }
    Value getProperty(const Text& name) const { return properties_->get(name.view()); }
    void clearProperties() { properties_ = make<platform::Record>(); }

    // Whoever opens a window that others open too does so in here: at once, or when those who came before have
    // closed it.
    void whenFree(const Callback<>& open);
    // Opens the window, unless it is open. It becomes visible when its dialog is ready; with `visible` false
    // it stays hidden.
    void popUp(platform::DisplayObject* parent, bool visible = true);
    void popDown();
    bool isPopDown() const;
    bool center() override;

    // The root of the dialog, or null before there is one.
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
    // Does nothing: the dialog fetches its own texts.
    void created() override {}
    void measure() override;
    platform::Size leastSize() const override { return {minWinSize_.width, minWinSize_.height}; }

private:
    bool hasContent();
    void letNextOpen();

    Text source_;
    bool modal_;
    bool visible_ = true;
    Ref<platform::Record> properties_ = make<platform::Record>();
    std::deque<Callback<>> waiting_;
    Weak<platform::Component> application_;
    Dimension minWinSize_{120, 80};
    // The size that it had when it was last open. It opens no smaller.
    platform::Size formerSize_;
};

}  // namespace fl
