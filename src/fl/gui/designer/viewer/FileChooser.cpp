#include "fl/gui/designer/viewer/FileChooser.h"

#include "fl/ContextManager.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"
#include "platform/store/Files.h"

namespace fl {

void FileChooser::choose(const Text& description, const Text& patterns, const Chosen& chosen)
{
    const Ref<FileChooser> chooser =
        as<FileChooser>(WinManager::showWindow(as<platform::DisplayObject>(ContextManager::getRoot()), true,
                                               kClass, ContextManager::getString(description)));
    const QDir documents(
        platform::Files::current().documentsFolder().orElse(Text(QDir::homePath())).string());
    chooser->folder_ = documents.exists() ? documents : QDir::home();
    chooser->folder_.setNameFilters(patterns.string().split(u';'));
    chooser->chosen_ = chosen;
    chooser->showFolder();
}

FileChooser::FileChooser()
    : place_(make<Label2>()), names_(make<List2>()), openBtn_(make<Button2>()), cancelBtn_(make<Button2>())
{}

void FileChooser::createChildren()
{
    TitleWindow2::createChildren();
    place_->setWidth(420);
    names_->setExplicitSize(420, 264);
    names_->setRowHeight(24);
    names_->setIconFunction([this](const Value& item) {
        return style(item.record()->get(u"isFolder").flag() ? Name(u"folderIcon") : Name(u"fileIcon"));
    });
    names_->listen(on::doubleTap, Handler(this, &FileChooser::open));
    openBtn_->listen(on::tap, Handler(this, &FileChooser::open));
    cancelBtn_->listen(on::tap, Handler(this, &FileChooser::cancel));

    const auto bar = make<HGroup2>();
    bar->setPercentWidth(100);
    bar->row().horizontalAlign = platform::Align::end;
    for (const Ref<Button2>& button : {openBtn_, cancelBtn_}) {
        button->setMinWidth(80);
        bar->addElement(button);
    }
    addElement(place_);
    addElement(names_);
    addElement(bar);
}

List<Text> FileChooser::getIDs() const
{
    return listOf<Text>({u"Open", u"Cancel"});
}

void FileChooser::localize()
{
    openBtn_->setLabel(ContextManager::getString(u"Open"));
    cancelBtn_->setLabel(ContextManager::getString(u"Cancel"));
}

void FileChooser::initFocus()
{
    names_->setFocus();
}

void FileChooser::showFolder()
{
    const auto items = make<ValueList>();
    for (const QFileInfo& file : folder_.entryInfoList(QDir::AllDirs | QDir::Files | QDir::NoDot,
                                                       QDir::DirsFirst | QDir::Name | QDir::IgnoreCase))
        items->add(recordOf({{u"label", Text(file.fileName())}, {u"isFolder", file.isDir()}}));
    names_->setItems(items);
    place_->setText(Text(QDir::toNativeSeparators(folder_.absolutePath())));
}

void FileChooser::open()
{
    const Ref<Record> item = names_->selectedItem().record();
    if (!item)
        return;
    const Text name = item->get(u"label").text();
    if (item->get(u"isFolder").flag()) {
        folder_.cd(name.string());
        return showFolder();
    }
    QFile file(folder_.filePath(name.string()));
    if (!file.open(QIODevice::ReadOnly))
        return AlertManager::alert(name + u": " + Text(file.errorString()));
    const Chosen chosen = chosen_;
    cancel();
    chosen(name, file.readAll());
}

void FileChooser::cancel()
{
    WinManager::destroyWindow(this);
}

}  // namespace fl
