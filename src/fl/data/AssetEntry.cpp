#include "fl/data/AssetEntry.h"

#include "fl/ContextManager.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "platform/base/Guard.h"

namespace fl {

using platform::numberText;
using platform::trace;

namespace {

// The text that stands for "no user" in an identifier.
constexpr char16_t kNoUser[] = u"__NULL__";
// The separator of a path whose parts may hold a slash.
constexpr char16_t kPathSeparator[] = u"^_^";

// Properties that say where and how an entry is shown belong to that entry alone.
bool isOwnProperty(const Text& key)
{
    return key == AssetEntry::PATH_ARRAY || key == u"preview" || key == u"localStr";
}

// The scope for a choice among the known ones. An unset scope is -1, which is none of them.
int scopeOf(const AssetEntry& entry)
{
    return std::isnan(entry.scope) ? -1 : platform::toInt32(entry.scope);
}

double gradeOf(const AssetEntry& entry)
{
    const double byType = entry.type == AssetEntry::FOLDER ? 1 : entry.type == AssetEntry::WORKSHEET ? 2 : 0;
    switch (scopeOf(entry)) {
        case AssetEntry::QUERY_SCOPE:
            return byType + 10;
        case AssetEntry::GLOBAL_SCOPE:
            return byType + 20;
        case AssetEntry::REPORT_SCOPE:
            return byType + 30;
        case AssetEntry::USER_SCOPE:
            return byType + 40;
        default:
            return byType;
    }
}

}  // namespace

AssetEntry::AssetEntry(double scope, double type, const Text& path, const Text& user)
    : scope(scope), type(type), path(path)
{
    if (scope == USER_SCOPE)
        this->user = user;
}

Ref<AssetEntry> AssetEntry::createAssetEntry(const Xml& element)
{
    const Ref<AssetEntry> entry = make<AssetEntry>();
    entry->parseXML(element);
    return entry;
}

Ref<AssetEntry> AssetEntry::createAssetEntry0(const Text& identifier)
{
    // The path is the rest, since that of a column holds the separator too.
    const QString& text = identifier.string();
    const Text user(text.section(u'^', 2, 2));
    return make<AssetEntry>(platform::readInt(Text(text.section(u'^', 0, 0))),
                            platform::readInt(Text(text.section(u'^', 1, 1))), Text(text.section(u'^', 3)),
                            user == kNoUser ? Text() : user);
}

void AssetEntry::setObjProperty(const Text& key, const Text& value)
{
    Tool::putText(properties_, key, value);
}

void AssetEntry::copyProperties(const AssetEntry& from)
{
    for (const auto& [key, value] : *from.properties_) {
        if (!isOwnProperty(key))
            properties_->put(key, value);
    }
}

bool AssetEntry::isValid() const
{
    if (scope == USER_SCOPE)
        return bool(user);
    return scope != REPORT_SCOPE || getObjProperty(REPORT_ID);
}

Text AssetEntry::toIdentifier() const
{
    if (!identifier_)
        identifier_ = numberText(scope) + u"^" + numberText(type) + u"^" + user.orElse(kNoUser) + u"^" +
                      path.orElse(u"null");
    return identifier_;
}

Text AssetEntry::getParentPath() const
{
    if (!parentPath_ && !isRoot())
        parentPath_ = findParentPath();
    return parentPath_;
}

Text AssetEntry::findParentPath() const
{
    if (const Text parts = getObjProperty(PATH_ARRAY)) {
        const List<Text> names = Tool::split(parts, kPathSeparator);
        if (names->size() < 2)
            return u"/";
        Text parent = names->at(0);
        for (int i = 1; i < names->size() - 1; ++i)
            parent = parent + u"/" + names->at(i);
        return parent;
    }

    // The names of these entries may hold a slash, so they are not cut from the path.
    Text name;
    if (isColumn())
        name = getObjProperty(u"attribute");
    else if (isTable() || isPhysicalTable())
        name = getObjProperty(u"entity");
    if (name && path.string().contains(name.string()))
        return Text(path.string().chopped(std::min(name.length() + 1, path.length())));

    const qsizetype slash = path.string().lastIndexOf(u'/');
    return slash < 0 ? Text(u"/") : Text(path.string().left(slash));
}

Ref<AssetEntry> AssetEntry::getParent() const
{
    if (parent_ || isRoot())
        return parent_;
    parent_ = make<AssetEntry>(scope, FOLDER, getParentPath(), user);
    parent_->copyProperties(*this);
    const Text parts = getObjProperty(PATH_ARRAY);
    const qsizetype last = parts.string().lastIndexOf(QStringView(kPathSeparator));
    parent_->setObjProperty(PATH_ARRAY, last > 0 ? Text(parts.string().left(last)) : Text());
    return parent_;
}

Text AssetEntry::getName() const
{
    if (isRoot())
        return u"";
    const Text parent = getParentPath();
    if (parent == u"/")
        return path;
    return Tool::replaceStr(Text(path.string().mid(parent.length() + 1)), kPathSeparator, u"/");
}

Text AssetEntry::toString() const
{
    if (!isRoot())
        return getName();
    switch (scopeOf(*this)) {
        case QUERY_SCOPE:
            return u"Query Repository";
        case GLOBAL_SCOPE:
            return u"Global Asset Repository";
        case REPORT_SCOPE:
            return u"Report Asset Repository";
        case USER_SCOPE:
            return u"My Asset Repository";
    }
    trace(u"Unsuported scope found: " + numberText(scope));
    return {};
}

Text AssetEntry::getDescription() const
{
    return description_.isFilled() ? description_ : getAssetDescription(false);
}

Text AssetEntry::getAssetDescription(bool useAlias) const
{
    const auto word = [](const Text& key) { return ContextManager::getString(key); };
    const bool isSheet = type == VIEWSHEET || type == REPOSITORY_FOLDER || type == VIEWSHEET_SNAPSHOT;
    const Text kind = u" " + word(isSheet ? u"Viewsheet" : u"Worksheet");
    Text text = getObjProperty(u"preview") == u"true" ? word(u"Preview") + u" " : Text(u"");
    switch (scopeOf(*this)) {
        case GLOBAL_SCOPE:
            text = text + word(u"Global") + kind;
            break;
        case REPORT_SCOPE:
            text = text + word(u"Report") + kind;
            break;
        case USER_SCOPE:
            text = text + word(u"My") + kind;
            break;
        case QUERY_SCOPE:
            text = text + word(u"Data Source");
            break;
        case TEMPORARY_SCOPE:
            text = text + word(u"New") + kind;
            break;
        default:
            trace(u"Unsuported scope found: " + numberText(scope));
            return {};
    }
    if (isRoot())
        return text;
    if (!useAlias || !alias.isFilled())
        return text + u"/" + path;
    const qsizetype name = path.string().lastIndexOf(u'/') + 1;
    return text + u"/" + Text(path.string().left(name)) + alias;
}

bool AssetEntry::equals(const Value& other) const
{
    const Ref<AssetEntry> entry = other.object<AssetEntry>();
    return entry && scope == entry->scope && type == entry->type && path == entry->path &&
           user == entry->user;
}

double AssetEntry::compareTo(const Value& other) const
{
    const Ref<AssetEntry> entry = other.object<AssetEntry>();
    if (!entry)
        return 1;
    if (const double byGrade = gradeOf(*entry) - gradeOf(*this))
        return byGrade;
    return path == entry->path ? 0 : path < entry->path ? -1 : 1;
}

void AssetEntry::describe(Fields& f)
{
    f.element("assetEntry");
    f.attribute("scope", scope);
    f.attribute("type", type);
    f.child("path", path);
    f.child("alias", alias);
    f.child("user", user);
    f.within("properties", [&] { f.entries("property", "key", "value", properties_); });
    f.received().child("description", description_);
}

bool AssetEntry::parseData(ByteReader& bytes)
{
    scope = bytes.readInt32();
    type = bytes.readInt32();
    path = bytes.readText();
    // A flag is true when what would follow it is absent.
    alias = bytes.readFlag() ? Text() : bytes.readText();
    user = bytes.readFlag() ? Text() : bytes.readText();
    for (int left = bytes.readCount(4); left > 0; --left) {
        const Text key = bytes.readText();
        properties_->put(key, bytes.readText());
    }
    return true;
}

bool Tool::couldCreateCubeMeasure(const Ref<AssetEntry>& entry)
{
    return entry && entry->getObjProperty(u"CUBE_TABLE") == u"true" &&
           entry->getObjProperty(u"sqlServer") == u"true";
}

bool Tool::couldEditCubeMeasure(const Ref<AssetEntry>& entry)
{
    return entry && entry->getObjProperty(AssetEntry::CUBE_COL_TYPE) &&
           entry->getObjProperty(u"sqlServer") == u"true" && entry->getObjProperty(u"expression");
}

}  // namespace fl
