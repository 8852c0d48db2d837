// Export of a page to accessible text as the host recognises its layout.
#pragma once

#include <unordered_set>

#include "platform/interface/types.h"

namespace lumarch {

class AnnotationTexts;
class PageTexts;
class TextFile;

/// What is still to be read of a page.
struct PageRest {
  std::unordered_set<QPD_PageObject*> texts;
  std::unordered_set<QPD_Dictionary*> annotations;
};

/// Writes the page's paragraphs and figures in reading order, with annotations and form fields where they stand. With
/// `rest` only what is in it is written. The structure tree, which may be null, knows the alternate texts of images.
/// With plain annotations figures are left out. A page that cannot be recognised writes nothing.
void ExportRecognizedPage(QPD_Page* page, const PageTexts& texts, QPD_StructTree* tree,
                          const AnnotationTexts& annotations, const PageRest* rest, TextFile& file);

}  // namespace lumarch
