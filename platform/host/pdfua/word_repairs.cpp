/*
 * Gathers tagged texts in the order of the structure tree, has the WordSeparator part them, and
 * puts the parts in the places of the originals. The tree decides what is read together, while the
 * lists of page objects decide what is painted when, so the results are sorted by list before
 * anything is written. No list changes until all passages have been separated, as these hold
 * pointers to the texts.
 */
#include "platform/host/pdfua/word_repairs.h"

#include <algorithm>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/text_places.h"
#include "platform/host/tagging/word_separator.h"
#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

using Texts = std::vector<PlacedText>;

/// Texts of one page that are read without a break.
struct Passage {
  const QPD_Dictionary* page;
  Texts texts;
};

// Maps each reference to its texts first, in painting order, and then walks the tree. "Hello" and
// a Span "world" in one paragraph make one passage; in two paragraphs they make two.
class PassageReader {
 public:
  explicit PassageReader(QPD_Document& document) {
    const QPD_StructTree* tree = QPD_StructTree::Of(&document);
    ForAllObjects(document, tree, [this](const PaintedObject& painted) {
      if (painted.reference && !painted.isArtifact && painted.object->Type() == kPageObjectText)
        texts_[painted.reference].emplace_back(static_cast<const TextObject*>(painted.object), painted.toPage);
    });
    Read(tree->Kids());
  }

  const std::vector<Passage>& Passages() const { return passages_; }

 private:
  void Read(const std::vector<QPD_StructNode*>& kids) {
    for (QPD_StructNode* kid : kids) {
      const QPD_StructElement* element = kid->Element();
      if (!element) {
        Add(kid);
      } else if (IsPartOfText(*element)) {
        Read(element->Kids());
      } else {
        // Closed on both sides of the element: its text must join neither what stands in front of
        // it nor what comes behind.
        isOpen_ = false;
        // A figure is skipped, since text in it is not read.
        if (StandardType(*element) != "Figure") Read(element->Kids());
        isOpen_ = false;
      }
    }
  }

  void Add(const QPD_StructNode* reference) {
    const auto texts = texts_.find(reference);
    // A reference without text leaves the passage open, so the words around it are still read
    // together.
    if (texts == texts_.end()) return;
    // An open passage means that there is a last one, so back() is asked only when the vector has
    // an element.
    if (!isOpen_ || passages_.back().page != reference->Page()) passages_.push_back({reference->Page(), {}});
    std::ranges::copy(texts->second, std::back_inserter(passages_.back().texts));
    isOpen_ = true;
  }

  std::unordered_map<const QPD_StructNode*, Texts> texts_;
  std::vector<Passage> passages_;
  /// True while the last passage goes on.
  bool isOpen_ = false;
};

}  // namespace

void PartTaggedWords(QPD_Document& document) {
  const PassageReader reader(document);
  WordSeparator& separator = document.Part<WordSeparator>();
  // Grouped by list, so that each is arranged once with all its replacements.
  std::map<QPD_PageObjectHolder*, std::map<const QPD_PageObject*, WordSeparator::Parts>> replacements;
  for (const Passage& passage : reader.Passages()) {
    std::vector<WordSeparator::Parts> parts = separator.Separate(passage.texts, false);
    // The parts match the texts by index. Empty parts mean that the text stays as it is.
    for (size_t i = 0; i < parts.size(); ++i)
      if (const TextObject* text = passage.texts[i].object; !parts[i].empty() && text->holder->CanWrite())
        replacements[text->holder][text] = std::move(parts[i]);
  }
  for (auto& [list, texts] : replacements) {
    std::vector<ListedObject> objects;
    for (const ListedObject& entry : list->Listed()) {
      const auto text = texts.find(entry.object);
      if (text == texts.end()) {
        objects.push_back(entry);
        continue;
      }
      for (std::unique_ptr<TextObject>& part : text->second) {
        // Copied first, because release() leaves `part` null and the braces are evaluated from
        // left to right.
        const MarkList marks = part->marks;
        objects.push_back({part.release(), marks, 0});
      }
    }
    list->Arrange(objects);
  }
}

}  // namespace host
