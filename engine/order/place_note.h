// What artifacts keep of the place in the structure that their content had, as an entry of their properties.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/content/content_marks.h"

namespace lumarch {

/// Names no element: those may be gone, or be another document's when pages are taken out. What was heard right before
/// and behind the content can be found again, also when it is in the background by now and has a note itself.
struct PlaceNote {
  struct Neighbour {
    /// Counted from the page of the note.
    int page;
    FloatRect box;
    /// How many of the elements around the content were around it, too, from the top.
    int shared;

    bool operator==(const Neighbour& other) const;
  };

  /// Of the paragraph, picture or the like that the content was all of; empty without one.
  std::u16string type;
  /// Those of the elements around it, from the top.
  std::vector<std::u16string> path;
  std::optional<Neighbour> before, behind;

  bool operator==(const PlaceNote&) const = default;

  /// Without a value for an object that keeps no note, or a damaged one, which any file may bring.
  static std::optional<PlaceNote> Read(QPD_PageObject* object);
  /// A new artifact with the note.
  MarkItem AddTo(const MarkItem& artifact) const;
};

}  // namespace lumarch
