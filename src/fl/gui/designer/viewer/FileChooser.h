#pragma once

#include "fl/widget/window/TitleWindow2.h"

#include <QDir>

namespace fl {

class Button2;
class Label2;
class List2;

// Lets the user choose one file to read, beginning in the folder of their documents.
class FileChooser : public TitleWindow2
{
    CLASS_NAME(FileChooser, TitleWindow2, "quorvane.fl.widget.FileChooser")
public:
    // The name of the file, and its content.
    using Chosen = Callback<const Text&, const QByteArray&>;

    // Patterns are "*.xls;*.xlsx". Nobody hears of a cancel.
    static void choose(const Text& description, const Text& patterns, const Chosen& chosen);

    FileChooser();

    List<Text> getIDs() const override;
    void localize() override;
    void initFocus() override;

protected:
    void createChildren() override;
    void entered(platform::KeyEvent&) override { open(); }
    void escaped(platform::KeyEvent&) override { cancel(); }

private:
    void showFolder();
    // The selected folder or file.
    void open();
    void cancel();

    const Ref<Label2> place_;
    const Ref<List2> names_;
    const Ref<Button2> openBtn_;
    const Ref<Button2> cancelBtn_;
    QDir folder_;
    Chosen chosen_;
};

}  // namespace fl
