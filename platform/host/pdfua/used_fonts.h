// The fonts that a document uses, and the codes that it shows with each: on its pages, in patterns, and in the
// appearances of annotations and fields.
//
// The fonts are read anew for each list, so that they follow changes of their dictionaries.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/host/content/text_object.h"
#include "platform/host/fonts/document_fonts.h"
#include "platform/host/pdfua/condition.h"

namespace host {

struct UsedFont {
  QPD_Font* font = nullptr;
  std::set<uint32_t> codes;
  /// The codes of visible text. Invisible text, like that under a scanned page, needs no glyphs.
  std::set<uint32_t> visibleCodes;
  /// True when the font is set for visible text, even if that is empty.
  bool isShown = false;
  std::vector<const TextObject*> texts;
  /// The place where the font is used first.
  Failure::Place place = {};
};

bool IsEmbedded(const QPD_Dictionary* descriptor);

class UsedFonts {
 public:
  explicit UsedFonts(QPD_Document* document);

  /// The dictionaries of the fonts in the order of their first use. Null stands for fonts that the resources lack.
  const std::vector<QPD_Dictionary*>& All() const { return dictionaries_; }
  const UsedFont& At(QPD_Dictionary* dictionary) const { return fonts_.at(dictionary); }

 private:
  void AddAppearances(QPD_Object* appearances, int depth, const Failure::Place& place);
  /// Adds the fonts of a form or a pattern, once.
  void AddStream(QPD_Stream* stream, QPD_Dictionary* resources, const Failure::Place& place);
  void AddPatterns(const QPD_PageObject& object, const Failure::Place& place);
  void AddText(const TextObject& text, const Failure::Place& place);
  /// `read` gives the content stream.
  void AddEmptyTexts(const QPD_Dictionary* resources, const std::function<std::string()>& read,
                     const Failure::Place& place);
  void AddEmptyTexts(const QPD_Form& content, const Failure::Place& place);
  void AddGlyphs(const QPD_Dictionary* font, const Failure::Place& place);
  UsedFont& Add(QPD_Dictionary* dictionary, const Failure::Place& place);

  QPD_Document* document_;
  DocumentFonts reader_;
  std::set<const QPD_Stream*> streams_;
  std::unordered_map<QPD_Dictionary*, UsedFont> fonts_;
  std::vector<QPD_Dictionary*> dictionaries_;
};

}  // namespace host
