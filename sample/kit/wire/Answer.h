#pragma once

#include "sample/kit/wire/Bytes.h"
#include "sample/kit/wire/Reply.h"

#include <QSize>

namespace sample {

// Commands by the last part of their class, "AddVSObject". The second kind is shared with worksheets.
Element sheetCommand(const Word& name, Words texts = {});
Element baseCommand(const Word& name, Words texts = {});

// Adds the id of the sheet, and so many columns and rows of one size, to the command that opens it.
Element withGrid(Element command, const QString& id, QSize count, QSize cell);

enum class Level { Ok = 0, Information = 3, Error = 5, Question = 6 };
Element message(Level level, const Word& text = {}, Words more = {});

// The keys of a command in binary form. The objects that are announced must follow.
Bytes binaryKeys(const Element& command, int objects = 0);

// The commands that answer one event, in the form that the event expects.
class Answer
{
public:
    explicit Answer(bool isBinary) : isBinary_(isBinary) {}

    bool isBinary() const { return isBinary_; }
    bool isEmpty() const { return commands_.empty(); }
    void add(Element command) { commands_.push_back({std::move(command), {}}); }
    // A command that has a binary form of its own; of the element, only its class counts.
    void add(Element command, const Bytes& form) { commands_.push_back({std::move(command), form.data}); }
    // What the client learns of the sheet's history.
    void setPoints(qsizetype count, qsizetype current, qsizetype saved);
    void setText(const Word& key, const Word& text);
    // Anything else that it learns of the sheet, in place of that.
    void setTexts(Pairs texts) { texts_ = std::move(texts); }

    // As it goes out, packed.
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
