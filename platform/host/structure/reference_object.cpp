/*
 * Builds the object that stands in "K" for one content reference, as short as the page already
 * known from above allows.
 */
#include "platform/host/structure/reference_object.h"

namespace host {

QPD_Object* NewReferenceObject(QPD_Document* document, const ContentReference& reference,
                               const QPD_Dictionary* implied) {
  const bool isObject = reference.Kind() == kStructObjectReference;
  // Content of a form is named by the form, so it keeps a dictionary with "Stm". For MCID 3 on
  // page A, an implied A gives the integer 3; another implied page gives a dictionary with "Pg" A
  // and "MCID" 3.
  const bool isOnPage = !isObject && reference.Named() == reference.Page();
  if (isOnPage && implied == reference.Page()) return NewInteger(reference.Mcid());

  // Leads to the stream when the dictionary is that of one.
  const auto referenceTo = [document](QPD_Dictionary* dictionary) {
    return NewReference(document, document->Add(dictionary));
  };
  QPD_Dictionary* dictionary = NewDictionary();
  dictionary->Set("Type", NewName(isObject ? "OBJR" : "MCR"));
  if (reference.Page()) dictionary->Set("Pg", reference.Page());
  if (isObject) {
    dictionary->Set("Obj", referenceTo(reference.Named()));
  } else {
    dictionary->Set("MCID", NewInteger(reference.Mcid()));
    if (!isOnPage) dictionary->Set("Stm", referenceTo(reference.Named()));
  }
  return dictionary;
}

}  // namespace host
