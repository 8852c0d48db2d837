#include "extension/tag_node_entries.h"

#include <algorithm>

#include "common/document_access.h"
#include "common/panels/tree_item_path.h"
#include "common/tag_node_path.h"
#include "engine/content/content_item.h"
#include "engine/content/rects.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

using Node = lumarch::ITagTree::Node;
using Key = CQNLumx_TagNode_V1::Key;

std::vector<int> GetPath(Key key) { return TreeItemPathFromString(BytesOf(key)); }

Node FindNode(QPD_Document* document, const std::vector<int>& path) {
  const auto tree = FindShownDocument(document) ? lumarch::GetExistingTagTree(document) : nullptr;
  return tree ? FindTagNodeByPath(*tree, path) : nullptr;
}

Node ResolveTagNode(QPD_Document* document, Key key) { return key ? FindNode(document, GetPath(key)) : nullptr; }

/// Writes the text into the caller's string. False when one of the two is missing.
bool Write(const std::optional<std::u16string>& text, QS_WideString** out) {
  if (!text || !out || !*out) return false;
  WideStringSetText(*out, text->c_str());
  return true;
}

bool Write(const std::string& bytes, QS_ByteString** out) {
  if (!out || !*out) return false;
  ByteStringSetText(*out, bytes.c_str());
  return true;
}

bool WriteKey(const std::shared_ptr<lumarch::IPDFTreeNode>& node, QS_ByteString** out) {
  return node && Write(GetTreeItemPath(std::static_pointer_cast<lumarch::ITagTreeNode>(node)), out);
}

void WriteDictText(QPD_Document* document, Key key, const char* name, QS_WideString** out) {
  if (const Node node = ResolveTagNode(document, key)) Write(node->GetDictText(name), out);
}

/// The marked-content sequence of a reference; empty for other nodes.
std::shared_ptr<lumarch::IPDF_ContentItem> FindContainer(lumarch::ITagTreeNode& node) {
  if (node.GetKind() != kStructMarkedContent) return nullptr;
  for (const auto& item : node.GetContentItems())
    if (item->GetType() == lumarch::kContentContainer) return item;
  return nullptr;
}

std::optional<FloatRect> GetBoxOnOnlyPage(lumarch::ITagTreeNode& node) {
  const auto pages = node.GetPageIndexes();
  if (pages.size() != 1) return {};
  return lumarch::Unite(pages.begin()->second);
}

QN_Page* FindFirstPage(QN_Document* document, lumarch::ITagTreeNode& node) {
  if (QN_Page* page = DocumentGetPage(document, node.GetPageIndex())) return page;
  for (int i = 0; const Node kid = node.GetChild(i); ++i)
    if (QN_Page* page = FindFirstPage(document, *kid)) return page;
  return nullptr;
}

}  // namespace

bool CQNLumx_TagNode_V1::GetNodeKey(QPD_StructNode* node, QS_ByteString** out) {
  const std::vector<int> path = lumarch::GetElementIndexPath(node);
  return !path.empty() && Write(TreeItemPathToString(path), out);
}

bool CQNLumx_TagNode_V1::GetRootKey(QPD_Document* document, QS_ByteString** out) {
  return WriteKey(FindNode(document, {}), out);
}

bool CQNLumx_TagNode_V1::GetNextSiblingKey(QPD_Document* document, Key key, QS_ByteString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && WriteKey(node->GetNextSibling(), out);
}

bool CQNLumx_TagNode_V1::GetPrevSiblingKey(QPD_Document* document, Key key, QS_ByteString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && WriteKey(node->GetPrevSibling(), out);
}

bool CQNLumx_TagNode_V1::GetParentKey(QPD_Document* document, Key key, QS_ByteString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && WriteKey(node->GetParent(), out);
}

bool CQNLumx_TagNode_V1::GetFirstChildKey(QPD_Document* document, Key key, QS_ByteString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && WriteKey(node->GetFirstChild(), out);
}

int32_t CQNLumx_TagNode_V1::CompareKeys(Key a, Key b) {
  const auto order = GetPath(a) <=> GetPath(b);
  return (order > 0) - (order < 0);
}

bool CQNLumx_TagNode_V1::IsKeyWithin(Key key, Key top) {
  const std::vector<int> path = GetPath(key);
  const std::vector<int> start = GetPath(top);
  return std::ranges::mismatch(start, path).in1 == start.end();
}

bool CQNLumx_TagNode_V1::IsValidKey(QPD_Document* document, Key key) {
  return ResolveTagNode(document, key) != nullptr;
}

int32_t CQNLumx_TagNode_V1::GetKind(QPD_Document* document, Key key) {
  const Node node = ResolveTagNode(document, key);
  return node && !node->IsRoot() ? node->GetKind() : kStructElement;
}

bool CQNLumx_TagNode_V1::IsMarkedContentRef(QPD_Document* document, Key key) {
  return GetKind(document, key) == kStructMarkedContent;
}

void CQNLumx_TagNode_V1::GetStructTypeEntry(QPD_Document* document, Key key, QS_ByteString** out) {
  if (const Node node = ResolveTagNode(document, key)) Write(WideToUtf8(node->GetDictText("S")), out);
}

void CQNLumx_TagNode_V1::GetRoleMappedType(QPD_Document* document, Key key, QS_ByteString** out) {
  const Node node = ResolveTagNode(document, key);
  if (!node) return;
  const std::u16string type = node->GetRoleMappedType2();
  Write(WideToUtf8(type.empty() ? node->GetRoleMappedType() : type), out);
}

uint32_t CQNLumx_TagNode_V1::GetContentItemType(QPD_Document* document, Key key) {
  const Node node = ResolveTagNode(document, key);
  return node ? node->GetContentItemType() : 0;
}

QPD_Object* CQNLumx_TagNode_V1::GetReferencedObject(QPD_Document* document, Key key) {
  const Node node = ResolveTagNode(document, key);
  return node ? AsObject(node->GetReferencedObject()) : nullptr;
}

void CQNLumx_TagNode_V1::GetActualText(QPD_Document* document, Key key, QS_WideString** out) {
  WriteDictText(document, key, "ActualText", out);
}

void CQNLumx_TagNode_V1::GetAlt(QPD_Document* document, Key key, QS_WideString** out) {
  WriteDictText(document, key, "Alt", out);
}

void CQNLumx_TagNode_V1::GetID(QPD_Document* document, Key key, QS_WideString** out) {
  if (const Node node = ResolveTagNode(document, key)) Write(node->GetID(), out);
}

void CQNLumx_TagNode_V1::GetTitle(QPD_Document* document, Key key, QS_WideString** out) {
  WriteDictText(document, key, "T", out);
}

void CQNLumx_TagNode_V1::GetExpansionText(QPD_Document* document, Key key, QS_WideString** out) {
  GetExpansionTextEx(document, key, out, nullptr);
}

void CQNLumx_TagNode_V1::GetExpansionTextEx(QPD_Document* document, Key key, QS_WideString** out,
                                            QS_WideString** actualText) {
  const Node node = ResolveTagNode(document, key);
  if (!node) return;
  const auto container = FindContainer(*node);
  const std::u16string own = node->GetDictText("E");
  Write(own.empty() && container ? container->GetProperty(lumarch::kContentExpansion) : own, out);
  Write(container ? container->GetProperty(lumarch::kContentActualText) : std::u16string(), actualText);
}

bool CQNLumx_TagNode_V1::GetText(QPD_Document* document, Key key, uint32_t kind, QS_WideString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && Write(node->GetText(kind), out);
}

int32_t CQNLumx_TagNode_V1::GetDictObjectNumber(QPD_Document* document, Key key, const char* name) {
  const Node node = ResolveTagNode(document, key);
  QPD_Object* value = node && name ? PDFDictionaryGetElementValue(node->GetNodeDict(), name) : nullptr;
  return value ? static_cast<int32_t>(PDFObjectGetObjNum(value)) : -1;
}

QPD_Object* CQNLumx_TagNode_V1::GetAttribute(QPD_Document* document, Key key, const char* owner, const char* name) {
  const Node node = ResolveTagNode(document, key);
  return node && owner && name ? node->GetAttribute(owner, name) : nullptr;
}

bool CQNLumx_TagNode_V1::GetAssociatedFiles(QPD_Document* document, Key key, QS_WideStringArray* out) {
  const Node node = ResolveTagNode(document, key);
  if (!node || !out) return false;
  for (const std::u16string& text : node->GetAssociatedFiles()) WideStringArrayAdd(out, text.c_str());
  return true;
}

int32_t CQNLumx_TagNode_V1::GetPageIndex(QPD_Document* document, Key key) {
  const Node node = ResolveTagNode(document, key);
  return node ? node->GetPageIndex() : 0;
}

QN_Page* CQNLumx_TagNode_V1::GetElementPage(QPD_Document* document, Key key) {
  const Node node = ResolveTagNode(document, key);
  return node ? FindFirstPage(FindShownDocument(document), *node) : nullptr;
}

bool CQNLumx_TagNode_V1::GetContentText(QPD_Document* document, Key key, int32_t start, int32_t count,
                                        QS_WideString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && Write(node->GetContentText(start, count), out);
}

bool CQNLumx_TagNode_V1::GetContentTextFromTextPage(QPD_Document* document, Key key, int32_t start, int32_t count,
                                                    QS_WideString** out) {
  const Node node = ResolveTagNode(document, key);
  return node && Write(node->GetContentTextFromTextPage(start, count), out);
}

bool CQNLumx_TagNode_V1::GetContentBBox(QPD_Document* document, Key key, int32_t start, int32_t count, FloatRect* out) {
  constexpr int32_t kAllContent = -1;
  const Node node = ResolveTagNode(document, key);
  if (!node || !out) return false;
  const auto box = start == kAllContent ? GetBoxOnOnlyPage(*node) : node->GetContentBBox(start, count);
  if (box) *out = *box;
  return box.has_value();
}

}  // namespace accessibility_plugin
