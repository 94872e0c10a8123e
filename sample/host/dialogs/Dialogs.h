#pragma once

#include "fl/widget/window/RemoteWindow.h"

namespace fl {
class EVPane;
class VSAssemblyInfo;
}

namespace host {

// Registers the dialogs of this folder in place of those that a real server would supply.
void addDialogs();

// The addresses under which a real server has its dialogs.
inline const fl::Text kComposerDialogs = u"/quorvane/fl/gui/ws/dialog/";
inline const fl::Text kDesignerDialogs = u"/quorvane/fl/gui/vs/dialog/";

// Each of these registers the dialogs of one file.
void addImportDialog();
void addJoinDialog();
void addLinkDialog();
void addNoteDialog();
void addPropertyDialogs();
void addSharingDialogs();
void addSheetDialogs();
void addTableDialogs();
void addVariablesDialog();

// A copy of the info that the object has at present, for what was changed in a dialog. The one that the
// dialog was opened with may be old by now.
platform::Ref<fl::VSAssemblyInfo> presentInfo(const fl::EVPane& sheet,
                                              const platform::Ref<fl::VSAssemblyInfo>& opened);

// The address from which the server delivers a sheet as a file, in one of the formats of `FileFormatInfo`.
fl::Text exportAddress(const fl::EVPane& sheet, int format);

}  // namespace host
