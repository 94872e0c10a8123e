/*
 * Derives name, parent and label of a repository entry from its slash-separated path, and
 * describes the XML form of the entry and its subclasses. The path "/" is the root and is handled
 * apart in most of these steps. Subclasses call the describe of their base first and then add
 * their own attributes to the same element.
 */
#include "fl/data/RepositoryEntry.h"

#include "fl/ContextManager.h"
#include "fl/util/Fields.h"

namespace fl {

Text RepositoryEntry::getLabel() const
{
    if (label_.isFilled())
        return label_;
    return ContextManager::getCaption(getName());
}

bool RepositoryEntry::isMyReport() const
{
    // The slash in the prefix matters: "My Reports/a" counts, but "My Reports 2" doesn't.
    return owner_ || path_ == MY_REPORT || path_.string().startsWith(QStringLiteral("My Reports/"));
}

Text RepositoryEntry::getName() const
{
    if (isRoot())
        return u"";
    // "a/b" gives "b". Without a slash lastIndexOf gives -1, so the copy starts at 0 and takes the
    // whole path.
    return path_ ? Text(path_.string().mid(path_.string().lastIndexOf(u'/') + 1)) : Text();
}

Text RepositoryEntry::getParentPath() const
{
    if (isRoot())
        return {};
    const qsizetype slash = path_.string().lastIndexOf(u'/');
    // "a/b/c" gives "a/b", and a path without a slash, such as "a", lies directly under the root.
    return slash < 0 ? Text(u"/") : Text(path_.string().left(slash));
}

Ref<RepositoryEntry> RepositoryEntry::getParent() const
{
    return isRoot() ? Ref<RepositoryEntry>() : make<DefaultFolderEntry>(getParentPath(), owner_);
}

Text RepositoryEntry::toText() const
{
    return isRoot() ? Text(REPOSITORY_FOLDER) : getName();
}

bool RepositoryEntry::equals(const Value& other) const
{
    const Ref<RepositoryEntry> entry = other.object<RepositoryEntry>();
    return entry && path_ == entry->path_ && type_ == entry->type_ && owner_ == entry->owner_;
}

Xml RepositoryEntry::toXML(Xml parent) const
{
    Xml node = parent.append("entry");
    node.setAttribute("label", getLabel());
    node.setAttribute("data", path_);
    node.setAttribute("owner", owner_);
    node.setAttribute("type", type_);
    node.setAttribute("isBranch", isFolder());
    return node;
}

void RepositoryEntry::describe(Fields& f)
{
    f.element("entry");
    f.attribute("type", type_);
    f.escaped().child("path", path_);
    // The element takes the label as it was shown.
    Text label = f.isWriting() ? getLabel() : Text();
    f.escaped().child("label", label);
    f.escaped().child("owner", owner_);
    f.escaped().child("desc", description_);
    f.received().escaped().kept().child("alabel", label);
    // Stored on reading alone. After a write the local may hold the localised caption, which would
    // otherwise stick as a label that somebody set.
    if (f.isReading())
        label_ = label;
}

void RepletFolderEntry::describe(Fields& f)
{
    DefaultFolderEntry::describe(f);
    f.attribute("fileFolder", isFileFolder_);
}

bool RepletFolderEntry::supportsOperation(int operation) const
{
    if (isFileFolder_ || isRoot())
        return false;
    if (operation == CHANGE_FOLDER_OPERATION)
        return !isMyReport();
    // The user's top folder can be neither renamed nor removed, but the folders inside it can.
    return (operation == RENAME_OPERATION || operation == REMOVE_OPERATION) && !(getPath() == MY_REPORT);
}

void ViewsheetEntry::describe(Fields& f)
{
    RepositoryEntry::describe(f);
    f.attribute("snapshot", isSnapshot_);
    f.attribute("onReport", isOnReport_);
    f.attribute("dashboard", isDashboard_);
    f.escaped().attribute("identifier", identifier_);
}

}  // namespace fl
