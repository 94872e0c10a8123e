/*
 * Keeps the program's one style sheet and answers which value a component has for a key. The text
 * is parsed on first use, values added by code are laid over the result, and the values of a class
 * are merged when they are first asked for. Loading another text replaces the declarations and
 * drops the merged values, while added and global values stay. Such a change then raises the age
 * and is told to the current stage, if there is one.
 */
#include "platform/display/Style.h"

#include "platform/display/Stage.h"
#include "platform/display/StyleReader.h"

#include <algorithm>

#include <QDir>
#include <QFile>

namespace platform {

namespace {

const Name kAll = u"*";
const Name kInherited[] = {u"fontFamily", u"fontSize",  u"fontWeight", u"fontStyle",      u"textDecoration",
                           u"color",      u"textAlign", u"locale",     u"disabledOpacity"};

struct Sheet
{
    Text text;
    Declarations declarations;
    // Declarations added by code, which override those of the sheet.
    Declarations added;
    StyleNode globals;
    // The values of each class, from its own declaration and those of its bases.
    std::unordered_map<const ClassInfo*, StyleNode> classes;
    bool isRead = false;

    const StyleNode* find(Name selector) const
    {
        const auto found = declarations.find(selector);
        return found == declarations.end() ? nullptr : &found->second;
    }

    const StyleNode& ofClass(const ClassInfo& info)
    {
        const auto [place, isNew] = classes.try_emplace(&info);
        // Merges only on the first request for a class, from the class itself towards its bases.
        // Since inherit fills only keys that are still unset, the nearest class wins, and within a
        // class the full name wins over the bare one. With fontSize 14 on a class and 12 on its
        // base, 14 stays.
        for (const ClassInfo* c = isNew ? &info : nullptr; c; c = c->base) {
            inherit(place->second, c->name);
            inherit(place->second, c->bareName());
        }
        return place->second;
    }

private:
    void inherit(StyleNode& styles, std::string_view selector) const
    {
        const StyleNode* declaration = find(Name(Text::fromUtf8(selector)));
        if (!declaration)
            return;
        for (const auto& [key, value] : declaration->values) {
            if (styles.get(key).isNone())
                styles.set(key, value);
        }
    }
};

unsigned sheetAge = 0;

void readSheet(Sheet& sheet, const Text& text)
{
    sheet.isRead = true;
    sheet.text = text;
    // Sizes in dp become plain numbers here, so another density needs the text again, which is why
    // it is kept. Without a stage the scale is 1, the same as that of a new stage.
    sheet.declarations = readStyleSheet(text, densityScale());
    for (const auto& [selector, node] : sheet.added) {
        for (const auto& [key, value] : node.values)
            sheet.declarations[selector].set(key, value);
    }
    // These were merged from the old declarations.
    sheet.classes.clear();
}

Sheet& sheet()
{
    // Never deleted, so styles can still be looked up while static objects are destroyed at the
    // end of the program.
    static Sheet& sheet = *new Sheet();
    if (!sheet.isRead)
        readSheet(sheet, StyleSheet::builtIn());
    return sheet;
}

}  // namespace

Text StyleSheet::builtIn()
{
    QFileInfoList files = QDir(QStringLiteral(":/styles")).entryInfoList(QDir::Files, QDir::Name);
    // Comes first, so that the later files can use its palette and replace its values.
    files.prepend(QFileInfo(QStringLiteral(":/style.css")));
    QByteArray text;
    for (const QFileInfo& info : files) {
        if (QFile file(info.filePath()); file.open(QIODevice::ReadOnly))
            text += file.readAll() + '\n';
    }
    return Text(QString::fromUtf8(text));
}

Value StyleNode::get(Name key) const
{
    for (const auto& [name, value] : values) {
        if (name == key)
            return value;
    }
    return {};
}

bool StyleNode::set(Name key, const Value& value)
{
    const auto found =
        std::find_if(values.begin(), values.end(), [&](const auto& entry) { return entry.first == key; });
    if (found == values.end()) {
        // Unsetting a key that isn't there is no change. declare and setGlobal rely on false to
        // skip telling every component.
        if (value.isNone())
            return false;
        values.emplace_back(key, value);
        return true;
    }
    if (found->second == value)
        return false;
    if (value.isNone())
        values.erase(found);
    else
        found->second = value;
    return true;
}

bool StyleSheet::isInherited(Name key)
{
    return std::find(std::begin(kInherited), std::end(kInherited), key) != std::end(kInherited);
}

Value StyleSheet::lookUp(const Component& component, Name key)
{
    Sheet& sheet = platform::sheet();
    const bool isInherited = StyleSheet::isInherited(key);
    // A style that isn't inherited is looked for at the component alone. For others a parent comes
    // after all sources of the child, so a colour from the child's class beats one set directly on
    // the parent.
    for (const Component* c = &component; c; c = isInherited ? c->parent() : nullptr) {
        if (const Value own = c->ownStyle(key))
            return own;
        const StyleNode* named = c->styleName().isNone() ? nullptr : sheet.find(c->styleName());
        if (const Value value = named ? named->get(key) : Value())
            return value;
        if (const Value value = sheet.ofClass(c->classInfo()).get(key))
            return value;
    }
    // A global value set by code goes before the sheet's own rule for all.
    if (const Value global = sheet.globals.get(key))
        return global;
    return declared(u"*", key);
}

Value StyleSheet::declared(const Text& selector, Name key)
{
    const bool hasDot = selector.view().startsWith(u'.');
    // The reader drops the dot too, so ".Cursors" and "Cursors" find the same declaration.
    const StyleNode* declaration = sheet().find(Name(hasDot ? selector.view().mid(1) : selector.view()));
    return declaration ? declaration->get(key) : Value();
}

void StyleSheet::load(const Text& text)
{
    readSheet(sheet(), Text(text));  // may be its own
    tellAll({});
}

void StyleSheet::reload()
{
    load(sheet().text);
}

void StyleSheet::declare(const Text& selector, Name key, const Value& value)
{
    // The value is kept apart from the sheet, and reading again lays it on top.
    if (sheet().added[Name(selector)].set(key, value))
        reload();
}

void StyleSheet::setGlobal(Name key, const Value& value)
{
    if (sheet().globals.set(key, value))
        tellAll(key);
}

void StyleSheet::tellAll(Name key)
{
    ++sheetAge;
    if (Stage* stage = Stage::current())
        stage->tellStyleChanged(key);
}

unsigned StyleSheet::age()
{
    return sheetAge;
}

}  // namespace platform
