
/*
 * Registers the entry points that work on page objects, their marks, the lists that hold them, and
 * images. Objects arrive as base pointers; the functions for forms and image objects narrow them
 * by a checked cast and answer null, zero or a default matrix for other kinds.
 * `ProvidePageObjects` runs one helper per subject, and the helpers share nothing but the table.
 */
#include "platform/host/content/empty_mark_object.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_border.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/mark_handle.h"
#include "platform/host/content/provide_parts.h"
#include "platform/host/content/shading_object.h"
#include "platform/host/content/state_handles.h"
#include "platform/host/content/text_object.h"
#include "platform/host/content/transparency.h"
#include "platform/interface/image.h"
#include "platform/interface/page_object.h"

namespace host {
namespace {

// Null when the object is of another kind and also when `object` itself is null, so callers need
// one test for both.
template <typename Object>
Object* As(QPD_PageObject* object) {
  return dynamic_cast<Object*>(object);
}

// The copy belongs to the caller, since `release` gives up the smart pointer's hold on it.
QPD_PageObject* Clone(QPD_PageObject* object) { return object->Clone().release(); }

/// Copies one object into another. A state that was read back brings marks of its own; those that say the same stay one
/// sequence with the neighbours'.
void CopyFrom(QPD_PageObject* destination, QPD_PageObject* source) {
  if (!source) return;
  // Kept because the copy below can replace the marks, and the old ones are needed for the
  // comparison and for putting them back.
  const MarkList before = destination->marks;
  if (!destination->CopyFrom(*source)) return;
  const MarkList after = destination->marks;
  // The old marks go back before anything is decided. If the content is the same they simply stay,
  // so the object keeps the very items it shares with its neighbours; otherwise `SetMarks`
  // receives an object that still carries its former marks.
  destination->marks = before;
  if (HaveSameContent(before, after)) return;
  // An object in a list gets its new marks through the holder; one that stands alone has no list
  // to go through and takes them directly.
  if (destination->holder)
    destination->holder->SetMarks(destination, after);
  else
    destination->marks = after;
}

void ProvideCopies(FunctionTables& tables) {
  tables.Provide(PageObjectCreate, [](int type) -> QPD_PageObject* {
    // An empty mark is the one kind that can be made from nothing here; other types give null.
    return type == kPageObjectEmptyMark ? new EmptyMarkObject() : nullptr;
  });
  tables.Provide(PageObjectDestroy, [](QPD_PageObject* object) {
    // An object that has an owner is left alone, since deleting it here would leave the owner with
    // a dangling pointer.
    if (!object->IsOwned()) delete object;
  });
  tables.Provide(PageObjectClone, Clone);
  tables.Provide(PageObjectCopyFrom, CopyFrom);
  tables.Provide(PageObjectTransform,
                 [](QPD_PageObject* object, FloatMatrix matrix) { object->Transform(Matrix::From(matrix)); });
}

void ProvideLooks(FunctionTables& tables) {
  tables.Provide(PageObjectGetType, [](QPD_PageObject* object) -> int { return object->Type(); });
  tables.Provide(PageObjectGetBBox, [](QPD_PageObject* object) { return object->Box(); });
  tables.Provide(PageObjectGetTextState,
                 [](QPD_PageObject* object) { return TextStateHandleOf(As<TextObject>(object)); });
  // The clip path handle is made from the frame of the object's state, the graph state handle
  // below from the state as a whole.
  tables.Provide(PageObjectGetClipPath, [](QPD_PageObject* object) { return HandleOf(object->state->frame.get()); });
  tables.Provide(PageObjectGetGraphState, [](QPD_PageObject* object) { return HandleOf(object->state.get()); });
  tables.Provide(PageObjectHidesTexts, [](QPD_PageObject* object) -> int { return HidesTexts(*object); });
}

void ProvideObjectMarks(FunctionTables& tables) {
  tables.Provide(PageObjectGetContentMark, [](QPD_PageObject* object, QPD_ContentMark** mark) {
    // The mark comes as a pointer to a handle, and nothing is read when either of the two is null.
    if (mark && *mark) (*mark)->Read(*object);
  });
  tables.Provide(PageObjectGetMarkHandle, [](QPD_PageObject* object, QPD_ContentMark** mark, int writable) {
    if (mark && *mark) (*mark)->ReadCopy(*object, writable);
  });
  tables.Provide(PageObjectSetContentMark, [](QPD_PageObject* object, QPD_ContentMark* mark) {
    // A null `mark` is replaced by a default-made one, so the object still goes through `GiveTo`.
    mark ? mark->GiveTo(object) : QPD_ContentMark().GiveTo(object);
  });
}

void ProvideKinds(FunctionTables& tables) {
  tables.Provide(PageObjectAsFormObject,
                 [](QPD_PageObject* object) -> QPD_PageObject* { return As<FormObject>(object); });
  tables.Provide(FormObjectGetForm, [](QPD_PageObject* object) {
    const auto* form = As<FormObject>(object);
    return form ? form->Form() : nullptr;
  });
  tables.Provide(FormObjectGetMatrix, [](QPD_PageObject* object) {
    const auto* form = As<FormObject>(object);
    return form ? form->Matrix() : FloatMatrix{};
  });
  tables.Provide(FormObjectShowsUnchanged, [](QPD_PageObject* form, QPD_PageObject* object, FloatMatrix matrix) -> int {
    const auto* painting = As<FormObject>(form);
    // The answer is 0 when `form` is not a form object or `object` is null. The tests run from
    // left to right, so both pointers are known to be set where they are dereferenced.
    return painting && object && ShowsUnchanged(*painting, *object, Matrix::From(matrix));
  });
  tables.Provide(ImageObjectGetImage, [](QPD_PageObject* object) {
    auto* image = As<ImageObject>(object);
    return image ? image->Image() : nullptr;
  });
}

void ProvideHolders(FunctionTables& tables) {
  tables.Provide(PageObjectHolderGetPage, [](QPD_PageObjectHolder* list) { return list->Page(); });
  tables.Provide(PageObjectHolderGetForm, [](QPD_PageObjectHolder* list) { return list->Form(); });
  tables.Provide(PageObjectHolderCanWrite, [](QPD_PageObjectHolder* list) -> int { return list->CanWrite(); });
  tables.Provide(PageObjectHolderGetRevision, [](QPD_PageObjectHolder* list) { return list->Revision(); });
  // A list without a form counts as not shared.
  tables.Provide(PageObjectHolderIsShared,
                 [](QPD_PageObjectHolder* list) -> int { return list->Form() && list->Form()->IsShared(); });
  tables.Provide(PageObjectHolderGetResources, [](QPD_PageObjectHolder* list) { return list->Resources(); });
  tables.Provide(PageObjectHolderGetDocument, [](QPD_PageObjectHolder* list) { return list->Document(); });
}

void ProvideImages(FunctionTables& tables) {
  tables.Provide(PDFImageGetStream, [](QPD_Image* image) { return image->stream; });
  tables.Provide(PDFImageGetWidth, [](QPD_Image* image) { return image->Width(); });
  tables.Provide(PDFImageGetHeight, [](QPD_Image* image) { return image->Height(); });
}

}  // namespace

void ProvidePageObjects(FunctionTables& tables) {
  ProvideCopies(tables);
  ProvideLooks(tables);
  ProvideObjectMarks(tables);
  ProvideKinds(tables);
  ProvideHolders(tables);
  ProvideImages(tables);
}

}  // namespace host
