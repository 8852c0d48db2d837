// Content that comes back from the background to where it was in the structure.
//
// "Background/Artifact" takes paragraphs, pictures, items of lists and the like out of the document's text, and the
// elements that have nothing left go. The artifacts keep the place meanwhile, where no reader looks for it. Table cells
// have notes of their own, see `former_cells.h`.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/order/content_piece.h"
#include "engine/order/place_note.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

enum class Side { kBefore, kBehind };

/// What is heard of some pages, and what was: it can be found by its place.
class PlacedContent {
 public:
  PlacedContent(CTagTree& tree, int pageIndex) : tree_(tree), pageIndex_(pageIndex) {}

  struct Spot {
    FloatRect box;
    /// Null for a figure that has none.
    QPD_PageObject* object = nullptr;
    /// Its reference, or a figure that describes it without any. What is in the background has a note instead.
    ITagTree::Node node;
    std::optional<PlaceNote> note;
  };
  using Spots = std::vector<Spot>;

  /// The page is counted from the one that this serves. In the order of painting.
  const Spots& GetSpots(int page);
  /// Null when nothing of it is left.
  const Spot* Find(int page, const FloatRect& box);
  /// The first that the node says, or the last one; null where nothing is heard.
  const Spot* FindEnd(const ITagTree::Node& node, Side side);

 private:
  CTagTree& tree_;
  const int pageIndex_;
  std::map<int, Spots> spots_;
};

/// Serves an edit that makes artifacts of page content.
class SilencedPlaces {
 public:
  /// To be called while the content is in the structure.
  SilencedPlaces(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces);

  /// Gives the artifacts the places of the elements that are gone.
  void KeepPlaces();

 private:
  using Node = ITagTree::Node;

  CTagTree& tree_;
  struct Place {
    PlaceNote note;
    std::vector<PageObjectLocation> objects;
    /// That it is in.
    Node table;
    /// What stays of the element may be only the label of an item, which doesn't tell where the rest was.
    bool mayLeaveLabel = false;
  };
  /// What stays of the element is heard on both sides.
  static bool IsInMidst(PlacedContent& content, const Node& element, const Place& place);
  /// By the element that was all of it.
  std::map<Node, Place> places_;
};

/// Where content was that is in the background.
class FormerPlace {
 public:
  /// To be made before the pieces get their tags.
  FormerPlace(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces);

  /// For a new element of the type that begins with the object. Makes those anew that went with the content, such as
  /// its list. Without a parent when nothing tells of the place.
  TagNodeInsertPos Open(const std::u16string& type, const PageObjectLocation& object);

 private:
  using Node = ITagTree::Node;
  using Notes = std::vector<PlaceNote>;

  struct Walk;
  Walk Follow(PlaceNote note, Side side, PlacedContent& content, Notes& left);

  CTagTree& tree_;
  std::u16string type_;
  /// Types of the elements that it was in, from the top.
  std::vector<std::u16string> path_;
  /// What is heard beside it, and behind which ones of these elements it goes.
  struct End {
    Node reference;
    int shared = 0;
    /// There was nothing beside it in the whole document.
    bool isEdge = false;
  };
  End before_, behind_;
};

/// Content without tags, in reading order: what were several paragraphs or items before will be so again.
std::vector<ContentPieces> PartByFormerTexts(const ContentPieces& pieces);
/// The same for pictures.
std::vector<ContentPieces> PartByFormerPictures(const ContentPieces& pieces);

}  // namespace lumarch
