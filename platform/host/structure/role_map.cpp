#include "platform/host/structure/role_map.h"

#include <algorithm>

#include "platform/interface/heading_level.h"

namespace host {
namespace {

constexpr std::string_view kStandardTypes[] = {
    "Annot",   "Art",   "BibEntry", "BlockQuote", "Caption",   "Code",  "Div",  "Document", "Figure",  "Form",
    "Formula", "H",     "H1",       "H2",         "H3",        "H4",    "H5",   "H6",       "Index",   "L",
    "LBody",   "LI",    "Lbl",      "Link",       "NonStruct", "Note",  "P",    "Part",     "Private", "Quote",
    "RB",      "RP",    "RT",       "Reference",  "Ruby",      "Sect",  "Span", "TBody",    "TD",      "TFoot",
    "TH",      "THead", "TOC",      "TOCI",       "TR",        "Table", "WP",   "WT",       "Warichu"};
static_assert(std::is_sorted(std::begin(kStandardTypes), std::end(kStandardTypes)));

/// The types that PDF 2.0 added. Those of headings have no upper limit there.
constexpr std::string_view kNewTypes[] = {"Artifact", "Aside", "DocumentFragment", "Em", "FENote", "Strong",
                                          "Sub",      "Title"};
/// The types that PDF 2.0 dropped.
constexpr std::string_view kDroppedTypes[] = {"Art",     "BibEntry", "BlockQuote", "Code", "Index", "Note",
                                              "Private", "Quote",    "Reference",  "TOC",  "TOCI"};

/// The longest chain of a role map that is followed. Some run in circles, or on for ever.
constexpr int kLongestChain = 100;

constexpr std::string_view kNamespace17 = "http://iso.org/pdf/ssn";
constexpr std::string_view kNamespace20 = "http://iso.org/pdf2/ssn";
constexpr std::string_view kMathMl = "http://www.w3.org/1998/Math/MathML";

template <size_t Count>
bool IsIn(const std::string_view (&types)[Count], std::string_view type) {
  return std::binary_search(std::begin(types), std::end(types), type);
}

bool IsStandardIn20(std::string_view type) {
  return HeadingLevel(type) || IsIn(kNewTypes, type) || (IsIn(kStandardTypes, type) && !IsIn(kDroppedTypes, type));
}

/// True when the type is a standard one in a namespace that came with PDF 2.0.
bool IsStandardIn(std::string_view nameSpace, std::string_view type) {
  // A type counts as one of MathML when it is no structure type. MathML has many elements, none of which is named as
  // one.
  if (nameSpace == kMathMl) return !IsStandardIn20(type) && !IsStandardType(type);
  return nameSpace == kNamespace20 && IsStandardIn20(type);
}

/// True for the namespace of PDF 1.7, and without any, which means the same.
bool IsDefault(const QPD_Dictionary* nameSpace) { return !nameSpace || nameSpace->GetBytes("NS") == kNamespace17; }

}  // namespace

bool IsStandardType(std::string_view type) { return IsIn(kStandardTypes, type); }

std::string MapType(const QPD_Dictionary* root, std::string_view type) {
  const QPD_Dictionary* map = root ? root->GetDictionary("RoleMap") : nullptr;
  std::string_view mapped = type;
  for (int step = 0; map && !IsStandardType(mapped); ++step) {
    if (step == kLongestChain) return std::string(type);
    const std::string_view next = map->GetBytes(mapped);
    if (next.empty()) break;
    mapped = next;
  }
  return std::string(mapped);
}

MappedType MapType(const QPD_Dictionary* root, std::string_view type, const QPD_Dictionary* nameSpace) {
  std::string_view mapped = type;
  for (int step = 0; !IsDefault(nameSpace); ++step) {
    if (IsStandardIn(nameSpace->GetBytes("NS"), mapped)) return {std::string(mapped), true};
    if (step == kLongestChain) return {std::string(type), false};
    const QPD_Dictionary* map = nameSpace->GetDictionary("RoleMapNS");
    QPD_Object* next = map ? map->Value(mapped) : nullptr;
    if (!next) return {std::string(mapped), false};
    // A name alone is a type without a namespace; an array names both.
    QPD_Array* pair = next->Array();
    QPD_Object* name = pair ? pair->Value(0) : next;
    QPD_Object* target = pair ? pair->Value(1) : nullptr;
    if (!name || name->Bytes().empty()) return {std::string(mapped), false};
    mapped = name->Bytes();
    nameSpace = target ? target->Dictionary() : nullptr;
  }
  std::string last = MapType(root, mapped);
  const bool isStandard = IsStandardType(last);
  return {std::move(last), isStandard};
}

QPD_Dictionary* ChooseNamespace(const QPD_Dictionary* root, std::string_view type, QPD_Dictionary* present) {
  if (MapType(root, type, present).isStandard) return present;
  const QPD_Array* known = IsStandardIn20(type) ? root->GetArray("Namespaces") : nullptr;
  for (int i = 0; known && i < known->Count(); ++i) {
    QPD_Object* nameSpace = known->Value(i);
    QPD_Dictionary* dictionary = nameSpace ? nameSpace->Dictionary() : nullptr;
    if (dictionary && dictionary->GetBytes("NS") == kNamespace20) return dictionary;
  }
  return nullptr;
}

}  // namespace host
