#include "engine/tagtree/element_ids.h"

#include <algorithm>

#include "engine/document/undo_manager.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/kept_entry.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/text.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

constexpr char kOwner[] = "Table";
constexpr char kHeaders[] = "Headers";

std::string EncodeAsUtf16(const std::u16string& text) {
  std::string bytes = "\xFE\xFF";
  for (const char16_t unit : text) bytes += {static_cast<char>(unit >> 8), static_cast<char>(unit & 0xFF)};
  return bytes;
}

/// The attributes of a cell as they were.
class CellAttributesUndoItem : public IUndoItem {
 public:
  CellAttributesUndoItem(QPD_Document* document, ITagTreeNode& cell)
      : document_(document), attributes_(cell.GetHostNode(), "A") {}

  void Undo() override { attributes_.Exchange(document_); }
  void Redo() override { attributes_.Exchange(document_); }
  void Release() override { delete this; }

 private:
  QPD_Document* document_;
  KeptEntry attributes_;
};

Node FindOutermostTable(const Node& node) {
  Node table;
  for (Node above = node; above && !above->IsRoot(); above = above->GetParentNode())
    if (IsOfType(above, {u"Table"})) table = above;
  return table;
}

void RenameHeaderIn(QPD_Document* document, ITagTreeNode& element, const std::u16string& before,
                    const std::u16string& after) {
  std::vector<std::string> ids = ReadHeaderIds(element);
  const auto isMeant = [&](const std::string& id) { return DecodeId(id) == before; };
  if (std::ranges::any_of(ids, isMeant)) {
    GetUndoManager().AddUndoItem(document, std::make_unique<CellAttributesUndoItem>(document, element));
    std::ranges::replace_if(ids, isMeant, EncodeId(after));
    std::erase(ids, "");
    // An empty list would say that the cell has no header at all.
    ids.empty() ? element.SetAttribute(kOwner, kHeaders, nullptr) : WriteHeaderIds(element, ids);
  }
  for (int i = 0; const Node kid = element.GetChild(i); ++i)
    if (kid->GetKind() == kStructElement) RenameHeaderIn(document, *kid, before, after);
}

}  // namespace

std::string EncodeId(const std::u16string& text) {
  return HostBytes(HostUtilityEncodeTextN, text.data(), static_cast<int>(text.size()), 0);
}

std::u16string DecodeId(const std::string& bytes) {
  return HostText(HostUtilityDecodeTextBytes, reinterpret_cast<const uint8_t*>(bytes.data()),
                  static_cast<uint32_t>(bytes.size()), 0);
}

bool IsIdUsed(QPD_StructTree* tree, const std::u16string& id) {
  const auto isUsed = [tree](const std::string& bytes) {
    return StructTreeFindElementById(tree, bytes.data(), static_cast<int>(bytes.size())) != nullptr;
  };
  return !id.empty() && (isUsed(EncodeId(id)) || isUsed(EncodeAsUtf16(id)));
}

std::vector<std::string> ReadHeaderIds(ITagTreeNode& cell) {
  QPD_Array* array = PDFObjectGetArray(cell.GetAttribute(kOwner, kHeaders));
  std::vector<std::string> ids(PDFArrayGetCount(array));
  for (size_t i = 0; i < ids.size(); ++i) ids[i] = HostBytes(PDFArrayGetString, array, static_cast<int>(i));
  return ids;
}

void WriteHeaderIds(ITagTreeNode& cell, const std::vector<std::string>& ids) {
  QPD_Array* array = PDFArrayNew();
  for (const std::string& id : ids) PDFArrayAddString(array, id.data(), static_cast<int>(id.size()));
  cell.SetAttribute(kOwner, kHeaders, AsObject(array));
}

void RenameHeader(QPD_Document* document, const Node& header, const std::u16string& before,
                  const std::u16string& after) {
  if (const Node table = FindOutermostTable(header)) RenameHeaderIn(document, *table, before, after);
}

}  // namespace lumarch
