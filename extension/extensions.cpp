/*
 * Publishes the plug-in's procedures to others in a function table of the host.
 * `ExportExtensionTable` registers the table and then has two functions fill it, one for the
 * services and one for reading tag nodes. Both go through `Set`, which puts a `GuardedEntry` in
 * front of the procedure. `ReleaseExtensions` is the counterpart at the end: it drops the
 * listeners and comment records that calls through the table have left behind.
 */
#include "extension/extensions.h"

#include "extension/command_line_check.h"
#include "extension/comments_info.h"
#include "extension/extensions_tag_handler.h"
#include "extension/guarded_entry.h"
#include "extension/page_region.h"
#include "extension/repeated_text_removal.h"
#include "extension/service_entries.h"
#include "extension/tag_node_entries.h"
#include "extension/template/template_tagging.h"
#include "platform/interface/extension_entries.h"

namespace accessibility_plugin {

using namespace lumarch_extension;

namespace {

/// Puts a procedure into the table. One of another type than its entry does not compile. See `GuardedEntry` for
/// `Failure`.
template <auto Procedure, auto... Failure, typename Signature>
void Set(QN_HFT* table, TableEntry<Signature> entry) {
  // `Signature` comes from the table entry alone, and this assignment holds the procedure to it.
  // It is the last point where the compiler can compare them, because the cast below removes the
  // type.
  Signature* const procedure = GuardedEntry<Procedure, Failure...>::Call;
  HFTManagerSetEntry(table, entry.index, reinterpret_cast<void*>(procedure));
}

void DoNothing() {}

// The order of the lines has no effect, since each entry carries its own index. An index must suit
// the table's size, `kEntryCount`.
void SetServiceEntries(QN_HFT* table) {
  Set<DoNothing>(table, kDoNothing);
  // This entry and the next belong together: a listener is removed by the same pointer with which
  // it was added.
  Set<ExtAddTagEventListener>(table, kAddTagEventListener);
  Set<ExtRemoveTagEventListener>(table, kRemoveTagEventListener);
  Set<ExtGetStructTreeHandle>(table, kGetStructTreeHandle);
  Set<ExtGetStructTreeHandleEx>(table, kGetStructTreeHandleEx);
  Set<ExtReleaseTagTree>(table, kReleaseTagTree);
  Set<ExtAutoTagDocument>(table, kAutoTagDocument);
  Set<ExtSetAppFlag>(table, kSetAppFlag);
  Set<ExtRetagSelectionWithLinks>(table, kRetagSelectionWithLinks);
  Set<ExtApplyFix>(table, kApplyFix);
  Set<ExtExportDocument>(table, kExportDocument);
  Set<RunCommandLineCheck>(table, kRunCommandLineCheck);
  // The 1 is this entry's `Failure` value, as an entry may need another than the usual one.
  Set<ExtRefreshPanel, 1>(table, kRefreshPanel);
  Set<ExtRefreshCheckRule>(table, kRefreshCheckRule);
  Set<ExtClearDocumentStructure>(table, kClearDocumentStructure);
  // What this hands out stays allocated until the next entry, `kReleaseCommentsInfo`, is called.
  Set<ExtGetCommentsInfo>(table, kGetCommentsInfo);
  Set<ExtReleaseCommentsInfo>(table, kReleaseCommentsInfo);
  Set<ExtTagPageRegion>(table, kTagPageRegion);
  Set<ExtApplyTemplateTags>(table, kApplyTemplateTags);
  Set<ExtRemoveRepeatedTextToFile>(table, kRemoveRepeatedTextToFile);
}

void SetTagNodeEntries(QN_HFT* table) {
  using Node = CQNLumx_TagNode_V1;
  Set<Node::GetNodeKey>(table, kGetNodeKey);
  Set<Node::GetRootKey>(table, kGetRootKey);
  Set<Node::GetNextSiblingKey>(table, kGetNextSiblingKey);
  Set<Node::GetPrevSiblingKey>(table, kGetPrevSiblingKey);
  Set<Node::GetParentKey>(table, kGetParentKey);
  Set<Node::GetFirstChildKey>(table, kGetFirstChildKey);
  Set<Node::CompareKeys>(table, kCompareKeys);
  Set<Node::IsKeyWithin>(table, kIsKeyWithin);
  Set<Node::IsValidKey>(table, kIsValidKey);
  Set<Node::GetKind>(table, kGetKind);
  Set<Node::IsMarkedContentRef>(table, kIsMarkedContentRef);
  Set<Node::GetStructTypeEntry>(table, kGetStructTypeEntry);
  Set<Node::GetRoleMappedType>(table, kGetRoleMappedType);
  Set<Node::GetContentItemType>(table, kGetContentItemType);
  Set<Node::GetReferencedObject>(table, kGetReferencedObject);
  Set<Node::GetActualText>(table, kGetActualText);
  Set<Node::GetAlt>(table, kGetAlt);
  Set<Node::GetID>(table, kGetID);
  Set<Node::GetTitle>(table, kGetTitle);
  Set<Node::GetExpansionText>(table, kGetExpansionText);
  Set<Node::GetExpansionTextEx>(table, kGetExpansionTextEx);
  Set<Node::GetText>(table, kGetText);
  // The `Failure` value is -1, which cannot be mistaken for an object number.
  Set<Node::GetDictObjectNumber, -1>(table, kGetDictObjectNumber);
  Set<Node::GetAttribute>(table, kGetAttribute);
  Set<Node::GetAssociatedFiles>(table, kGetAssociatedFiles);
  // Here 0 would name the first page, so `Failure` is -1 again.
  Set<Node::GetPageIndex, -1>(table, kGetPageIndex);
  Set<Node::GetElementPage>(table, kGetElementPage);
  Set<Node::GetContentText>(table, kGetContentText);
  Set<Node::GetContentTextFromTextPage>(table, kGetContentTextFromTextPage);
  Set<Node::GetContentBBox>(table, kGetContentBBox);
}

}  // namespace

bool ExportExtensionTable() {
  QN_HFT* table = HFTManagerNewTable(kEntryCount);
  // Only a result of 1 counts as registered. The entries are set afterwards, through the same
  // pointer, so a refused table stays unfilled.
  if (!table || HFTManagerRegisterTable(kTableName, kTableVersion, table) != 1) return false;
  SetServiceEntries(table);
  SetTagNodeEntries(table);
  return true;
}

void ReleaseExtensions() {
  // From here on, changes to a tree reach no other plug-in, unless it adds a listener again.
  GetExtensionsTagHandler()->RemoveAllListeners();
  // The records sit in a file-wide list. Left alone, their host strings would be released only
  // when static objects are destroyed, perhaps after the host's services are gone.
  ExtReleaseCommentsInfo();
}

}  // namespace accessibility_plugin
