#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/design/Design.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/store/Repository.h"

#include <functional>
#include <map>

namespace sample {

// The rows behind an object, which are open in a sheet of their own.
struct Details
{
    QString name;
    Listing listing;
    // Whose they are, and the columns that its user doesn't want to see.
    QString sheet = {};
    QStringList hidden = {};

    // Without those columns.
    Listing shown() const;
};

// A user who is logged in, and everything that this user has open, by id. Nobody else can reach it.
struct Session
{
    QString user;
    QString language;
    std::map<QString, Sheet> sheets = {};
    std::map<QString, Details> details = {};
    std::map<QString, Worksheet> worksheets = {};
    // The designs that belong to some of the open sheets.
    std::map<QString, Draft> drafts = {};
};

struct Bookmark
{
    QString name;
    QString owner;
    // 0 for a private bookmark, otherwise it is shared.
    int type = 0;
    bool isReadOnly = true;
    QHash<QString, State> states = {};
    // The users for whom the dashboard opens with this bookmark.
    QStringList defaultOf = {};
};

// Something that a real server would send or process: a "mail", a "schedule", an "upload", or the rows that a
// button has "saved".
struct Receipt
{
    QString kind;
    QMap<QString, QString> texts;
};

// The content of a saved sheet; empty when there is none under that path.
QByteArray contentAt(const QString& path, const QMap<QString, Tables>& worksheets);
QByteArray contentAt(const QString& path, const QMap<QString, SavedDesign>& viewsheets);

// The data that is shared by all sessions.
struct Store
{
    explicit Store(const QString& folder);

    // Stores a receipt and writes it to the log.
    void receive(const Word& kind, Words texts);
    // Writes what has been saved into the file that was named.
    void keep();
    // Takes up what was saved into this file, and goes on with it. Throws when it is no such file, or when
    // another server uses it.
    void keepIn(const QString& file);
    // The names of all users. When nobody has to log in, everybody is "admin".
    QStringList users() const;

    const QString folder;
    Repository repository;
    Database data;
    // The bookmarks by the paths of their dashboards.
    QHash<QString, QList<Bookmark>> bookmarks;
    QList<Receipt> received;
    // What authors have saved, by path. The paths of worksheet folders end with a slash.
    QMap<QString, Tables> worksheets;
    QMap<QString, SavedDesign> viewsheets;
    // By their ids.
    std::map<QString, Session> sessions;
    int sheetsOpened = 0;
    int sheetsMade = 0;
    std::function<void(const QString&)> log;
};

}  // namespace sample
