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
  /// `changes`, unless null, hears of the resources that are added.
  WordBlanks(QPD_Document* document, DocumentChanges* changes) : document_(document), changes_(changes) {}

  struct Part {
    std::unique_ptr<TextObject> text;
    /// False where it belongs to the part before it.
    bool beginsAtCut;
  };
  /// What takes the place of a text that stands in a list: cut at the entries `cuts`, and with a blank in front of each
  /// of the entries `wordEnds`. Both ascend. Nothing when the text can stay as it is.
  std::vector<Part> Cut(const TextObject& text, const std::vector<int>& cuts, std::vector<int> wordEnds);

 private:
  std::optional<uint32_t> OwnBlank(const TextObject& text);
  std::vector<Part> CutAtWords(const TextObject& text, const std::vector<int>& cuts, const std::vector<int>& wordEnds,
                               bool hasLettersFromRight);
  /// The state of the text with the font of blanks, which the list of the text knows by name afterwards.
  StatePtr BlankState(const TextObject& text);

  QPD_Document* document_;
  DocumentChanges* changes_;
  std::map<const QPD_Font*, uint32_t> ownBlanks_;
  std::set<std::pair<const QPD_PageObjectHolder*, const QPD_Font*>> searched_;
  /// Null until it is needed.
  std::shared_ptr<const Resource> font_;
  std::set<const QPD_PageObjectHolder*> listsWithFont_;
};

}  // namespace host
