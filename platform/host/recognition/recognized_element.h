// The layout of a page as its operations show it: elements, and leaves that are content. Running titles are left out.
//
// References share the tree, so that one of them stays good after the structure was released.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/host/recognition/region.h"

namespace host {

struct RecognizedElement {
  /// Types of elements, as the contract has them.
  enum Type : uint32_t {
    kDocument = 0,
    kTableOfContents = 261,
    kContentsEntry = 262,
    kParagraph = 512,
    kHeading1 = 514,
    kCaption = 520,
    kList = 521,
    kListItem = 522,
    kLabel = 523,
    kListBody = 524,
    kTable = 525,
    kTableRow = 526,
    kHeaderCell = 527,
    kDataCell = 528,
    kSpan = 768,
    kNote = 770,
    kLink = 774,
    kAnnotation = 775,
    kFigure = 1024,
    kField = 1026,
    kContent = 0xC0000000,
  };

  /// The root for the regions of a page.
  static std::shared_ptr<const RecognizedElement> Tree(const Region& regions, QPD_Dictionary* page);

  bool IsContent() const { return type == kContent; }

  uint32_t type = kDocument;
  FloatRect box;
  /// Null for the root.
  const RecognizedElement* parent = nullptr;
  std::vector<std::unique_ptr<RecognizedElement>> kids;
  /// For cells.
  int rowSpan = 1;
  int columnSpan = 1;
  /// For content.
  RegionContent content;
  /// For the root.
  QPD_Dictionary* page = nullptr;

 private:
  RecognizedElement* Add(uint32_t type, const FloatRect& box);
  void AddRegion(const Region& region);
};

/// A place in a tree; empty without one.
struct ElementPlace {
  std::shared_ptr<const RecognizedElement> tree;
  const RecognizedElement* element = nullptr;
};

}  // namespace host
