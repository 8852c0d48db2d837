#include "engine/order/tagging/structure_clearer.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "engine/content/artifact_marker.h"
#include "engine/content/content_items_edit.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/shared_references.h"
#include "engine/order/tagging/emptied_elements.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// The MCIDs of each list that the structure refers to.
using ReadMCIDs = std::map<QPD_PageObjectHolder*, std::set<int>>;

ReadMCIDs FindReadMCIDs(const TaggedPage& page) {
  ReadMCIDs read;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    for (const ListedObject& listed : ListObjects(list))
      for (const MarkItem& item : GetMarkItems(listed.object))
        if (page.tree.FindMarkedContentRaw(PDFPageGetDict(page), list, item.GetMCID()))
          read[list].insert(item.GetMCID());
  });
  return read;
}

/// Takes the MCIDs off the objects of the list. In a form, those stay that the structure reads for another page.
void RemoveMCIDs(PageContentEdit& edit, QPD_StructTree* tree, QPD_Page* page, QPD_PageObjectHolder* list,
                 const std::set<int>& read) {
  const auto isCleared = [&](const MarkItem& item) {
    const int mcid = item.GetMCID();
    return mcid >= 0 && (read.contains(mcid) || !StructTreeGetMCR(tree, PDFPageGetDict(page), list, mcid, 0));
  };
  for (const ListedObject& listed : ListObjects(list)) {
    MarkItems items = GetMarkItems(listed.object);
    if (std::erase_if(items, isCleared)) edit.SetMarks({page, list, listed.position}, items);
  }
}

void DeleteReferences(const TaggedPage& page, const ITagTree::Nodes& references) {
  EmptiedElements emptied(page);
  for (const auto& reference : references) emptied.Watch(reference);
  for (const auto& reference : references) page.tree.DeleteNode(reference, true);
  emptied.Delete();
}

/// Adds the references to these pages and forms. Some may have lost their content before, but nothing there is tagged
/// any more.
void AddReferencesTo(const std::vector<QPD_Dictionary*>& streams, const TaggedPage& page, ITagTree::Nodes& references) {
  for (const auto& element : page.tree.EnumPageNodes(page))
    for (int i = 0; const auto kid = element->GetChild(i); ++i)
      if (QPD_MarkedContentRef* reference = StructNodeGetMCR(kid->GetHostNode());
          reference && std::ranges::find(streams, MarkedContentRefGetStream(reference)) != streams.end())
        references.push_back(kid);
}

/// Deletes what the silenced content has left empty. Call this when no other edit of the page is open.
void DeleteEmptied(const TaggedPage& page, EmptiedElements& emptied) {
  // A link without its words would be heard, but not where it leads.
  for (QPD_Dictionary* link : emptied.FindLinksWithoutText()) RemoveAnnotationReference(page, link);
  emptied.Delete();
}

void AddAnnotationReferences(const TaggedPage& page, ITagTree::Nodes& references) {
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(page.tree.GetDocument(), page.index);
  for (int i = 0, count = PDFAnnotListCount(annotations.GetAnnotList()); i < count; ++i) {
    QPD_Dictionary* annotation = PDFAnnotGetDict(PDFAnnotListGetAt(annotations.GetAnnotList(), i));
    if (const auto reference = page.FindReferenceTo(annotation)) references.push_back(reference);
  }
}

}  // namespace

void ClearPageStructure(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& bareFigures) {
  const auto tree = FindTagTree(document);
  std::optional<PageContentEdit> edit(document);
  // All references are collected before any content changes: one that has lost its content may mean that of a form.
  ReadMCIDs read = tree ? FindReadMCIDs({*tree, page}) : ReadMCIDs();
  ITagTree::Nodes references;
  for (const auto& [list, mcids] : read)
    for (const int mcid : LeaveToOtherPage(*tree, page, list, mcids))
      references.push_back(tree->FindMarkedContentRaw(PDFPageGetDict(page), list, mcid));
  if (tree) AddAnnotationReferences({*tree, page}, references);
  // The page, and the forms that nothing else paints, lose their link to the structure.
  std::vector<QPD_Dictionary*> cleared{PDFPageGetDict(page)};
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    QPD_Dictionary* dictionary = ObjectContainerGetDictionary(list);
    if (PDFDictionaryKeyExist(dictionary, "StructParents") && !PageObjectHolderIsShared(list))
      cleared.push_back(dictionary);
    RemoveMCIDs(*edit, tree ? tree->GetStructTreeHandle() : nullptr, page, list, read[list]);
  });
  edit.reset();
  if (tree) {
    AddReferencesTo(cleared, {*tree, page}, references);
    // No reference would take these along.
    std::ranges::copy_if(bareFigures, std::back_inserter(references), [&](const ITagTree::Node& figure) {
      return tree->ContainsNode(figure) && StructNodeGetPage(figure->GetHostNode()) == PDFPageGetDict(page);
    });
    DeleteReferences({*tree, page}, references);
  }
  // The host gives each its number again when the first reference comes back.
  for (QPD_Dictionary* dictionary : cleared) PDFDictionaryRemoveKey(dictionary, "StructParents");
}

void ClearItemsStructure(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces) {
  const auto tree = FindTagTree(document);
  std::vector<PageObjectLocation> objects;
  for (const ContentPiece& piece : pieces) {
    if (!piece.annotation) {
      objects.push_back(piece.GetLocation(page));
    } else if (tree) {
      RemoveAnnotationReference({*tree, page}, piece.annotation);
    }
  }
  MakeArtifacts(document, page, objects);
}

void MakeArtifacts(QPD_Document* document, QPD_Page* page, const std::vector<PageObjectLocation>& objects) {
  const auto tree = FindTagTree(document);
  std::optional<EmptiedElements> emptied;
  if (tree) emptied.emplace(TaggedPage(*tree, page), EmptiedElements::Content::kIsSilenced).Watch(objects);
  {
    ContentItemsEdit edit(document);
    ArtifactMarkers markers(edit, MarkItem("Artifact", nullptr));
    for (const PageObjectLocation& object : objects) markers.Get(object.page, object.list).Choose(object.position, 0);
    markers.Run();
    edit.DeleteUnusedReferences();
  }
  if (emptied) DeleteEmptied({*tree, page}, *emptied);
}

bool SilenceItems(QPD_Document* document, const std::vector<std::shared_ptr<IPDF_ContentItem>>& items,
                  const std::function<bool()>& edit) {
  const EditScope step(document);
  const auto tree = FindTagTree(document);
  if (!tree) return edit();
  ItemPages pages;
  std::map<QPD_Page*, EmptiedElements> emptied;
  for (const ContentItem& item : GetOutermostItems(items)) {
    const TaggedPage page(*tree, pages.GetPageOf(*item));
    emptied.try_emplace(page.page, page, EmptiedElements::Content::kIsSilenced)
        .first->second.Watch(pages.GetObjects(*item));
  }
  if (!edit()) return false;
  for (auto& [page, ofPage] : emptied) DeleteEmptied({*tree, page}, ofPage);
  return true;
}

void RemoveAnnotationReference(const TaggedPage& page, QPD_Dictionary* annotation) {
  if (const auto reference = page.FindReferenceTo(annotation)) DeleteReferences(page, {reference});
}

}  // namespace lumarch
