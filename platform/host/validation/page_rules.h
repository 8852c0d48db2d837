// What the accessibility rules find on pages: in their content and their annotations.
#pragma once

#include <set>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/text_object.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/links.h"
#include "platform/host/validation/rules.h"

namespace host {

/// How clearly the code of a character tells its text to somebody who hears it.
enum class TextClarity {
  /// The code has no text.
  kNone,
  /// The text is one that only some readers or fonts know, such as a character for private use, or one that is derived
  /// from the font program.
  kDoubtful,
  kClear,
};

/// Walks the content and the annotations of each page once, for all rules together, and remembers what the rules about
/// the whole document need.
class PageRules {
 public:
  /// `tree` is null for a document without structure.
  PageRules(QPD_Document* document, const QPD_StructTree* tree, Findings& findings)
      : document_(document), tree_(tree), findings_(findings) {}

  /// Examines a page, unless that was done before.
  void Examine(QPD_Dictionary* page);

  int CountExamined() const { return examinedPages_; }
  bool IsExamined(const QPD_Dictionary* page) const { return examined_.contains(page); }
  bool HasText() const { return hasText_; }
  bool HasImages() const { return hasImages_; }
  /// True when something visible is neither tagged nor an artifact.
  bool HasUntagged() const { return hasUntagged_; }
  bool HasMultimedia() const { return hasMultimedia_; }
  bool HasScripts() const { return hasScripts_; }
  bool HasAmbiguousLinks() const { return links_.AreAmbiguous(); }
  /// True when the content of the reference is there. False for a reference that leads nowhere, and for one to examined
  /// content that shows nothing under its number.
  bool IsPresent(const QPD_MarkedContentRef& reference) const;

 private:
  /// A list of objects with what holds for it on the page.
  struct Place {
    const QPD_PageObjectHolder* content;
    Matrix toPage;
    /// True when something further up is tagged already, or an artifact.
    bool isCovered = false;
    /// True when something further up has "ActualText".
    bool isReplaced = false;
  };

  void ExamineAnnotations(QPD_Dictionary& page, const QPD_PageObjectHolder& content);
  void ExamineContent(const QPD_PageObjectHolder& page);
  void ExamineObject(const QPD_PageObject& object, const Place& place);
  void ExamineText(const TextObject& text, const Place& place);
  /// The reference of the structure tree to the object; null when there is none.
  const QPD_MarkedContentRef* FindReference(const QPD_PageObject& object, const Place& place) const;
  bool IsReplaced(const QPD_PageObject& object, const Place& place) const;
  /// The clarity of the text's least clear character.
  TextClarity ClarityOf(const TextObject& text);

  QPD_Document* document_;
  const QPD_StructTree* tree_;
  Findings& findings_;

  int pageIndex_ = 0;
  std::vector<Place> waiting_;

  int examinedPages_ = 0;
  /// The dictionaries of the pages that were examined, and of the forms that they paint.
  std::unordered_set<const QPD_Dictionary*> examined_;
  /// The numbers of marked content that shows something, by page or form.
  std::set<std::pair<const QPD_Dictionary*, int>> present_;
  std::unordered_map<const QPD_Font*, std::unordered_map<uint32_t, TextClarity>> clarities_;
  Links links_;
  bool hasText_ = false;
  bool hasImages_ = false;
  bool hasUntagged_ = false;
  bool hasMultimedia_ = false;
  bool hasScripts_ = false;
};

}  // namespace host
