// How the tools and the panel of the reading order follow their document.
//
// Order items are named by their places, so after a change a selection would mean other content: it is dropped, and the
// panel shows its rows anew. Both happen once, when the whole edit, undo or redo has ended.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Content, annotations or tags of the page are different. Nothing for a negative index.
void NoteOrderOfPageChanged(QN_Document* document, int pageIndex);
/// Pages came, went or moved, or any page may be different. Drawn areas are dropped too.
void NoteOrderOfDocumentChanged(QN_Document* document);

}  // namespace accessibility_plugin
