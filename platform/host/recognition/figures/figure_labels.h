// Tells the labels of a drawing from the text of the page. Nobody hears the words in a figure once it has an alternate
// text, so in doubt they are text.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

class FigureLabels {
 public:
  FigureLabels(const PagePieces& page, const std::vector<Chart>& charts) : page_(page), charts_(charts) {}

  /// Indexes into the texts of the page. None are labels where whole sentences are written, or where the drawing lies
  /// on a part of a paragraph; those of a chart and of a drawing with a caption may be long.
  std::vector<int> Find(const FloatRect& figure, const FloatRect& drawn);

  /// In the order of painting.
  const std::vector<JoinedWords>& Words();
  /// Is more written there than a label, however many lines it takes?
  bool IsSentenceOn(const FloatRect& ground);
  /// The numbers of a scale are many and no running text.
  bool IsPlotted(const FloatRect& text) const;
  /// True for a frame around a drawing and its caption, where at most two labels are long.
  bool IsCaptioned(const FloatRect& frame);
  /// More long lines than a drawing with its caption below it has; of any other one a single one.
  bool HoldsSentence(const FloatRect& drawn);
  /// Is the next thing written below it the caption of a picture?
  bool StandsOnCaption(const FloatRect& drawn);

 private:
  /// Nothing for a drawing that is no music.
  std::optional<std::vector<int>> NotesIn(const FloatRect& drawn) const;

  const PagePieces& page_;
  const std::vector<Chart>& charts_;
  std::vector<JoinedWords> words_;
  std::vector<FloatRect> captioned_;
};

}  // namespace host
