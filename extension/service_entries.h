// The entries of the function table that are no more than doors to the plug-in's own services. Their contracts are in
// platform/interface/extension_entries.h.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

QPD_StructTree* ExtGetStructTreeHandle(QPD_Document* document, bool create);
QPD_StructTree* ExtGetStructTreeHandleEx(QPD_Document* document, bool create, bool option);
void ExtReleaseTagTree(QPD_Document* document);
void ExtClearDocumentStructure(QPD_Document* document);

bool ExtAutoTagDocument(QPD_Document* document);
void ExtRetagSelectionWithLinks(QN_PageView* pageView, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                QPD_Annot* link);
bool ExtApplyFix(QPD_Document* document, int32_t rule, void* argument);
bool ExtExportDocument(uint32_t kind);

bool ExtSetAppFlag(bool follow);
int32_t ExtRefreshPanel(uint32_t panel);
void ExtRefreshCheckRule(QPD_Document* document, uint32_t rule);

}  // namespace accessibility_plugin
