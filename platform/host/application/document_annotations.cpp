/*
 * Adds, removes and moves annotations, keeping the "Annots" array of the page in step with the
 * editor's own annotation objects. The array is changed first and plug-ins are told afterwards.
 * The editor's objects are kept by dictionary and outlive a removal, so listeners can still be
 * handed the annotation that was taken out.
 */
#include "platform/host/annotations/annot_list.h"
#include "platform/host/application/application.h"

using host::Application;

namespace {

void Append(QN_Page& page, QPD_Dictionary* annotation) {
  if (!page.dictionary->GetArray("Annots")) page.dictionary->Set("Annots", host::NewArray());
  page.dictionary->GetArray("Annots")->Add(annotation);
}

void TakeOut(QN_Page& page, QPD_Dictionary* annotation) {
  QPD_Array* annotations = page.dictionary->GetArray("Annots");
  // Removes every occurrence. After a removal the next entry slides to the same index, so `i`
  // steps back to look at it.
  for (int i = 0; annotations && i < annotations->Count(); ++i)
    if (annotations->Value(i) == annotation) annotations->RemoveAt(i--);
}

}  // namespace

// Returns the same object for the same dictionary, and renews its page and `pdf` on each call,
// since both may have changed since the last one.
QN_Annot* QN_Document::AnnotationOf(QN_Page& page, QPD_Annot* pdf) {
  std::unique_ptr<QN_Annot>& annotation = annotations_[pdf->Dict()];
  if (!annotation) annotation.reset(new QN_Annot{&page, pdf->Dict()});
  annotation->page = &page;
  annotation->pdf = pdf;
  return annotation.get();
}

void QN_Document::AddAnnotation(QN_Page& page, QPD_Dictionary* dictionary) {
  if (page.Index() < 0 || !dictionary) return;
  pdf_->Add(dictionary);
  Append(page, dictionary);
  // Can be found only now that the page's array holds the dictionary.
  QN_Annot* annotation = page.Annotation(dictionary);
  if (!annotation) return;
  const host::Events& events = Application::Get().events;
  events.documents.Tell(&_qn_doc_event_callbacks_::annotationAdded, this, annotation, kAnnotationOnPage);
  if (!annotation->IsFormField()) return;
  for (const auto& object : events.callbackObjects)
    if (object->registered && object->callbacks.formFieldAdded)
      object->callbacks.formFieldAdded(object->callbacks.clientData, annotation);
}

void QN_Document::RemoveAnnotation(QN_Annot& annotation) {
  if (annotation.page->Index() < 0) return;
  TakeOut(*annotation.page, annotation.dictionary);
  Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::annotationRemoved, this, &annotation,
                                           kAnnotationOnPage);
}

void QN_Document::MoveAnnotation(QN_Annot& annotation, QN_Page& target) {
  // Kept aside because `AnnotationOf` overwrites the annotation's page, while the event at the end
  // must name the one it came from.
  QN_Page* former = annotation.page;
  if (former->Index() < 0 || target.Index() < 0 || former == &target) return;
  TakeOut(*former, annotation.dictionary);
  Append(target, annotation.dictionary);
  target.Annotation(annotation.dictionary);
  Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::annotationMoved, this, &annotation, former);
}
