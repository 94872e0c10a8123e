#pragma once

#include "mobile/components/StyleView.h"

namespace mobile {

class Server;
class StyleLabel;

// Adds a server to the list, or changes or deletes one.
//
// Data: the `server` that is edited, none for a new one; `oldServer`, which it gives back unchanged;
// `skipCommunication`.
class ServerEditView : public StyleView
{
    CLASS_NAME(ServerEditView, StyleView, "quorvane.mobile.views.ServerEditView")
public:
    ServerEditView();

    List<Text> getIDs() const override;

protected:
    void createChildren() override;
    void executeCommunication() override;
    void localize() override;
    void applyHandler(platform::PointerEvent& event) override;
    void backwardHandler(platform::PointerEvent& event) override;
    Value result() const override;

private:
    void fill();
    void nameEntered();
    void focused(Event& event);
    void deleteServer();
    // Null for a new server.
    Ref<Server> edited() const;

    Ref<StyleLabel> nameInput_;
    Ref<StyleLabel> urlInput_;
    Ref<StyleLabel> deleteServerBtn_;
};

}  // namespace mobile
