// Takes the content of a page apart, forms included.
#pragma once

#include <span>
#include <unordered_map>

#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/scans/scanned_texts.h"
#include "platform/host/text_page/placed_texts.h"

namespace host {

/// Returns what the document itself says of the artifact that the object belongs to; null where it says nothing.
const QPD_Dictionary* ArtifactOf(const QPD_PageObject& object);

class PieceReader {
 public:
  explicit PieceReader(PagePieces* out) : out_(*out) {}

  /// Reads the texts of the page. Artifacts of a selection count as text, for whoever selects them wants to read them.
  void ReadTexts(const QPD_PageObjectHolder& content, bool isSelection);
  void ReadTexts(std::span<const PlacedText> texts);
  /// Reads rules, boxes and drawings. Whatever lies outside `seen` is left out.
  void ReadGraphics(const QPD_PageObjectHolder& content, const Matrix& placement, const FloatRect& seen);

 private:
  void ReadText(const PlacedText& text, const ScannedTexts& scanned);
  void AddPath(QPD_PageObject* object, const Matrix& placement, const FloatRect& seen);
  /// Adds a line, or a box so thin that it looks like one.
  void AddRule(const FloatRect& box, double stroke, QPD_PageObject* object);
  void AddLines(const std::vector<FloatPoint>& outline, double width, QPD_PageObject* object);

  PagePieces& out_;
  int visited_ = 0;
  /// Whether the form that is being read is painted through a soft mask.
  bool isMasked_ = false;
  /// For each text object the index behind its last piece.
  std::unordered_map<const QPD_PageObject*, int> textEnds_;
  int textsBefore_ = 0;
  /// The index behind the last drawing that is a line.
  size_t lineEnd_ = 0;
};

}  // namespace host
