#include "fl/control/ws/RedoUndoManager.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Keyboard.h"
#include "tests/sheets/stories/Author.h"
#include "tests/support/Soak.h"

#include <random>

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::Point;
namespace key = platform::key;

constexpr int kColumn = 70, kRow = 36;

// The content of a sheet by names such as "Text1.text" and "Table1.columns".
using State = std::map<QString, QString>;

QString written(const State& state)
{
    QStringList lines;
    for (const auto& [what, value] : state)
        lines << what + u" = "_s + value;
    return lines.join(u'\n');
}

// An author at a bad line, who remembers what a sheet should look like.
class Player : public Author
{
public:
    // The sheet is saved under that name, and found again in that folder of the tree.
    Player(Sample& sample, unsigned seed, const QString& name, const QString& folder)
        : Author(sample), sample_(sample), name_(name), folder_(folder), random_(seed)
    {}
    ~Player() override
    {
        sample_.heard = [](const sample::Event&) {};
    }

    void play(int steps)
    {
        for (; steps > 0 && !testing::Test::HasFatalFailure(); --steps) {
            answerQuestions();
            makeTrouble();
            act();
            let();
        }
        sample_.calmDown();
        rest();
        answerQuestions();
    }

    void expectAgreement()
    {
        click(free());
        rest();
        answerQuestions();
        expect("on the screen");
        click(u"Save"_s);
        rest();
        answerQuestions();
        EXPECT_EQ(tabTitles(), QStringList(name_)) << qPrintable(story());
        const std::string shown = written(seen()).toStdString();
        closeTab();
        ASSERT_TRUE(tabTitles().isEmpty()) << qPrintable(story());
        unfold({folder_});
        doubleClick(onRow(name_));
        rest();
        EXPECT_EQ(written(seen()).toStdString(), shown) << qPrintable(story());
        expect("in the file");
        story_.clear();
        earlier_.clear();
        before_.clear();
    }

protected:
    virtual void act() = 0;
    virtual State seen() const = 0;
    virtual Point free() const { return inCell(14, 18); }

    // The round begins with what the sheet holds already.
    void begin()
    {
        click(u"Save"_s);
        Author::write(name_);
        key(key::enter);
        expected_ = seen();
        sample_.heard = [this](const sample::Event& event) {
            if (event.name() != u"TouchAssetEvent")
                tell(u"    > "_s + event.name());
        };
    }
    int below(int limit) { return int(random_() % unsigned(limit)); }
    void tell(const QString& what) { story_ << what; }
    QString story() const { return u"\n  "_s + story_.join(u"\n  "_s); }
    // Without a value it is gone.
    void change(const QString& what, const QString& value)
    {
        earlier_[what] << expected_[what];
        expected_[what] = value;
        if (value.isNull())
            expected_.erase(what);
        // It may have come to nothing.
        if (isAsked())
            excused_.insert(what);
    }
    void expect(const char* where)
    {
        EXPECT_EQ(written(seen()).toStdString(), written(expected_).toStdString())
            << where << qPrintable(story());
    }

    // After a failure the author looks at what is there, and goes on from that.
    void lookAgain()
    {
        sample_.calmDown();
        rest();
        const State shown = seen();
        for (const QString& what : std::exchange(excused_, {})) {
            const auto found = shown.find(what);
            const QString value = found == shown.end() ? QString() : found->second;
            if (value != expected_[what] && !earlier_[what].contains(value))
                continue;
            if (found == shown.end())
                expected_.erase(what);
            else
                expected_[what] = value;
        }
        earlier_.clear();
        before_.clear();
        tell(u"looks again"_s);
    }

    bool isAsked() { return harness.find(u"Yes"_s) || harness.find(u"OK"_s); }
    // Changes that were not confirmed by then may be lost.
    void excuseAll()
    {
        for (const auto& [what, values] : earlier_)
            excused_.insert(what);
    }
    void answerQuestions()
    {
        for (int i = 0; i < 6 && !platform::PopUps::all().empty(); ++i) {
            for (const QString& button : {u"Yes"_s, u"OK"_s}) {
                if (!harness.find(button))
                    continue;
                const bool isRetry = harness.find(u"The server can't be reached. Try again?"_s);
                const bool agrees = !isRetry || below(3) > 0;
                tell(isRetry ? u"is asked to try again: %1"_s.arg(agrees) : u"is told something"_s);
                if (!isRetry || !agrees)
                    excuseAll();
                answerAlert(agrees ? button : u"No"_s);
                break;
            }
        }
        if (!excused_.empty())
            lookAgain();
    }
    void makeTrouble()
    {
        switch (below(18)) {
            case 0:
            case 1:
            case 2:
            case 3:
                if (sample_.heldAnswers() > 0)
                    return;
                tell(u"(the line gets slow)"_s);
                return sample_.holdAnswers();
            case 4: {
                const int count = 1 + below(4);
                tell(u"(%1 requests are lost)"_s.arg(count));
                return sample_.dropNext(count);
            }
            case 5:
                tell(u"(an answer is cut)"_s);
                return sample_.cutNext();
            case 6:
                tell(u"(an answer is overtaken)"_s);
                return sample_.overtakeNext();
        }
    }
    // Only few answers may be held at a time, as the client has few connections.
    void let()
    {
        while (sample_.heldAnswers() > 3) {
            sample_.releaseAnswer(below(4) ? 0 : 1);
            tell(u"(an answer comes)"_s);
            rest();
        }
        if (below(5) == 0) {
            sample_.calmDown();
            tell(u"(all answers come)"_s);
            rest();
        }
    }
    void save()
    {
        tell(u"saves"_s);
        below(2) ? click(u"Save"_s) : key('S', {.ctrl = true});
    }

    State expected_;
    // What can be undone.
    std::vector<State> before_;
    int words_ = 0;

private:
    Sample& sample_;
    const QString name_, folder_;
    std::mt19937 random_;
    // The values that changes took the place of, and the things where such a value may have come back.
    std::map<QString, QStringList> earlier_;
    std::set<QString> excused_;
    QStringList story_;
};

constexpr std::pair<char, int> kStyles[] = {
    {'B', ZandleFont::BOLD}, {'I', ZandleFont::ITALIC}, {'U', ZandleFont::UNDERLINE}};

class Designer : public Player
{
public:
    Designer(Sample& sample, unsigned seed) : Player(sample, seed, u"Stock"_s, u"Global Viewsheet"_s)
    {
        click(u"New Viewsheet"_s);
        choose(u"Data"_s, u"Samples/orders"_s);
        click(u"OK"_s);
        drag(onRow(u"Text"_s), inCell(1, 1));
        drag(onRow(u"Text"_s), inCell(8, 1));
        drag(onRow(u"Table"_s), inCell(1, 12));
        unfold({u"orders"_s});
        drag(onRow(u"Article"_s), endOfTable());
        begin();
        initial_ = expected_;
    }

private:
    Point endOfTable() const
    {
        const VSObject& table = view(u"Table1"_s);
        return table.localToStage({std::max(20., table.width() - 3), 30});
    }

    // Text objects made by typing into cells are known by their texts, since their names are the server's
    // choice.
    State seen() const override
    {
        State state;
        for (const Ref<VSObject>& view : pane().getObjects()) {
            const platform::Rect box = view->getPixelBounds();
            const QString place = u"%1 %2"_s.arg(box.x).arg(box.y);
            const bool isOwn = initial_.empty() || initial_.contains(view->getName().string() + u".place"_s);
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
                state[name + u"columns"_s] = columns.join(u'|');
            }
        }
        return state;
    }
    void act() override
    {
        const int kind = below(14);
        const QString text = below(2) ? u"Text1"_s : u"Text2"_s;
        if (kind < 3)
            retype(text);
        else if (kind < 5)
            embellish(text);
        else if (kind < 7)
            move(below(3) ? text : u"Table1"_s);
        else if (kind < 8)
            resize(text);
        else if (kind < 11)
            addColumn();
        else if (kind < 13 && texts_ < kFreeCells)
            write();
        else
            save();
    }
    void retype(const QString& name)
    {
        const QString text = u"Words %1"_s.arg(++words_);
        tell(u"types %1 into %2"_s.arg(text, name));
        click(free());
        doubleClick(middleOf(name));
        Author::write(text);
        below(3) ? click(free()) : save();
        change(name + u".text"_s, text);
    }
    // Types into an empty cell; then something else takes the press.
    void write()
    {
        const QString text = u"Words %1"_s.arg(++words_);
        const int place = texts_++;
        tell(u"types %1 into a cell"_s.arg(text));
        doubleClick(inCell(8 + place % 3 * 2, 8 + place / 3));
        Author::write(text);
        below(2) ? click(free()) : save();
        const QString name = u"%1 %2."_s.arg((8 + place % 3 * 2) * kColumn).arg((8 + place / 3) * kRow);
        change(name + u"text"_s, text);
        change(name + u"font"_s, u"0"_s);
        change(name + u"size"_s, u"%1 %2"_s.arg(kColumn).arg(kRow));
    }
    void embellish(const QString& name)
    {
        click(free());
        click(name);
        int style = expected_[name + u".font"_s].toInt();
        for (int i = 1 + below(3); i > 0 && !isAsked(); --i) {
            const auto& [letter, bit] = kStyles[below(3)];
            tell(u"presses Ctrl+%1 on %2"_s.arg(QChar(char16_t(letter)), name));
            key(letter, {.ctrl = true});
            style ^= bit;
        }
        change(name + u".font"_s, QString::number(style));
    }
    Point edgeOf(const QString& name) const { return view(name).localToStage({24, 0}); }
    void move(const QString& name)
    {
        const QStringList place = expected_[name + u".place"_s].split(u' ');
        const Point from{place[0].toDouble(), place[1].toDouble()};
        const Point by{0, double(from.y / kRow > (name == u"Table1"_s ? 14 : 5) ? -kRow : kRow)};
        tell(u"moves %1 by a row"_s.arg(name));
        click(free());
        click(name);
        const Point edge = edgeOf(name);
        drag(edge, edge + by);
        change(name + u".place"_s, u"%1 %2"_s.arg(from.x + by.x).arg(from.y + by.y));
    }
    void resize(const QString& name)
    {
        const QStringList size = expected_[name + u".size"_s].split(u' ');
        const Point from{size[0].toDouble(), size[1].toDouble()};
        const Point by{double(from.x / kColumn > 3 ? -kColumn : kColumn), 0};
        tell(u"widens %1 by %2"_s.arg(name).arg(by.x));
        click(free());
        click(name);
        const VSObject& object = view(name);
        const Point corner = object.localToStage({object.width(), object.height()});
        drag(corner, corner + by);
        change(name + u".size"_s, u"%1 %2"_s.arg(from.x + by.x).arg(from.y + by.y));
    }
    void addColumn()
    {
        QStringList columns = expected_[u"Table1.columns"_s].split(u'|');
        for (const QString& column : {u"Supplier"_s, u"Quantity"_s, u"Price"_s, u"Due"_s, u"Urgent"_s}) {
            if (columns.contains(column))
                continue;
            tell(u"drops %1 on the table"_s.arg(column));
            drag(onRow(column), endOfTable());
            columns << column;
            change(u"Table1.columns"_s, columns.join(u'|'));
            return;
        }
    }

    // The cells above the table, wherever that moves.
    static constexpr int kFreeCells = 12;
    // The objects that the round began with.
    State initial_;
    int texts_ = 0;
};

// Works on a worksheet with an embedded table, its copies, and a table of the database.
class Composer : public Player
{
public:
    Composer(Sample& sample, unsigned seed) : Player(sample, seed, u"Lists"_s, u"Global Worksheet"_s)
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
    static constexpr int kColumns = 3, kRows = 4;

    Point free() const override { return inCell(10, 13); }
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

    State seen() const override
    {
        State state;
        for (const Ref<WSObject>& box : worksheet().getObjects()) {
            const QString name = box->getName().string();
            const Position cell = box->getGridPosition();
            state[name + u".place"_s] = placeOf(int(cell.x), int(cell.y));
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

    void act() override
    {
        const int kind = below(24);
        if (kind < 2)
            save();
        else if (kind < 9)
            type();
        else if (kind < 11)
            renameTyped();
        else if (kind < 12)
            changeRows();
        else if (kind < 18)
            changeColumn();
        else if (kind < 20)
            move(below(2) ? u"Data"_s : u"orders"_s);
        else if (kind < 22)
            below(2) ? copy() : remove();
        else
            undo();
    }
    // Each edit is one that can be undone.
    void edited(const State& now)
    {
        before_.push_back(expected_);
        changeAll(now);
    }
    void changeAll(const State& now)
    {
        const State then = expected_;
        for (const auto& [what, value] : then) {
            if (!now.contains(what))
                change(what, {});
        }
        for (const auto& [what, value] : now) {
            if (const auto old = then.find(what); old == then.end() || old->second != value)
                change(what, value);
        }
    }
    void edited(const QString& what, const QString& value)
    {
        State now = expected_;
        now[what] = value;
        edited(now);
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
        click(inCell(int(cell.x) + column, int(cell.y) + 2 + row));
        if (!canType())
            return;
        tell(u"types %1 into cell %2 %3"_s.arg(text).arg(column).arg(row + first));
        write(text);
        const int end = below(4);
        end == 0 ? save() : end == 1 ? click(free()) : key(end == 2 ? key::tab : key::enter);
        edited(u"Data.cell %1 %2"_s.arg(column).arg(row + first), text);
    }
    void renameTyped()
    {
        const int column = below(kColumns);
        const QString text = u"Words %1"_s.arg(++words_);
        doubleClick(header(u"Data"_s, column).localToStage({20, 10}));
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
        State now = expected_;
        const auto cell = [](int column, int row) { return u"Data.cell %1 %2"_s.arg(column).arg(row); };
        int rows = 0;
        while (now.contains(cell(0, rows)))
            ++rows;
        const bool inserts = rows <= kRows;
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
        const Position at = table(u"Data"_s).getGridPosition();
        click(free());
        if (isAsked() || table(u"Data"_s).current() > 0)
            return;
        tell(inserts ? u"inserts a row"_s : u"removes a row"_s);
        chooseAt(inCell(int(at.x), int(at.y) + 3), inserts ? u"Insert Row"_s : u"Remove Row"_s);
        edited(now);
    }
    void changeColumn()
    {
        const int count = int(table(u"orders"_s).getHeaders().size());
        const int column = below(std::min(count, 4));
        const QString name = headerText(u"orders"_s, column), what = u"orders."_s + name;
        // An answer is due that takes it away, or names it otherwise.
        if (!expected_.contains(what))
            return;
        click(free());
        if (isAsked())
            return;
        State now = expected_;
        const int kind = below(count > 5 ? 5 : 3);
        if (kind == 0) {
            const QString text = u"Words %1"_s.arg(++words_);
            doubleClick(header(u"orders"_s, column).localToStage({20, 10}));
            if (!canType())
                return;
            tell(u"names %1 %2"_s.arg(name, text));
            write(text);
            below(2) ? key(key::enter) : click(free());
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
        click(free());
        click(titleOf(name));
        if (isAsked())
            return;
        const QStringList place = expected_[name + u".place"_s].split(u' ');
        const int row = place[1].toInt(), step = row > 2 ? -1 : 1;
        tell(u"moves %1 by %2"_s.arg(name).arg(step));
        key(step > 0 ? key::down : key::up);
        edited(name + u".place"_s, placeOf(place[0].toInt(), row + step));
    }
    void copy()
    {
        int number = 2;
        while (expected_.contains(u"Data%1.place"_s.arg(number)))
            ++number;
        if (number > 3)
            return;
        click(free());
        click(titleOf(u"Data"_s));
        key('C', {.ctrl = true});
        const int col = number == 2 ? 1 : 5, row = 16;
        click(inCell(col, row));
        if (isAsked())
            return;
        tell(u"copies Data"_s);
        key('V', {.ctrl = true});
        State now = expected_;
        for (const auto& [what, value] : expected_) {
            if (what.startsWith(u"Data."_s))
                now[u"Data%1"_s.arg(number) + what.mid(4)] = value;
        }
        now[u"Data%1.place"_s.arg(number)] = placeOf(col, row);
        edited(now);
    }
    void remove()
    {
        const QString name = below(2) ? u"Data2"_s : u"Data3"_s;
        if (!worksheet().getTable(Text(name)) || !expected_.contains(name + u".place"_s))
            return;
        click(free());
        click(titleOf(name));
        if (isAsked())
            return;
        tell(u"removes "_s + name);
        key(key::del);
        State now = expected_;
        std::erase_if(now, [&](const auto& each) { return each.first.startsWith(name + u'.'); });
        edited(now);
    }
    void undo()
    {
        click(free());
        if (before_.empty() || isAsked() || !worksheet().getRedoUndoManager()->isUndoable())
            return;
        tell(u"undoes it"_s);
        key('Z', {.ctrl = true});
        const State then = before_.back();
        before_.pop_back();
        changeAll(then);
    }

    // By the numbers of the client.
    inline static const QString kOrders[] = {u"as it is"_s, u"ascending"_s, u"descending"_s};
    inline static const QString kHidden = u", hidden"_s;
};

// The same sheet is used from round to round.
template <class Kind>
void playRounds()
{
    Sample server;
    Kind player(server, unsigned(test::soakSetting("SOAK_SEED", 1)));
    for (int round = 0; round < test::soakSetting("SOAK_ROUNDS", 15) && !testing::Test::HasFailure();
         ++round) {
        SCOPED_TRACE(round);
        player.play(test::soakSetting("SOAK_STEPS", 8));
        player.expectAgreement();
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
