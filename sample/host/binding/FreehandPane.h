#pragma once

#include "fl/gui/vs/object/table/BindingPane.h"
#include "fl/widget/base/Box2.h"

namespace fl {
class CalcTableVSAssemblyInfo;
class List2;
}  // namespace fl

namespace host {

using platform::Ref;

// The editor of a freehand table, which a server would supply: a list of its columns. Those that are dropped
// on the table come in at the end, and the list goes again.
class FreehandPane : public fl::VBox2, public fl::ICrosstabPane
{
    CLASS_NAME(FreehandPane, fl::VBox2, "quorvane.sample.FreehandPane")
public:
    FreehandPane();
    ~FreehandPane() override;

    fl::VSObject* getVSObject() const override;
    void setVSObject(fl::VSObject* table) override;
    void populate() override;
    bool update() override { return true; }
    void clear() override { setVSObject(nullptr); }
    void dropCell(const Ref<fl::Transferable>& payload, const Ref<fl::TableDataPath>& cell) override;

protected:
    void updateDisplayList(double width, double height) override;

private:
    // A copy of the table's; none without one.
    Ref<fl::CalcTableVSAssemblyInfo> info() const;
    void send(const Ref<fl::CalcTableVSAssemblyInfo>& info);
    void removeChosen();
    void close();

    platform::Weak<fl::VSObject> table_;
    const Ref<fl::List2> columns_;
};

}  // namespace host
