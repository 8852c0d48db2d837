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
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/sequence_maker.h"

namespace host {

namespace {

/// Texts with the letters in front of which they are divided, 0 among them.
using Cuts = std::map<const QPD_PageObject*, std::set<int>>;

/// Words that were printed onto a page.
class PrintedBox {
 public:
  explicit PrintedBox(const FloatRect& box) : box_(box) {}

  /// To be asked about all texts in their order: the letter that is the first one behind the words, after others of its
  /// sequence in front of them; -1 when there is none in this one, whose box is `line`.
  int FindNextLetter(const PaintedObject& painted, const FloatRect& line) {
    const float height = (box_.bottom + box_.top) / 2;
    if (height < line.bottom || height > line.top) return -1;
    const auto& text = static_cast<const TextObject&>(*painted.object);
    for (int i = 0; i < std::ssize(text.Entries()); ++i) {
      const FloatRect letter = painted.toPage.Box(text.CharBox(i));
      if (IsEmpty(letter)) continue;
      if (letter.left >= box_.right && before_ == painted.reference) return before_ = nullptr, i;
      before_ = letter.right <= box_.left ? painted.reference : nullptr;
    }
    return -1;
  }

 private:
  FloatRect box_;
  /// The sequence of the last letter, when that stands in front of the words.
  const QPD_StructNode* before_ = nullptr;
};

class TextDivider {
 public:
  TextDivider(QPD_PageObjectHolder* list, QPD_StructTree& tree) : list_(*list), tree_(tree), marks_(*list, tree) {}

  void Divide(const Cuts& cuts) {
    for (const ListedObject& entry : list_.Listed()) marks_.Reserve(entry.marks);
    for (const ListedObject& entry : list_.Listed()) {
      if (McidOf(entry.marks) != mcid_) reference_ = nullptr;
      mcid_ = McidOf(entry.marks);
      const auto found = cuts.find(entry.object);
      if (found == cuts.end()) {
        Add(entry.object, entry);
        continue;
      }
      if (found->second.contains(0)) Begin();
      const std::vector<int> inside(found->second.upper_bound(0), found->second.end());
      if (inside.empty()) {
        Add(entry.object, entry);
        continue;
      }
      bool isFirst = true;
      for (std::unique_ptr<TextObject>& part : static_cast<const TextObject*>(entry.object)->Cut(inside)) {
        if (!std::exchange(isFirst, false)) Begin();
        Add(part.release(), entry);
      }
    }
    list_.Arrange(objects_);
  }

 private:
  /// What comes next in the sequence gets a new one.
  void Begin() {
    if (!reference_) reference_ = tree_.FindMarkedContent(list_.Dict(), mcid_);
    ++place_.first;
    isNew_ = true;
  }

  void Add(QPD_PageObject* object, const ListedObject& entry) {
    if (!reference_) return objects_.push_back({object, entry.marks, object->position});
    place_.last = ++place_.first;
    objects_.push_back({object, marks_.Next(entry.marks, place_, "Span"), object->position});
    if (!isNew_ || marks_.Begun() < 0) return;
    isNew_ = false;
    QPD_StructElement* parent = reference_->Parent();
    const auto& kids = parent->Kids();
    const auto index = std::ranges::find(kids, reference_) - kids.begin();
    QPD_StructNode* next = tree_.NewMarkedContent(reference_->Page(), list_.Dict(), marks_.Begun());
    tree_.Insert(next, parent, static_cast<int>(index) + 1);
    reference_ = next;
  }

  QPD_PageObjectHolder& list_;
  QPD_StructTree& tree_;
  SequenceMaker marks_;
  std::vector<ListedObject> objects_;
  const Region region_;
  ContentPlace place_{.element = &region_, .first = 0, .last = 0};
  int mcid_ = -1;
  /// To the last part of the sequence; null while that is whole.
  QPD_StructNode* reference_ = nullptr;
  bool isNew_ = false;
};

bool CanDivide(const PaintedObject& painted, const QPD_StructTree& tree) {
  if (painted.object->Type() != kPageObjectText || !painted.reference || ReplacementOf(painted.object->marks))
    return false;
  const QPD_Form* form = painted.list->Form();
  return painted.list->CanWrite() && !(form && form->isCommon) &&
         tree.FindMarkedContent(painted.list->Dict(), McidOf(painted.object->marks)) == painted.reference;
}

}  // namespace

void DivideTextsAtGaps(QPD_Document& document, QPD_StructTree& tree, const PrintedTexts& printed) {
  std::map<int, std::vector<PrintedBox>> words;
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    if (printed.words.contains(painted.object))
      words[painted.pageIndex].emplace_back(painted.toPage.Box(painted.object->Box()));
  });
  if (words.empty()) return;
  std::vector<std::pair<QPD_PageObjectHolder*, Cuts>> lists;
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    const auto here = words.find(painted.pageIndex);
    if (here == words.end() || !CanDivide(painted, tree)) return;
    const FloatRect line = painted.toPage.Box(painted.object->Box());
    for (PrintedBox& one : here->second) {
      const int letter = one.FindNextLetter(painted, line);
      if (letter < 0) continue;
      if (lists.empty() || lists.back().first != painted.list) lists.push_back({painted.list, {}});
      lists.back().second[painted.object].insert(letter);
    }
  });
  for (const auto& [list, cuts] : lists) TextDivider(list, tree).Divide(cuts);
}

}  // namespace host
