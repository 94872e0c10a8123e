/*
 * Downloads an export of the form's viewsheet. A tap gathers the chosen options into one address,
 * waits until the server has the pane's changes, and then downloads from that address. Success
 * finishes the view, while failure only ends the busy state, so that the user can try again.
 */
#include "mobile/views/sharing/ExportVSView.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/Codings.h"
#include "fl/util/Texts.h"
#include "mobile/util/Download.h"
#include "mobile/util/Query.h"

namespace mobile {

using fl::ContextManager;
using fl::Tool::byteEncode;

ExportVSView::ExportVSView() : ContentFormView(u"Export", downloadKeys()->items()) {}

void ExportVSView::chooseFormat()
{
    if (hasContent())
        ContentFormView::chooseFormat();
}

Text ExportVSView::address() const
{
    const Ref<fl::FileFormatInfo> info = options();
    const Text server = ContextManager::getUri();
    const Text bookmarks =
        queryParameter(u"bookmarks", byteEncode(fl::Tool::arrayToString(info->getSelectedBookmarks())));
    // The `bookmarks` parameter is always in the address, with an empty value when
    // `queryParameter` gives nothing.
    return server + (server.view().contains(u'?') ? u"&" : u"?") +
           u"op=viewsheetweb&operation=exportViewsheet" +
           queryParameter(u"format", textOf(info->getFormat())) +
           queryParameter(u"match", textOf(info->isMatchLayout())) +
           queryParameter(u"current", textOf(info->isIncludingCurrent())) + bookmarks.orElse(u"&bookmarks=") +
           queryParameter(u"vid", byteEncode(pane()->getID()));
}

void ExportVSView::applyHandler(platform::PointerEvent&)
{
    if (!hasContent())
        return;
    setUnderWay(true);
    // The Ref to itself keeps the view alive until the download has ended.
    const Callback<bool> ended([self = Ref(this)](bool isSaved) {
        self->setUnderWay(false);
        if (isSaved)
            self->finish();
    });
    // The address is made before the wait, so it holds the options as they were at the tap.
    fl::VSUtil::whenServerHasAll(*pane(), [from = address(), ended](bool allGotThrough) {
        allGotThrough ? download(from, ended) : ended(false);
    });
}

}  // namespace mobile
