#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/pane/PreviewBar.h"
#include "fl/widget/base/Groups.h"

namespace fl {

// The toolbar above a viewsheet that runs on a desktop: at the left what is done with the sheet, at the right
// annotations, bookmarks and the window. The server's permissions and the author may each take buttons away.
class VSPreviewBar : public HGroup2, public PreviewBar
{
    CLASS_NAME(VSPreviewBar, HGroup2, "quorvane.fl.gui.vs.VSPreviewBar")
public:
    VSPreviewBar();

    // The bar of a pane. None for a pane that has no bar, or no infos yet.
    static VSPreviewBar* of(const EVPane* pane);
    // Makes the bar known, and the actions that it names.
    static void install();
    static List<Text> getIDs();

    void setVSContext(EVPane* pane) override;
    // The buttons stay while they would look the same.
    void refreshActions(const List<Ref<UserAction>>& userActions) override;
    void setPreviewState() override;
    void clear() override;
    // The actions that show, from the left.
    const Actions& getActions() const { return analyzerActions_; }

    // Its shortcuts work only while its sheet is in front.
    void takeKeys();
    void releaseKeys();

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    bool forbids(QStringView word) const;
    bool isEditable() const;
    Actions leftActions(const List<Ref<UserAction>>& userActions) const;
    Actions rightActions() const;
    void addButtons(HGroup2& box, const Actions& actions, int firstTabIndex);

    const Ref<HGroup2> leftBox_;
    const Ref<HGroup2> rightBox_;
    Weak<EVPane> context_;
    Actions analyzerActions_;
    // The actions that the application's table took from this bar; it may have had others of their classes.
    Actions shortcuts_;
};

}  // namespace fl
