#include "sample/kit/wire/Answer.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// When a binary command has neither keys nor commands, all of it follows as a document.
QByteArray asDocument(const Element& command)
{
    Bytes bytes;
    bytes.int32(0).int32(0).raw(inPieces(command.toXml()));
    // A message ends with the number of its events, which is 0 here.
    if (command.attribute(u"class").endsWith(u".MessageCommand"))
        bytes.int32(0);
    return bytes.data;
}

}  // namespace

Element sheetCommand(const Word& name, Words texts)
{
    return command(u"quorvane.analytic.composition.command.%1Command"_s.arg(QString(name)),
                   Pairs(texts.begin(), texts.end()));
}

Element baseCommand(const Word& name, Words texts)
{
    return command(u"quorvane.report.composition.command.%1Command"_s.arg(QString(name)),
                   Pairs(texts.begin(), texts.end()));
}

Element withGrid(Element command, const QString& id, QSize count, QSize cell)
{
    command.add(element("id", {{"value", id}, {"colCount", count.width()}, {"rowCount", count.height()}}));
    for (int column = 0; column < count.width(); ++column)
        command.add(element("c", {{"idx", column}, {"w", cell.width()}}));
    for (int row = 0; row < count.height(); ++row)
        command.add(element("r", {{"idx", row}, {"h", cell.height()}}));
    return command;
}

Element message(Level level, const Word& text, Words more)
{
    Element message = baseCommand("Message", {{"message", text}, {"level", int(level)}});
    for (const Element& pair : baseCommand("Message", more).children)
        message.add(pair);
    return message;
}

Bytes binaryKeys(const Element& command, int objects)
{
    Bytes bytes;
    bytes.int32(std::ssize(command.children) + objects);
    for (const Element& pair : command.children)
        bytes.text(pair.child(u"key").text).flag(true).text(pair.child(u"value").text);
    return bytes;
}

void Answer::setPoints(qsizetype count, qsizetype current, qsizetype saved)
{
    setText("point.count", count);
    setText("point.current", current);
    setText("point.save", saved);
}

void Answer::setText(const Word& key, const Word& text)
{
    std::erase_if(texts_, [&](const auto& old) { return old.first == key; });
    texts_.emplace_back(key, text);
}

QByteArray Answer::toReply() const
{
    if (std::ranges::all_of(commands_, &QByteArray::isEmpty, &Command::form)) {
        std::vector<Element> list;
        for (const Command& command : commands_)
            list.push_back(command.xml);
        const Element root = commands(std::move(list), texts_);
        return isBinary_ ? packed(Bytes().flag(true).raw(asDocument(root)).data) : reply(root);
    }
    Bytes bytes;
    bytes.flag(true).raw(binaryKeys(command({}, texts_)).data).int32(std::ssize(commands_));
    for (const auto& [xml, form] : commands_)
        bytes.text(xml.attribute(u"class")).raw(form.isEmpty() ? asDocument(xml) : form);
    return packed(bytes.data);
}

}  // namespace sample
