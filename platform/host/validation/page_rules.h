// What the accessibility rules find on pages: in their content and their annotations.
#pragma once

#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/text_object.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rules.h"

namespace host {

/// Walks the content and the annotations of each page once, for all rules together, and remembers what the rules about
/// the whole document need.
class PageRules {
 public:
  /// `tree` is null for a document without structure.
  PageRules(QPD_Document* document, const QPD_StructTree* tree, Findings& findings)
      : document_(document), tree_(tree), findings_(findings) {}

  /// A page that was examined before is left out.
  void Examine(QPD_Dictionary* page);

  bool IsExamined(const QPD_Dictionary* page) const { return examined_.contains(page); }
  bool HasText() const { return hasText_; }
  bool HasImages() const { return hasImages_; }
  bool HasMultimedia() const { return hasMultimedia_; }
  bool HasScripts() const { return hasScripts_; }
  /// Links with the same text lead to different places.
  bool HasAmbiguousLinks() const;
  /// False for a reference whose page was examined and does not hold the marked content.
  bool IsPresent(const QPD_MarkedContentRef& reference) const;

 private:
  struct Link {
    std::string target;
    FloatRect box;
    std::u16string text;
  };
  /// One content on its way to the page.
  struct Place {
    QPD_PageObjectHolder* content;
    Matrix toPage;
    /// Something further up is tagged already, or artifact.
    bool isCovered;
  };

  void ExamineAnnotations(QPD_Dictionary& page);
  void ExamineAnnotation(QPD_Dictionary& annotation);
  void ExamineObject(QPD_PageObject& object, const Place& place);
  void ExamineText(const TextObject& text, const Place& place);
  bool IsCovered(const QPD_PageObject& object, const Place& place);
  /// False when a character of the text has no meaning.
  bool IsReadable(const TextObject& text);

  QPD_Document* document_;
  const QPD_StructTree* tree_;
  Findings& findings_;

  int pageIndex_ = 0;
  std::vector<Place> waiting_;
  std::vector<Link> links_;

  std::unordered_set<const QPD_Dictionary*> examined_;
  std::set<std::pair<const QPD_Dictionary*, int>> present_;
  std::unordered_map<const QPD_Font*, std::unordered_map<uint32_t, bool>> readable_;
  std::map<std::u16string, std::set<std::string>> targets_;
  bool hasText_ = false;
  bool hasImages_ = false;
  bool hasMultimedia_ = false;
  bool hasScripts_ = false;
};

}  // namespace host
