// Links, and elements that say how their content is spoken, on their way to another place in the structure.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <vector>

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/page_references.h"
#include "engine/tagtree/content_tagger.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Language, alternate text, expansion, replacement text, associated files and pronunciation, where the other element
/// has them.
void TakeWhatIsSpoken(QPD_Document* document, ITagTreeNode& element, ITagTreeNode& other);

/// Serves an edit that gives page content to other elements. A link or a picture goes along as a whole when all of it
/// goes to one of them, and otherwise keeps what is left of it. So do the language and the texts that a person or a
/// program gave to a paragraph, a picture or a few words.
class WholeElements {
 public:
  using Objects = std::vector<PageObjectLocation>;

  /// The objects of each group are for one element. They get marked content of their own where they are in such
  /// elements.
  explicit WholeElements(const TaggedPage& page, const std::vector<Objects>& groups = {});

  /// Puts the objects of one group behind what the element holds. The tagger serves all groups.
  void TagInto(ContentTagger& tagger, const ITagTree::Node& element, const Objects& group) {
    TagInto(tagger, element, group, element->GetLastChild());
  }
  /// The same right behind the anchor. Answers the last node that was made or moved, as `ITagTree::TagPageContent`
  /// does.
  ITagTree::Node TagInto(ContentTagger& tagger, const ITagTree::Node& element, const Objects& group,
                         ITagTree::Node anchor);
  /// A picture that holds a link and nothing else changes places with it: nobody would hear of a link in a picture.
  void PutIntoLink(const ITagTree::Node& picture);

 private:
  /// What the object is tagged with; empty when it is not tagged.
  ITagTree::Node FindElement(const PageObjectLocation& object);
  /// The outermost one that goes into the element with the object; empty when the object goes alone.
  ITagTree::Node FindWhole(const PageObjectLocation& object, const ITagTree::Node& element, bool isAmongTexts);
  /// Those of the group that a formula is drawn with, such as the sign of a root: the formula says them itself.
  std::set<uint64_t> FindSignsOfFormulas(const ITagTree::Node& element, const Objects& group);
  /// The one that the object was given and that the element is not in.
  std::u16string FindLanguage(const PageObjectLocation& object, const ITagTree::Node& element);
  /// What the element holds beside nothing, or a picture beside lines and grounds; null when there is more.
  static ITagTree::Node FindOnlyElement(const ITagTree::Node& element, bool hasLinesBeside);
  /// What is inside a text may have been tagged in another order than the group is read in. `places` has those of the
  /// references in the group.
  void PutInOrder(const ITagTree::Node& element, const std::map<ITagTree::Node, size_t>& places);
  /// An element that holds nothing but one of them says itself what that said.
  void Unite(const ITagTree::Node& element, bool hasLinesBeside = false);

  const TaggedPage page_;
  CTagTree& tree_;
  std::set<ITagTree::Node> whole_;
  /// Those around words of the groups. The lines of the others may show something that nobody reads.
  std::set<ITagTree::Node> worded_;
};

/// As `ITagTree::TagPageContent`, but with the links and texts of what is tagged, in reading order. Without an anchor
/// it goes behind what the pages have in front of it.
ITagTree::Node TagWithWholeElements(QPD_Document* document, const std::vector<PageObjectLocation>& objects,
                                    const ITagTree::Node& element, const ITagTree::Node& anchor);
/// The same for `ITagTree::TagContentItems`, where nothing but page content is among them.
bool TagItemsWithWholeElements(QPD_Document* document, const std::vector<std::shared_ptr<IPDFTreeNode>>& items,
                               const ITagTree::Node& element, const ITagTree::Node& anchor);

}  // namespace lumarch
