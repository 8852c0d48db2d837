// A new document from content items.
#include <ranges>

#include "engine/content/content_items_edit.h"
#include "engine/content/doc_content.h"
#include "engine/content/object_container.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document_writer.h"
#include "platform/interface/page_object.h"

namespace lumarch {

namespace {

/// Returns the forms around the item, outermost first.
HostHolder<PtrArrayDestroy> CollectForms(const ContentItem& item) {
  // An item outside any form leaves this empty, and the caller then passes null instead of an
  // array.
  std::vector<QPD_Form*> forms;
  for (ContentItem form = item->GetEnclosingForm(); form; form = form->GetEnclosingForm()) {
    forms.push_back(FormObjectGetForm(form->GetPageObject()));
  }
  HostHolder<PtrArrayDestroy> array(PtrArrayNew());
  // The walk above meets the innermost form first, so the order is turned here: for an item in
  // form B within form A it finds B, A and the array gets A, B.
  for (QPD_Form* form : forms | std::views::reverse) PtrArrayAdd(array, form);
  return array;
}

}  // namespace

bool CPDF_DocContent::SaveItemsAsDocument(const Items& items, const std::u16string& path) {
  const ContentItems saved = GetOutermostItems(items);
  if (saved.empty() || saved.front()->GetType() == kContentDocument) return false;
  const HostHolder<SelectionDocBuilderRelease> builder(SelectionDocBuilderNew(GetDocument()));
  ItemPages pages;
  // The new document has this one page, made from the page of the first item, and the objects of
  // all items go onto it.
  QPD_Page* target = SelectionDocBuilderAddPage(builder, pages.GetPageOf(*saved.front()), 0);
  for (const ContentItem& item : saved) {
    const HostHolder<PtrArrayDestroy> forms = CollectForms(item);
    for (const PageObjectLocation& object : pages.GetObjects(*item)) {
      SelectionDocBuilderAddObject(builder, PDFPageGetObjectHolder(target),
                                   PtrArrayGetSize(forms) ? forms.Get() : nullptr, GetObjectAtLocation(object));
    }
  }
  // The page is finished before the builder, and the document is asked for only after both.
  SelectionDocBuilderFinishPage(builder, target);
  SelectionDocBuilderFinish(builder);
  QPD_Document* document = SelectionDocBuilderGetDocument(builder);
  if (!document) return false;
  constexpr int kWriteAnew = 8;
  // Declared after the builder, the writer is released first, while the builder that gave the
  // document still exists.
  const HostHolder<DocWriterDestroy> writer(DocWriterNew(document));
  return DocWriterSave(writer, path.c_str(), kWriteAnew) != 0;
}

}  // namespace lumarch
