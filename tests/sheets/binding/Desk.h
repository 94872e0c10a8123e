/*
 * Gives the sheet tests a host where a test can put a dialog class under a module path, run an
 * action by name on an object of the open sheet, and read the values of a sent event as one
 * string. A dialog has to be lent before the action that looks it up. The free functions build the
 * XML of a bound object and the wire form of a live one, for sheets and canned answers.
 */
#pragma once

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/designer/property/StylePropertyDialog.h"
#include "fl/widget/window/RemoteWindow.h"
#include "sample/kit/objects/Infos.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/Studio.h"

namespace fl {

using namespace Qt::StringLiterals;
using namespace mobile::script;
using host::Host;
using host::Studio;
using testing::ElementsAre;
using testing::IsEmpty;

// The host, with a dialog that stands for any module that a test names.
class Desk : public Studio
{
public:
    using Studio::Studio;
    ~Desk() override
    {
        // The registrations outlive a Desk, so a plain Object takes over each lent path; otherwise
        // a later test would still find this one's dialog.
        for (const Text& path : lent_)
            DialogModules::add(path, Object::kClass);
    }

    void lend(const Text& dialog, const platform::ClassInfo& root = StylePropertyDialog::kClass)
    {
        lent_.push_back(u"/quorvane/fl/gui/vs/dialog/" + dialog);
        DialogModules::add(lent_.back(), root);
    }
    RemoteWindow& window() { return *Ref(harness.find<RemoteWindow>()); }

    void perform(const Text& action, const QString& object, const ActionCatalog::Arguments& arguments = {})
    {
        ActionCatalog::make(action, &view(object), arguments)->run();
        rest();
    }
    void choose(platform::Point at, const QString& item)
    {
        rightClick(at);
        click(item);
    }
    // The values of the last such event under these keys, as "a|b".
    std::string valuesOf(const QString& event, std::initializer_list<const char*> keys) const
    {
        // Empty values keep their place: a blank refname shows as two bars in a row, as in
        // "null||X".
        QStringList values;
        for (const char* key : keys)
            values << last(event).text(key);
        return values.join(u'|').toStdString();
    }

private:
    std::vector<Text> lent_;
};

inline Element boundInfo(const Word& kind, const Word& name, const platform::Rect& cells,
                         const QStringList& columns = {})
{
    Element selection = element("ColumnSelection");
    for (const QString& column : columns)
        selection.add(sample::columnRefOf({.name = column}));
    return info(kind, name, cells)
        .add(selection)
        .add(element("sourceInfo", {{"type", 7}}).addTexts({{"prefix", ""}, {"source", "Orders"}}));
}

inline Element wireOf(const XMLCloneable& object)
{
    // writeXML needs a parent node to write into, so a throwaway holder is passed and the result
    // parsed back into an Element.
    const Xml holder("holder");
    return Element::parse(object.writeXML(holder).write());
}

}  // namespace fl
