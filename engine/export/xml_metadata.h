// What an XML file says about its document.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

class CallBack_XML;

/// The XMP metadata of the document as a new XML element; null when there can be none. A document without metadata that
/// may be changed gets them, from its own properties as far as it has any.
QS_XMLElement* ExportMetadata(QPD_Document* document, CallBack_XML& callback);

}  // namespace lumarch
