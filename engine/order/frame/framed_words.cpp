#include "engine/order/frame/framed_words.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <ranges>
#include <set>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/tagtree/row_nodes.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/arrays.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/scripts.h"
#include "platform/interface/text_page.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

using Line = std::vector<FramedWords::Word>;
/// The matrix from the list of each text to the page.
using Matrices = std::unordered_map<QPD_PageObject*, FloatMatrix>;

/// Returns the character. It is 0 for a blank without a text, which only spaces out the letters of its word. Some fonts
/// give a blank together with a letter.
char16_t ReadSign(QS_DWordArray* codes) {
  char16_t sign = 0;
  for (int i = 0, count = DWordArrayGetSize(codes); i < count && (i == 0 || IsSpace(sign)); ++i)
    sign = static_cast<char16_t>(DWordArrayGetAt(codes, i));
  return sign;
}

class LineReader {
 public:
  explicit LineReader(Matrices& matrices) : matrices_(matrices) {}

  std::vector<Line> Read(QPD_TextPage* textPage) {
    const HostHolder<DWordArrayDestroy> codes(DWordArrayNew());
    for (int i = 0, count = PDFTextPageCountChars(textPage); i < count; ++i) {
      TextPageCharInfo info;
      info.codes = codes;
      PDFTextPageGetCharInfo(textPage, i, &info);
      const char16_t character = ReadSign(codes);
      if (character == u'\n') lines_.emplace_back();
      if (!info.object || IsSpace(character)) {
        last_ = {};
        continue;
      }
      Add(info, IsIdeographic(character));
      last_ = IsIdeographic(character) ? TextPageCharInfo() : info;
    }
    return std::move(lines_);
  }

 private:
  void Add(const TextPageCharInfo& info, bool beginsWord) {
    const bool beginsLine = last_.object && last_.object != info.object && StandsElsewhere(info);
    if (beginsLine) lines_.emplace_back();
    if (beginsLine || beginsWord || !last_.object) lines_.back().emplace_back();
    const int last = info.index + std::max(info.count, 1) - 1;
    auto& [first, end] = lines_.back().back().try_emplace(info.object, info.index, last).first->second;
    first = std::min(first, info.index);
    end = std::max(end, last);
  }

  /// Whether the character stands apart from the one before it. Where a soft hyphen divides a word, the text has no
  /// line end, so only this tells that a line begins.
  bool StandsElsewhere(const TextPageCharInfo& info) {
    const FloatRect before = GetBox(last_), next = GetBox(info);
    return HasExtent(before) && HasExtent(next) &&
           GetGap(before, next) > std::max(before.top - before.bottom, next.top - next.bottom);
  }

  FloatRect GetBox(const TextPageCharInfo& info) {
    return GetCharRangeBox(info.object, info.index, info.index, matrices_[info.object], CharacterBox::kFont);
  }

  Matrices& matrices_;
  std::vector<Line> lines_ = std::vector<Line>(1);
  TextPageCharInfo last_;
};

/// The words of a line with their boxes, and what a frame means of them.
struct FramedLine {
  Line words;
  std::vector<FloatRect> boxes;
  std::vector<bool> areMeant;
  bool isUpright = false;

  /// Finds the words that the frame means. A word counts by its middle. Letters with tails and tall ones have theirs at
  /// different heights, but a frame means a line, or the part that it reaches over, as a whole. Beside a large number
  /// two lines may look like one.
  void FindMeant(const FloatRect& frame) {
    const FloatRect line = Unite(boxes);
    isUpright = line.right - line.left < line.top - line.bottom;
    const auto across = isUpright ? &FloatPoint::x : &FloatPoint::y;
    std::vector<FloatRect> framed;
    std::ranges::copy_if(boxes, std::back_inserter(framed), [&](const FloatRect& word) { return Meet(word, frame); });
    areMeant.assign(boxes.size(), false);
    if (framed.empty()) return;
    const auto usual = framed.begin() + std::ssize(framed) / 2;
    std::ranges::nth_element(framed, usual, {}, [&](const FloatRect& word) { return GetCentre(word).*across; });
    const float height = GetCentre(*usual).*across;
    const auto sizeOf = [&](const FloatRect& word) {
      return isUpright ? word.right - word.left : word.top - word.bottom;
    };
    // A large initial stands beside several lines and tells the height of none.
    const auto isAsLarge = [&](const FloatRect& word) { return 2 * sizeOf(word) > sizeOf(*usual); };
    const bool isInitial = std::ranges::count_if(boxes, isAsLarge) == 1;
    for (size_t i = 0; i < boxes.size(); ++i) {
      FloatPoint middle = GetCentre(boxes[i]);
      if (!isInitial && std::abs(middle.*across - height) < std::max(sizeOf(boxes[i]), sizeOf(*usual)))
        middle.*across = height;
      areMeant[i] = HasExtent(boxes[i]) && FloatRectContainsPoint(frame, middle.x, middle.y);
    }
  }

  /// Whether at least half of the words that are meant lie wholly in the frame. A comma may lie in it though its edge
  /// runs through the words of the line.
  bool LiesIn(const FloatRect& frame) const {
    int meant = 0, inside = 0;
    for (size_t i = 0; i < boxes.size(); ++i) {
      meant += areMeant[i];
      inside += areMeant[i] && FloatRectContains(frame, boxes[i]);
    }
    return inside > 0 && 2 * inside >= meant;
  }

  /// Whether the word stands right beside the one before it.
  bool GoesOnAt(size_t i) const {
    return i > 0 && i < boxes.size() && GetGap(boxes[i - 1], boxes[i]) < boxes[i].top - boxes[i].bottom;
  }

  /// Whether a word that is not meant stands right beside one that is.
  bool GoesOnOutside() const {
    for (size_t i = 1; i < boxes.size(); ++i)
      if (areMeant[i - 1] != areMeant[i] && GoesOnAt(i)) return true;
    return false;
  }

  /// Returns the word at an end of the line that the edge runs through, when the word beside it is meant; -1 for none.
  int FindCutEnd(const FloatRect& frame, float FloatRect::*edge) const {
    const bool isAcross = edge == &FloatRect::left || edge == &FloatRect::right;
    for (size_t i = 0; i < boxes.size() && isAcross != isUpright; ++i) {
      const auto [from, to] =
          isAcross ? std::pair(boxes[i].left, boxes[i].right) : std::pair(boxes[i].bottom, boxes[i].top);
      if (from >= frame.*edge || frame.*edge >= to || GoesOnAt(i) == GoesOnAt(i + 1)) continue;
      if (areMeant[GoesOnAt(i) ? i - 1 : i + 1]) return static_cast<int>(i);
    }
    return -1;
  }

  /// Takes all words from `begin` to `end` when some are meant and the middle of all lies within the frame.
  void TakeWhole(size_t begin, size_t end, const FloatRect& frame) {
    const auto first = areMeant.begin() + begin, last = areMeant.begin() + end;
    const FloatPoint middle = GetCentre(Unite({boxes.begin() + begin, boxes.begin() + end}));
    const bool isInside =
        isUpright ? frame.bottom < middle.y && middle.y < frame.top : frame.left < middle.x && middle.x < frame.right;
    if (isInside && std::find(first, last, true) != last) std::fill(first, last, true);
  }
};

/// Treats the ends of all lines alike that one edge runs through: when it takes the longer words there, it takes the
/// short ones, too.
void TakeCutEnds(std::vector<FramedLine>& lines, const FloatRect& frame) {
  for (const auto edge : {&FloatRect::left, &FloatRect::right, &FloatRect::bottom, &FloatRect::top}) {
    const auto isTaken = [&](const FramedLine& line) {
      const int end = line.FindCutEnd(frame, edge);
      return end >= 0 && line.areMeant[end];
    };
    if (std::ranges::none_of(lines, isTaken)) continue;
    for (FramedLine& line : lines)
      if (const int end = line.FindCutEnd(frame, edge); end >= 0) line.areMeant[end] = true;
  }
}

/// Returns the cell of each text object that is in a table.
std::unordered_map<QPD_PageObject*, ITagTree::Node> FindCells(QPD_Page* page) {
  std::unordered_map<QPD_PageObject*, ITagTree::Node> cells;
  const auto tree = FindTagTree(PDFPageGetDocument(page));
  if (!tree) return cells;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    for (const ListedObject& listed : ListObjects(list)) {
      const auto reference = tree->FindObjectContentRefRaw(PDFPageGetDict(page), list, listed.object);
      if (const auto cell = reference ? FindCellAround(reference) : nullptr) cells.emplace(listed.object, cell);
    }
  });
  return cells;
}

/// Takes each cell as a whole when the frame holds several cells, even where its edge cuts off their ends.
void TakeWholeCells(QPD_Page* page, std::vector<FramedLine>& lines, const FloatRect& frame) {
  const auto cells = FindCells(page);
  const auto findCell = [&](const FramedWords::Word& word) {
    const auto cell = cells.find(word.begin()->first);
    return cell == cells.end() ? nullptr : cell->second;
  };
  std::set<ITagTree::Node> framed;
  for (const FramedLine& line : lines)
    for (size_t i = 0; i < line.words.size(); ++i)
      if (line.areMeant[i]) framed.insert(findCell(line.words[i]));
  framed.erase(nullptr);
  if (framed.size() < 2) return;
  for (FramedLine& line : lines) {
    for (size_t begin = 0, end = 0; begin < line.words.size(); begin = end) {
      const ITagTree::Node cell = findCell(line.words[begin]);
      while (end < line.words.size() && findCell(line.words[end]) == cell) ++end;
      if (cell) line.TakeWhole(begin, end, frame);
    }
  }
}

}  // namespace

FramedWords::FramedWords(QPD_Page* page, const FloatRect& frame) {
  const HostHolder<PDFTextPageRelease> textPage(PDFTextPageNew(page, 0));
  if (!textPage || !PDFTextPageParse(textPage)) return;
  Matrices matrices;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) matrices.emplace(listed.object, matrix);
  });
  std::vector<FramedLine> lines;
  for (Line& words : LineReader(matrices).Read(textPage)) {
    FramedLine& line = lines.emplace_back();
    for (const Word& word : words) {
      FloatRect& box = line.boxes.emplace_back();
      for (const auto& [text, entries] : word) {
        entries_.try_emplace(text, -1, -1);
        box = FloatRectUnion(
            box, GetCharRangeBox(text, entries.first, entries.second, matrices[text], CharacterBox::kGlyph));
      }
    }
    line.words = std::move(words);
    line.FindMeant(frame);
  }
  TakeCutEnds(lines, frame);
  TakeWholeCells(page, lines, frame);
  const bool holdsWords = std::ranges::any_of(lines, [&](const FramedLine& line) { return line.LiesIn(frame); });
  std::vector<Word> hidden;
  for (const FramedLine& line : lines) {
    // The frame may be meant for a short line and cut the longer one beside it along and across.
    const bool isCut = holdsWords && !line.LiesIn(frame) && line.GoesOnOutside();
    for (size_t i = 0; i < line.words.size(); ++i) {
      if (!HasExtent(line.boxes[i])) {
        hidden.push_back(line.words[i]);
      } else if (line.areMeant[i] && !isCut) {
        Take(line.words[i]);
      }
    }
  }
  for (const Word& word : hidden) TakeAlong(word);
  for (const Word& word : hidden | std::views::reverse) TakeAlong(word);
}

void FramedWords::Take(const Word& word) {
  for (const auto& [text, entries] : word) {
    auto& [first, last] = entries_[text];
    first = first < 0 ? entries.first : std::min(first, entries.first);
    last = std::max(last, entries.second);
  }
}

void FramedWords::TakeAlong(const Word& hidden) {
  for (const auto& [text, entries] : hidden) {
    auto& [first, last] = entries_[text];
    if (first < 0) continue;
    if (last < entries.first && HoldsNothingVisible(text, last + 1, entries.first)) last = entries.second;
    if (entries.second < first && HoldsNothingVisible(text, entries.second + 1, first)) first = entries.first;
  }
}

std::optional<std::pair<int, int>> FramedWords::Find(QPD_PageObject* text) const {
  const auto entries = entries_.find(text);
  return entries == entries_.end() ? std::nullopt : std::optional(entries->second);
}

}  // namespace lumarch
