// Content trees as text, to be compared and to be read.
#pragma once

#include <string>

#include "engine/content/content_mgr.h"

namespace test {

/// A line for each item in and below the given one, indented:
///
///   Container P 5
///     TextGroup
///       Text Hello
std::string Describe(lumarch::IPDF_ContentItem& item);

/// What does not show in such lines: where the objects stand. Equal for two trees of the same page exactly when they
/// are the same in everything.
std::string DescribeExactly(lumarch::IPDF_ContentItem& item);

/// The page as a tree that is made anew has it.
std::string DescribeFreshPage(QPD_Document* document, int pageIndex);

}  // namespace test
