/*
 * Translates the IDs of structure elements between text and stored bytes, and keeps the header
 * lists of table cells in step when IDs change or go. During an edit a `RenamedHeaders` gathers
 * old and new names for each outermost table; `Write` then walks these tables and rewrites the
 * cells that use an old name. `WriteLater` leaves a copy with the document instead, which
 * `DropLostHeaders` writes out. Both look first which header cells have the IDs at that time, so
 * they must run after the edit.
 */
#include "engine/tagtree/element_ids.h"

#include "engine/content/marked_content.h"
#include "engine/document/document_record.h"
#include "engine/document/undo_manager.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/modify_tag_node_undo_item.h"
#include "engine/tagtree/tag_event_handler.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/text.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

constexpr char kOwner[] = "Table";
constexpr char kHeaders[] = "Headers";

// Spells the text in UTF-16 with the high byte first, behind the byte order mark: "A" becomes FE
// FF 00 41.
std::string EncodeAsUtf16(const std::u16string& text) {
  std::string bytes = "\xFE\xFF";
  for (const char16_t unit : text) bytes += {static_cast<char>(unit >> 8), static_cast<char>(unit & 0xFF)};
  return bytes;
}

// Starts at the node itself and goes on past the first table, so that the cells of nested tables
// are looked after together with those around them.
Node FindOutermostTable(const Node& node) {
  Node table;
  for (Node above = node; above && !above->IsRoot(); above = above->GetParentNode())
    if (IsOfType(above, {u"Table"})) table = above;
  return table;
}

/// Takes out of `names` each ID that a header cell in or below the element has.
void EraseHeaderIds(const Node& element, std::map<std::u16string, std::u16string>& names) {
  // Only a TH saves its ID. That of a cell that has become a TD stays in `names`, and so the cells
  // stop using it.
  if (const std::u16string id = element->GetID(); names.contains(id) && IsOfType(element, {u"TH"})) names.erase(id);
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (kid->GetKind() == kStructElement) EraseHeaderIds(kid, names);
}

using ChangeCell = std::function<void(ITagTreeNode& cell, const std::vector<std::string>& ids)>;

void RenameHeadersIn(ITagTreeNode& element, const std::map<std::u16string, std::u16string>& names,
                     const ChangeCell& change) {
  std::vector<std::string> ids = ReadHeaderIds(element);
  bool isChanged = false;
  // Each ID is looked up once, so names can be swapped: with a to b and b to a, the list a, b
  // becomes b, a. The lookup goes by text, as the same ID may be stored in other bytes.
  for (std::string& id : ids) {
    const auto renamed = names.find(DecodeId(id));
    if (renamed == names.end()) continue;
    id = EncodeId(renamed->second);
    isChanged = true;
  }
  // Here the headers go whose new name is empty. It has to wait for the end of the loop, which
  // runs over the same list.
  std::erase(ids, "");
  if (isChanged) change(element, ids);
  for (int i = 0; const Node kid = element.GetChild(i); ++i)
    if (kid->GetKind() == kStructElement) RenameHeadersIn(*kid, names, change);
}

/// Headers that have left their tables or became data cells. They may still come back.
struct LostHeaders {
  std::vector<RenamedHeaders> headers;
};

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
  // The lookup takes bytes, so the text is tried in two spellings. An empty text counts as unused.
  return !id.empty() && (isUsed(EncodeId(id)) || isUsed(EncodeAsUtf16(id)));
}

std::u16string FindMissingId(QPD_StructElement* element) {
  if (GetMappedType(element) != "Note" || !GetElementID(element).empty()) return {};
  QPD_StructTree* tree = StructNodeGetTree(StructNodeFromElement(element));
  // With Note1 and Note2 taken it returns Note3. Nothing is stored here: a second call before the
  // caller has set the ID returns the same one.
  for (int number = 1;; ++number)
    if (std::u16string id = FormatWString(u"Note%d", number); !IsIdUsed(tree, id)) return id;
}

void MoveId(ITagTreeNode& element, ITagTreeNode& other) {
  // Takes the stored bytes as they are, without decoding them, so that cells that name the ID
  // still match it byte by byte.
  const std::string id = HostBytes(StructElementGetId, StructNodeGetElement(element.GetHostNode()));
  if (id.empty()) return;
  const auto write = [](ITagTreeNode& node, const std::string& bytes) {
    QPD_Document* document = StructTreeGetDocument(StructNodeGetTree(node.GetHostNode()));
    GetUndoManager().AddUndoItem(document, std::make_unique<CModifyTagNodeUndoItem>(node, document, kTagIdChanged));
    StructElementSetId(StructNodeGetElement(node.GetHostNode()),
                       ByteStringHolder(ByteStringNewFromText(bytes.data(), static_cast<int>(bytes.size()))));
  };
  // The first element gives up the ID before the other gets it, so that the move doesn't let both
  // have it at once. An ID that the other had is overwritten.
  write(element, "");
  write(other, id);
}

std::vector<std::string> ReadHeaderIds(ITagTreeNode& cell) {
  QPD_Array* array = PDFObjectGetArray(cell.GetAttribute(kOwner, kHeaders));
  std::vector<std::string> ids(PDFArrayGetCount(array));
  for (size_t i = 0; i < ids.size(); ++i) ids[i] = HostBytes(PDFArrayGetString, array, static_cast<int>(i));
  return ids;
}

void WriteHeaderIds(ITagTreeNode& cell, const std::vector<std::string>& ids) {
  // Without headers the entry goes: an empty list would say that the cell has no header at all.
  if (ids.empty()) return cell.SetAttribute(kOwner, kHeaders, nullptr);
  QPD_Array* array = PDFArrayNew();
  for (const std::string& id : ids) PDFArrayAddString(array, id.data(), static_cast<int>(id.size()));
  cell.SetAttribute(kOwner, kHeaders, AsObject(array));
}

// Ignores an ID outside of tables. A second new name for the same old ID replaces the first.
void RenamedHeaders::Add(const Node& header, const std::u16string& before, const std::u16string& after) {
  if (before.empty()) return;
  if (const Node table = FindOutermostTable(header)) names_[table][before] = after;
}

void RenamedHeaders::AddLost(const Node& element) {
  // Starts above the element: when an outermost table goes as a whole, its cells go with it, and
  // no others have to be changed.
  const Node table = FindOutermostTable(element->GetParentNode());
  if (table) AddLost(table, element);
}

void RenamedHeaders::AddLost(const Node& table, const Node& element) {
  if (element->GetKind() != kStructElement) return;
  if (const std::u16string id = element->GetID(); !id.empty()) names_[table][id].clear();
  for (int i = 0; const Node kid = element->GetChild(i); ++i) AddLost(table, kid);
}

void RenamedHeaders::ForEachCell(const ChangeCell& change) const {
  for (const auto& [table, names] : names_) {
    // IDs are struck from a copy, because `names_` must keep those that are back only for now. A
    // later call may find them gone again.
    Names gone = names;
    if (!gone.empty()) EraseHeaderIds(table, gone);
    if (!gone.empty()) RenameHeadersIn(*table, gone, change);
  }
}

void RenamedHeaders::Write() const { ForEachCell(WriteHeaderIds); }

void RenamedHeaders::WriteLater(QPD_Document* document) const {
  bool isNamed = false;
  ForEachCell([&](ITagTreeNode& cell, const std::vector<std::string>&) {
    // Writing the same value records it, so that an undo of this edit brings back what is dropped after it.
    cell.SetAttribute(kOwner, kHeaders, cell.GetAttribute(kOwner, kHeaders));
    isNamed = true;
  });
  if (isNamed) DocumentRecord::Of(document).Part<LostHeaders>().headers.push_back(*this);
}

void DropLostHeaders(QPD_Document* document) {
  const LostHeaders* lost = FindDocumentPart<LostHeaders>(document);
  if (!lost) return;
  for (const RenamedHeaders& headers : lost->headers) headers.Write();
}

}  // namespace lumarch
