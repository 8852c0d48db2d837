// Walks and questions about structure elements that several conditions share.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/pdfua/condition.h"
#include "platform/host/structure/struct_tree.h"

namespace host {

/// Calls back for each element below these nodes, in document order.
void ForAllElements(const std::vector<QPD_StructNode*>& top, const std::function<void(QPD_StructElement*)>& action);

/// The language of the element or of the nearest one above that names it; empty without one. The element may be null.
std::u16string LanguageOf(const QPD_StructElement* element);

/// The type that an element without a meaning of its own has at its place.
std::string_view PlainType(const QPD_StructElement& element);

/// The ids of the headers that a table cell names.
std::vector<std::string_view> HeaderIds(const QPD_StructElement& cell);

/// The element that a failure names.
QPD_StructElement* ElementOf(const Failure& failure);

}  // namespace host
