// Plug-ins reach the trailer of a document through its "parser": the document under another handle.
#pragma once

#include "platform/interface/types.h"

namespace host {

inline QPD_Parser* ParserOf(QPD_Document* document) { return reinterpret_cast<QPD_Parser*>(document); }
inline QPD_Document* DocumentOf(QPD_Parser* parser) { return reinterpret_cast<QPD_Document*>(parser); }

}  // namespace host
