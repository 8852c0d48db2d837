// How each condition of PDF/UA is decided, and how it is repaired.
#pragma once

#include <span>
#include <vector>

#include "platform/host/pdfua/examination.h"

namespace host {

struct ConditionRow {
  Condition condition;
  /// Examines the whole document. Conditions that are decided together share one function.
  void (*examine)(Examination& examination);
  /// Mends what can be mended at the given places, in one call for all conditions that share it. Null when the document
  /// does not tell what would be right.
  void (*repair)(QPD_Document& document, const std::vector<Failure>& failures);
};

/// All conditions in the order of repair: the structure first, then what depends on it.
std::span<const ConditionRow> Conditions();

std::vector<Failure> Examine(QPD_Document* document, const std::set<Condition>& wanted);
/// True when no condition of that part of the standard is broken. The examination ends at the first broken one.
bool KeepsPdfUa(QPD_Document* document, int part);

}  // namespace host
