// The layout of a page as its operations show it: elements, and leaves that are content.
//
// References share the tree, so that one of them stays good after the structure was released.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/host/recognition/region.h"
#include "platform/interface/layout_recognition.h"

namespace host {

struct RecognizedElement {
  using enum recognized::Type;

  /// Makes elements of the regions of a page and returns their root.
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

/// Refers to an element and keeps its tree alive. Both are null for a place that refers to nothing.
struct ElementPlace {
  std::shared_ptr<const RecognizedElement> tree;
  const RecognizedElement* element = nullptr;
};

}  // namespace host
