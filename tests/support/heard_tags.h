// What a reader hears of a document's tags, and what tagging may not do to it.
#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>

#include "platform/host/structure/struct_tree.h"

namespace test {

/// What a step may do on purpose: a move brings blocks into cells and rows to other heads, and cleared text leaves its
/// link. In the Tags panel the person sees what is left empty.
enum class TagStep { kTag, kMove, kClear, kInTagsPanel };

/// The tags as they are at one moment.
class HeardTags {
 public:
  explicit HeardTags(QPD_Document* document);

  /// What sounds worse than it did before: an element without words, picture or field, as a link without its text is; a
  /// block in a heading, a paragraph or a cell that had none; a data cell that is read with other heads. Empty when
  /// nothing does.
  std::string FindFaultsSince(const HeardTags& before, TagStep step) const;
  /// The cells of all tables that say something, and such list items.
  int CountCellsAndListItems() const { return cellsAndListItems_; }

 private:
  using Element = const QPD_StructElement*;
  using Elements = std::set<Element>;
  /// By data cell.
  using Heads = std::map<Element, Elements>;
  /// By page or form, and MCID.
  using Content = std::set<std::pair<const QPD_Dictionary*, int>>;

  /// The owner has the MCIDs: the page or form itself, or the page around a form that nothing is tagged in.
  void Note(const QPD_PageObjectHolder& list, const QPD_Dictionary* owner, const Content& outer);
  /// Whether there is something to hear in the element. `text` is the heading, paragraph or cell around it.
  bool Visit(const QPD_StructElement& element, Element text, bool isInPicture);
  bool IsHeard(const QPD_StructNode& reference, bool isInPicture) const;
  /// Somebody may tag lines as a heading, and say later what they mean.
  bool IsDrawn(const QPD_StructElement& element) const;
  void FindHeads(const QPD_StructElement& table);

  Content heard_, drawn_;
  Elements elements_, silent_;
  /// Headings, paragraphs and cells with a block in them.
  Elements crowded_;
  Heads heads_;
  int cellsAndListItems_ = 0;
};

}  // namespace test
