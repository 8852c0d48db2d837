/*
 * Recognises form widgets, looking into the dictionary only while the document is open.
 */
#include "platform/host/application/annotation.h"

#include "platform/host/application/document.h"

bool QN_Annot::IsFormField() const { return page->document->IsOpen() && dictionary->IsName("Subtype", "Widget"); }
