#include "platform/host/tagging/text_places.h"

#include <algorithm>
#include <set>

#include "platform/interface/inline_types.h"

namespace host {

namespace {

using Types = std::set<std::string_view>;

bool IsOf(const Types& types, const QPD_StructElement& element) {
  return types.contains(element.MappedTypeInNamespaces());
}

bool Holds(const QPD_StructElement* element, const QPD_StructNode* node) {
  while (node && node != element) node = node->Parent();
  return node;
}

/// True when the element is read as a whole. What else is put into it is not heard, or heard as a part of something
/// else.
bool IsReadAsOne(const QPD_StructElement& element) {
  static const Types kWhole{"Figure", "Formula", "Annot", "Form"};
  return IsOf(kWhole, element) || !element.Text(kStructAlternateText).empty() ||
         !element.Text(kStructActualText).empty();
}

/// True for an item, or its text, when its list goes on with `other`.
bool IsItemBefore(const QPD_StructElement& element, const QPD_StructNode* other) {
  const QPD_StructElement* item = IsOf({"LBody"}, element) ? element.Parent() : &element;
  return item && IsOf({"LI"}, *item) && Holds(item->Parent(), other);
}

}  // namespace

bool IsGroup(const QPD_StructElement* element) {
  static const Types kGroups{"Document", "DocumentFragment", "Part", "Art", "Sect", "Div"};
  if (!element || IsOf(kGroups, *element)) return true;
  // "NonStruct" is a group when all its kids are elements: browsers write it for boxes around blocks, but also for
  // pieces of text.
  return IsOf({"NonStruct"}, *element) && IsGroup(element->Parent()) &&
         std::ranges::all_of(element->Kids(), [](QPD_StructNode* kid) { return kid->Element(); });
}

bool IsPartOfText(const QPD_StructElement& element) {
  return IsInlineType(element.MappedTypeInNamespaces()) || IsOf({"NonStruct"}, element);
}

QPD_StructNode* BlockAround(QPD_StructNode* content, const QPD_StructNode* other) {
  static const Types kHoldBlocks{"TD", "TH", "LBody", "BlockQuote", "Note", "Aside"};
  QPD_StructNode* block = content;
  const auto holdsBoth = [&](const QPD_StructElement& element) {
    return (IsOf(kHoldBlocks, element) && Holds(&element, other)) || IsItemBefore(element, other);
  };
  while (!IsGroup(block->Parent()) && !(other && holdsBoth(*block->Parent()))) block = block->Parent();
  return block;
}

QPD_StructNode* TextAround(QPD_StructNode* content, const QPD_StructNode* other) {
  static const Types kWithoutText{"Table", "THead", "TBody", "TFoot", "TR", "L", "LI", "TOC", "TOCI"};
  const auto takesText = [](const QPD_StructElement* element) {
    return !IsGroup(element) && !IsOf(kWithoutText, *element);
  };
  QPD_StructNode* text = content;
  for (QPD_StructElement* above = content->Parent(); above; above = above->Parent())
    if (IsReadAsOne(*above)) text = above;
  if (!takesText(text->Parent())) return nullptr;
  while (IsPartOfText(*text->Parent()) && takesText(text->Parent()->Parent()) &&
         !(other && Holds(text->Parent(), other)))
    text = text->Parent();
  return text;
}

QPD_StructNode* PartOf(std::string_view type, QPD_StructNode* content) {
  while (content && !(content->Parent() && content->Parent()->MappedTypeInNamespaces() == type))
    content = content->Parent();
  return content;
}

}  // namespace host
