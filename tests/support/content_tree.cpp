/*
 * Writes a content tree as text, one line per item with the parent before its children, so that
 * tests compare trees as strings. One recursive walk serves the readable form and the exact one;
 * the exact form adds position, addresses and MCID to the same lines.
 */
#include "tests/support/content_tree.h"

#include "engine/content/doc_content.h"
#include "platform/interface/string_helpers.h"

namespace test {

namespace {

// Indexed by the number that GetType() gives, so the order of the names must follow those values.
constexpr const char* kTypeNames[] = {"",        "Document", "Page",  "EmptyMark",  "TextGroup", "Text", "Path",
                                      "Shading", "Image",    "Group", "Annotation", "Container", "Form"};

// A container's MCID is written only where it differs from that of the item around it: 5 directly
// inside 5 shows once.
void Append(lumarch::IPDF_ContentItem& item, int outerMCID, int depth, bool exactly, std::string& text) {
  text += std::string(2 * depth, ' ') + kTypeNames[item.GetType()];
  if (item.GetType() == lumarch::kContentContainer) text += " " + WideToUtf8(item.GetProperty(lumarch::kContentTag));
  QPD_Form* form = nullptr;
  const int mcid = item.GetMCID(&form);
  if (item.GetType() == lumarch::kContentContainer && mcid >= 0 && mcid != outerMCID)
    text += " " + std::to_string(mcid);
  if (item.GetType() == lumarch::kContentText) text += " " + WideToUtf8(item.GetDisplayText());
  if (exactly) {
    // Addresses are compared as text, so both trees must come from the same loaded document.
    text += FormatString(" @%llu %p %p %d", static_cast<unsigned long long>(item.GetObjectPosition()),
                         static_cast<void*>(item.GetAnnotDict()), static_cast<void*>(form), mcid);
  }
  text += "\n";
  for (int i = 0; const auto child = item.GetChild(i); ++i) Append(*child, mcid, depth + 1, exactly, text);
}

}  // namespace

std::string Describe(lumarch::IPDF_ContentItem& item) {
  std::string text;
  Append(item, -1, 0, false, text);
  return text;
}

std::string DescribeExactly(lumarch::IPDF_ContentItem& item) {
  std::string text;
  Append(item, -1, 0, true, text);
  return text;
}

std::string DescribeFreshPage(QPD_Document* document, int pageIndex) {
  lumarch::CPDF_DocContent content(document);
  const auto page = content.GetRootItem()->GetChild(pageIndex);
  content.LoadPageItems(page);
  return DescribeExactly(*page);
}

}  // namespace test
