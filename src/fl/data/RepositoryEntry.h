#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// One node of the server's repository, as the portal shows it. The element is also how the list of recent
// files keeps an entry, so its form is a stored one.
class RepositoryEntry : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(RepositoryEntry, XMLCloneable, "quorvane.fl.data.RepositoryEntry",
               "quorvane.vrel.RepositoryEntry")
public:
    // Types, as bits.
    static constexpr int FOLDER = 1;
    static constexpr int REPLET = 2;
    static constexpr int ARCHIVE = 4;
    static constexpr int COMPOSITE_ARCHIVE = 8 | ARCHIVE;
    static constexpr int TRASHCAN = 16;
    static constexpr int FILE = 32;
    static constexpr int VIEWSHEET = 64;
    static constexpr int ALL = FOLDER | REPLET | COMPOSITE_ARCHIVE | TRASHCAN | FILE;

    static constexpr int RENAME_OPERATION = 1;
    static constexpr int CHANGE_FOLDER_OPERATION = 2;
    static constexpr int REMOVE_OPERATION = 3;

    static constexpr char16_t REPOSITORY_FOLDER[] = u"Repository";
    static constexpr char16_t PROTOTYPE_FOLDER[] = u"Prototype";
    static constexpr char16_t TRASHCAN_FOLDER[] = u"Trashcan";
    // The first part of every path in a user's own folder.
    static constexpr char16_t MY_REPORT[] = u"My Reports";
    static constexpr char16_t REPORT_FILE[] = u"Report Files";

    // What a selector of entries shows, as bits.
    static constexpr int USER_FOLDERS = 1;
    static constexpr int LIVE_REPORTS = 2;
    static constexpr int SNAPSHOTS = 4;
    static constexpr int ARCHIVED_REPORTS = 8;

    explicit RepositoryEntry(const Text& path = {}, double type = kNaN, const Text& owner = {})
        : path_(path), type_(type), owner_(owner)
    {}

    const Text& getPath() const { return path_; }
    void setPath(const Text& path) { path_ = path; }
    double getType() const { return type_; }
    void setType(double type) { type_ = type; }
    const Text& getOwner() const { return owner_; }
    void setOwner(const Text& owner) { owner_ = owner; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& text) { description_ = text; }
    // The label that was set, else the localised name.
    Text getLabel() const;
    void setLabel(const Text& label) { label_ = label; }

    bool isRoot() const { return path_ == u"/"; }
    // Whether it lies in a user's own folder.
    bool isMyReport() const;
    Text getName() const;
    Text getParentPath() const;
    Ref<RepositoryEntry> getParent() const;

    bool isFolder() const { return has(FOLDER); }
    bool isReplet() const { return has(REPLET); }
    bool isArchive() const { return has(ARCHIVE); }
    bool isViewsheet() const { return has(VIEWSHEET); }
    virtual bool supportsOperation(int) const { return false; }

    Text toText() const override;
    // The same path, type and owner.
    bool equals(const Value& other) const override;
    // Writes the entry as a node of a tree.
    Xml toXML(Xml parent) const;

protected:
    void describe(Fields& f) override;

private:
    bool has(int bit) const { return platform::toInt32(type_) & bit; }

    Text path_;
    double type_;
    Text owner_;
    Text label_;
    Text description_;
};

// Marks what holds other entries.
class FolderEntry
{
public:
    virtual bool isRoot() const = 0;

protected:
    ~FolderEntry() = default;
};

class DefaultFolderEntry : public RepositoryEntry, public FolderEntry
{
    CLASS_NAME(DefaultFolderEntry, RepositoryEntry, "quorvane.fl.data.DefaultFolderEntry",
               "quorvane.vrel.DefaultFolderEntry")
public:
    explicit DefaultFolderEntry(const Text& path = {}, const Text& owner = {})
        : RepositoryEntry(path, FOLDER, owner)
    {}

    bool isRoot() const override { return RepositoryEntry::isRoot(); }
};

class RepletFolderEntry : public DefaultFolderEntry
{
    CLASS_NAME(RepletFolderEntry, DefaultFolderEntry, "quorvane.fl.data.RepletFolderEntry",
               "quorvane.vrel.RepletFolderEntry")
public:
    using DefaultFolderEntry::DefaultFolderEntry;

    bool isFileFolder() const { return isFileFolder_; }
    void setFileFolder(bool flag) { isFileFolder_ = flag; }
    bool supportsOperation(int operation) const override;

protected:
    void describe(Fields& f) override;

private:
    bool isFileFolder_ = false;
};

class ViewsheetEntry : public RepositoryEntry
{
    CLASS_NAME(ViewsheetEntry, RepositoryEntry, "quorvane.fl.data.ViewsheetEntry",
               "quorvane.vrel.ViewsheetEntry")
public:
    using RepositoryEntry::RepositoryEntry;

    bool isSnapshot() const { return isSnapshot_; }
    // The portal lists only viewsheets for which this is true.
    bool isOnReport() const { return isOnReport_; }
    const Text& getIdentifier() const { return identifier_; }

protected:
    void describe(Fields& f) override;

private:
    bool isDashboard_ = true;
    bool isOnReport_ = true;
    bool isSnapshot_ = false;
    Text identifier_;
};

class ArchiveEntry : public RepositoryEntry
{
    CLASS_NAME(ArchiveEntry, RepositoryEntry, "quorvane.fl.data.ArchiveEntry", "quorvane.vrel.ArchiveEntry")
public:
    using RepositoryEntry::RepositoryEntry;
};

class CompositeArchiveEntry : public ArchiveEntry, public FolderEntry
{
    CLASS_NAME(CompositeArchiveEntry, ArchiveEntry, "quorvane.fl.data.CompositeArchiveEntry",
               "quorvane.vrel.CompositeArchiveEntry")
public:
    using ArchiveEntry::ArchiveEntry;

    bool isRoot() const override { return ArchiveEntry::isRoot(); }
};

class RepletEntry : public RepositoryEntry
{
    CLASS_NAME(RepletEntry, RepositoryEntry, "quorvane.fl.data.RepletEntry", "quorvane.vrel.RepletEntry")
public:
    using RepositoryEntry::RepositoryEntry;
};

}  // namespace fl
