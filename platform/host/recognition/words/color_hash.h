// Hashes of colours, which tell them apart.
#pragma once

#include <cstdint>

#include "platform/host/content/page_object.h"

namespace host {

/// Returns the hash of a colour. Null is black, as the graphics state begins.
inline uint64_t HashOf(const Color* color) {
  static const std::vector<double> kBlack = {0};
  const std::vector<double>& components = color ? color->components : kBlack;
  uint64_t hash = 0xCBF29CE484222325;
  for (const double& component : components)
    // Equal components are a gray and count once, so that black and white are the same in all colour spaces.
    if (component != components.front() || &component == &components.front())
      hash = (hash ^ static_cast<uint64_t>(component * 255 + 0.5)) * 0x100000001B3;
  return hash;
}

/// Returns the hash of white, the colour of the paper.
inline uint64_t HashOfPaper() {
  Color white;
  white.components = {1};
  return HashOf(&white);
}

/// Returns the hash of the colour that the object is filled with.
inline uint64_t ColorOf(const QPD_PageObject& object) { return HashOf(object.state->fill.get()); }

}  // namespace host
