// Puts blanks into text where only a gap or the end of a line parts two words. Nothing moves and nothing is painted.
//
// A font that shows a blank somewhere gives its own. Others may have no glyph for one; between their words stands the
// blank of a font that is made for that and has nothing else.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/text_object.h"
#include "platform/host/tagging/document_changes.h"

namespace host {

class WordBlanks {
 public:
  /// `changes` notes the resources that are added; it may be null.
  WordBlanks(QPD_Document* document, DocumentChanges* changes) : document_(document), changes_(changes) {}

  struct Part {
    std::unique_ptr<TextObject> text;
    /// True when the part begins at a cut, false when it belongs to the part before it.
    bool beginsAtCut;
  };
  /// Cuts a text at the entries `cuts`, and adds a blank in front of each of the entries `wordEnds`. Both ascend.
  /// Returns the parts that take its place in the list; nothing when the text can stay as it is.
  std::vector<Part> Cut(const TextObject& text, const std::vector<int>& cuts, std::vector<int> wordEnds);

 private:
  std::optional<uint32_t> OwnBlank(const TextObject& text);
  std::vector<Part> CutAtWords(const TextObject& text, const std::vector<int>& cuts, const std::vector<int>& wordEnds,
                               bool hasLettersFromRight);
  /// The state of the text with the font of blanks, whose name the text's list knows afterwards.
  StatePtr BlankState(const TextObject& text);

  QPD_Document* document_;
  DocumentChanges* changes_;
  std::map<const QPD_Font*, uint32_t> ownBlanks_;
  std::set<std::pair<const QPD_PageObjectHolder*, const QPD_Font*>> searched_;
  /// The font of blanks; null until it is needed.
  std::shared_ptr<const Resource> font_;
  std::set<const QPD_PageObjectHolder*> listsWithFont_;
};

}  // namespace host
