#include "platform/host/recognition/figures/figure_labels.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool GoesOnInLine(const TextPiece& piece, const TextPiece& next) {
  return piece.turn == next.turn && std::abs(piece.baseline - next.baseline) < piece.size / 2 &&
         Distance(piece.box, next.box) < piece.size;
}

/// A drawing with a caption may have two long labels: the names of its axes.
constexpr int kMostNames = 2;

bool IsCaptionOfPicture(const JoinedWords& words) { return NamesPicture(words.text) && IsCaption(words.text); }

/// Returns the end of the program text that begins there, the numbers of its lines included. Lines of a program stand
/// right below each other, which labels seldom do.
size_t EndOfProgram(const std::vector<TextPiece>& texts, size_t first) {
  constexpr double kNextLine = 3;  // of the size: there may be an empty one between
  const double size = texts[first].size;
  FloatRect program = texts[first].box;
  size_t end = first + 1;
  for (size_t i = end; i < texts.size(); ++i) {
    const TextPiece& next = texts[i];
    if (next.isFixed && next.size == size) {
      const double distance = std::abs(next.baseline - texts[end - 1].baseline);
      if (distance > kNextLine * size || (distance > size / 2 && !AreStacked(next.box, program))) break;
      program = Union(program, next.box);
      end = i + 1;
    } else if (HasLetter(next.text)) {
      break;
    }
  }
  return end;
}

/// Marks the texts of programs that go on outside the drawing.
std::vector<bool> FindProgramsBeyond(const std::vector<TextPiece>& texts, const FloatRect& drawn) {
  std::vector<bool> isBeyond(texts.size());
  for (size_t first = 0, end; first < texts.size(); first = end) {
    end = texts[first].isFixed ? EndOfProgram(texts, first) : first + 1;
    const auto isOutside = [&](const TextPiece& text) {
      return text.isFixed && HasLetter(text.text) && !HoldsCenter(drawn, text.box);
    };
    if (std::any_of(texts.begin() + first, texts.begin() + end, isOutside))
      std::fill(isBeyond.begin() + first, isBeyond.begin() + end, true);
  }
  return isBeyond;
}

/// A run of texts that go on in one line.
struct LabelLine {
  size_t first;
  size_t end;
  /// Whether all of them lie in the drawing.
  bool isInside;
};

/// Whether these are two lines of several words, one right below the other, in letters of one size.
bool AreOneParagraph(const std::vector<TextPiece>& texts, const LabelLine& upper, const LabelLine& lower) {
  constexpr size_t kFewestWords = 4;
  constexpr double kNextLine = 1.6;  // of the size
  constexpr float kFlush = 0.5;
  const TextPiece& above = texts[upper.first];
  const TextPiece& below = texts[lower.first];
  const double step = above.baseline - below.baseline;
  return upper.end - upper.first >= kFewestWords && lower.end - lower.first >= kFewestWords &&
         above.size == below.size && above.turn == 0 && below.turn == 0 && step > 0 && step < kNextLine * above.size &&
         std::abs(above.box.left - below.box.left) < kFlush;
}

}  // namespace

/// Texts that go on outside the figure, that label a field, or that are a caption in its frame are no labels.
std::vector<int> FigureLabels::Find(const FloatRect& figure, const FloatRect& drawn) {
  if (const std::optional<std::vector<int>> notes = NotesIn(drawn)) return *notes;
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
  const std::vector<bool> isBeyond = FindProgramsBeyond(texts, drawn);
  LabelLine before = {};
  for (size_t first = 0, end; first < texts.size(); first = end) {
    for (end = first + 1; end < texts.size() && GoesOnInLine(texts[end - 1], texts[end]);) ++end;
    const LabelLine line = {first, end, std::all_of(texts.begin() + first, texts.begin() + end, isInside)};
    if (before.end > 0 && line.isInside != before.isInside && AreOneParagraph(texts, before, line)) return {};
    before = line;
    if (isBeyond[first] || !line.isInside) continue;
    if (end - first > 1 && NamesObject(texts[first].text + u' ' + texts[first + 1].text)) continue;
    for (size_t i = first; i < end; ++i) labels.push_back(static_cast<int>(i));
  }
  return labels;
}

std::optional<std::vector<int>> FigureLabels::NotesIn(const FloatRect& drawn) const {
  std::optional<std::vector<int>> notes;
  for (const Chart& chart : charts_) {
    if (!chart.isScore || !HoldsCenter(drawn, chart.box)) continue;
    if (!notes) notes.emplace();
    notes->insert(notes->end(), chart.notes.begin(), chart.notes.end());
  }
  if (!notes) return {};
  std::ranges::sort(*notes);
  notes->erase(std::unique(notes->begin(), notes->end()), notes->end());
  return notes;
}

const std::vector<JoinedWords>& FigureLabels::Words() {
  // Both are parts of the letter size.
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
  int sentences = 0;
  bool hasCaption = false;
  for (const JoinedWords& words : Words()) {
    if (!HoldsCenter(frame, words.box)) continue;
    hasCaption |= IsCaptionOfPicture(words);
    sentences += !IsCaptionOfPicture(words) && IsSentence(words);
  }
  if (!hasCaption || sentences > kMostNames) return false;
  captioned_.push_back(frame);
  return true;
}

bool FigureLabels::HoldsSentence(const FloatRect& drawn) {
  const auto sentences = std::ranges::count_if(Words(), [&](const JoinedWords& words) {
    const auto isAround = [&](const FloatRect& frame) { return HoldsCenter(frame, words.box); };
    return HoldsCenter(drawn, words.box) && IsSentence(words) && !IsPlotted(words.box) &&
           std::ranges::none_of(captioned_, isAround);
  });
  return sentences > kMostNames || (sentences > 0 && !StandsOnCaption(drawn));
}

bool FigureLabels::StandsOnCaption(const FloatRect& drawn) {
  const JoinedWords* next = nullptr;
  for (const JoinedWords& words : Words())
    if (AreStacked(words.box, drawn) && words.box.top < drawn.bottom && (!next || words.box.top > next->box.top))
      next = &words;
  return next && IsCaptionOfPicture(*next);
}

}  // namespace host
