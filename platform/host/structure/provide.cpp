/*
 * Fills the host's function tables with the entry points for document structure, most of them
 * short lambdas that check arguments and pass the call on to the tree, element or reference they
 * are given. Look-ups by content run through a few shared helpers, which search the tree first and
 * make a new reference when nothing is found and the caller asks for one. Bad arguments such as a
 * null name or an index out of range mostly end here with null or 0, so the classes behind do not
 * see them. The tagged flag stands apart: it lives in the document's catalog and needs no
 * structure tree.
 */
#include "platform/host/structure/provide.h"

#include "platform/host/base/strings.h"
#include "platform/host/content/page_object.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/handle_tables.h"
#include "platform/host/structure/header_scopes.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

// Holds no flag of its own, so each query and change goes to the catalog at that moment. It does
// not own the document, which must outlive it.
struct QPD_MarkInfo {
  QPD_Document* document;
};

namespace host {
namespace {

// Turns a derived pointer into its base by implicit conversion, which shifts the address if the
// base needs it and keeps null as null. A reinterpret_cast would do no such shift.
template <typename Node>
QPD_StructNode* AsNode(Node* node) {
  return node;
}

QPD_Dictionary* DictionaryOf(QPD_Object* object) { return object ? object->Dictionary() : nullptr; }

// `content` is the dictionary of whatever holds the MCID, a page or a stream such as a form, while
// `page` is where it is shown. A reference that exists is returned even when `create` is set, so
// asking twice does not make a second one.
QPD_MarkedContentRef* MarkedContent(QPD_StructTree* tree, QPD_Dictionary* page, QPD_Dictionary* content, int mcid,
                                    int create) {
  // Callers cast unsigned MCIDs to int, so 0xFFFFFFFF arrives as -1 and ends here, with or without
  // `create`.
  if (!content || mcid < 0) return nullptr;
  if (QPD_MarkedContentRef* found = tree->FindMarkedContent(content, mcid, page)) return found;
  return create ? tree->NewMarkedContent(page, content, mcid) : nullptr;
}

QPD_MarkedContentRef* MarkedContentOf(QPD_StructTree* tree, QPD_Dictionary* page, QPD_PageObjectHolder* holder,
                                      QPD_PageObject* object, int create) {
  if (!object) return nullptr;
  // The object knows best where it lies: its own holder replaces the one that the caller passed.
  // The page stands in when neither is there.
  if (object->holder) holder = object->holder;
  return MarkedContent(tree, page, holder ? holder->Dict() : page, McidOf(object->marks), create);
}

// The search goes by the object alone. A reference found may therefore belong to another page than
// the one passed, which counts just for a new reference.
QPD_ObjectRef* ObjectReference(QPD_StructTree* tree, QPD_Dictionary* page, QPD_Dictionary* object, int create) {
  if (!object) return nullptr;
  if (QPD_ObjectRef* found = tree->FindObject(object)) return found;
  return create ? tree->NewObjectReference(page, object) : nullptr;
}

/// The streams that show an annotation: one for each appearance, or one for each of its states.
std::vector<QPD_Dictionary*> AppearancesOf(const QPD_Dictionary* annotation) {
  std::vector<QPD_Dictionary*> streams;
  const QPD_Dictionary* appearances = annotation ? annotation->GetDictionary("AP") : nullptr;
  // The order matters to callers that take the first stream: the normal appearance comes before
  // those for rollover and for a pressed button.
  for (const char* key : {"N", "R", "D"}) {
    QPD_Object* appearance = appearances ? appearances->Value(key) : nullptr;
    if (!appearance) continue;
    // A stream has a dictionary too, so this test must come first. Otherwise the entries of the
    // stream's dictionary would be taken for states.
    if (appearance->type == kPDFStream) {
      streams.push_back(appearance->Dictionary());
    } else if (const QPD_Dictionary* states = appearance->Dictionary()) {
      // Entries that are no streams are skipped. With two state streams under "N" and a single
      // stream under "D", the result has three: both of "N", then that of "D".
      for (const auto& [state, value] : states->Entries())
        if (QPD_Stream* stream = value->Stream()) streams.push_back(stream->Dict());
    }
  }
  return streams;
}

void ProvideTree(HandleTables& tables) {
  tables.Provide(StructTreeOpen,
                 [](QPD_Document* document, int create, int) { return QPD_StructTree::Of(document, create); });
  // Does nothing, since trees live as long as their document.
  tables.Provide(StructTreeRelease, [](QPD_StructTree*) {});
  tables.Provide(StructTreeGetDocument, [](QPD_StructTree* tree) { return tree->Document(); });
  tables.Provide(StructTreeGetRootDict, [](QPD_StructTree* tree) { return tree->Root(); });
  tables.Provide(StructTreeCountKids, [](QPD_StructTree* tree) { return static_cast<int>(tree->Kids().size()); });
  tables.Provide(StructTreeGetKid, [](QPD_StructTree* tree, int index) -> QPD_StructElement* {
    // The size is cast to int so that the comparison stays signed; against a size_t, a negative
    // index would turn into a huge number.
    if (index < 0 || index >= static_cast<int>(tree->Kids().size())) return nullptr;
    return tree->Kids()[index]->Element();
  });
  tables.Provide(StructTreeContainsNode,
                 [](QPD_StructTree* tree, QPD_StructNode* node) -> int { return tree->Contains(node); });
}

void ProvideLookUps(HandleTables& tables) {
  tables.Provide(StructTreeFindElementById, [](QPD_StructTree* tree, const char* id, int length) {
    // The length is checked before the cast, since -1 would become an enormous size_t. The ID is
    // taken by length and needs no terminating zero.
    return id && length > 0 ? tree->FindId({id, static_cast<size_t>(length)}) : nullptr;
  });
  tables.Provide(StructTreeEnumPageNodes,
                 [](QPD_StructTree* tree, QPD_Dictionary* page, int (*proc)(QPD_StructNode*, void*), void* data) {
                   if (!page || !proc) return 0;
                   // The first answer other than 0 stops the walk and becomes the result. A 0
                   // means that every element was visited, or that there was no page or callback.
                   for (QPD_StructElement* element : tree->ElementsOn(page)) {
                     element->Give();
                     if (const int answer = proc(element, data)) return answer;
                   }
                   return 0;
                 });

  tables.Provide(StructTreeGetMCRForObject, MarkedContentOf);
  // The same look-up with untyped pointers. A static_cast from void* checks nothing, so the caller
  // must pass exactly these types; the fourth argument is ignored.
  tables.Provide(
      StructTreeGetMCRAlt, [](QPD_StructTree* tree, void* page, void* holder, void*, void* object, int create) {
        return MarkedContentOf(tree, static_cast<QPD_Dictionary*>(page), static_cast<QPD_PageObjectHolder*>(holder),
                               static_cast<QPD_PageObject*>(object), create);
      });
  tables.Provide(StructTreeGetMCR, [](QPD_StructTree* tree, QPD_Dictionary* page, QPD_PageObjectHolder* holder,
                                      uint32_t mcid, int create) {
    // Without a holder the MCID is looked up in the page's own content.
    return MarkedContent(tree, page, holder ? holder->Dict() : page, static_cast<int>(mcid), create);
  });
  tables.Provide(StructTreeGetMCREx, [](QPD_StructTree* tree, QPD_Dictionary* page, QPD_PageObjectHolder*,
                                        QPD_Dictionary* annotation, uint32_t mcid, int create) {
    const std::vector<QPD_Dictionary*> streams = AppearancesOf(annotation);
    // All appearances are searched without creating before one is made. If MCID 3 is already
    // linked in the "D" stream, a single pass with `create` would stop at "N" and add a second
    // reference there.
    for (QPD_Dictionary* stream : streams)
      if (QPD_MarkedContentRef* found = MarkedContent(tree, page, stream, static_cast<int>(mcid), 0)) return found;
    // A new reference goes to the first appearance. An annotation without any gives null even when
    // `create` is set, as there is no stream that could hold the MCID.
    return streams.empty() ? nullptr : MarkedContent(tree, page, streams.front(), static_cast<int>(mcid), create);
  });

  // The object may be of any type; one that yields no dictionary gives null in ObjectReference.
  const auto ofObject = [](QPD_StructTree* tree, QPD_Dictionary* page, QPD_Object* object, int create) {
    return ObjectReference(tree, page, DictionaryOf(object), create);
  };
  const auto ofUntyped = [](QPD_StructTree* tree, void* page, void* object, int create) {
    return ObjectReference(tree, static_cast<QPD_Dictionary*>(page), DictionaryOf(static_cast<QPD_Object*>(object)),
                           create);
  };
  tables.Provide(StructTreeGetObjectRef, ofObject);
  tables.Provide(StructTreeGetObjectRefAlt1, ofUntyped);
  tables.Provide(StructTreeGetObjectRefAlt2, ofUntyped);
  tables.Provide(StructTreeGetAnnotRef, ObjectReference);
}

void ProvideEdits(HandleTables& tables) {
  // The new element gets no parent here. Its place in the tree comes from one of the two insert
  // calls below.
  tables.Provide(StructTreeCreateElement, [](QPD_StructTree* tree, const char* type, QPD_Dictionary* page) {
    return type && *type ? tree->NewElement(type, page) : nullptr;
  });
  tables.Provide(StructTreeInsertTopElement, [](QPD_StructTree* tree, QPD_StructElement* element, int index) -> int {
    // A null parent stands for the top level of the tree.
    return tree->Insert(element, nullptr, index);
  });
  tables.Provide(StructTreeInsertKid,
                 [](QPD_StructTree* tree, QPD_StructNode* node, QPD_StructElement* parent, int index) -> int {
                   // A null parent is refused, or the node would land at the top level, where the
                   // call above puts elements.
                   return parent && tree->Insert(node, parent, index);
                 });
  tables.Provide(StructTreeRemoveNode, [](QPD_StructTree* tree, QPD_StructNode* node) { tree->Remove(node); });
}

void ProvideElements(HandleTables& tables) {
  tables.Provide(StructElementCountKids,
                 [](QPD_StructElement* element) { return static_cast<int>(element->Kids().size()); });
  tables.Provide(StructElementGetKid, [](QPD_StructElement* element, int index) -> QPD_StructNode* {
    const bool has = index >= 0 && index < static_cast<int>(element->Kids().size());
    return has ? element->Kids()[index] : nullptr;
  });

  tables.Provide(StructElementGetType,
                 [](QPD_StructElement* element, QS_ByteString** out) { Answer(out, element->Type()); });
  tables.Provide(StructElementGetMappedType, [](QPD_StructElement* element, int mapping, QS_ByteString** out) {
    Answer(out, mapping ? element->MappedType() : element->Type());
  });
  // Here 0 selects the mapping through namespaces, whereas in the function above 0 gives the plain
  // type without mapping. The third argument is ignored.
  tables.Provide(StructElementGetMappedTypeEx, [](QPD_StructElement* element, int, int mode, QS_ByteString** out) {
    Answer(out, mode ? element->MappedType() : element->MappedTypeInNamespaces());
  });
  tables.Provide(StructElementSetType, [](QPD_StructElement* element, const char* type) {
    // A null or empty type leaves the element as it is.
    if (type && *type) element->SetType(type);
  });
  // The handle is the namespace's dictionary under another pointer type. StructNamespaceGetURI
  // casts it back, so the two must change together, and nothing may read it as a real
  // QPD_StructNamespace.
  tables.Provide(StructElementGetNamespace, [](QPD_StructElement* element) {
    return reinterpret_cast<QPD_StructNamespace*>(element->Namespace());
  });
  tables.Provide(StructNamespaceGetURI, [](QPD_StructNamespace* nameSpace, QS_WideString** out) {
    Answer(out, reinterpret_cast<QPD_Dictionary*>(nameSpace)->GetText("NS"));
  });
}

void ProvideElementProperties(HandleTables& tables) {
  tables.Provide(StructElementGetText, [](QPD_StructElement* element, uint32_t kind, QS_WideString** out) {
    Answer(out, element->Text(static_cast<StructTextKind>(kind)));
  });
  tables.Provide(StructElementSetText, [](QPD_StructElement* element, uint32_t kind, QS_WideString* text) {
    element->SetText(static_cast<StructTextKind>(kind), View(text));
  });
  tables.Provide(StructElementGetId,
                 [](QPD_StructElement* element, QS_ByteString** out) { Answer(out, std::string(element->Id())); });
  // The answer is 1 whatever the ID, since SetId reports no result here.
  tables.Provide(StructElementSetId, [](QPD_StructElement* element, QS_ByteString* id) -> int {
    element->SetId(View(id));
    return 1;
  });
  tables.Provide(StructElementGetAttribute,
                 [](QPD_StructElement* element, const char* owner, const char* key, int, int) -> QPD_Object* {
                   return owner && key ? element->Attribute(owner, key) : nullptr;
                 });
  tables.Provide(StructElementSetAttribute,
                 [](QPD_StructElement* element, const char* owner, const char* key, QPD_Object* value, int) -> int {
                   // A 0 means that a name is missing. The value is handed on unchecked, null
                   // included.
                   if (!owner || !key) return 0;
                   element->SetAttribute(owner, key, value);
                   return 1;
                 });
  tables.Provide(StructElementWriteScopes, [](QPD_StructElement* table) { WriteScopes(*table); });
}

void ProvideNodes(HandleTables& tables) {
  tables.Provide(StructNodeGetKind, [](QPD_StructNode* node) -> int { return node->Kind(); });
  // These three narrow a node to its kind, and the three "From" functions below lead back to the
  // node.
  tables.Provide(StructNodeGetElement, [](QPD_StructNode* node) { return node->Element(); });
  tables.Provide(StructNodeGetMCR, [](QPD_StructNode* node) { return node->MarkedContent(); });
  tables.Provide(StructNodeGetObjectRef, [](QPD_StructNode* node) { return node->ObjectReference(); });
  tables.Provide(StructNodeFromElement, AsNode<QPD_StructElement>);
  tables.Provide(StructNodeFromMCR, AsNode<QPD_MarkedContentRef>);
  tables.Provide(StructNodeFromObjectRef, AsNode<QPD_ObjectRef>);

  // For a reference this may be a page that an element above it names, not one of its own.
  tables.Provide(StructNodeGetPage, [](QPD_StructNode* node) { return node->Page(); });
  tables.Provide(StructNodeSetPage,
                 [](QPD_StructNode* node, QPD_Dictionary* page) { node->Tree()->SetPage(node, page); });
  // Gives the object rather than a dictionary, because a reference may be a number alone and then
  // has no dictionary.
  tables.Provide(StructNodeGetDict, [](QPD_StructNode* node) { return node->Object(); });
  tables.Provide(StructNodeGetParent, [](QPD_StructNode* node) { return node->Parent(); });
  tables.Provide(StructNodeGetTree, [](QPD_StructNode* node) { return node->Tree(); });
}

void ProvideReferences(HandleTables& tables) {
  tables.Provide(MarkedContentRefGetStream, [](QPD_MarkedContentRef* reference) { return reference->Content(); });
  tables.Provide(MarkedContentRefGetMCID, [](QPD_MarkedContentRef* reference) { return reference->Mcid(); });

  // The getters below each answer for certain kinds and give null for the rest. For an annotation,
  // the dictionary, image and target getters return null, and ObjectRefGetObject returns it.
  tables.Provide(ObjectRefGetKind, [](QPD_ObjectRef* reference) -> int { return reference->TargetKind(); });
  tables.Provide(ObjectRefGetDict, [](QPD_ObjectRef* reference) {
    return reference->TargetKind() == kStructOtherObject ? reference->Target() : nullptr;
  });
  tables.Provide(ObjectRefGetImage, [](QPD_ObjectRef* reference) {
    return reference->TargetKind() == kStructImage ? reference->Target() : nullptr;
  });
  tables.Provide(ObjectRefGetTarget, [](QPD_ObjectRef* reference) {
    return reference->TargetKind() == kStructOtherObject ? reference->Target() : nullptr;
  });
  tables.Provide(ObjectRefGetObject, [](QPD_ObjectRef* reference) {
    const StructObjectKind kind = reference->TargetKind();
    return kind == kStructAnnotation || kind == kStructForm ? reference->Target() : nullptr;
  });
}

void ProvideMarkInfo(FunctionTables& tables) {
  tables.Provide(MarkInfoCreate,
                 [](QPD_Document* document) { return document->Catalog() ? new QPD_MarkInfo{document} : nullptr; });
  tables.Provide(MarkInfoRelease, [](QPD_MarkInfo* info) { delete info; });
  tables.Provide(MarkInfoIsTagged, [](QPD_MarkInfo* info) -> int {
    const QPD_Dictionary* marks = info->document->Catalog()->GetDictionary("MarkInfo");
    // A missing dictionary counts as untagged.
    return marks && marks->GetBoolean("Marked");
  });
  tables.Provide(MarkInfoSetTagged, [](QPD_MarkInfo* info, int tagged) {
    QPD_Dictionary* catalog = info->document->Catalog();
    // An existing dictionary is kept, so its other entries survive. It is fetched again below,
    // which serves the old and the new one alike.
    if (!catalog->GetDictionary("MarkInfo")) catalog->Set("MarkInfo", NewDictionary());
    // Clearing the flag writes false instead of removing the entry; any number but 0 counts as
    // true.
    catalog->GetDictionary("MarkInfo")->Set("Marked", NewBoolean(tagged));
  });
}

}  // namespace

void ProvideStructure(FunctionTables& tables) {
  HandleTables handles(tables);
  ProvideTree(handles);
  ProvideLookUps(handles);
  ProvideEdits(handles);
  ProvideElements(handles);
  ProvideElementProperties(handles);
  ProvideNodes(handles);
  ProvideReferences(handles);
  // Takes the plain tables, unlike the groups above: its handles are created and deleted by its
  // own functions.
  ProvideMarkInfo(tables);
}

}  // namespace host
