#pragma once

#include "sample/host/dialogs/Form.h"

namespace fl {
class CheckBox2;
class EVPane;
class FileFormatInfo;
class TextInput2;
class VSBookmarkInfo;
}  // namespace fl

namespace host {

// Where the server gives the sheet as a file, in one of the formats of `FileFormatInfo`.
Text exportAddress(const fl::EVPane& sheet, int format);

// What a viewer does with an open viewsheet. The sample server exports to Excel and to PDF.
class FileForm : public Form
{
    CLASS_NAME(FileForm, Form, "quorvane.sample.FileForm")

protected:
    void addFormat();
    Ref<fl::FileFormatInfo> format() const;
    // None once it has closed.
    Ref<fl::EVPane> sheet() const;

private:
    platform::Weak<fl::ComboBox2> format_;
};

class ExportDialog : public FileForm
{
    CLASS_NAME(ExportDialog, FileForm, "quorvane.sample.ExportDialog")

protected:
    void fill() override { addFormat(); }
    void accept() override;
};

class EmailDialog : public FileForm
{
    CLASS_NAME(EmailDialog, FileForm, "quorvane.sample.EmailDialog")

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<fl::TextInput2> to_;
    platform::Weak<fl::TextInput2> from_;
    platform::Weak<fl::TextInput2> subject_;
    platform::Weak<fl::TextInput2> message_;
};

// Mails the viewsheet as it is every day, or each Monday, at an hour.
class ScheduleDialog : public FileForm
{
    CLASS_NAME(ScheduleDialog, FileForm, "quorvane.sample.ScheduleDialog")

public:
    // The name of the task comes with the bookmarks.
    void notify(const Text& name, const Value& body) override;

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<fl::TextInput2> to_;
    platform::Weak<fl::ComboBox2> days_;
    platform::Weak<fl::ComboBox2> hour_;
    bool isAsking_ = false;
};

class BookmarkDialog : public Form
{
    CLASS_NAME(BookmarkDialog, Form, "quorvane.sample.BookmarkDialog")

public:
    void notify(const Text& name, const Value& body) override;

protected:
    void fill() override;
    void accept() override;

private:
    Ref<fl::VSBookmarkInfo> original() const;

    Ref<fl::VSBookmarkInfo> edited_;
    platform::Weak<fl::TextInput2> name_;
    platform::Weak<fl::ComboBox2> access_;
};

}  // namespace host
