/*
 * Ties the texts of the old structure to the page objects they describe. The constructor first
 * walks the structure tree and notes, for each page, which marked content has which text and which
 * boxes stand for pictures. Only then does it go through the page contents and fill the map, first
 * by marked content and then, through AddPictures, by place.
 */
#include "platform/host/tagging/old_texts.h"

#include <map>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_object.h"
#include "platform/host/pdf/number_array.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/placed_objects.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Sequences = std::map<std::pair<const QPD_Dictionary*, int>, size_t>;

/// A figure that describes a picture by its place alone. Word processors leave pictures out of the structure, and give
/// the figure only a box.
struct DescribedPlace {
  FloatRect box;
  // An index into the texts of OldTexts.
  size_t text;
};

void AddPictures(const QPD_PageObjectHolder& page, const std::vector<DescribedPlace>& places, OldTexts* old) {
  constexpr float kOverhang = 2;
  ForAllPlaced(page, {}, [&](const QPD_PageObject* object, const FloatRect& box) {
    // Objects with a marked content id can be reached through the structure, so only the others
    // are matched by place.
    if (object->Type() == kPageObjectText || McidOf(object->marks) >= 0) return;
    const DescribedPlace* smallest = nullptr;
    for (const DescribedPlace& place : places)
      if (Overhang(box, place.box) < kOverhang && (!smallest || Area(place.box) < Area(smallest->box)))
        smallest = &place;
    // Where boxes lie in each other, the smallest describes the picture most closely. An object
    // that has a text already keeps it.
    if (smallest) old->textOf.emplace(object, smallest->text);
  });
}

}  // namespace

OldTexts::OldTexts(QPD_Document* document, StructTextKind kind) {
  const QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree) return;
  constexpr size_t kNone = -1;
  std::map<QPD_Dictionary*, Sequences> pages;
  std::map<QPD_Dictionary*, std::vector<DescribedPlace>> places;
  // Nodes still to visit, each with the index of the text it inherits. The last one is taken
  // first, so the texts are not in reading order.
  std::vector<std::pair<QPD_StructNode*, size_t>> waiting;
  for (QPD_StructNode* node : tree->Kids()) waiting.emplace_back(node, kNone);
  while (!waiting.empty()) {
    auto [node, text] = waiting.back();
    waiting.pop_back();
    // The id alone is not enough for a key, as it is unique only within one content stream.
    if (const QPD_MarkedContentRef* content = node->MarkedContent(); content && text != kNone)
      pages[content->Page()][{content->Content(), content->Mcid()}] = text;
    const QPD_StructElement* element = node->Element();
    if (!element) continue;
    // An own text replaces the inherited one for everything below. One without letters or digits,
    // such as a blank, is ignored, and the text from further out stays in force.
    if (std::u16string own = element->Text(kind); HasLetterOrDigit(own)) {
      text = texts.size();
      texts.push_back(std::move(own));
      // With kids, the text reaches the objects through their marked content, so the box matters
      // only without them.
      QPD_Object* box = element->Kids().empty() ? element->Attribute("Layout", "BBox") : nullptr;
      if (box && box->Array()) places[element->Page()].push_back({Ordered(ReadBox(*box->Array())), text});
    }
    for (QPD_StructNode* kid : element->Kids()) waiting.emplace_back(kid, text);
  }
  for (const auto& [page, sequences] : pages)
    if (QPD_PageObjectHolder* content = PageContent(document, page))
      ForAllLists(content, [&](const QPD_PageObjectHolder* list) {
        for (const QPD_PageObject* object : list->Objects())
          if (const auto known = sequences.find({list->Dict(), McidOf(object->marks)}); known != sequences.end())
            textOf[object] = known->second;
      });
  for (const auto& [page, ofPage] : places)
    if (const QPD_PageObjectHolder* content = PageContent(document, page)) AddPictures(*content, ofPage, this);
}

}  // namespace host
