#pragma once

#include "sample/kit/SampleServer.h"
#include "tests/sheets/support/Studio.h"

namespace host {

// The sample server, listening, with what it has refused.
struct Sample : sample::SampleServer
{
    Sample();

    QStringList asked;
    QStringList errors;
};

// Somebody at the host, who finds things by what they show.
class Author : public Studio
{
public:
    explicit Author(const Sample& sample, Host::Options options = {})
        : Studio(std::move(options), &sample), sample_(sample)
    {}

    // A point on the label of the last such row of the trees that show. It is scrolled to.
    platform::Point onRow(const QString& label);
    bool hasRow(const QString& label);
    // Opens the rows with these labels, one after the other.
    void unfold(const QStringList& labels);
    // The middle of a cell of the sheet's grid.
    platform::Point inCell(int col, int row) const;
    // A point in an object of the sheet. Negative places count from its far edge.
    platform::Point within(const QString& object, double x, double y) const;
    // Chooses an item of a menu, or of the list that a control drops down.
    void choose(const QString& control, const QString& item);
    void chooseAt(platform::Point at, const QString& item);
    // Presses a button with that name or tip, which a header or a title shows only while the pointer rests
    // there.
    void press(const platform::DisplayObject& where, const Text& button);
    // Presses a button beside an object of the sheet, by the label of its action.
    void pressBeside(const QString& object, const QString& action);
    // Replaces the text of the field that has the focus.
    void write(const QString& text);
    // Presses a button of the alert, once that shows.
    void answerAlert(const QString& button);
    void closeTab();

protected:
    int heldAnswers() const override { return sample_.heldAnswers(); }

private:
    const Sample& sample_;
};

}  // namespace host
