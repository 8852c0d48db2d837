#include "extension/extensions.h"

#include <type_traits>

#include "extension/command_line_check.h"
#include "extension/comments_info.h"
#include "extension/extensions_tag_handler.h"
#include "extension/page_region.h"
#include "extension/repeated_text_removal.h"
#include "extension/service_entries.h"
#include "extension/tag_node_entries.h"
#include "extension/template/template_tagging.h"
#include "platform/interface/extension_entries.h"

namespace accessibility_plugin {

using namespace lumarch_extension;

namespace {

/// A procedure of another type than its entry does not compile.
template <typename Signature>
void Set(QN_HFT* table, TableEntry<Signature> entry, std::type_identity_t<Signature>* procedure) {
  HFTManagerSetEntry(table, entry.index, reinterpret_cast<void*>(procedure));
}

void SetServiceEntries(QN_HFT* table) {
  Set(table, kDoNothing, [] {});
  Set(table, kAddTagEventListener, ExtAddTagEventListener);
  Set(table, kRemoveTagEventListener, ExtRemoveTagEventListener);
  Set(table, kGetStructTreeHandle, ExtGetStructTreeHandle);
  Set(table, kGetStructTreeHandleEx, ExtGetStructTreeHandleEx);
  Set(table, kReleaseTagTree, ExtReleaseTagTree);
  Set(table, kAutoTagDocument, ExtAutoTagDocument);
  Set(table, kSetAppFlag, ExtSetAppFlag);
  Set(table, kRetagSelectionWithLinks, ExtRetagSelectionWithLinks);
  Set(table, kApplyFix, ExtApplyFix);
  Set(table, kExportDocument, ExtExportDocument);
  Set(table, kRunCommandLineCheck, RunCommandLineCheck);
  Set(table, kRefreshPanel, ExtRefreshPanel);
  Set(table, kRefreshCheckRule, ExtRefreshCheckRule);
  Set(table, kClearDocumentStructure, ExtClearDocumentStructure);
  Set(table, kGetCommentsInfo, ExtGetCommentsInfo);
  Set(table, kReleaseCommentsInfo, ExtReleaseCommentsInfo);
  Set(table, kTagPageRegion, ExtTagPageRegion);
  Set(table, kApplyTemplateTags, ExtApplyTemplateTags);
  Set(table, kRemoveRepeatedTextToFile, ExtRemoveRepeatedTextToFile);
}

void SetTagNodeEntries(QN_HFT* table) {
  using Node = CQNLumx_TagNode_V1;
  Set(table, kGetNodeKey, Node::GetNodeKey);
  Set(table, kGetRootKey, Node::GetRootKey);
  Set(table, kGetNextSiblingKey, Node::GetNextSiblingKey);
  Set(table, kGetPrevSiblingKey, Node::GetPrevSiblingKey);
  Set(table, kGetParentKey, Node::GetParentKey);
  Set(table, kGetFirstChildKey, Node::GetFirstChildKey);
  Set(table, kCompareKeys, Node::CompareKeys);
  Set(table, kIsKeyWithin, Node::IsKeyWithin);
  Set(table, kIsValidKey, Node::IsValidKey);
  Set(table, kGetKind, Node::GetKind);
  Set(table, kIsMarkedContentRef, Node::IsMarkedContentRef);
  Set(table, kGetStructTypeEntry, Node::GetStructTypeEntry);
  Set(table, kGetRoleMappedType, Node::GetRoleMappedType);
  Set(table, kGetContentItemType, Node::GetContentItemType);
  Set(table, kGetReferencedObject, Node::GetReferencedObject);
  Set(table, kGetActualText, Node::GetActualText);
  Set(table, kGetAlt, Node::GetAlt);
  Set(table, kGetID, Node::GetID);
  Set(table, kGetTitle, Node::GetTitle);
  Set(table, kGetExpansionText, Node::GetExpansionText);
  Set(table, kGetExpansionTextEx, Node::GetExpansionTextEx);
  Set(table, kGetText, Node::GetText);
  Set(table, kGetDictObjectNumber, Node::GetDictObjectNumber);
  Set(table, kGetAttribute, Node::GetAttribute);
  Set(table, kGetAssociatedFiles, Node::GetAssociatedFiles);
  Set(table, kGetPageIndex, Node::GetPageIndex);
  Set(table, kGetElementPage, Node::GetElementPage);
  Set(table, kGetContentText, Node::GetContentText);
  Set(table, kGetContentTextFromTextPage, Node::GetContentTextFromTextPage);
  Set(table, kGetContentBBox, Node::GetContentBBox);
}

}  // namespace

bool ExportExtensionTable() {
  QN_HFT* table = HFTManagerNewTable(kEntryCount);
  if (!table || HFTManagerRegisterTable(kTableName, kTableVersion, table) != 1) return false;
  SetServiceEntries(table);
  SetTagNodeEntries(table);
  return true;
}

void ReleaseExtensions() {
  GetExtensionsTagHandler()->RemoveAllListeners();
  ExtReleaseCommentsInfo();
}

}  // namespace accessibility_plugin
