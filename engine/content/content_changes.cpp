/*
 * Carries out edits on page objects, notes what they touched, and later tells the rest of the
 * program about all of it together. The edit methods fill sets of pages, forms and tagged
 * sequences, so that repeated edits in one place are told once. Publish works through these sets
 * in a fixed order: forms are written, page changes announced, the structure tree told, the
 * content model brought up to date, and the pages refreshed last.
 */
#include "engine/content/content_changes.h"

#include <vector>

#include "engine/content/content_marks.h"
#include "engine/content/content_mgr_impl.h"
#include "engine/content/doc_content.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_event_handler.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "engine/tagtree/word_blanks.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

void ContentChanges::SetMark(const PageObjectLocation& location, QPD_ContentMark* mark) {
  Touch(location.page, location.list);
  // Noted before and after the change, because the new mark may bring another MCID. If it goes
  // from 3 to 7, both sequences have changed.
  TouchSequence(location);
  PageObjectSetContentMark(GetObjectAtLocation(location), mark);
  TouchSequence(location);
}

uint64_t ContentChanges::Insert(const PageObjectLocation& after, QPD_PageObject* object) {
  const uint64_t position = ObjectContainerInsertAt(after.list, after.position, object);
  // Position 0 means that nothing was inserted, so nothing is noted.
  if (!position) return 0;
  Touch(after.page, after.list);
  TouchSequence({after.page, after.list, position});
  return position;
}

void ContentChanges::Remove(const PageObjectLocation& location) {
  Touch(location.page, location.list);
  // Must come before the removal, as the MCID is read from the object at this position.
  TouchSequence(location);
  ObjectContainerRemove(location.list, location.position);
}

uint64_t ContentChanges::Move(const PageObjectLocation& location, uint64_t after) {
  const uint64_t position = ObjectContainerMoveAfter(location.list, location.position, after);
  if (!position) return 0;
  Touch(location.page, location.list);
  // Uses the new position, since the object is no longer found at the old one. Edits noted earlier
  // are filed by position, which is why Follow gets both.
  TouchSequence({location.page, location.list, position});
  Follow(location.position, position);
  return position;
}

void ContentChanges::TouchLook(const PageObjectLocation& location) {
  Touch(location.page, location.list);
  // No sequence is noted, so a change of look alone doesn't reach the structure tree.
  objects_.looks.insert(location.position);
}

void ContentChanges::Touch(QPD_Page* page, QPD_PageObjectHolder* list) {
  // Keeps the object number rather than the index, which can shift when pages are added or removed
  // before Publish.
  pages_.insert(PDFObjectGetObjNum(AsObject(PDFPageGetDict(page))));
  if (QPD_Form* form = PageObjectHolderGetForm(list))
    forms_.emplace(form, PageObjectHolderGetPage(PDFPageGetObjectHolder(page)));
}

void ContentChanges::TouchSequence(const PageObjectLocation& location) {
  const int mcid = GetObjectMCID(GetObjectAtLocation(location));
  // A negative MCID means untagged content, of which the structure knows nothing.
  if (mcid >= 0) sequences_.insert({PDFPageGetDict(location.page), location.list, mcid});
}

void ContentChanges::Publish(Cause cause) {
  if (pages_.empty()) return;
  // Comes first, so that those told below find the forms already written.
  WriteForms();
  std::vector<int> pageIndexes;
  for (const uint32_t number : pages_) {
    const int index = PDFDocumentGetPageIndex(document_, number);
    // A page that no longer has an index is dropped from all the steps that follow.
    if (index >= 0) pageIndexes.push_back(index);
  }
  // Each step has its own loop, so that every page is announced before the tree or the content
  // model looks at any of them.
  for (const int index : pageIndexes) GetProviderProxy()->NotifyPageContentChanged(document_, index);
  TellStructureTree(cause);
  if (const auto content = GetContentMgrImpl().FindDocContent(document_)) {
    for (const int index : pageIndexes) content->FollowPage(index, objects_);
  }
  for (const int index : pageIndexes) GetProvider().RefreshPage(document_, index, cause == Cause::kReplay);
}

void ContentChanges::WriteForms() const {
  for (const auto& [form, page] : forms_) {
    // Kept to compare after generating: another pointer shows that the form got a new stream, and
    // then the page's content must be written as well.
    QPD_Stream* before = PDFFormGetStream(form);
    const HostHolder<PDFFormContentGeneratorRelease> generator(PDFFormCreateContentGenerator(form));
    PDFFormContentGeneratorStart(generator, 0);
    PDFFormContentGeneratorContinue(generator, nullptr);
    // A form that is also painted elsewhere has got a new stream. Its references follow when the page names that.
    if (PDFFormGetStream(form) != before) WritePageContent(page);
  }
}

void ContentChanges::TellStructureTree(Cause cause) const {
  const auto tree = FindTagTree(document_);
  if (!tree) return;
  for (const Sequence& sequence : sequences_) {
    QPD_MarkedContentRef* reference =
        FindReferenceTo(tree->GetStructTreeHandle(), sequence.page, sequence.list, sequence.mcid);
    // A noted sequence may have no reference, for instance when its MCID was replaced by SetMark,
    // and is then skipped.
    const auto node = reference ? tree->GetNodeByHandle(StructNodeFromMCR(reference)) : nullptr;
    if (!node) continue;
    tree->NotifyContentChanged(node, kTagContentChanged);
    // Undo and redo bring the blanks back by themselves.
    if (cause == Cause::kEdit) SeparateWordsAround(*tree, node);
  }
}

}  // namespace lumarch
