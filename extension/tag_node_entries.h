// The entries of the function table that read a structure tree by node keys.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Each call looks its node up afresh and keeps nothing. The contracts are in platform/interface/extension_entries.h.
class CQNLumx_TagNode_V1 {
 public:
  using Key = QS_ByteString*;

  // Declares static functions through which a structure tree is read by keys instead of node
  // pointers. `GetNodeKey` and `GetRootKey` need no key and so are the ways in; the sibling,
  // parent and child functions turn one key into the next through `out`. The later groups take
  // such a key, together with the document it is looked up in, and read types, texts, attributes,
  // pages and content. As these are entries of a function table, their signatures have to fit it.
  static bool GetNodeKey(QPD_StructNode* node, QS_ByteString** out);
  static bool GetRootKey(QPD_Document* document, QS_ByteString** out);
  static bool GetNextSiblingKey(QPD_Document* document, Key key, QS_ByteString** out);
  static bool GetPrevSiblingKey(QPD_Document* document, Key key, QS_ByteString** out);
  static bool GetParentKey(QPD_Document* document, Key key, QS_ByteString** out);
  static bool GetFirstChildKey(QPD_Document* document, Key key, QS_ByteString** out);
  // Gets no document, and neither does `IsKeyWithin`, so both have only the keys themselves to
  // work from and no tree to look a node up in.
  static int32_t CompareKeys(Key a, Key b);
  static bool IsKeyWithin(Key key, Key top);
  static bool IsValidKey(QPD_Document* document, Key key);

  static int32_t GetKind(QPD_Document* document, Key key);
  static bool IsMarkedContentRef(QPD_Document* document, Key key);
  // Returns nothing, so a caller can learn the outcome only from `out`. The same holds for the
  // other void functions here.
  static void GetStructTypeEntry(QPD_Document* document, Key key, QS_ByteString** out);
  static void GetRoleMappedType(QPD_Document* document, Key key, QS_ByteString** out);
  static uint32_t GetContentItemType(QPD_Document* document, Key key);
  static QPD_Object* GetReferencedObject(QPD_Document* document, Key key);

  static void GetActualText(QPD_Document* document, Key key, QS_WideString** out);
  static void GetAlt(QPD_Document* document, Key key, QS_WideString** out);
  static void GetID(QPD_Document* document, Key key, QS_WideString** out);
  static void GetTitle(QPD_Document* document, Key key, QS_WideString** out);
  static void GetExpansionText(QPD_Document* document, Key key, QS_WideString** out);
  // Hands out two strings in one call, with the actual text beside the expansion text.
  static void GetExpansionTextEx(QPD_Document* document, Key key, QS_WideString** out, QS_WideString** actualText);
  static bool GetText(QPD_Document* document, Key key, uint32_t kind, QS_WideString** out);
  static int32_t GetDictObjectNumber(QPD_Document* document, Key key, const char* name);
  static QPD_Object* GetAttribute(QPD_Document* document, Key key, const char* owner, const char* name);
  static bool GetAssociatedFiles(QPD_Document* document, Key key, QS_WideStringArray* out);

  static int32_t GetPageIndex(QPD_Document* document, Key key);
  static QN_Page* GetElementPage(QPD_Document* document, Key key);
  static bool GetContentText(QPD_Document* document, Key key, int32_t start, int32_t count, QS_WideString** out);
  // Takes the same parameters as `GetContentText`, so a caller can change from one to the other
  // without changing its arguments.
  static bool GetContentTextFromTextPage(QPD_Document* document, Key key, int32_t start, int32_t count,
                                         QS_WideString** out);
  static bool GetContentBBox(QPD_Document* document, Key key, int32_t start, int32_t count, FloatRect* out);
};

}  // namespace accessibility_plugin
