#pragma once

#include "sample/kit/wire/Bytes.h"
#include "sample/kit/wire/Reply.h"

#include <QSize>

namespace sample {

// Commands are named by the last part of their class, as in "AddVSObject". The second function is for those
// that worksheets use, too.
Element sheetCommand(const Word& name, Words texts = {});
Element baseCommand(const Word& name, Words texts = {});

// Adds the id of the sheet, and the number and size of its cells, to the command that opens it.
Element withGrid(Element command, const QString& id, QSize count, QSize cell);

enum class Level { Ok = 0, Information = 3, Error = 5, Question = 6 };
Element message(Level level, const Word& text = {}, Words more = {});

// The keys of a command in binary form. They have to be followed by the given number of objects.
Bytes binaryKeys(const Element& command, int objects = 0);

// The answer to an event. It consists of commands, in the form that the event expects.
class Answer
{
public:
    explicit Answer(bool isBinary) : isBinary_(isBinary) {}

    bool isBinary() const { return isBinary_; }
    bool isEmpty() const { return commands_.empty(); }
    void add(Element command) { commands_.push_back({std::move(command), {}}); }
    // Adds a command that has a binary form of its own. Only the class of the element is used.
    void add(Element command, const Bytes& form) { commands_.push_back({std::move(command), form.data}); }
    // Tells the client about the undo points of the sheet.
    void setPoints(qsizetype count, qsizetype current, qsizetype saved);
    void setText(const Word& key, const Word& text);
    // Replaces everything that the answer says about the sheet itself.
    void setTexts(Pairs texts) { texts_ = std::move(texts); }

    // The compressed answer.
    QByteArray toReply() const;

private:
    struct Command
    {
        Element xml;
        QByteArray form;
    };

    bool isBinary_;
    std::vector<Command> commands_;
    Pairs texts_;
};

}  // namespace sample
