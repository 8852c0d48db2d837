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

/// Copies language, alternate text, expansion, replacement text, associated files and pronunciation to the element,
/// where the other one has them.
void TakeWhatIsSpoken(QPD_Document* document, ITagTreeNode& element, ITagTreeNode& other);

/// Helps an edit that gives page content to other elements. A link or a picture goes along as a whole when all of it
/// goes to one of them, and otherwise keeps what is left of it. The same holds for the language and the texts that a
/// person or a program gave to a paragraph, a picture or a few words.
class WholeElements {
 public:
  using Objects = std::vector<PageObjectLocation>;

  /// Each group holds the objects for one element. They get marked content of their own where they are in links,
  /// pictures and the like.
  explicit WholeElements(const TaggedPage& page, const std::vector<Objects>& groups = {});

  /// Puts the objects of one group behind what the element holds. The tagger serves all groups.
  void TagInto(ContentTagger& tagger, const ITagTree::Node& element, const Objects& group) {
    TagInto(tagger, element, group, element->GetLastChild());
  }
  /// Puts the objects of one group right behind the anchor. Returns the last node that was made or moved, as
  /// `ITagTree::TagPageContent` does.
  ITagTree::Node TagInto(ContentTagger& tagger, const ITagTree::Node& element, const Objects& group,
                         ITagTree::Node anchor);
  /// Puts a picture that holds nothing but a link into that link: nobody would hear of a link in a picture.
  void PutIntoLink(const ITagTree::Node& picture);

 private:
  /// Returns the element that the object is tagged with; empty when it is not tagged.
  ITagTree::Node FindElement(const PageObjectLocation& object);
  /// Returns the outermost element that goes along with the object; empty when the object goes alone.
  ITagTree::Node FindWhole(const PageObjectLocation& object, const ITagTree::Node& element, bool isAmongTexts);
  /// Returns the objects of the group that a formula is drawn with, such as the sign of a root. The formula says them
  /// itself.
  std::set<uint64_t> FindSignsOfFormulas(const ITagTree::Node& element, const Objects& group);
  /// Returns the language that is given around the object, but not around the element; empty without one.
  std::u16string FindLanguage(const PageObjectLocation& object, const ITagTree::Node& element);
  /// Returns the only element in this one, or a picture that has nothing but lines and grounds beside it; null when
  /// there is more.
  static ITagTree::Node FindOnlyElement(const ITagTree::Node& element, bool hasLinesBeside);
  /// Puts the kids into the order of the group, because content inside a text may have been tagged in another order.
  /// `places` has the places of the references in the group.
  void PutInOrder(const ITagTree::Node& element, const std::map<ITagTree::Node, size_t>& places);
  /// Makes an element that holds nothing but another one say itself what that said, and dissolves the inner one.
  void Unite(const ITagTree::Node& element, bool hasLinesBeside = false);

  const TaggedPage page_;
  CTagTree& tree_;
  std::set<ITagTree::Node> whole_;
  /// Elements around words of the groups. The lines in other elements may show something that nobody reads.
  std::set<ITagTree::Node> worded_;
};

/// Does the same as `ITagTree::TagPageContent`, but takes links and texts along, and puts the content into reading
/// order. Without an anchor it goes behind what the pages have in front of it.
ITagTree::Node TagWithWholeElements(QPD_Document* document, const std::vector<PageObjectLocation>& objects,
                                    const ITagTree::Node& element, const ITagTree::Node& anchor);
/// Does the same for `ITagTree::TagContentItems` when all items are page content. Otherwise it only calls that.
bool TagItemsWithWholeElements(QPD_Document* document, const std::vector<std::shared_ptr<IPDFTreeNode>>& items,
                               const ITagTree::Node& element, const ITagTree::Node& anchor);

}  // namespace lumarch
