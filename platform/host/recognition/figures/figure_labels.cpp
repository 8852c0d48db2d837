#include "platform/host/recognition/figures/figure_labels.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"

namespace host {

namespace {

bool GoesOnInLine(const TextPiece& piece, const TextPiece& next) {
  return piece.turn == next.turn && std::abs(piece.baseline - next.baseline) < piece.size / 2 &&
         Distance(piece.box, next.box) < piece.size;
}

}  // namespace

/// Those stay text, too, that go on outside the figure, those that label a field, and a caption in its frame.
std::vector<int> FigureLabels::Find(const FloatRect& figure, const FloatRect& drawn) {
  const std::vector<TextPiece>& texts = page_.texts;
  const std::vector<FloatRect> fields = page_.Fields();
  std::vector<int> labels;
  if (std::ranges::any_of(fields, [&](const FloatRect& field) { return HoldsCenter(figure, field); }) ||
      HoldsSentence(drawn))
    return labels;
  const auto isInside = [&](const TextPiece& piece) {
    return !piece.isUnread && HoldsCenter(drawn, piece.box) &&
           std::ranges::none_of(fields,
                                [&](const FloatRect& field) { return Distance(field, piece.box) < piece.size; });
  };
  for (size_t first = 0, end; first < texts.size(); first = end) {
    for (end = first + 1; end < texts.size() && GoesOnInLine(texts[end - 1], texts[end]);) ++end;
    if (!std::all_of(texts.begin() + first, texts.begin() + end, isInside)) continue;
    if (end - first > 1 && NamesObject(texts[first].text + u' ' + texts[first + 1].text)) continue;
    for (size_t i = first; i < end; ++i) labels.push_back(static_cast<int>(i));
  }
  return labels;
}

const std::vector<JoinedWords>& FigureLabels::Words() {
  // Of the size.
  constexpr double kBlank = 1;
  constexpr double kOneRow = 0.5;
  if (words_.empty()) words_ = JoinWords(page_.texts, kBlank, kOneRow);
  return words_;
}

bool FigureLabels::IsSentenceOn(const FloatRect& ground) {
  double length = 0;
  for (const JoinedWords& words : Words())
    if (HoldsCenter(ground, words.box)) length += (words.box.right - words.box.left) / words.first->size;
  return length > kLongestLabel;
}

bool FigureLabels::IsPlotted(const FloatRect& text) const {
  return std::ranges::any_of(charts_,
                             [&](const Chart& chart) { return chart.HasAllLabels() && HoldsCenter(chart.box, text); });
}

bool FigureLabels::IsCaptioned(const FloatRect& frame) {
  constexpr int kMostNames = 2;
  int sentences = 0;
  bool hasCaption = false;
  for (const JoinedWords& words : Words()) {
    if (!HoldsCenter(frame, words.box)) continue;
    const bool isCaption = NamesPicture(words.text) && IsCaption(words.text);
    hasCaption |= isCaption;
    sentences += !isCaption && IsSentence(words);
  }
  if (!hasCaption || sentences > kMostNames) return false;
  captioned_.push_back(frame);
  return true;
}

bool FigureLabels::HoldsSentence(const FloatRect& drawn) {
  return std::ranges::any_of(Words(), [&](const JoinedWords& words) {
    const auto isAround = [&](const FloatRect& frame) { return HoldsCenter(frame, words.box); };
    return HoldsCenter(drawn, words.box) && IsSentence(words) && !IsPlotted(words.box) &&
           std::ranges::none_of(captioned_, isAround);
  });
}

}  // namespace host
