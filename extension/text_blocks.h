// A document as a word processor counts it: a row of paragraphs, headings, list items and table rows.
#pragma once

#include "extension/elements.h"
#include "extension/page_text_entries.h"

namespace accessibility_plugin {

struct PlaceInBlocks {
  /// The number of the innermost block, from 1.
  int ordinal;
  /// The number of characters in the block in front of the place, less one for each reference there that has no text.
  int offset;
};

/// Lives for one call of another plug-in.
class TextBlocks {
 public:
  explicit TextBlocks(QPD_Document* document);

  /// Returns where the text object begins; nothing when it stands in no block.
  std::optional<PlaceInBlocks> FindPlace(const PageTextEntry& text);
  /// Forgets the numbers of all blocks. They are counted once, and again after this or after a change of tags.
  static void ForgetOrdinals();

 private:
  /// Adds the characters below the node that come before the text object. True once that was met.
  bool CountCharsBefore(lumarch::ITagTreeNode& node, const lumarch::ITagTreeNode& reference, QPD_PageObject* text,
                        int& count) const;

  QPD_Document* document_;
  std::shared_ptr<lumarch::ITagTree> tree_;
};

}  // namespace accessibility_plugin
