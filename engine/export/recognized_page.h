// Export of a page to accessible text as the host recognises its layout.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

class AnnotationTexts;
class TextFile;

/// Writes the page's paragraphs and figures in reading order, with annotations and form fields where they stand. The
/// structure tree, which may be null, knows the alternate texts of images. With plain annotations figures are left out.
/// A page that cannot be recognised writes nothing.
void ExportRecognizedPage(QPD_Page* page, QPD_StructTree* tree, const AnnotationTexts& annotations, TextFile& file);

}  // namespace lumarch
