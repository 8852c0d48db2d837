/*
 * Carries the languages of the old texts over to the regions of a new structure. Count adds up
 * letters by language for a region and everything inside it, and TellBlock names the language at
 * the outermost region that can be given a single one.
 */
#include "platform/host/tagging/text_languages.h"

#include <algorithm>

#include "platform/host/content/page_object.h"
#include "platform/interface/types.h"

namespace host {

namespace {

/// True for a region that is part of the text around it.
bool StandsInLine(const Region& region) {
  return region.type == Region::kSpan || region.type == Region::kLink || region.type == Region::kField ||
         region.type == Region::kAnnotation;
}

}  // namespace

TextLanguages::TextLanguages(QPD_Document* document)
    : old_(document, kStructLanguage), ofDocument_(document->Catalog()->GetText("Lang")) {}

void TextLanguages::Tell(Region* page) const {
  if (old_.textOf.empty()) return;
  for (Region& kid : page->kids) TellBlock(&kid);
}

void TextLanguages::TellBlock(Region* region) const {
  Letters letters;
  Count(*region, &letters);
  // A region with several languages passes the question on to its kids, unless all of them stand
  // in the line. A paragraph with 40 German and 10 English letters becomes German as a whole. A
  // region without kids always decides here.
  if (letters.size() < 2 || std::ranges::all_of(region->kids, StandsInLine)) {
    const auto most = std::ranges::max_element(letters, {}, &Letters::value_type::second);
    // No letters mean no language, and that of the document is not repeated.
    if (most != letters.end() && most->first != ofDocument_) region->language = most->first;
    return;
  }
  for (Region& kid : region->kids) TellBlock(&kid);
}

void TextLanguages::Count(const Region& region, Letters* letters) const {
  for (const RegionContent& content : region.content) {
    if (!content.object || content.object->Type() != kPageObjectText) continue;
    // A text that the old structure says nothing about counts for the language of the document.
    const auto known = old_.textOf.find(content.object);
    (*letters)[known == old_.textOf.end() ? ofDocument_ : old_.texts[known->second]] += content.count;
  }
  for (const Region& kid : region.kids) Count(kid, letters);
}

}  // namespace host
