#pragma once

#include "fl/gui/vs/object/table/BindingPane.h"
#include "fl/widget/base/Box2.h"

#include <functional>

namespace fl {
class List2;
class VSAssemblyInfo;
}  // namespace fl

namespace host {

using platform::Ref;
using platform::Text;

// The editor of a freehand table or a crosstab, which a server would supply: a list of the fields that it
// shows, from which they can be taken out.
class BoundFieldsPane : public fl::VBox2, public fl::ICrosstabPane
{
    CLASS_NAME(BoundFieldsPane, fl::VBox2, "quorvane.sample.BoundFieldsPane")
public:
    explicit BoundFieldsPane(const Text& hint);
    ~BoundFieldsPane() override;

    fl::VSObject* getVSObject() const override;
    void setVSObject(fl::VSObject* table) override;
    void populate() override;
    bool update() override { return true; }
    void clear() override { setVSObject(nullptr); }
    void tableChanged() override { populate(); }

protected:
    // Each with what takes it out of the info.
    using Fields = std::vector<std::pair<Text, std::function<void()>>>;
    virtual Fields fieldsIn(const Ref<fl::VSAssemblyInfo>& info) const = 0;

    // The table's own, so that the next edit begins with the last one; none without a table.
    Ref<fl::VSAssemblyInfo> info() const;
    void send();
    void close();
    void updateDisplayList(double width, double height) override;

private:
    void removeChosen();

    platform::Weak<fl::VSObject> table_;
    const Ref<fl::List2> fields_;
};

}  // namespace host
