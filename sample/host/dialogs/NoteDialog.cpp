#include "sample/host/dialogs/NoteDialog.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Boxed.h"
#include "platform/control/input/TextArea.h"

#include <QTextDocumentFragment>

namespace host {

using namespace fl;

void NoteDialog::fill()
{
    text_ = addRow<platform::TextArea>(u"Text").get();
    text_->setHeight(96);
    const auto note = property(u"__info__").object<AnnotationRectangleVSAssemblyInfo>();
    text_->setText(note ? Text(QTextDocumentFragment::fromHtml(note->getContent().string()).toPlainText())
                        : property(u"preContent").text());
}

void NoteDialog::accept()
{
    const auto pane = property(u"__context__").object<EVPane>();
    const auto info = property(u"__info__").object<VSAssemblyInfo>();
    if (!text_ || !pane || !info)
        return;
    const Text content(text_->text().string().toHtmlEscaped());
    if (auto* note = as<AnnotationRectangleVSAssemblyInfo>(info)) {
        note->setContent(content);
        return pane->fireAssetEvent(make<EditPropertyOverEvent>(info), this);
    }
    const Value position = property(u"position");
    const auto* place = unboxed<Position>(position);
    const auto event = make<AddAnnotationEvent>(place ? std::optional(*place) : std::nullopt, std::nullopt,
                                                property(u"type").number(), content, info->getAbsoluteName(),
                                                property(u"row").number(), property(u"col").number());
    event->putObject(u"measureName", property(u"measureName").text());
    pane->fireAssetEvent(event, this);
}

}  // namespace host
