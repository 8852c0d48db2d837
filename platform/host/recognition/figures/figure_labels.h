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

  /// Returns the labels as indexes into the texts of the page. Where whole sentences are written, or where the drawing
  /// lies on a part of a paragraph, there are none. Labels of a chart, or of a drawing with a caption, may be long.
  std::vector<int> Find(const FloatRect& figure, const FloatRect& drawn);

  /// Returns the words of the page in the order of painting.
  const std::vector<JoinedWords>& Words();
  /// Whether more is written there than a label, however many lines it takes.
  bool IsSentenceOn(const FloatRect& ground);
  /// Whether the text lies in a chart that all texts in its box belong to. The numbers of a scale are many, but no
  /// running text.
  bool IsPlotted(const FloatRect& text) const;
  /// Whether the frame holds a drawing with its caption, and at most two long labels. Remembers such frames.
  bool IsCaptioned(const FloatRect& frame);
  /// Whether long lines are written there that are no labels: more than two if a caption stands below, otherwise any.
  bool HoldsSentence(const FloatRect& drawn);
  /// Whether the next words below the drawing are the caption of a picture.
  bool StandsOnCaption(const FloatRect& drawn);

 private:
  /// Returns the notes of the music there, or nothing if the drawing is no music.
  std::optional<std::vector<int>> NotesIn(const FloatRect& drawn) const;

  const PagePieces& page_;
  const std::vector<Chart>& charts_;
  std::vector<JoinedWords> words_;
  std::vector<FloatRect> captioned_;
};

}  // namespace host
