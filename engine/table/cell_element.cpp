/*
 * Reads what a table cell says of itself from its tag and writes back only what differs. Writing
 * starts from a fresh reading of the cell, and each value is compared with it or with the stored
 * entry, so an unchanged cell is left alone. IDs are compared as decoded text but stored as bytes,
 * so the map filled by `AddStoredId` has to be gathered before header lists are written.
 */
#include "engine/table/cell_element.h"

#include <algorithm>

#include "engine/tagtree/element_ids.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

std::vector<std::u16string> ReadHeaders(ITagTreeNode& cell) {
  std::vector<std::u16string> headers;
  for (const std::string& id : ReadHeaderIds(cell)) headers.push_back(DecodeId(id));
  return headers;
}

// Compares with the raw entry, so taking away a scope that is not there counts as no change. With
// "Row" stored, "Row" and an empty text write nothing, "Column" replaces it and "None" removes the
// entry.
bool WriteScope(ITagTreeNode& cell, const std::string& wanted) {
  const char* stored = PDFObjectGetCString(cell.GetAttribute(kTableOwner, "Scope"));
  const bool isRemoved = wanted == kScopeNone;
  if (wanted.empty() || (isRemoved ? !stored : stored && wanted == stored)) return false;
  cell.SetAttribute(kTableOwner, "Scope", isRemoved ? nullptr : PDFNameNew(wanted.c_str()));
  return true;
}

// A missing entry reads as 1, so asking for 1 on a cell without a span adds no entry.
bool WriteSpan(ITagTreeNode& cell, const char* key, int wanted) {
  if (wanted == CPDF_CellAttribute::kKeepSpan || wanted == ReadSpan(cell, key)) return false;
  cell.SetAttribute(kTableOwner, key, PDFNumberNewInteger(wanted));
  return true;
}

/// Returns the ID in the bytes in which the header cell stores it, else in those that the list had before.
std::string GetStoredForm(const std::u16string& id, const StoredIds& headerIds,
                          const std::vector<std::string>& before) {
  if (const auto header = headerIds.find(id); header != headerIds.end()) return header->second;
  // The list is searched by decoded text but yields the old bytes, so a reference whose header is
  // not in the map keeps its spelling.
  const auto kept = std::ranges::find(before, id, DecodeId);
  return kept != before.end() ? *kept : EncodeId(id);
}

void WriteHeaders(ITagTreeNode& cell, const std::vector<std::u16string>& wanted, const StoredIds& headerIds) {
  const std::vector<std::string> before = ReadHeaderIds(cell);
  std::vector<std::string> ids;
  for (const std::u16string& id : wanted) ids.push_back(GetStoredForm(id, headerIds, before));
  WriteHeaderIds(cell, ids);
}

}  // namespace

int ReadSpan(ITagTreeNode& cell, const char* key) {
  QPD_Object* value = cell.GetAttribute(kTableOwner, key);
  return value ? PDFObjectGetInteger(value) : 1;
}

CellType GetCellType(ITagTreeNode& cell) { return cell.GetType() == u"TH" ? kHeaderCell : kDataCell; }

std::string ReadScope(ITagTreeNode& cell) {
  const char* scope =
      GetCellType(cell) == kHeaderCell ? PDFObjectGetCString(cell.GetAttribute(kTableOwner, "Scope")) : nullptr;
  return scope ? scope : "";
}

CPDF_CellAttribute ReadCellAttributes(ITagTreeNode& cell) {
  CPDF_CellAttribute attributes;
  attributes.type = GetCellType(cell);
  attributes.scope = ReadScope(cell);
  attributes.rowSpan = ReadSpan(cell, kRowSpan);
  attributes.colSpan = ReadSpan(cell, kColumnSpan);
  attributes.id = cell.GetID();
  attributes.headers = ReadHeaders(cell);
  return attributes;
}

bool WriteCellAttributes(ITagTreeNode& cell, const CPDF_CellAttribute& wanted, CellWrites writes,
                         const StoredIds& headerIds) {
  const CPDF_CellAttribute current = ReadCellAttributes(cell);
  const bool keepsType = wanted.type == kKeepType || wanted.type == current.type;
  bool isWritten = !keepsType && cell.SetType(wanted.type == kHeaderCell ? u"TH" : u"TD");
  // The type is read again because the line before may have changed it: a data cell that has just
  // become a header can take its scope in the same call.
  if (GetCellType(cell) == kHeaderCell) isWritten |= WriteScope(cell, wanted.scope);
  if (writes.id && wanted.id != current.id) isWritten |= cell.SetID(wanted.id);
  isWritten |= WriteSpan(cell, kRowSpan, wanted.rowSpan);
  isWritten |= WriteSpan(cell, kColumnSpan, wanted.colSpan);
  // Number and order count: the same IDs in another order are written again.
  if (!writes.headers || std::ranges::equal(wanted.headers, current.headers, EqualsNoCase)) return isWritten;
  WriteHeaders(cell, wanted.headers, headerIds);
  return true;
}

void AddStoredId(ITagTreeNode& element, StoredIds& ids) {
  const std::string bytes = HostBytes(StructElementGetId, StructNodeGetElement(element.GetHostNode()));
  // `emplace` keeps the first entry, so of several elements whose IDs decode to the same text, the
  // first one added decides the bytes.
  if (!bytes.empty()) ids.emplace(DecodeId(bytes), bytes);
}

}  // namespace lumarch
