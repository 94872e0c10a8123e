#pragma once

#include "fl/widget/window/RemoteWindow.h"

namespace fl {
class EVPane;
}

namespace host {

// Puts the dialogs of this folder in place of the server's modules.
void addDialogs();

// Where the server's modules stand.
inline const fl::Text kComposerDialogs = u"/quorvane/fl/gui/ws/dialog/";
inline const fl::Text kDesignerDialogs = u"/quorvane/fl/gui/vs/dialog/";

// Each adds those of its file.
void addImportDialog();
void addJoinDialog();
void addLinkDialog();
void addNoteDialog();
void addPropertyDialogs();
void addSharingDialogs();
void addSheetDialogs();
void addTableDialogs();
void addVariablesDialog();

// Where the server gives the sheet as a file, in one of the formats of `FileFormatInfo`.
fl::Text exportAddress(const fl::EVPane& sheet, int format);

}  // namespace host
