// What somebody has written for the figures of a document whose tags are made anew.
#pragma once

#include <string>
#include <vector>

#include "engine/check/finding_places.h"
#include "engine/document/document_record.h"

namespace accessibility_plugin {

class FigureTexts {
 public:
  /// Keeps the alternate texts that the figures have now.
  explicit FigureTexts(QPD_Document* document);

  /// Gives each text to the new figure in its place. Where there is none, it makes a figure for the text.
  void GiveBack();

 private:
  struct Text {
    lumarch::FindingPlace place;
    std::u16string text;
  };

  void GiveToFigures();
  void AddFigure(const Text& text) const;

  lumarch::DocumentReference document_;
  std::vector<Text> texts_;
};

}  // namespace accessibility_plugin
