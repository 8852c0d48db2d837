// How the tools and the panel of the reading order follow their document.
//
// Order items are named by their places, so after a change a selection would mean other content: it is dropped, and the
// panel shows its rows anew. Both happen once, when the whole edit, undo or redo has ended.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Notes that content, annotations or tags of the page have changed. Does nothing for a negative index.
void NoteOrderOfPageChanged(QN_Document* document, int pageIndex);
/// Notes that pages came, went or moved, or that any page may have changed. Drawn areas are dropped too.
void NoteOrderOfDocumentChanged(QN_Document* document);

}  // namespace accessibility_plugin
