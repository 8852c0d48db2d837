#include "platform/host/recognition/lines/answer_rows.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_traits.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

struct WordInRow {
  /// The place of its first piece in the line.
  size_t piece = 0;
  /// The blank before it, in sizes of the text.
  double gap = 0;
  std::u16string text;
};

struct RowAnswer {
  LineLabel label;
  size_t word = 0;
};

/// The answers of one question. They may take several rows.
struct OpenAnswers {
  LineLabel last;
  double start = 0;
  double bodyStart = 0;
  double baseline = 0;
};

/// Returns the label that the word is in a row of answers. Beside others a capital letter is one without any sign, too.
LineLabel AnswerLabelOf(const std::u16string& word) {
  const bool isLetter = word.size() == 1 && IsCapital(word.front());
  const LineLabel label = LabelOf(isLetter ? word + u'\u3001' : word);
  return label.kind == LineLabel::kNumber && label.IsNumbering() ? label : LineLabel();
}

class AnswerRows {
 public:
  AnswerRows(const PagePieces& page, const std::vector<FloatRect>& pictures, bool isRightToLeft)
      : page_(page), pictures_(pictures), isRightToLeft_(isRightToLeft) {}

  std::vector<LayoutLine> Part(std::vector<LayoutLine> lines) {
    for (const LayoutLine& line : lines) {
      const std::u16string_view text = line.text;
      if (BeginsName(text.substr(0, text.find_first_of(u" 0123456789"))))  // "Fig.3" may have no blank
        captions_.push_back(line.box);
    }
    std::vector<LayoutLine> parted;
    for (LayoutLine& line : lines) {
      const std::vector<WordInRow> words = WordsOf(line);
      if (const std::vector<RowAnswer> answers = AnswersIn(line, words); !answers.empty()) {
        std::ranges::move(PartsOf(line, words, answers), std::back_inserter(parted));
        continue;
      }
      if (line.label.IsNumbering()) question_ = {line.start, line.bodyStart};
      parted.push_back(std::move(line));
    }
    return parted;
  }

 private:
  double StartOf(const FloatRect& box) const { return isRightToLeft_ ? -box.right : box.left; }
  double EndOf(const FloatRect& box) const { return isRightToLeft_ ? -box.left : box.right; }

  std::vector<WordInRow> WordsOf(const LayoutLine& line) const {
    std::vector<WordInRow> words;
    const TextPiece* last = nullptr;
    for (size_t i = 0; i < line.pieces.size(); ++i) {
      const TextPiece& piece = page_.texts[line.pieces[i]];
      const double gap = last ? StartOf(piece.box) - EndOf(last->box) : 0;
      if (!last || gap > kWordGap * piece.size) words.push_back({i, gap / line.look.size, {}});
      words.back().text += piece.text;
      last = &piece;
    }
    return words;
  }

  /// Returns the answers whose labels count on from that of the word `first`. Each has a text.
  static std::vector<RowAnswer> CountFrom(size_t first, const std::vector<WordInRow>& words) {
    const LineLabel start = AnswerLabelOf(words[first].text);
    if (start.kind == LineLabel::kNone) return {};
    std::vector<RowAnswer> answers = {{start, first}};
    for (size_t i = first + 2; i + 1 < words.size(); ++i)
      if (const LineLabel label = AnswerLabelOf(words[i].text); answers.back().label.IsFollowedBy(label))
        answers.push_back({label, i});
    return answers;
  }

  /// Whether the labels stand further apart from the words before them than these from each other. A sentence has the
  /// same blanks before "a)" and "b)" as between its other words, or hardly wider ones. The first answer may stand
  /// right behind the question.
  static bool StandApart(const std::vector<RowAnswer>& answers, const std::vector<WordInRow>& words, bool isFirstRow) {
    constexpr double kNarrowest = 0.6;  // of the size
    constexpr double kClearlyWider = 2;
    double narrowest = std::numeric_limits<double>::max();
    double widestInText = kNarrowest / kClearlyWider;
    auto answer = answers.begin();
    for (size_t i = 1; i < words.size(); ++i) {
      while (answer != answers.end() && answer->word + 1 < i) ++answer;
      const bool isLabel = answer != answers.end() && answer->word == i;
      const bool isBehindLabel = answer != answers.end() && answer->word + 1 == i;
      if (isLabel && !(isFirstRow && answer == answers.begin())) narrowest = std::min(narrowest, words[i].gap);
      if (!isLabel && !isBehindLabel) widestInText = std::max(widestInText, words[i].gap);
    }
    return narrowest > kClearlyWider * widestInText;
  }

  static bool IsRightBelow(const FloatRect& lower, const FloatRect& upper, double size) {
    constexpr double kFarthest = 3;  // of the size
    const double gap = upper.bottom - lower.top;
    return gap > -size && gap < kFarthest * size && upper.left < lower.right && upper.right > lower.left;
  }

  /// Whether the line names pictures that stand side by side. These have their names right below them, in one line or
  /// two, or by their caption: "(a) Before (b) Behind".
  bool NamesPictures(const LayoutLine& line) const {
    const double size = line.look.size;
    return std::ranges::any_of(pictures_,
                               [&](const FloatRect& picture) { return IsRightBelow(line.box, picture, size); }) ||
           std::ranges::any_of(captions_, [&](const FloatRect& caption) {
             return IsRightBelow(line.box, caption, size) || IsRightBelow(caption, line.box, size);
           });
  }

  std::vector<RowAnswer> AnswersIn(const LayoutLine& line, const std::vector<WordInRow>& words) const {
    constexpr double kNextRow = 3;  // of the size: an answer may take two lines
    if (line.isFormula || line.look.isFixed || line.points > 0) return {};
    const bool isBelowRow =
        open_ && open_->baseline > line.baseline && open_->baseline - line.baseline < kNextRow * line.look.size;
    const auto endsInStop = [](std::u16string_view text) {  // empty where a font doesn't say what its signs mean
      return !text.empty() && IsStop(text.back()) && !KeepsSentenceOpen(text.back());
    };
    for (size_t first = 0; first + 1 < words.size(); ++first) {
      std::vector<RowAnswer> answers = CountFrom(first, words);
      if (answers.empty()) continue;
      const bool isNextRow = isBelowRow && open_->last.IsFollowedBy(answers.front().label);
      const bool isBehindStop = first == 0 || endsInStop(words[first - 1].text);
      const bool isFirstRow = answers.size() > 1 && answers.front().label.value == 1 && isBehindStop;
      if ((isNextRow || isFirstRow) && StandApart(answers, words, !isNextRow))
        return NamesPictures(line) ? std::vector<RowAnswer>() : answers;
    }
    return {};
  }

  /// Returns where the answers of a question begin. They may stand further left than its text, but behind its number,
  /// and then count as flush with the text.
  double StartBelowQuestion(const LayoutLine& answer) const {
    const bool isBehindNumber = answer.start > question_.start + answer.look.size / 2;
    return isBehindNumber && answer.start < question_.bodyStart ? question_.bodyStart : answer.start;
  }

  std::vector<LayoutLine> PartsOf(const LayoutLine& line, const std::vector<WordInRow>& words,
                                  const std::vector<RowAnswer>& answers) {
    if (!traits_) traits_.emplace(page_, isRightToLeft_);
    std::vector<LayoutLine> parts;
    if (answers.front().word > 0) parts.push_back(Take(line, 0, words[answers.front().word].piece));
    const bool isFirstRow = answers.front().label.value == 1;
    for (size_t i = 0; i < answers.size(); ++i) {
      const size_t begin = words[answers[i].word].piece;
      const size_t body = words[answers[i].word + 1].piece;
      const size_t end = i + 1 < answers.size() ? words[answers[i + 1].word].piece : line.pieces.size();
      LayoutLine& part = parts.emplace_back(Take(line, begin, end));
      if (i == 0 && isFirstRow) {
        const double start = parts.size() > 1 ? parts.front().bodyStart : StartBelowQuestion(part);
        open_ = {{}, start, start + StartOf(page_.texts[line.pieces[body]].box) - part.start, 0};
      }
      part.label = answers[i].label;
      part.labelPieces = static_cast<int>(body - begin);
      part.start = open_->start;
      part.bodyStart = open_->bodyStart;
    }
    for (size_t i = 1; i < parts.size(); ++i) parts[i].isBehindAnswer = true;
    parts.back().valueStart = line.valueStart;
    open_->last = answers.back().label;
    open_->baseline = line.baseline;
    return parts;
  }

  LayoutLine Take(const LayoutLine& line, size_t begin, size_t end) const {
    LayoutLine part = line;
    part.pieces.assign(line.pieces.begin() + begin, line.pieces.begin() + end);
    part.box = {};
    for (const int piece : part.pieces) part.box = Union(part.box, page_.texts[piece].box);
    traits_->Read(&part);
    return part;
  }

  const PagePieces& page_;
  const std::vector<FloatRect>& pictures_;
  std::vector<FloatRect> captions_;
  const bool isRightToLeft_;
  std::optional<LineTraits> traits_;
  std::optional<OpenAnswers> open_;
  /// Where the last numbered line begins, and where its text does.
  struct {
    double start = 0;
    double bodyStart = 0;
  } question_;
};

}  // namespace

void PartAnswers(const PagePieces& page, const std::vector<FloatRect>& pictures, bool isRightToLeft,
                 std::vector<LayoutLine>* lines) {
  *lines = AnswerRows(page, pictures, isRightToLeft).Part(std::move(*lines));
}

}  // namespace host
