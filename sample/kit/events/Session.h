#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/design/Design.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/store/Repository.h"

#include <functional>
#include <map>

namespace sample {

// The rows behind an object, open on a sheet of their own.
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

// Somebody who is logged in, and what they have open, by ids. Nobody else reaches it.
struct Session
{
    QString user;
    QString language;
    std::map<QString, Sheet> sheets = {};
    std::map<QString, Details> details = {};
    std::map<QString, Worksheet> worksheets = {};
    // Of those among the sheets that are being designed.
    std::map<QString, Draft> drafts = {};
};

struct Bookmark
{
    QString name;
    QString owner;
    // 0 for the owner alone, else shared.
    int type = 0;
    bool isReadOnly = true;
    QHash<QString, State> states = {};
    // Those for whom the dashboard opens with it.
    QStringList defaultOf = {};
};

// What a real server would send on or act upon: a "mail", a "schedule", an "upload", or what a button has
// "saved".
struct Receipt
{
    QString kind;
    QMap<QString, QString> texts;
};

// What all sessions share.
struct Store
{
    explicit Store(const QString& folder);

    // Keeps it, and prints it.
    void receive(const Word& kind, Words texts);
    // Where nobody has to log in, everybody is "admin".
    QStringList users() const;

    const QString folder;
    Repository repository;
    Database data;
    // By the paths of their dashboards.
    QHash<QString, QList<Bookmark>> bookmarks;
    QList<Receipt> received;
    // What authors have saved, by its path. Folders of worksheets have one that ends with a slash.
    QMap<QString, Tables> worksheets;
    QMap<QString, SavedDesign> viewsheets;
    int sheetsOpened = 0;
    int sheetsMade = 0;
    int tablesCopied = 0;
    std::function<void(const QString&)> log;
};

}  // namespace sample
