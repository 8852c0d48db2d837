/*
 * Cuts texts where they go on behind a gap and gives the part behind it marked content of its own.
 * The gaps of a page are the boxes of its fields and of the printed words; texts are gathered only
 * for pages that have one. All cuts of a page are found before its first list is rearranged,
 * because they are keyed by pointers to the objects that rearranging replaces. The new references
 * stand right behind the old one in the same parent, so the order of reading stays as it was.
 */
#include "platform/host/pdfua/text_gaps.h"

#include <algorithm>
#include <map>
#include <memory>
#include <set>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/sequence_maker.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Texts with the letters that follow a gap, by their places in the text.
using Cuts = std::map<const QPD_PageObject*, std::set<int>>;

/// Whether the character is one that is printed for a pen, such as a dot or an empty box.
bool IsSign(const TextObject& text, int entry) {
  // Without a font the answer is false, and the letter counts as real text that fills the gap.
  const auto& font = text.State().font;
  return font && !HasLetterOrDigit(font->Unicode(text.Entries()[entry].code));
}

/// Finds the texts that go on behind the printed words or the field, and adds the letters with which they do.
void AddCuts(const FloatRect& gap, const std::vector<PaintedObject>& texts, Cuts* cuts) {
  // A text lies on the line of the gap when its box spans this height. A gap from 100 to 112 gives
  // 106, so a text from 98 to 110 is on the line and one from 80 to 92 is below it.
  const float height = (gap.bottom + gap.top) / 2;
  // The marked content of the last letter in front of the gap, or null once other text has come
  // between. It is carried from one text to the next, so the result depends on the order of
  // `texts`.
  const QPD_StructNode* sequenceInFront = nullptr;
  for (const PaintedObject& painted : texts) {
    const FloatRect line = painted.toPage.Box(painted.object->Box());
    if (line.bottom > height) continue;
    if (line.top < height) {
      // The sentence goes on in a lower line: the whole text follows the gap, which the cut 0
      // says. Only the first text below can do so, since the state is cleared next.
      if (sequenceInFront == painted.reference) (*cuts)[painted.object].insert(0);
      sequenceInFront = nullptr;
      continue;
    }
    const auto& text = static_cast<const TextObject&>(*painted.object);
    for (int i = 0; i < std::ssize(text.Entries()); ++i) {
      const FloatRect letter = painted.toPage.Box(text.CharBox(i));
      if (IsEmpty(letter)) continue;
      // This has to come before the state is updated. With a gap from 200 to 260, a letter that
      // starts at 263 is cut here and then sets the state to null, so the letters after it are not
      // cut again.
      if (letter.left >= gap.right && sequenceInFront == painted.reference) (*cuts)[painted.object].insert(i);
      // Compares twice the centre of the letter, so one that juts a little into the gap is judged
      // by where most of it lies.
      const bool isInGap = letter.left + letter.right > 2 * gap.left && letter.left + letter.right < 2 * gap.right;
      const bool isInFront = letter.right <= gap.left || (isInGap && IsSign(text, i));
      sequenceInFront = isInFront ? painted.reference : nullptr;
    }
  }
}

struct Piece {
  ListedObject listed;
  bool followsGap;
};

/// The objects of the list, with the texts divided at their cuts.
std::vector<Piece> CutTexts(const QPD_PageObjectHolder& list, const Cuts& cuts) {
  std::vector<Piece> pieces;
  for (const ListedObject& entry : list.Listed()) {
    const auto found = cuts.find(entry.object);
    const std::set<int> letters = found == cuts.end() ? std::set<int>() : found->second;
    // A cut at 0 divides nothing and only marks the object. Letters {0, 5} give two parts that
    // both follow a gap; {5} gives two of which only the second does.
    bool followsGap = letters.contains(0);
    const std::vector<int> inside(letters.upper_bound(0), letters.end());
    if (inside.empty()) {
      pieces.push_back({entry, followsGap});
      continue;
    }
    // The cast holds because only texts that passed CanDivide get cuts.
    for (std::unique_ptr<TextObject>& part : static_cast<const TextObject*>(entry.object)->Cut(inside)) {
      pieces.push_back({{part.release(), entry.marks, 0}, followsGap});
      followsGap = true;
    }
  }
  return pieces;
}

/// Puts a reference to the sequence right behind the other one.
QPD_StructNode* AddReference(const QPD_PageObjectHolder& list, int mcid, QPD_StructNode* previous,
                             QPD_StructTree* tree) {
  QPD_StructElement* parent = previous->Parent();
  const auto index = std::ranges::find(parent->Kids(), previous) - parent->Kids().begin();
  QPD_StructNode* added = tree->NewMarkedContent(previous->Page(), list.Dict(), mcid);
  tree->Insert(added, parent, static_cast<int>(index) + 1);
  return added;
}

/// Divides the texts of the list. What follows a gap becomes a sequence of its own in the same element.
void DivideTexts(QPD_PageObjectHolder* list, const Cuts& cuts, QPD_StructTree* tree) {
  SequenceMaker marks(*list, *tree);
  for (const ListedObject& entry : list->Listed()) marks.Reserve(entry.marks);
  const Region anyElement;
  const ContentPlace goesOn{.element = &anyElement, .isBlank = true};
  int mcid = -1;
  QPD_StructNode* newest = nullptr;  // null while the sequence is whole
  std::vector<ListedObject> objects;
  for (auto& [listed, followsGap] : CutTexts(*list, cuts)) {
    // Another MCID is another sequence, so its pieces keep their marks until a gap comes up in it.
    const int formerMcid = std::exchange(mcid, McidOf(listed.marks));
    if (mcid != formerMcid) newest = nullptr;
    if (followsGap) {
      // The first gap of a sequence starts from its original reference. Later ones start from the
      // reference added last, so two gaps give the order original, first part, second part.
      if (!newest) newest = tree->FindMarkedContent(list->Dict(), mcid);
      marks.End();
    }
    // From the first gap on, each piece of the sequence needs new marks, even one that follows no
    // gap itself. With its old marks it would be read before the gap.
    if (newest) listed.marks = marks.Next(listed.marks, goesOn, "Span");
    // Pieces that join a sequence already begun share its reference.
    if (newest && marks.Begun() >= 0) newest = AddReference(*list, marks.Begun(), newest, tree);
    objects.push_back(listed);
  }
  list->Arrange(objects);
}

// The last condition repeats the lookup by which DivideTexts finds its starting point; if that led
// to another reference, the new ones would land in the wrong element.
bool CanDivide(const PaintedObject& painted, const QPD_StructTree& tree) {
  if (painted.object->Type() != kPageObjectText || !painted.reference || ReplacementOf(painted.object->marks))
    return false;
  const QPD_Form* form = painted.list->Form();
  return painted.list->CanWrite() && !(form && form->isCommon) &&
         tree.FindMarkedContent(painted.list->Dict(), McidOf(painted.object->marks)) == painted.reference;
}

}  // namespace

void DivideTextsAtGaps(QPD_Document& document, QPD_StructTree& tree, const PrintedTexts& printed,
                       const std::vector<std::vector<FloatRect>>& fields) {
  struct Page {
    std::vector<FloatRect> gaps;
    std::vector<PaintedObject> texts;
  };
  std::map<int, Page> pages;
  for (int i = 0; i < std::ssize(fields); ++i)
    if (!fields[i].empty()) pages[i].gaps = fields[i];
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    if (printed.words.contains(painted.object))
      pages[painted.pageIndex].gaps.push_back(painted.toPage.Box(painted.object->Box()));
  });
  if (pages.empty()) return;
  // A second walk is needed, since a text may be painted before the words that make the gap.
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    const auto page = pages.find(painted.pageIndex);
    if (page != pages.end() && CanDivide(painted, tree)) page->second.texts.push_back(painted);
  });
  for (const auto& [index, page] : pages) {
    Cuts cuts;
    for (const FloatRect& gap : page.gaps) AddCuts(gap, page.texts, &cuts);
    std::vector<QPD_PageObjectHolder*> lists;
    // Each list is taken once, because a single DivideTexts handles all its cuts and replaces the
    // objects they point to.
    for (const PaintedObject& text : page.texts)
      if (cuts.contains(text.object) && !std::ranges::count(lists, text.list)) lists.push_back(text.list);
    for (QPD_PageObjectHolder* list : lists) DivideTexts(list, cuts, &tree);
  }
}

}  // namespace host
