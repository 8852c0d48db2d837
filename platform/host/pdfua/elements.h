// Walks and questions about structure elements that several conditions share.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/host/pdfua/condition.h"
#include "platform/host/structure/struct_tree.h"

namespace host {

/// Calls back for each element below these nodes, in document order.
void ForAllElements(const std::vector<QPD_StructNode*>& top, const std::function<void(QPD_StructElement*)>& action);

/// Of its own or from above; empty without one. The element may be null.
std::u16string LanguageOf(const QPD_StructElement* element);

/// The type of an element that means nothing by itself, at its place.
std::string_view PlainType(const QPD_StructElement& element);

/// The element that a failure names.
QPD_StructElement* ElementOf(const Failure& failure);

}  // namespace host
