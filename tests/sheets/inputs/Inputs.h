#pragma once

#include "fl/dnd/ColumnTransferables.h"
#include "platform/control/DragManager.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/ScriptedSheet.h"

namespace mobile {

using namespace Qt::StringLiterals;
using namespace script;
namespace key = platform::key;

// An input with a list, whose values are its labels in small letters.
inline Element listInput(const Word& kind, const Word& name, const platform::Rect& box,
                         const QStringList& labels)
{
    return infoAt(kind, name, box)
        .set({{"sourceType", 1}, {"dataType", "string"}})
        .addList("labels", "label", labels)
        .addList("values", "value", labels.join(u'|').toLower().split(u'|', Qt::SkipEmptyParts));
}

inline Element option(const Word& kind, Words attributes = {})
{
    return element("ColumnOption", attributes)
        .set({{"class", u"quorvane.uql.viewsheet.%1ColumnOption"_s.arg(kind)}});
}

inline Element waiting(Element input)
{
    return input.setDesigned({{"submit", false}});
}

inline Element submitButton()
{
    return infoAt("Submit", "Go", {400, 10, 80, 30}).addTexts({{"labelName", "Send"}});
}

// The new value of an input, as "Name=a,b".
inline QString assignment(const Element& event)
{
    return Sent{event}.text("name") + u'=' + event.child(u"values").texts().join(u',');
}

class InputsTest : public testing::Test
{
protected:
    // The values that went out by themselves since the last call, with blanks between.
    std::string values()
    {
        sheet.settle();
        QStringList all;
        for (const Sent& event : sheet.sent(u"SetInputObjectValueEvent"_s))
            all << assignment(event.xml);
        sheet.forgetSent();
        return all.join(u' ').toStdString();
    }
    // The values that a tap on the button takes along.
    std::string submitted()
    {
        sheet.forgetSent();
        sheet.tap(u"Go"_s);
        QStringList all;
        for (const Sent& click : sheet.sent(u"OnClickEvent"_s)) {
            for (const Element& event : click.xml.child(u"events").children)
                all << assignment(event);
        }
        return all.join(u' ').toStdString();
    }
    void retype(const QString& text)
    {
        sheet.harness.key('A', {.ctrl = true});
        sheet.harness.type(text);
    }
    void enter(const QString& input, const QString& text)
    {
        sheet.tap(sheet.view(input), {8, 8});
        retype(text);
        sheet.harness.key(key::enter);
        sheet.settle();
    }
    // Opens the wheel of an input, and lets it roll to that row.
    void turnTo(const QString& input, const QString& row)
    {
        sheet.tap(input);
        sheet.harness.step(500);
        sheet.harness.tapText(row);
        sheet.harness.step(1000);
    }
    void drop(const Ref<fl::Transferable>& payload, platform::Point at)
    {
        sheet.harness.press(900, 600);
        platform::DragManager::start(sheet.pane(), fl::recordOf({{fl::Transferable::FORMAT, payload}}), {});
        sheet.harness.moveTo(at.x, at.y - 1);
        sheet.harness.moveTo(at.x, at.y);
        sheet.harness.release();
        sheet.settle();
    }
    // A form holds edits, and so the user is asked before each change.
    void haveEditedForm()
    {
        sheet.sheetKeys.emplace_back(u"formTable"_s, u"true"_s);
        sheet.answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataChanged"}})});
    }

    ScriptedSheet sheet;
};

}  // namespace mobile
