#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Boxed.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/input/TextArea.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

#include <QTextDocumentFragment>

namespace host {

using namespace fl;
using namespace Qt::StringLiterals;
using platform::Weak;

namespace {

// Edits the text of an annotation, or of a new one on an object or a piece of its data.
class NoteDialog : public Form
{
    CLASS_NAME(NoteDialog, Form, "quorvane.sample.NoteDialog")

    void fill() override
    {
        if (!property(u"__info__").object()) {
            closed();
            return AlertManager::alert(u"Here a note belongs to an object. Open the menu of one.", u"",
                                       u"info");
        }
        text_ = addRow<platform::TextArea>(u"Text").get();
        text_->setHeight(96);
        const auto note = property(u"__info__").object<AnnotationRectangleVSAssemblyInfo>();
        text_->setText(note ? Text(QTextDocumentFragment::fromHtml(note->getContent().string()).toPlainText())
                            : property(u"preContent").text());
        if (!note)
            text_->field().selectAll();
    }
    void accept() override
    {
        const auto info = property(u"__info__").object<VSAssemblyInfo>();
        if (!text_ || !info)
            return;
        const Text content(
            text_->text().string().toHtmlEscaped().replace(u'\r', u"<br/>"_s).replace(u'\n', u"<br/>"_s));
        if (auto* note = as<AnnotationRectangleVSAssemblyInfo>(info)) {
            note->setContent(content);
            return post(make<EditPropertyOverEvent>(info));
        }
        const Value position = property(u"position");
        const auto* place = unboxed<Position>(position);
        const auto event = make<AddAnnotationEvent>(
            place ? std::optional(*place) : std::nullopt, std::nullopt, property(u"type").number(), content,
            info->getAbsoluteName(), property(u"row").number(), property(u"col").number());
        event->putObject(u"measureName", property(u"measureName").text());
        post(event);
    }

    Weak<platform::TextArea> text_;
};

}  // namespace

void addNoteDialog()
{
    DialogModules::add(kDesignerDialogs + u"RichTextDialog", NoteDialog::kClass);
}

}  // namespace host
