#include "engine/table/cell_element.h"

#include <algorithm>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/text.h"

namespace lumarch {

namespace {

QPD_StructElement* GetElement(ITagTreeNode& node) { return StructNodeGetElement(node.GetHostNode()); }

std::string Encode(const std::u16string& text) {
  return HostBytes(HostUtilityEncodeTextN, text.data(), static_cast<int>(text.size()), 0);
}

std::string EncodeAsUtf16(const std::u16string& text) {
  std::string bytes = "\xFE\xFF";
  for (const char16_t unit : text) bytes += {static_cast<char>(unit >> 8), static_cast<char>(unit & 0xFF)};
  return bytes;
}

std::u16string Decode(const std::string& bytes) {
  return HostText(HostUtilityDecodeTextBytes, reinterpret_cast<const uint8_t*>(bytes.data()),
                  static_cast<uint32_t>(bytes.size()), 0);
}

int ReadSpan(ITagTreeNode& cell, const char* key) {
  QPD_Object* value = cell.GetAttribute(kTableOwner, key);
  return value ? PDFObjectGetInteger(value) : 1;
}

std::vector<std::string> ReadStoredHeaders(ITagTreeNode& cell) {
  QPD_Array* array = PDFObjectGetArray(cell.GetAttribute(kTableOwner, "Headers"));
  std::vector<std::string> headers(PDFArrayGetCount(array));
  for (size_t i = 0; i < headers.size(); ++i) headers[i] = HostBytes(PDFArrayGetString, array, static_cast<int>(i));
  return headers;
}

std::vector<std::u16string> ReadHeaders(ITagTreeNode& cell) {
  std::vector<std::u16string> headers;
  for (const std::string& id : ReadStoredHeaders(cell)) headers.push_back(Decode(id));
  return headers;
}

bool WriteScope(ITagTreeNode& cell, const std::string& wanted) {
  const char* stored = PDFObjectGetCString(cell.GetAttribute(kTableOwner, "Scope"));
  const bool isRemoved = wanted == kScopeNone;
  if (wanted.empty() || (isRemoved ? !stored : stored && wanted == stored)) return false;
  cell.SetAttribute(kTableOwner, "Scope", isRemoved ? nullptr : PDFNameNew(wanted.c_str()));
  return true;
}

bool WriteSpan(ITagTreeNode& cell, const char* key, int wanted) {
  if (wanted == CPDF_CellAttribute::kKeepSpan || wanted == ReadSpan(cell, key)) return false;
  cell.SetAttribute(kTableOwner, key, PDFNumberNewInteger(wanted));
  return true;
}

/// As the header cell has it, else as the list had it before.
std::string GetStoredForm(const std::u16string& id, const StoredIds& headerIds,
                          const std::vector<std::string>& before) {
  if (const auto header = headerIds.find(id); header != headerIds.end()) return header->second;
  const auto kept = std::ranges::find(before, id, Decode);
  return kept != before.end() ? *kept : Encode(id);
}

void WriteHeaders(ITagTreeNode& cell, const std::vector<std::u16string>& wanted, const StoredIds& headerIds) {
  const std::vector<std::string> before = ReadStoredHeaders(cell);
  QPD_Array* array = PDFArrayNew();
  for (const std::u16string& id : wanted) {
    const std::string bytes = GetStoredForm(id, headerIds, before);
    PDFArrayAddString(array, bytes.data(), static_cast<int>(bytes.size()));
  }
  cell.SetAttribute(kTableOwner, "Headers", AsObject(array));
}

}  // namespace

CellType GetCellType(ITagTreeNode& cell) { return cell.GetType() == u"TH" ? kHeaderCell : kDataCell; }

CPDF_CellAttribute ReadCellAttributes(ITagTreeNode& cell) {
  CPDF_CellAttribute attributes;
  attributes.type = GetCellType(cell);
  const char* scope = PDFObjectGetCString(cell.GetAttribute(kTableOwner, "Scope"));
  if (scope && attributes.type == kHeaderCell) attributes.scope = scope;
  attributes.rowSpan = ReadSpan(cell, "RowSpan");
  attributes.colSpan = ReadSpan(cell, "ColSpan");
  attributes.id = cell.GetID();
  attributes.headers = ReadHeaders(cell);
  return attributes;
}

bool WriteCellAttributes(ITagTreeNode& cell, const CPDF_CellAttribute& wanted, CellWrites writes,
                         const StoredIds& headerIds) {
  const CPDF_CellAttribute current = ReadCellAttributes(cell);
  bool isWritten = current.type != wanted.type && cell.SetType(wanted.type == kHeaderCell ? u"TH" : u"TD");
  if (wanted.type == kHeaderCell) isWritten |= WriteScope(cell, wanted.scope);
  if (writes.id && wanted.id != current.id) isWritten |= WriteId(cell, wanted.id);
  isWritten |= WriteSpan(cell, "RowSpan", wanted.rowSpan);
  isWritten |= WriteSpan(cell, "ColSpan", wanted.colSpan);
  if (!writes.headers || std::ranges::equal(wanted.headers, current.headers, EqualsNoCase)) return isWritten;
  WriteHeaders(cell, wanted.headers, headerIds);
  return true;
}

bool WriteId(ITagTreeNode& element, const std::u16string& id) {
  ByteStringHolder bytes(ByteStringNew());
  if (!id.empty()) HostUtilityEncodeTextN(id.data(), static_cast<int>(id.size()), 0, bytes.Address());
  return StructElementSetId(GetElement(element), bytes);
}

void RenameInHeaders(ITagTreeNode& element, const std::u16string& before, const std::u16string& after) {
  std::vector<std::u16string> headers = ReadHeaders(element);
  if (std::ranges::count(headers, before) > 0) {
    std::ranges::replace(headers, before, after);
    std::erase(headers, u"");
    WriteHeaders(element, headers, {{after, Encode(after)}});
  }
  for (int i = 0; const auto kid = element.GetChild(i); ++i)
    if (kid->GetKind() == kStructElement) RenameInHeaders(*kid, before, after);
}

void AddStoredId(ITagTreeNode& element, StoredIds& ids) {
  const std::string bytes = HostBytes(StructElementGetId, GetElement(element));
  if (!bytes.empty()) ids.emplace(Decode(bytes), bytes);
}

bool IsIdUsed(QPD_StructTree* tree, const std::u16string& id) {
  const auto isUsed = [tree](const std::string& bytes) {
    return StructTreeFindElementById(tree, bytes.data(), static_cast<int>(bytes.size())) != nullptr;
  };
  return !id.empty() && (isUsed(Encode(id)) || isUsed(EncodeAsUtf16(id)));
}

}  // namespace lumarch
