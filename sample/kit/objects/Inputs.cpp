/*
 * Turns the inputs of a sheet into the elements that the client draws, and takes in the values
 * that come back. Choices, numbers and texts share describeInput for their common part, then add
 * their values and look. An editor such as "integer 1 99" drives both columnOptionOf, which tells
 * the client what to accept, and checkedValue, which tests the text again here. setInput puts each
 * value through that test before it stores the list under "value", from which the describing
 * functions and promptOf read it.
 */
#include "sample/kit/objects/Inputs.h"

#include "sample/kit/wire/Fault.h"

#include <QDate>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

const Look kField{.ground = colour::kPaper, .lines = Look::Around, .lineColour = colour::kEdge};

// Whatever follows the first space of the editor is a query or a list. "choice Red, Dark blue"
// gives "Red" and "Dark blue". The separator is a comma with a space, so "Red,Blue" stays one
// choice, and a query must begin with "SELECT " in capitals.
QStringList choicesOf(const Sheet& sheet, const Object& object, const QString& editor)
{
    const QString line = editor.section(u' ', 1);
    return line.startsWith(u"SELECT ") ? sheet.valuesOf(object, line) : line.split(u", "_s);
}

// The editor that accepts the same values as an input.
QString editorOf(const Object& input)
{
    // The range is appended as it is written, so "0 10 2" makes "float 0 10 2". checkedValue reads
    // only the first two numbers, so a value between two steps passes.
    if (input.is(Kind::Slider, Kind::Spinner))
        return u"float "_s + input.get("range");
    return input.get("editor", "text");
}

void describeInput(Info& info, const Word& dataType)
{
    info.setDesigned({{"submit", !info.object.isOn("waits")}})
        .set({{"dataType", dataType}, {"variable", true}});
    // This is the input's own name. The source of its choices goes into "bindingInfo" instead.
    info.addTexts({{"table", info.object.name}});
}

}  // namespace

void describeChoice(Info& info)
{
    const Object& object = info.object;
    // One list serves as values and as labels, so the two match entry by entry.
    const QStringList choices = info.sheet.valuesOf(object, object.get("choices"));
    const bool isDate = object.get("editor") == u"date";
    describeInput(info, isDate ? "date" : "string");
    // On a designed sheet, the values may come from a column.
    enum Source { Written = 1, Column = 2 };
    info.set({{"sourceType", int(info.sheet.isDesigned ? Column : Written)}})
        .addList("values", "value", choices)
        .addList("labels", "label", choices);
    if (object.has("source")) {
        // The same column is bound as label and as value, in line with the lists above.
        const Element column = columnRefOf(object.field("column"));
        info.add(element("bindingInfo", {{"class", "quorvane.uql.viewsheet.ListBindingInfo"}})
                     .addTexts({{"table", object.get("source")}})
                     .add(element("labelColumn").add(column))
                     .add(element("valueColumn").add(column)));
    }
    // Check boxes can hold several values, so each gets an entry of its own. The other kinds have
    // one text.
    if (object.is(Kind::Checks))
        info.addList("selectedObjects", "selectedObject", object.kept("value"));
    else
        info.addTexts({{"selectedObject", object.keptText("value")}});
    // A combo box looks like a field and is done here. Radio buttons and check boxes go on to get
    // a card, and a format for the values on it.
    if (object.is(Kind::Combo)) {
        info.set({{"calendar", isDate}}).setDesigned({{"rowCount", 7}});
        info.dress(kField);
        return;
    }
    const Look values = info.sheet.isDesigned ? object.formatted({}, {Path::Detail}) : Look();
    info.add(element("formats").add(values.toXml(info.sheet.screen.scale)));
    info.dressAsCard();
    info.dress({}, {Path::Detail});
}

void describeNumberInput(Info& info)
{
    const QList<double> range = info.object.numbers("range");
    // The order is least, most, step. What is left out becomes 0, 100 and 1, so "5 20" runs from 5
    // to 20 in steps of 1.
    const double least = range.value(0), most = range.value(1, 100), step = range.value(2, 1);
    // The number takes the place of "{}", so "{} kg" with 5 gives "5 kg". Without a text the label
    // is the bare number.
    const auto labelOf = [&](const QString& number) {
        return info.object.get("text", "{}").replace(u"{}"_s, number);
    };
    // Until a value is stored, the input stands at its least value.
    const QString value = info.object.keptText("value", least);
    describeInput(info, "double");
    info.set({{"min", least},
              {"max", most},
              {"increment", step},
              {"value", value},
              {"valueLabel", labelOf(value)}});
    info.addTexts({{"minValue", least}, {"maxValue", most}, {"incrementValue", step}});
    if (info.object.is(Kind::Spinner)) {
        info.dress(kField);
        return;
    }
    QStringList labels;
    // Each tick is computed from the least value, so rounding errors don't add up: "0 10 5" gives
    // 0, 5 and 10. A step of zero would repeat one label, and a tiny one would make a huge list,
    // hence the test and the limit of 1000.
    for (int tick = 0; step > 0 && least + tick * step <= most && tick < 1000; ++tick)
        labels << labelOf(Word(least + tick * step));
    info.addList("labels", "label", labels);
    info.setDesigned(
        {{"tickVisible", true}, {"minVisible", true}, {"maxVisible", true}, {"currentVisible", true}});
    info.dress({.size = 12, .ink = colour::kQuiet});
}

void describeTextInput(Info& info)
{
    describeInput(info, "string");
    // setInput checks with the same editorOf, so the client and this side follow one rule.
    info.add(columnOptionOf(info.sheet, info.object, editorOf(info.object)));
    info.addTexts({{"value", info.object.keptText("value")}, {"toolTip", info.object.get("prompt")}});
    info.dress(kField);
}

void describeButton(Info& info)
{
    const bool submits = info.object.is(Kind::Submit);
    info.addTexts({{"labelName", info.object.get("text", info.object.name)}});
    if (submits)
        info.setDesigned({{"refresh", false}}).addTexts({{"onClick", "submit"}});
    // The two kinds of button swap their colours: a submit button is filled with the accent and
    // has no lines, the other has accent text on paper with the lines of a field.
    info.dress({.isBold = true,
                .ink = submits ? colour::kPaper : colour::kAccent,
                .ground = submits ? colour::kAccent : colour::kPaper,
                .align = Look::Centre | Look::Middle,
                .lines = submits ? Look::None : kField.lines,
                .lineColour = kField.lineColour});
}

// The first word of the editor picks the class. An empty editor is allowed: it gives the class for
// text, with "form" off. Any other unknown word throws.
Element columnOptionOf(const Sheet& sheet, const Object& object, const QString& editor)
{
    static const QHash<QString, QString> classes = {
        {u"text"_s, u"Text"_s},      {u"password"_s, u"Password"_s}, {u"boolean"_s, u"Boolean"_s},
        {u"date"_s, u"Date"_s},      {u"integer"_s, u"Integer"_s},   {u"float"_s, u"Float"_s},
        {u"choice"_s, u"ComboBox"_s}};
    // Splitting an empty text still yields one empty word, so words.front() exists in every case.
    const QStringList words = editor.split(u' ');
    if (!editor.isEmpty() && !classes.contains(words.front()))
        throw Fault{u"There is no editor \"%1\"."_s.arg(words.front())};
    Element option = element(
        "ColumnOption",
        {{"class", u"quorvane.uql.viewsheet.%1ColumnOption"_s.arg(classes.value(words.front(), u"Text"_s))},
         {"form", !editor.isEmpty()}});
    if (words.front() == u"choice") {
        Element list = element("listData", {{"class", "quorvane.uql.viewsheet.ListData"}})
                           .addTexts({{"dataType", "string"}});
        // The choices come from the whole editor and not from the words, since a choice or a query
        // may contain spaces.
        for (const QString& choice : choicesOf(sheet, object, editor))
            list.addTexts({{"label", choice}, {"value", choice}});
        option.set({{"sourceType", 1}}).add(list);
    } else if (words.size() > 2) {
        // "integer 1 99" has three words and gets the limits 1 and 99. With a single number there
        // are neither limits nor a message.
        option.set({{"minimum", words[1]}, {"maximum", words[2]}});
        option.addTexts({{"message", u"Enter a number from %1 to %2."_s.arg(words[1], words[2])}});
    }
    return option;
}

// Returns a double for both kinds of number, and the text itself for the others. Editors without a
// branch here, such as "text" and "password", accept anything.
QVariant checkedValue(const Sheet& sheet, const Object& object, const QString& editor, const QString& text)
{
    const QStringList words = editor.split(u' ');
    const QString kind = words.front();
    // An empty text clears the value, whatever the editor, so this comes before the other tests.
    if (text.isEmpty())
        return {};
    bool isValid = true;
    if (kind == u"integer" || kind == u"float") {
        const double number = kind == u"integer" ? text.toInt(&isValid) : text.toDouble(&isValid);
        if (isValid && std::isfinite(number) &&
            (words.size() < 3 || (number >= words[1].toDouble() && number <= words[2].toDouble())))
            return number;
        // The text may have been a proper number that is out of range, which leaves the flag true.
        isValid = false;
    } else if (kind == u"date") {
        // This checks the calendar too: "2025-02-30" is refused.
        isValid = QDate::fromString(text, Qt::ISODate).isValid();
    } else if (kind == u"boolean") {
        isValid = text == u"true" || text == u"false";
    } else if (kind == u"choice") {
        isValid = choicesOf(sheet, object, editor).contains(text);
    }
    if (!isValid)
        throw Fault{u"\"%1\" can't be entered here."_s.arg(text)};
    return text;
}

// The values are collected first and stored at the end, so a throw for any of them leaves the
// stored ones as they were.
void setInput(const Sheet& sheet, Object& input, const QStringList& values)
{
    if (!input.isInput())
        throw Fault{u"%1 takes no value."_s.arg(input.name)};
    QStringList taken;
    // Each value is copied, because a date is unwrapped in place before the checks: {d
    // '2025-03-01'} becomes 2025-03-01.
    for (QString value : values) {
        // The form for variables writes dates as {d '2025-03-01'}.
        if (input.get("editor") == u"date" && value.startsWith(u"{d '"))
            value = value.section(u'\'', 1, 1);
        // Empty values are dropped, so a list of nothing else clears the input.
        if (value.isEmpty())
            continue;
        // A value that was chosen before may have left the data.
        if (input.has("choices") && !input.kept("value").contains(value) &&
            !sheet.valuesOf(input, input.get("choices")).contains(value))
            throw Fault{u"%1 doesn't offer \"%2\"."_s.arg(input.name, value)};
        // Only the throw matters here. What gets stored is the text and not the converted value.
        checkedValue(sheet, input, editorOf(input), value);
        taken << value;
    }
    input.keep("value", taken);
}

Element promptOf(const Sheet& sheet, const Object& variable)
{
    enum Style { Typed = 0, OneOf = 1, SomeOf = 4 };
    // "several" counts only when there are choices. Without them the answer is typed.
    const Style style = !variable.has("choices") ? Typed : variable.isOn("several") ? SomeOf : OneOf;
    // Only the kind is needed: "integer 1 99" becomes "integer". A kind such as "float" goes out
    // with the type "string" below, and its limits are checked in setInput.
    const QString editor = editorOf(variable).section(u' ', 0, 0);
    QString value = variable.kept("value").join(u'^');
    // This is the form that setInput unwraps again. An empty value stays empty instead of becoming
    // a date without digits.
    if (editor == u"date" && !value.isEmpty())
        value = u"{d '%1'}"_s.arg(value);
    Element prompt = element(
        "variableInfo",
        {{"class", "quorvane.report.composition.command.CollectVariablesCommand$VariableInfo"},
         {"name", variable.name},
         {"alias", variable.get("title", variable.name)},
         {"style", int(style)},
         {"hidden", editor == u"password"},
         {"type", editor == u"date" || editor == u"integer" || editor == u"boolean" ? editor : u"string"_s}});
    // A typed answer is read from another element than a chosen one, so the name depends on the
    // style.
    prompt.addTexts({{style == Typed ? "value2" : "value", value}});
    if (style == Typed)
        return prompt;
    Element choices = element("choices");
    for (const QString& choice : sheet.valuesOf(variable, variable.get("choices")))
        choices.add(element("choice").addTexts({{"item", choice}, {"value", choice}}));
    return prompt.add(choices);
}

}  // namespace sample
