// Where the contents of a document are found.
#pragma once

#include "platform/host/content/form.h"
#include "platform/host/content/page.h"

namespace host {

/// The editor's page of a page dictionary, the same for each call; null when the dictionary is null.
QPD_Page* PageOf(QPD_Document* document, QPD_Dictionary* page);
/// The live list of a page, parsed; null when the dictionary is null.
QPD_PageObjectHolder* PageContent(QPD_Document* document, QPD_Dictionary* page);
/// The live list of a form XObject, parsed; null when the stream is null. A form without resources takes those given.
QPD_Form* FormContent(QPD_Document* document, QPD_Stream* form, QPD_Dictionary* resources = nullptr);

}  // namespace host
