/*
 * Plays random edits on a viewsheet and on a worksheet while answers are held back and requests
 * may fail, and checks that client, file and expectation agree. Each gesture works through pointer
 * and keys, predicts its own result and books it with edited() in deeds. shown() reads the real
 * state from the client's objects under the same names, so the two can be compared while the sheet
 * is open and again after reopen() has loaded it from its file. A new gesture has to predict its
 * whole effect in exactly the names that shown() uses.
 */
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSEmbeddedTable.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Keyboard.h"
#include "tests/sheets/stories/Author.h"
#include "tests/sheets/support/Player.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::Point;
namespace key = platform::key;

// The size of a grid cell in pixels, by which cells are turned into places: cell 8, 8 lies at 560,
// 288.
constexpr int kColumn = 70, kRow = 36;

// The content of a sheet by names such as "Text1.text" and "Table1.columns".
using State = mobile::Values;

// An author at a bad line. Each edit is one that can be undone, and stands in the file when it was saved.
class AuthorPlayer : public Author, public mobile::Player
{
public:
    // The sheet is saved under that name, and found again in that folder of the tree.
    AuthorPlayer(Sample& sample, unsigned seed, const QString& name, const QString& folder)
        : Author(sample), Player(sample, harness, seed), sample_(sample), name_(name), folder_(folder)
    {}

    void expectAgreement() override
    {
        Player::expectAgreement();
        if (!isOnTheSheet())
            return;
        // The other direction of the comparison: anything on the sheet that no gesture has booked
        // is a failure as well, such as an object that came twice.
        const QStringList known = deeds.things();
        for (const auto& [what, value] : shown())
            EXPECT_TRUE(known.contains(what)) << qPrintable(what) << " was never made" << story();
    }

    // Closes the sheet, and opens it from its file.
    void reopen()
    {
        // Ends an open field, so that its text is on its way before the sheet closes.
        click(free());
        comeToRest();
        // A close can come to nothing, so it is tried up to three times. A logout ends the
        // attempts too, since open() deals with that.
        for (int i = 0; i < 3 && !tabTitles().isEmpty() && !isLoggedOut; ++i) {
            closeTab();
            step(500);
            if (harness.find(u"Save your changes?"_s)) {
                const bool saves = below(2);
                tell(saves ? u"closes and saves it"_s : u"closes it without saving"_s);
                // The save is booked before the press that causes it, in the same order as in
                // save().
                if (saves)
                    deeds.saving();
                answerAlert(saves ? u"Yes"_s : u"No"_s);
            }
            comeToRest();
        }
        ASSERT_TRUE(tabTitles().isEmpty() || isLoggedOut) << story();
        open();
    }

protected:
    using Author::press;
    // A cell that no object covers. Clicking it ends typing, and mayWork() tests there whether the
    // sheet can be reached, so a subclass whose objects lie elsewhere has to override it.
    virtual platform::Point free() const { return inCell(14, 18); }

    // Without a tab there is nothing to read, and a pop-up would take the clicks that are meant
    // for the sheet.
    bool isOnTheSheet() override { return !tabTitles().isEmpty() && platform::PopUps::all().empty(); }
    void hearAll() override { rest(); }
    void press(const QString& button) override { answerAlert(button); }
    void slowDown() override
    {
        if (heldAnswers() == 0)
            sample_.holdAnswers();
    }
    void wait() override
    {
        // Only few answers may be held at a time, as the client has few connections.
        while (heldAnswers() > 3) {
            // Releases the first held answer in three cases of four, otherwise the second, so that
            // answers also arrive out of order. More than three are held here, so there is a
            // second one.
            sample_.releaseAnswer(below(4) ? 0 : 1);
            tell(u"(an answer comes)"_s);
            rest();
        }
        if (below(5) == 0)
            comeToRest();
    }
    void comeBack() override
    {
        if (isLoggedOut)
            open();
        // After a failure the author looks at what is there, and goes on from that.
        if (wasTold) {
            comeToRest();
            // The remembered states date from before the failure. An undo that was predicted from
            // them could expect something that the sheet never had.
            before_.clear();
        }
    }

    // The sheet is new and has a name now.
    void begin()
    {
        click(u"Save"_s);
        Author::write(name_);
        key(key::enter);
        // What the sheet shows now becomes the ground for later predictions. The steps that built
        // it are forgotten, so undo() never goes back behind this point.
        deeds.begin(shown());
        before_.clear();
    }
    void save()
    {
        // An open question would take the click or the key, and a save would be booked that never
        // began.
        if (isAsked())
            return;
        const bool byKey = below(2);
        tell(byKey ? u"saves by key"_s : u"saves"_s);
        deeds.saving();
        byKey ? key('S', {.ctrl = true}) : click(u"Save"_s);
    }
    void open()
    {
        do {
            // Logging in again may itself end in a logout, so this sits in the loop and runs until
            // the sheet was looked for while logged in.
            if (isLoggedOut) {
                answerQuestions();
                isLoggedOut = false;
                sample_.calmDown();
                click(u"Log In Again"_s);
                answerQuestions();
                rest();
            }
            // unfold() and onRow() throw when no tree has the row. If a logout was the cause, the
            // loop goes round again.
            try {
                unfold({folder_});
                doubleClick(onRow(name_));
            } catch (const std::exception&) {
                tell(u"doesn't find it"_s);
            }
            answerQuestions();
        } while (isLoggedOut);
        tell(u"opens it"_s);
        const State now = shown();
        // Compares what has been loaded with what should have been stored, before it is taken as
        // the new ground. Unsaved edits are dropped from the expectation this way, and there is
        // nothing to undo yet.
        expect(now, "in the file", [this](const QString& what) { return deeds.stored(what); });
        deeds.begin(now);
        before_.clear();
    }

    // Tells an open question by its buttons, wherever they show.
    bool isAsked() { return harness.find(u"Yes"_s) || harness.find(u"OK"_s); }
    // Ends what is being typed. False when the pointer doesn't find the sheet, below a question or while an
    // undo has no answer.
    bool mayWork()
    {
        click(free());
        // Whatever lies over the sheet catches the pointer first. The object found under the free
        // cell is part of the grid pane only if input would really reach the sheet.
        const platform::Component* reached = harness.stage().pointer().target(free());
        return reached && reached->isInside(AbstractGridPane::of(analyzer().getCurrentContext().get()));
    }
    void edited(const State& now)
    {
        // One state is kept for each edit, to match one undo. After texts A, B and C the list
        // holds A and B, and the first undo expects B.
        before_.push_back(deeds.last());
        changeTo(now);
    }
    // For an edit that changes a single fact; all others stay as they were booked last.
    void edited(const QString& what, const QString& value)
    {
        State now = deeds.last();
        now[what] = value;
        edited(now);
    }
    void undo()
    {
        // Both sides have to agree that there is something to undo: the states remembered here,
        // and the manager of the client, which may still lack the answer to the last edit.
        if (!mayWork() || before_.empty() ||
            !analyzer().getCurrentContext()->getRedoUndoManager()->isUndoable())
            return;
        tell(u"undoes it"_s);
        key('Z', {.ctrl = true});
        // Expects the whole earlier state and not just one fact, since one edit may have changed
        // many, as a renaming does.
        changeTo(before_.back());
        before_.pop_back();
    }

    int words_ = 0;

private:
    // Books the differences between the last state and the new one, fact by fact. A fact that
    // stays equal isn't booked again.
    void changeTo(const State& now)
    {
        // A copy, because change() adds to deeds while the loops below still run over this state.
        const State then = deeds.last();
        const auto change = [&](const QString& what, const QString& value) {
            deeds.add(what, value);
            // With a question open, it may have come to nothing.
            if (isAsked()) {
                // The fact then counts as doubtful, and wasTold makes comeBack() look at the sheet
                // afresh before work goes on.
                deeds.doubt(what);
                wasTold = true;
            }
        };
        // What the new state lacks is booked as gone, so that something deleted but still showing
        // is noticed.
        for (const auto& [what, value] : then) {
            if (!now.contains(what))
                change(what, mobile::Deeds::kGone);
        }
        for (const auto& [what, value] : now) {
            if (const auto old = then.find(what); old == then.end() || old->second != value)
                change(what, value);
        }
    }

    Sample& sample_;
    const QString name_, folder_;
    // What can be undone.
    std::vector<State> before_;
};

// The key that is pressed together with Ctrl, and the bit of the font style that it turns over.
constexpr std::pair<char, int> kStyles[] = {
    {'B', ZandleFont::BOLD}, {'I', ZandleFont::ITALIC}, {'U', ZandleFont::UNDERLINE}};

// Works on a viewsheet with two texts, a table and a phone layout that holds both texts. The
// constructor builds and saves it, and the gestures then change it at random.
class Designer : public AuthorPlayer
{
public:
    Designer(Sample& sample, unsigned seed) : AuthorPlayer(sample, seed, u"Stock"_s, u"Global Viewsheet"_s)
    {
        click(u"New Viewsheet"_s);
        choose(u"Data"_s, u"Samples/orders"_s);
        click(u"OK"_s);
        drag(onRow(u"Text"_s), inCell(1, 1));
        drag(onRow(u"Text"_s), inCell(8, 1));
        drag(onRow(u"Table"_s), inCell(1, 12));
        unfold({u"orders"_s});
        drag(onRow(u"Article"_s), endOfTable());
        choose(u"Master"_s, u"Phone"_s);
        // Puts both texts into the phone layout too, so every later renaming also has to reach
        // their entries there.
        for (const auto& [name, y] : {std::pair(u"Text1"_s, 10), {u"Text2"_s, 100}})
            drag(onRow(name), harness.find<LayoutCanvas>()->localToStage({10., double(y)}));
        choose(u"Phone"_s, u"Master"_s);
        // anyText() finds only names that isNamed() accepts, so without these two renamings no
        // gesture would have a text to work on. begin() comes after them, which puts them out of
        // reach of undo().
        rename(u"Text1"_s);
        rename(u"Text2"_s);
        begin();
    }

private:
    // Just inside the right edge, where a dropped column is added behind the others, as
    // addColumn() predicts. A table narrower than 23 still gets a point 20 from its left.
    Point endOfTable() const
    {
        const VSObject& table = view(u"Table1"_s);
        return table.localToStage({std::max(20., table.width() - 3), 30});
    }

    static bool isNamed(const QString& object) { return object.startsWith(u"Name") || object == u"Table1"; }
    // Texts that were typed into cells are known by their places, since their names are the server's choice.
    State shown() override
    {
        State state;
        for (const Ref<ViewsheetLayout>& layout : *pane().getLayoutInfo()->getViewsheetLayouts()) {
            // Layout entries are listed by the name of their object, so one that kept an old name
            // shows up as a fact that nobody made.
            for (const Ref<VSAssemblyLayout>& entry : *layout->getVSAssemblyLayouts())
                state[entry->getName().string() + u".phone"_s] = u"there"_s;
        }
        for (const Ref<VSObject>& view : pane().getObjects()) {
            const platform::Rect box = view->getPixelBounds();
            const QString place = u"%1 %2"_s.arg(box.x).arg(box.y);
            const bool isOwn = isNamed(view->getName().string());
            // A text typed into cell 8, 8 is known as "560 288.text", and one with a name as "Name
            // 1.text". Only the latter needs a fact for its place, which the former has in its
            // key.
            const QString name = isOwn ? view->getName().string() + u'.' : place + u'.';
            if (isOwn)
                state[name + u"place"_s] = place;
            if (const auto* info = view->infoAs<TextVSAssemblyInfo>()) {
                state[name + u"size"_s] = u"%1 %2"_s.arg(box.width).arg(box.height);
                state[name + u"text"_s] = info->getTextValue().string();
                state[name + u"font"_s] = QString::number(info->getFormat()->getFont()->getStyle());
            }
            if (const auto* info = view->infoAs<TableVSAssemblyInfo>()) {
                QStringList columns;
                for (const Ref<DataRef>& column : *info->getColumnSelection()->getAttributes())
                    columns << column->getName().string();
                // Joined in their order, so that a column in the wrong position counts as a
                // difference as well.
                state[name + u"columns"_s] = columns.join(u'|');
            }
        }
        return state;
    }
    std::vector<Gesture> gestures() override
    {
        // The lambdas draw their text when they run, not when this list is made, so they see the
        // names that hold by then.
        return {{3, [this] { retype(anyText()); }},
                {2, [this] { embellish(anyText()); }},
                {2, [this] { move(below(3) ? anyText() : u"Table1"_s); }},
                {1, [this] { resize(anyText()); }},
                {3, [this] { addColumn(); }},
                {2, [this] { write(); }},
                {1, [this] { rename(anyText()); }},
                {2, [this] { undo(); }},
                {1, [this] { save(); }},
                {1, [this] { reopen(); }}};
    }
    // Only those with a name.
    QString anyText()
    {
        std::vector<QString> names;
        for (const auto& [what, value] : deeds.last()) {
            if (isNamed(what.section(u'.', 0, 0)) && what.endsWith(u".text"))
                names.push_back(what.section(u'.', 0, 0));
        }
        return any(names);
    }
    void rename(const QString& name)
    {
        // The counter only rises, also when the gesture is given up below. No name or text comes
        // twice, so an old value can't pass for a new one.
        const QString other = u"Name %1"_s.arg(++words_);
        if (!mayWork())
            return;
        chooseAt(middleOf(name), u"Properties..."_s);
        tell(u"calls %1 %2"_s.arg(name, other));
        // Named in full because write() of this class hides the one that takes a text.
        Author::write(other);
        key(key::enter);
        State now;
        // All facts move to the new name, those of the phone layout included: "Name 1.font"
        // becomes "Name 7.font". The dot in the comparison keeps "Name 10.font" from matching
        // "Name 1".
        for (const auto& [what, value] : deeds.last())
            now[what.startsWith(name + u'.') ? other + what.mid(name.size()) : what] = value;
        edited(now);
    }
    void retype(const QString& name)
    {
        const QString text = u"Words %1"_s.arg(++words_);
        if (!mayWork())
            return;
        tell(u"types %1 into %2"_s.arg(text, name));
        doubleClick(middleOf(name));
        Author::write(text);
        edited(name + u".text"_s, text);
        // In one case of three the sheet is saved with the field still open, so saving has to take
        // the unfinished text along.
        below(3) ? click(free()) : save();
    }
    // Types into an empty cell; then something else takes the press.
    void write()
    {
        if (texts_ == kFreeCells || !mayWork())
            return;
        const QString text = u"Words %1"_s.arg(++words_);
        const int place = texts_++;
        tell(u"types %1 into a cell"_s.arg(text));
        // Three cells to a row, every other column from 8 on, starting in row 8. Place 4 gives
        // column 10 and row 9, and so the name "700 324." below.
        doubleClick(inCell(8 + place % 3 * 2, 8 + place / 3));
        Author::write(text);
        const QString name = u"%1 %2."_s.arg((8 + place % 3 * 2) * kColumn).arg((8 + place / 3) * kRow);
        State now = deeds.last();
        // A new text is expected to be plain and exactly one cell large; each of these facts is
        // compared with what the server made of it.
        now[name + u"text"_s] = text;
        now[name + u"font"_s] = u"0"_s;
        now[name + u"size"_s] = u"%1 %2"_s.arg(kColumn).arg(kRow);
        edited(now);
        below(2) ? click(free()) : save();
    }
    void embellish(const QString& name)
    {
        if (!mayWork())
            return;
        click(name);
        // One to three styles in a row, each an edit and an undo step of its own. A question that
        // comes up in between ends the series, since it would get the next key.
        for (int i = 1 + below(3); i > 0 && !isAsked(); --i) {
            const auto& [letter, bit] = kStyles[below(3)];
            tell(u"presses Ctrl+%1 on %2"_s.arg(QChar(char16_t(letter)), name));
            key(letter, {.ctrl = true});
            // Turns the one bit over, as the key does: the same letter twice gives the old style
            // back, and the other bits stay.
            edited(name + u".font"_s, QString::number(deeds.last()[name + u".font"_s].toInt() ^ bit));
        }
    }
    // A point on the upper edge, by which a selected object is dragged.
    Point edgeOf(const QString& name) const { return view(name).localToStage({24, 0}); }
    void move(const QString& name)
    {
        const QStringList place = deeds.last()[name + u".place"_s].split(u' ');
        const Point from{place[0].toDouble(), place[1].toDouble()};
        // Keeps things within a band of rows. A text at y 216 is in row 6, above the limit of 5,
        // and goes up to 180; from there it goes down again. For the table the limit is 14.
        const Point by{0, double(from.y / kRow > (name == u"Table1"_s ? 14 : 5) ? -kRow : kRow)};
        if (!mayWork())
            return;
        tell(u"moves %1 by a row"_s.arg(name));
        click(name);
        const Point edge = edgeOf(name);
        drag(edge, edge + by);
        edited(name + u".place"_s, u"%1 %2"_s.arg(from.x + by.x).arg(from.y + by.y));
    }
    void resize(const QString& name)
    {
        const QStringList size = deeds.last()[name + u".size"_s].split(u' ');
        const Point from{size[0].toDouble(), size[1].toDouble()};
        // Swings between widths: 210 is 3 columns, not more than 3, and grows to 280, which then
        // shrinks back to 210.
        const Point by{double(from.x / kColumn > 3 ? -kColumn : kColumn), 0};
        if (!mayWork())
            return;
        tell(u"widens %1 by %2"_s.arg(name).arg(by.x));
        click(name);
        const VSObject& object = view(name);
        const Point corner = object.localToStage({object.width(), object.height()});
        drag(corner, corner + by);
        edited(name + u".size"_s, u"%1 %2"_s.arg(from.x + by.x).arg(from.y + by.y));
    }
    void addColumn()
    {
        QStringList columns = deeds.last()[u"Table1.columns"_s].split(u'|');
        // Adds the first of these that the table lacks and stops there, so one gesture is one
        // edit. With all five in the table it does nothing.
        for (const QString& column : {u"Supplier"_s, u"Quantity"_s, u"Price"_s, u"Due"_s, u"Urgent"_s}) {
            if (columns.contains(column))
                continue;
            if (!mayWork())
                return;
            tell(u"drops %1 on the table"_s.arg(column));
            drag(onRow(column), endOfTable());
            columns << column;
            edited(u"Table1.columns"_s, columns.join(u'|'));
            return;
        }
    }

    // The cells above the table, wherever that moves.
    static constexpr int kFreeCells = 12;
    // Grows with each cell used and isn't lowered by an undo, so no cell is typed into twice.
    // After twelve texts write() does nothing more.
    int texts_ = 0;
};

// Works on a worksheet with an embedded table, its copies, and a table of the database.
class Composer : public AuthorPlayer
{
public:
    Composer(Sample& sample, unsigned seed) : AuthorPlayer(sample, seed, u"Lists"_s, u"Global Worksheet"_s)
    {
        click(u"New Worksheet"_s);
        click(u"New Object"_s);
        click(u"Embedded\nTable"_s);
        drag(inCell(1, 2), inCell(3, 7));
        click(free());
        unfold({u"Data Source"_s, u"Samples"_s});
        drag(onRow(u"orders"_s), inCell(5, 2));
        begin();
    }

private:
    // The drag in the constructor covers cells 1, 2 to 3, 7, which are 3 columns and 6 rows. Two
    // rows go to title and header, which leaves 4 for data.
    static constexpr int kColumns = 3, kRows = 4;

    Point free() const override { return inCell(10, 13); }
    // The table has to exist, as the pointer isn't checked here. Callers that can't be sure ask
    // getTable() first, as remove() does.
    WSDataTable& table(const QString& name) const { return *worksheet().getTable(Text(name)); }
    Point titleOf(const QString& name) const { return table(name).localToStage({60, 11}); }
    const HeaderCellComponent& header(const QString& name, int column) const
    {
        return *table(name).getHeaders()[std::size_t(column)];
    }
    QString headerText(const QString& name, int column) const
    {
        return table(name).getColumnInfo()[std::size_t(column)]->getHeader().string();
    }
    bool isVisible(const QString& name, int column) const
    {
        return table(name).getColumnInfo()[std::size_t(column)]->getColumnRef()->isVisible();
    }
    static QString placeOf(int col, int row) { return u"%1 %2"_s.arg(col).arg(row); }

    State shown() override
    {
        State state;
        for (const Ref<WSObject>& box : worksheet().getObjects()) {
            const QString name = box->getName().string();
            const Position cell = box->getGridPosition();
            state[name + u".place"_s] = placeOf(int(cell.x), int(cell.y));
            // Embedded tables and their copies are known by column and cell numbers. Columns of
            // the database table are known by header, since deleting one would shift the numbers
            // of those behind it.
            const bool isTyped = name != u"orders"_s;
            for (int column = 0; column < table(name).getColumnCount(); ++column) {
                const int order = table(name).getColumnInfo()[std::size_t(column)]->getSortType();
                if (isTyped)
                    state[name + u".header %1"_s.arg(column)] = headerText(name, column);
                else
                    state[name + u'.' + headerText(name, column)] =
                        isVisible(name, column) ? kOrders[order] : kOrders[order] + kHidden;
                for (int row = 0; isTyped && row < table(name).getRowCount(); ++row)
                    state[name + u".cell %1 %2"_s.arg(column).arg(row)] =
                        table(name).getModel()->getValueAt(row, column).string();
            }
        }
        return state;
    }

    std::vector<Gesture> gestures() override
    {
        return {{2, [this] { save(); }},         {7, [this] { type(); }},
                {2, [this] { renameTyped(); }},  {1, [this] { changeRows(); }},
                {6, [this] { changeColumn(); }}, {2, [this] { move(below(2) ? u"Data"_s : u"orders"_s); }},
                {1, [this] { copy(); }},         {1, [this] { remove(); }},
                {2, [this] { undo(); }},         {1, [this] { reopen(); }}};
    }
    // No field opens while other cells may come.
    static bool canType() { return platform::Keyboard::receiver(); }

    void type()
    {
        const int column = below(kColumns), row = below(kRows);
        const QString text = u"Words %1"_s.arg(++words_);
        const Position cell = table(u"Data"_s).getGridPosition();
        // It may have been scrolled.
        const int first = table(u"Data"_s).current();
        // Data begins two rows below the table's top. With the table at 1, 2, column 0 and row 1
        // mean grid cell 1, 5; if the table is scrolled by 2, that is row 3 of the data, the
        // number under which the edit is booked.
        click(inCell(int(cell.x) + column, int(cell.y) + 2 + row));
        if (!canType())
            return;
        tell(u"types %1 into cell %2 %3"_s.arg(text).arg(column).arg(row + first));
        write(text);
        edited(u"Data.cell %1 %2"_s.arg(column).arg(row + first), text);
        const int end = below(4);
        // Leaves the field in one of four ways: by saving with it still open, by a click
        // elsewhere, by tab or by enter. The text has to arrive whichever it is.
        end == 0 ? save() : end == 1 ? click(free()) : key(end == 2 ? key::tab : key::enter);
    }
    void renameTyped()
    {
        const int column = below(kColumns);
        const QString text = u"Words %1"_s.arg(++words_);
        doubleClick(header(u"Data"_s, column).localToStage({20, 10}));
        // When no field opened nothing has changed, so the gesture ends without booking anything.
        if (!canType())
            return;
        tell(u"names column %1 %2"_s.arg(column).arg(text));
        write(text);
        below(2) ? key(key::enter) : click(free());
        edited(u"Data.header %1"_s.arg(column), text);
    }
    // One comes before the second, or the second goes.
    void changeRows()
    {
        State now = deeds.last();
        const auto cell = [](int column, int row) { return u"Data.cell %1 %2"_s.arg(column).arg(row); };
        int rows = 0;
        // Counts the rows in the expected state and not in the table, which may still wait for
        // answers.
        while (now.contains(cell(0, rows)))
            ++rows;
        // With 4 rows it inserts and with 5 it removes, so the table stays about the same size.
        const bool inserts = rows <= kRows;
        // From A, B, C, D an insertion makes A, empty, B, C, D; a removal makes A, C, D. The first
        // loop runs upwards and the second downwards, so that each value is read before it is
        // overwritten.
        for (int column = 0; column < kColumns; ++column) {
            for (int row = 1; row + 1 < rows && !inserts; ++row)
                now[cell(column, row)] = now[cell(column, row + 1)];
            for (int row = rows; row > 1 && inserts; --row)
                now[cell(column, row)] = now[cell(column, row - 1)];
            if (inserts)
                now[cell(column, 1)] = u""_s;
            else
                now.erase(cell(column, rows - 1));
        }
        // The menu doesn't offer this while other rows may come.
        if (!mayWork() || table(u"Data"_s).current() > 0 ||
            !dynamic_cast<const WSEmbeddedTable&>(table(u"Data"_s)).areRowsKnown())
            return;
        const Position at = table(u"Data"_s).getGridPosition();
        tell(inserts ? u"inserts a row"_s : u"removes a row"_s);
        // Two rows for title and header and one for the first data row lead to the second. That
        // holds only for a table that isn't scrolled, which was checked above.
        chooseAt(inCell(int(at.x), int(at.y) + 3), inserts ? u"Insert Row"_s : u"Remove Row"_s);
        edited(now);
    }
    void changeColumn()
    {
        if (!mayWork())
            return;
        const int count = int(table(u"orders"_s).getHeaders().size());
        const int column = below(std::min(count, 4));
        const QString name = headerText(u"orders"_s, column), what = u"orders."_s + name;
        // An answer is due that takes it away, or names it otherwise.
        if (!deeds.last().contains(what))
            return;
        State now = deeds.last();
        // Hiding and deleting, kinds 3 and 4, are drawn only with more than 5 headers, so a
        // deletion leaves at least 5. Kinds 1 and 2 both sort, which makes sorting twice as likely
        // as renaming.
        const int kind = below(count > 5 ? 5 : 3);
        if (kind == 0) {
            const QString text = u"Words %1"_s.arg(++words_);
            doubleClick(header(u"orders"_s, column).localToStage({20, 10}));
            if (!canType())
                return;
            tell(u"names %1 %2"_s.arg(name, text));
            write(text);
            below(2) ? key(key::enter) : click(free());
            // The column's name is its key, so its sorting and visibility move to the new one.
            now[u"orders."_s + text] = now[what];
            now.erase(what);
        } else if (kind < 3) {
            tell(u"sorts by "_s + name);
            press(header(u"orders"_s, column), u"Sort");
            // The others are no longer sorted.
            const auto sorted = [&](const QString& value, int step) {
                const bool hides = value.endsWith(kHidden);
                const int order =
                    int(std::ranges::find(kOrders, hides ? value.chopped(kHidden.size()) : value) -
                        std::begin(kOrders));
                return kOrders[step ? (order + 1) % 3 : 0] + (hides ? kHidden : QString());
            };
            for (auto& [other, value] : now) {
                // The place of the table shares the prefix but is no column, so it has to be left
                // out.
                if (other.startsWith(u"orders."_s) && other != u"orders.place"_s)
                    value = sorted(value, other == what);
            }
        } else if (kind == 3) {
            tell(u"hides or shows "_s + name);
            press(header(u"orders"_s, column), u"Visibility");
            now[what] = now[what].endsWith(kHidden) ? now[what].chopped(kHidden.size()) : now[what] + kHidden;
        } else {
            tell(u"deletes "_s + name);
            click(header(u"orders"_s, column).localToStage({20, 10}));
            key(key::del);
            now.erase(what);
        }
        edited(now);
    }
    void move(const QString& name)
    {
        if (!mayWork())
            return;
        click(titleOf(name));
        const QStringList place = deeds.last()[name + u".place"_s].split(u' ');
        // Goes back and forth by one row: from row 2 down to 3, and from 3 up to 2.
        const int row = place[1].toInt(), step = row > 2 ? -1 : 1;
        tell(u"moves %1 by %2"_s.arg(name).arg(step));
        key(step > 0 ? key::down : key::up);
        edited(name + u".place"_s, placeOf(place[0].toInt(), row + step));
    }
    void copy()
    {
        int number = 2;
        // Predicts the name of the copy as the first free number. If Data2 was removed while Data3
        // is left, the next copy is Data2 again. With both there, no further copy is made.
        while (deeds.last().contains(u"Data%1.place"_s.arg(number)))
            ++number;
        if (number > 3)
            return;
        if (!mayWork())
            return;
        click(titleOf(u"Data"_s));
        key('C', {.ctrl = true});
        const int col = number == 2 ? 1 : 5, row = 16;
        click(inCell(col, row));
        // A question would get the paste key, and a copy would be booked that was never made.
        if (isAsked())
            return;
        tell(u"copies Data"_s);
        key('V', {.ctrl = true});
        State now = deeds.last();
        for (const auto& [what, value] : deeds.last()) {
            // The dot keeps the facts of Data2 and Data3 out. What follows the four letters is
            // taken over, so "Data.cell 0 1" gives "Data2.cell 0 1"; only the place is set anew
            // below.
            if (what.startsWith(u"Data."_s))
                now[u"Data%1"_s.arg(number) + what.mid(4)] = value;
        }
        now[u"Data%1.place"_s.arg(number)] = placeOf(col, row);
        edited(now);
    }
    void remove()
    {
        const QString name = below(2) ? u"Data2"_s : u"Data3"_s;
        // Both have to know the table. A copy may be booked whose answer is still on its way, and
        // a removed one may still show until its answer comes.
        if (!worksheet().getTable(Text(name)) || !deeds.last().contains(name + u".place"_s))
            return;
        if (!mayWork())
            return;
        click(titleOf(name));
        tell(u"removes "_s + name);
        key(key::del);
        State now = deeds.last();
        // The dot limits this to the one table, and all its facts go at once as a single edit.
        std::erase_if(now, [&](const auto& each) { return each.first.startsWith(name + u'.'); });
        edited(now);
    }
    // By the numbers of the client.
    inline static const QString kOrders[] = {u"as it is"_s, u"ascending"_s, u"descending"_s};
    inline static const QString kHidden = u", hidden"_s;
};

// The same sheet is used from round to round.
template <class Kind>
void playRounds()
{
    // Declared before the player, which keeps a reference to it, and so destroyed after it.
    Sample server;
    Kind player(server, unsigned(test::soakSetting("SOAK_SEED", 1)));
    // Ends at the first failure, as each round goes on from the sheet that the one before has
    // left.
    for (int round = 0; round < test::soakSetting("SOAK_ROUNDS", 15) && !testing::Test::HasFailure();
         ++round) {
        SCOPED_TRACE(round);
        player.play(test::soakSetting("SOAK_STEPS", 8));
        // Each round ends with the sheet read back from its file, so the next one starts from what
        // was really stored.
        player.reopen();
    }
}

// Each edit stands in the saved sheet, or its author was told that it doesn't.
TEST(AuthorAgreement, OfViewsheets)
{
    playRounds<Designer>();
}

TEST(AuthorAgreement, OfWorksheets)
{
    playRounds<Composer>();
}

}  // namespace
}  // namespace host
