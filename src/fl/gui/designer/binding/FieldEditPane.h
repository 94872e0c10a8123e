#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/designer/shell/BindingEditPane.h"
#include "fl/gui/vs/object/table/BindingPane.h"
#include "fl/widget/base/Groups.h"

namespace fl {

class EVPane;
class Label2;
class TitleButton;

// What the two panes share that list the fields for a table: a title with a close button, above a tree that
// the server is asked for each time the pane shows.
class FieldEditPane : public VGroup2, public BindingEditPane, public FieldPane, public WSObserver
{
    CLASS_NAME(FieldEditPane, VGroup2, "quorvane.fl.gui.vs.FieldEditPane")
public:
    void setVSObject(VSObject* view) override;
    Ref<VSObject> getVSObject() const override;
    void populate() override;

protected:
    // The title is a key of the catalogue.
    explicit FieldEditPane(const Ref<platform::Component>& tree, const Text& title = u"Edit Table");

    // The sheet of the object; none without an object.
    EVPane* sheet() const;
    virtual void askForTree(EVPane& sheet, const Text& name) = 0;
    // Hears the answer to that, unless another object is edited by then.
    Observer treeObserver();
    virtual void endEditing(VSObject& view, AnalyzerContext& context) = 0;

private:
    void localize();
    void close();

    Weak<VSObject> vsobject_;
    const Text titleKey_;
    const Ref<Label2> title_;
    const Ref<TitleButton> closeBtn_;
};

}  // namespace fl
