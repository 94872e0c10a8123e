#pragma once

#include "mobile/Platform.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Icon;
class Label;
}  // namespace platform

namespace mobile {

class Selector;

// The row of a server, or the row that adds a new one. The first tap selects a server and the next one edits
// it, as a tap on its icon always does: the list then sends "editItem" or "addItem".
class ServerItemRender : public platform::ListRow
{
    CLASS_NAME(ServerItemRender, platform::ListRow, "quorvane.mobile.components.renderer.ServerItemRender")
public:
    ServerItemRender();

protected:
    void createChildren() override;
    void itemChanged() override;
    void lookChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    void tapped(platform::PointerEvent& event);
    bool isNew() const;
    bool isLast() const;
    void drawGround(double width, double height);

    Ref<Selector> mark_;
    Ref<platform::Label> name_;
    Ref<platform::Label> address_;
    Ref<platform::Icon> icon_;
};

}  // namespace mobile
