/*
 * Runs layout recognition on an area of a page and flattens the resulting tree into rows of cells.
 * `RecognizeTables` prepares the context and passes the root to a `TableReader`, which descends
 * through groups and rows down to cells and collects the page objects and annotations in them. The
 * open group and the rows so far are the reader's state, so elements must be read in their given
 * order. The reading has to be done before the structure is released.
 */
#include "engine/order/recognized_table.h"

#include "platform/interface/holders.h"
#include "platform/interface/layout_recognition.h"

namespace lumarch {

namespace {

/// What `LRElementGetType` answers.
enum RecognizedType : uint32_t {
  kRow = 526,
  kHeaderCell = 527,
  kCell = 528,
  kHead = 529,
  kBody = 530,
  kFoot = 531,
};

using StructureElement = HostHolder<LRStructureElementRefRelease>;
using Element = HostHolder<LRElementRefRelease>;

/// Calls back with each kid, and with its structure element, which is empty for content.
template <typename Action>
void ForEachKid(QPD_LR_StructureElementRef* element, Action action) {
  // The holders release both elements after each call, so an action must not keep the pointers.
  const HostHolder<LRElementListRefRelease> kids(LRElementListRefCreate());
  LRStructureElementGetKids(element, kids);
  const int count = LRElementListCount(kids);
  for (int i = 0; i < count; ++i) {
    const Element kid(LRElementRefCreate());
    LRElementListGetAt(kids, i, kid);
    const StructureElement inner(LRStructureElementRefCreate());
    LRElementAsStructureElement(kid, inner);
    action(kid.Get(), inner.Get());
  }
}

class TableReader {
 public:
  void Read(QPD_LR_StructureElementRef* element) {
    ForEachKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      // Content outside of cells is ignored, as only structure elements are followed.
      if (!LRStructureElementIsEmpty(inner)) ReadInner(LRElementGetType(kid), inner);
    });
  }

  std::vector<RecognizedRow> Take() { return std::move(rows_); }

 private:
  // Types that are not listed are passed through to their kids, so rows at any depth are found,
  // and those of several tables end up in one list.
  void ReadInner(uint32_t type, QPD_LR_StructureElementRef* element) {
    switch (type) {
      case kHead:
        return ReadGroup(u"THead", element);
      case kBody:
        return ReadGroup(u"TBody", element);
      case kFoot:
        return ReadGroup(u"TFoot", element);
      case kRow:
        rows_.push_back({group_, {}});
        break;
      case kHeaderCell:
      case kCell:
        // A cell that comes before any row opens one; a later cell always joins the last row.
        if (rows_.empty()) rows_.push_back({group_, {}});
        rows_.back().cells.push_back({type == kHeaderCell ? u"TH" : u"TD", {}, {}});
        // Returns without `Read`: whatever is nested in a cell, even another table, becomes
        // content of that cell.
        return ReadContent(element, rows_.back().cells.back());
    }
    Read(element);
  }

  void ReadGroup(const char16_t* name, QPD_LR_StructureElementRef* element) {
    // Must be set before reading, since a row copies the name when it is added. Rows outside of a
    // group get an empty one.
    group_ = name;
    Read(element);
    group_.clear();
  }

  static void ReadContent(QPD_LR_StructureElementRef* element, RecognizedCell& cell) {
    ForEachKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      if (!LRStructureElementIsEmpty(inner)) return ReadContent(inner, cell);
      if (!LRIsContentType(LRElementGetType(kid))) return;
      const HostHolder<LRContentElementRelease> content(LRContentElementCreate());
      LRElementAsContentElement(kid, content);
      const HostHolder<LRPageObjectElementRelease> shown(LRPageObjectElementCreate());
      LRContentElementGetPageObjectElement(content, shown);
      QPD_PageObject* object = LRPageObjectElementGetPageObject(shown);
      // Content without a page object is taken for an annotation and kept by its dictionary.
      if (!object) {
        cell.annotations.insert(LRPageObjectElementGetDict(shown));
        return;
      }
      int first = 0;
      int count = 0;
      LRContentElementGetCharRange(content, &first, &count);
      // Several runs of one text are merged: first 3 and count 4 add the entries 3 to 6. The
      // object is listed even if the count is 0.
      std::set<int>& entries = cell.objects[object];
      for (int i = first; i < first + count; ++i) entries.insert(i);
    });
  }

  std::vector<RecognizedRow> rows_;
  std::u16string group_;
};

// Continues until the state is no longer `kGoesOn`; any end other than `kDone` counts as a
// failure.
bool Recognize(QPD_LR_Context* context) {
  constexpr int kGoesOn = 1;
  constexpr int kDone = 5;
  LRStart(context);
  int state = kGoesOn;
  while (state == kGoesOn) state = LRContinue(context, nullptr);
  return state == kDone;
}

}  // namespace

// No value means that recognition could not be started or finished; an empty list means that it
// was finished but found no rows.
std::optional<std::vector<RecognizedRow>> RecognizeTables(QPD_Page* page, const FloatRect& area) {
  const HostHolder<LRRelease> context(LRCreate(page));
  if (!context) return std::nullopt;
  if (LROptions* options = LRGetOptions(context)) {
    LROptionsSetBool(options, "RecognizeDivision", 1);
    LROptionsSetBool(options, "UsePageMatrix", 0);
    LROptionsSetRect(options, "Selection", area);
  }
  const bool isRecognized = Recognize(context);
  const StructureElement root(LRStructureElementRefCreate());
  LRGetRootElement(context, root);
  TableReader reader;
  if (isRecognized) reader.Read(root);
  // Also done after a failed recognition, hence before the return below.
  if (!LRStructureElementIsEmpty(root)) LRReleaseStructure(root);
  if (!isRecognized) return std::nullopt;
  return reader.Take();
}

}  // namespace lumarch
