#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/gui/designer/property/StylePropertyDialog.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/dialog/Submission.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Texts.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/input/TextArea.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;

namespace {

// A tab that edits one property in the object's info, and leaves it alone unless it was changed.
template <class Control>
class OnePane : public VGroup2, public virtual IDesignPane
{
public:
    explicit OnePane(StylePropertyDialog& dialog) : dialog_(dialog) { arrangeRows(*this); }

    void setFocusIndex(double index) override { control_->setTabIndex(platform::toInt32(index)); }
    double getFocusIndex() const override { return control_->tabIndex(); }
    List<Text> getIDs() const override { return AlertManager::ids(); }
    void localize() override {}
    bool mouseIn() const override { return own::isUnderPointer(*this); }
    void initFocus() override { control_->setFocus(); }

protected:
    StylePropertyDialog& dialog_;
    const Ref<Control> control_ = make<Control>();
};

// Some texts and images stand only on the pages of a print layout. Their infos are the layout's.
VSPane* layoutEditorOf(const StylePropertyDialog& dialog)
{
    auto* sheet = as<VSPane>(dialog.context());
    return sheet && sheet->getCurrentLayout() ? sheet : nullptr;
}

class NamePane : public OnePane<TextInput2>
{
public:
    explicit NamePane(StylePropertyDialog& dialog) : OnePane(dialog)
    {
        // A list of earlier names would lie over the tabs. Under this id there are none, and none are added.
        control_->setHistoryID(u"none");
        control_->setAutoCommit(false);
        addElement(labelled(u"Name", control_));
    }

    void populate() override
    {
        control_->setText(dialog_.info() ? dialog_.info()->getName() : Text());
        control_->setEnabled(!layoutEditorOf(dialog_));
    }
    bool update() override
    {
        const Text name = Tool::trimString(control_->text());
        if (!AlertManager::isValidIdentifier(name, false))
            return false;
        dialog_.info()->setName(name);
        return true;
    }
};

class AreaPane : public OnePane<platform::TextArea>
{
public:
    AreaPane(StylePropertyDialog& dialog, const Text& name) : OnePane(dialog)
    {
        control_->setName(name);
        control_->setPercentWidth(100);
        control_->setPercentHeight(100);
        addElement(control_);
    }

protected:
    void show(const Text& text)
    {
        control_->setText(text);
        shown_ = control_->text();
    }
    bool isChanged() const { return control_->text() != shown_; }

private:
    Text shown_;
};

class ScriptPane : public AreaPane
{
public:
    explicit ScriptPane(StylePropertyDialog& dialog) : AreaPane(dialog, u"ScriptText") {}

    void populate() override { show(dialog_.info() ? dialog_.info()->getScript() : Text()); }
    bool update() override
    {
        if (isChanged())
            dialog_.info()->setScript(control_->text());
        return true;
    }
};

class ContentPane : public AreaPane
{
public:
    explicit ContentPane(StylePropertyDialog& dialog) : AreaPane(dialog, u"ContentText") {}

    void populate() override { show(content() ? content()->getTextValue() : Text()); }
    bool update() override
    {
        if (content() && isChanged())
            content()->setTextValue(control_->text());
        return true;
    }

private:
    Ref<TextVSAssemblyInfo> content() const { return as<TextVSAssemblyInfo>(dialog_.info()); }
};

class ChartTypePane : public OnePane<ComboBox2>
{
public:
    explicit ChartTypePane(StylePropertyDialog& dialog) : OnePane(dialog)
    {
        control_->setItems(make<ValueList>(std::vector<Value>{u"Bars", u"Lines"}));
        addElement(labelled(u"Drawn as", control_));
    }

    void populate() override
    {
        shown_ = binding() && binding()->getChartType() == GraphTypes::CHART_LINE;
        control_->setSelectedIndex(shown_);
    }
    bool update() override
    {
        if (binding() && control_->selectedIndex() != shown_)
            binding()->setChartType(control_->selectedIndex() == 1 ? GraphTypes::CHART_LINE
                                                                   : GraphTypes::CHART_AUTO);
        return true;
    }

private:
    Ref<VSChartInfo> binding() const
    {
        const auto* chart = as<ChartVSAssemblyInfo>(dialog_.info().get());
        return chart ? chart->getVSChartInfo() : nullptr;
    }

    int shown_ = 0;
};

// The name and the script of any object, the content of a text and the type of a chart, on a tab each.
class PropertyDialog : public StylePropertyDialog, public WSObserver
{
    CLASS_NAME(PropertyDialog, StylePropertyDialog, "quorvane.sample.PropertyDialog")

    void notify(const Text& name, const Value& body) override
    {
        if (name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
            closed();
    }

    void createChildren() override
    {
        tabbedPane = make<TabbedPane>();
        tabbedPane->setMinWidth(400);
        tabbedPane->setMinHeight(180);
        addElement(tabbedPane);
        const auto addTab = [&](const Ref<platform::Component>& pane, const Text& key) {
            tabbedPane->addTab(
                pane, {.title = ContextManager::getString(key), .id = ContextManager::getString(key)});
        };
        addTab(make<NamePane>(*this), u"General");
        addTab(make<ScriptPane>(*this), u"Script");
        if (as<TextVSAssemblyInfo>(info()))
            addTab(make<ContentPane>(*this), u"Text");
        if (as<ChartVSAssemblyInfo>(info()))
            addTab(make<ChartTypePane>(*this), u"Type");
        StylePropertyDialog::createChildren();
    }
    // The server still knows the object by its old name.
    void okClicked() override
    {
        if (!okBtn_->isEnabled() || !context() || !info())
            return;
        VSPane* sheet = layoutEditorOf(*this);
        if (!sheet)
            setInfo(presentInfo(*context(), info()));
        if (!update())
            return;
        if (sheet) {
            sheet->setLayoutAssemblyInfo(cloneOf(info()));
            closed();
        } else {
            context()->fireAssetEvent(make<EditPropertyOverEvent>(info()),
                                      make<Submission>(this, Submission::Buttons{okBtn_, applyBtn_}));
        }
    }
};

}  // namespace

void addPropertyDialogs()
{
    for (const char16_t* kind : {u"CalcTable",       u"Calendar",   u"CheckBox",
                                 u"ComboBox",        u"Crosstab",   u"CurrentSelection",
                                 u"Cylinder",        u"Gauge",      u"GroupContainer",
                                 u"Image",           u"Line",       u"Oval",
                                 u"RadioButton",     u"Rect",       u"SelectionList",
                                 u"SelectionTree",   u"Slider",     u"SlidingScale",
                                 u"Spinner",         u"Submit",     u"Tab",
                                 u"TableView",       u"TextInput",  u"Text",
                                 u"Thermometer",     u"TimeSlider", u"Upload",
                                 u"ViewsheetObject", u"graph/Chart"})
        DialogModules::add(kDesignerDialogs + Text(QStringView(kind)) + u"PropertyDialog",
                           PropertyDialog::kClass);
}

}  // namespace host
