// Names fields that have a cell of a table for themselves, by the words in front in their row and those over their
// column.
#pragma once

#include <string>
#include <vector>

#include "platform/host/recognition/forms/field_heads.h"

namespace host {

class CellNames {
 public:
  CellNames(const PageText& page, const FormLayout& form) : page_(page), form_(form), lines_(form), heads_(form) {}

  /// Returns the name of a field that has nothing but its unit in its cell; nothing for others.
  std::u16string NameOf(const FloatRect& field) const;

 private:
  using Texts = LabelLines::Texts;
  using Cells = std::vector<const FoundCell*>;

  std::u16string WordsOf(const Texts& texts) const;
  bool HoldsField(const FoundCell& cell) const;
  Cells FilledInRow(const FoundTable& table, const FoundCell& cell) const;
  bool AreAllNamed(const Cells& row) const;
  bool StandsBeforeField(const FoundTable& table, const FoundCell& cell) const;
  const FoundCell* TextOver(const FoundTable& table, const FoundCell& cell, const Cells& inFront, bool isTitle) const;
  Texts NameIn(const Cells& cells, bool hasHead) const;

  const PageText& page_;
  const FormLayout& form_;
  const LabelLines lines_;
  const FieldHeads heads_;
};

}  // namespace host
