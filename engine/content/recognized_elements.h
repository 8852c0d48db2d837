// Walks through what the editor recognises on a page.
#pragma once

#include <optional>

#include "platform/interface/holders.h"
#include "platform/interface/layout_recognition.h"

namespace lumarch {

using RecognizedElement = HostHolder<LRStructureElementRefRelease>;

/// Lets the recognition run to its end. False when it could not.
bool Recognize(QPD_LR_Context* context);

/// Where something stands in tables. Each number counts from 1 on, that of the row over all tables of the page. All are
/// 0 outside of tables. A list outside of them counts as a table without rows.
struct PlaceInTables {
  int table = 0;
  int row = 0;
  int cell = 0;
};

/// What a part of the page shows: characters of a text object, another object, or an annotation.
struct RecognizedContent {
  /// Null for an annotation.
  QPD_PageObject* object = nullptr;
  QPD_Dictionary* annotation = nullptr;
  int first = 0;
  int count = 0;
  /// The box as the page is shown; nothing for blanks.
  FloatRect box = {};
  /// Whether the letters run from the right but are shown from the left.
  bool isReversed = false;
  /// Whether it is a field that belongs to the text behind it.
  bool precedesLabel = false;
  // See `ReadingOrder::Part`.
  bool beginsItem = false;
  int block = 0;
  bool isInFigure = false;
  PlaceInTables inTables = {};
};

/// Returns the content that the element stands for; nothing when it stands for none.
std::optional<RecognizedContent> ReadContent(QPD_LR_ElementRef* element);

/// Calls back with each kid, and with its structure element, which is empty for content.
template <typename Action>
void ForEachRecognizedKid(QPD_LR_StructureElementRef* element, Action action) {
  const HostHolder<LRElementListRefRelease> kids(LRElementListRefCreate());
  LRStructureElementGetKids(element, kids);
  const int count = LRElementListCount(kids);
  for (int i = 0; i < count; ++i) {
    const HostHolder<LRElementRefRelease> kid(LRElementRefCreate());
    LRElementListGetAt(kids, i, kid);
    const RecognizedElement inner(LRStructureElementRefCreate());
    LRElementAsStructureElement(kid, inner);
    action(kid.Get(), inner.Get());
  }
}

}  // namespace lumarch
