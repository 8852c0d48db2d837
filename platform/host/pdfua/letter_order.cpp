/*
 * Cuts tagged text objects of a content list into pieces and puts these back in order from left to
 * right. WeaveTaggedLetters gathers the lists, then WeaveLetters walks each one for runs of
 * neighbouring texts that share a marked content id and fill gaps of the run's first text. Woven
 * does the cutting for such a run. When it returns nothing, the run stays as it was, and a list
 * without a woven run is not arranged anew.
 */
#include "platform/host/pdfua/letter_order.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/text_page/placed_text.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// True when some text runs from the right. Such lines are painted in any order, and their numbers and signs do not
/// tell that they run so.
bool HasTextFromRight(const std::vector<ListedObject>& objects) {
  return std::ranges::any_of(objects, [](const ListedObject& listed) {
    return listed.object->Type() == kPageObjectText &&
           HasLettersFromRight(static_cast<const TextObject&>(*listed.object));
  });
}

/// One character, or several that stand side by side.
struct Letters {
  size_t text;
  // Counts all entries of the text, kernings included, since Cut takes the same numbers.
  int first;
  double start;
};

/// The texts of one line, cut and sorted from left to right. Nothing for a text that runs back and forth.
std::vector<std::unique_ptr<TextObject>> Woven(std::span<const PlacedText> texts) {
  std::vector<Letters> letters;
  for (size_t text = 0; text < texts.size(); ++text)
    for (int i = 0; i < std::ssize(texts[text].object->Entries()); ++i)
      if (!texts[text].object->Entries()[i].IsKerning()) letters.push_back({text, i, texts[text].StartOf(i)});
  std::ranges::stable_sort(letters, {}, &Letters::start);
  const auto isBesideLast = [](const Letters& last, const Letters& next) {
    return last.text == next.text && last.first < next.first;
  };
  // Keeps only the first letter of each stretch from one text. With letters of text 0 at 0, 10 and
  // 30 and one of text 1 at 20, this leaves entry 0 of text 0, entry 0 of text 1 and entry 2 of
  // text 0, so text 0 is cut at 2.
  const auto end = std::unique(letters.begin(), letters.end(), isBesideLast);
  letters.erase(end, letters.end());

  std::vector<std::vector<int>> cuts(texts.size());
  for (const Letters& part : letters) cuts[part.text].push_back(part.first);
  std::vector<std::vector<std::unique_ptr<TextObject>>> parts;
  for (size_t text = 0; text < texts.size(); ++text) {
    // The parts are handed out below in rising order from entry 0, so a text whose stretches come
    // otherwise cannot be woven.
    if (!std::ranges::is_sorted(cuts[text]) || cuts[text].front() != 0) return {};
    cuts[text].erase(cuts[text].begin());
    parts.push_back(texts[text].object->Cut(cuts[text]));
  }
  std::vector<size_t> next(texts.size());
  std::vector<std::unique_ptr<TextObject>> woven;
  for (const Letters& part : letters) woven.push_back(std::move(parts[part.text][next[part.text]++]));
  return woven;
}

void WeaveLetters(QPD_PageObjectHolder* list) {
  const std::vector<ListedObject> before = list->Listed();
  std::vector<ListedObject> objects;
  bool isWoven = false;
  // Worked out at the first text that fits into a gap, and then kept for the whole list.
  std::optional<bool> hasTextFromRight;
  const auto mayRunFromRight = [&] {
    if (!hasTextFromRight) hasTextFromRight = HasTextFromRight(before);
    return *hasTextFromRight;
  };
  const auto textAt = [&before](size_t i) -> const TextObject* {
    const bool isTagged = before[i].object->Type() == kPageObjectText && McidOf(before[i].marks) >= 0;
    return isTagged ? static_cast<const TextObject*>(before[i].object) : nullptr;
  };
  for (size_t first = 0, end; first < before.size(); first = end) {
    end = first + 1;
    std::vector<PlacedText> line;
    if (const TextObject* text = textAt(first)) line.emplace_back(text, Matrix());
    for (; !line.empty() && end < before.size(); ++end) {
      const TextObject* text = textAt(end);
      if (!text || McidOf(before[end].marks) != McidOf(before[first].marks)) break;
      const PlacedText placed(text, Matrix());
      if (!placed.FillsGapsOf(line.front()) || mayRunFromRight()) break;
      line.push_back(placed);
    }
    std::vector<std::unique_ptr<TextObject>> parts;
    if (line.size() > 1) parts = Woven(line);
    isWoven |= !parts.empty();
    if (parts.empty()) objects.insert(objects.end(), before.begin() + first, before.begin() + end);
    // The parts take over the marks of the first text, whose id the whole run shares. No smart
    // pointer owns them between release and Arrange, which is sure to run, since isWoven is true
    // by now.
    for (std::unique_ptr<TextObject>& part : parts) objects.push_back({part.release(), before[first].marks, 0});
  }
  if (isWoven) list->Arrange(objects);
}

}  // namespace

void WeaveTaggedLetters(QPD_Document& document) {
  // Gathered first, since weaving changes the lists that ForAllObjects is walking.
  std::vector<QPD_PageObjectHolder*> lists;
  ForAllObjects(document, QPD_StructTree::Of(&document), [&lists](const PaintedObject& painted) {
    const bool isNew = lists.empty() || lists.back() != painted.list;
    if (isNew && painted.object->Type() == kPageObjectText && painted.list->CanWrite()) lists.push_back(painted.list);
  });
  for (QPD_PageObjectHolder* list : lists) WeaveLetters(list);
}

}  // namespace host
