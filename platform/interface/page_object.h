// Page objects: what the content of a page or a form XObject paints, one for each text, path, image, shading or form.
//
// Boxes and matrices are in the space of the list that holds the object: page space, or that of the form. A new or
// copied object belongs to the caller until it is inserted into a list. What is changed here reaches the file when the
// content is generated, see pdf_page.h.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new object, owned until it is inserted. Only type 7 can be made, an empty marked-content sequence; null for the
/// others.
inline constexpr HostOperation<82, 0, QPD_PageObject*(int type)> PageObjectCreate{{"PageObjectCreate"}};

/// Frees an object that was never inserted.
inline constexpr HostOperation<82, 1, void(QPD_PageObject* object)> PageObjectDestroy{{"PageObjectDestroy"}};

/// A copy with its mark, owned until it is inserted.
inline constexpr HostOperation<82, 2, QPD_PageObject*(QPD_PageObject* object)> PageObjectClone{{"PageObjectClone"}};

/// Makes an object look like the source and gives it the source's mark. It keeps its place in its list. Nothing happens
/// when they are of different types.
inline constexpr HostOperation<82, 3, void(QPD_PageObject* destination, QPD_PageObject* source)> PageObjectCopyFrom{
    {"PageObjectCopyFrom"}};

/// The box; all zero for an object without extent, such as a single space.
inline constexpr HostOperation<82, 10, FloatRect(QPD_PageObject* object)> PageObjectGetBBox{{"PageObjectGetBBox"}};

/// The `PageObjectType`.
inline constexpr HostOperation<82, 11, int(QPD_PageObject* object)> PageObjectGetType{{"PageObjectGetType"}};

/// The text state, see text_object.h; null for an object that is no text.
inline constexpr HostOperation<82, 15, QPD_TextState*(QPD_PageObject* object)> PageObjectGetTextState{
    {"PageObjectGetTextState"}};

/// Fills the caller's mark with that of the object. It acts on the sequences themselves, see content_mark.h.
inline constexpr HostOperation<82, 17, void(QPD_PageObject* object, QPD_ContentMark** mark)> PageObjectGetContentMark{
    {"PageObjectGetContentMark"}};

/// Fills the caller's mark with that of the object as it is now, which later edits leave alone. With `writable` 1 its
/// items are private copies, to be edited.
inline constexpr HostOperation<82, 24, void(QPD_PageObject* object, QPD_ContentMark** mark, int writable)>
    PageObjectGetMarkHandle{{"PageObjectGetMarkHandle"}};

/// Moves the object, its clip included, by the matrix.
inline constexpr HostOperation<82, 26, void(QPD_PageObject* object, FloatMatrix matrix)> PageObjectTransform{
    {"PageObjectTransform"}};

/// The same object when it paints a form XObject; null otherwise.
inline constexpr HostOperation<82, 27, QPD_PageObject*(QPD_PageObject* object)> PageObjectAsFormObject{
    {"PageObjectAsFormObject"}};

/// Gives the object the items of the mark. Objects with the same items are in one marked-content sequence.
inline constexpr HostOperation<82, 28, void(QPD_PageObject* object, QPD_ContentMark* mark)> PageObjectSetContentMark{
    {"PageObjectSetContentMark"}};

/// The clip, see drawing.h.
inline constexpr HostOperation<82, 900, QPD_ClipPath*(QPD_PageObject* object)> PageObjectGetClipPath{
    {"PageObjectGetClipPath"}};

/// The graphics state, see drawing.h.
inline constexpr HostOperation<82, 901, QPD_GraphState*(QPD_PageObject* object)> PageObjectGetGraphState{
    {"PageObjectGetGraphState"}};

/// Non-zero for an opaque filled rectangle: no text that was painted before is seen where it lies.
inline constexpr HostOperation<82, 902, int(QPD_PageObject* object)> PageObjectHidesTexts{{"PageObjectHidesTexts"}};

// Objects of one type. The answer is null for another type.

/// The image of an image object, see image.h.
inline constexpr HostOperation<85, 6, QPD_Image*(QPD_PageObject* object)> ImageObjectGetImage{{"ImageObjectGetImage"}};

/// The matrix from the space of the form to that of the list that holds the object.
inline constexpr HostOperation<87, 4, FloatMatrix(QPD_PageObject* object)> FormObjectGetMatrix{{"FormObjectGetMatrix"}};

/// The form that the object paints, parsed, see pdf_form.h. Each object has one of its own, which only its copies share
/// (and, where a document paints forms endlessly, other objects). Null also for a form that contains itself.
inline constexpr HostOperation<87, 6, QPD_Form*(QPD_PageObject* object)> FormObjectGetForm{{"FormObjectGetForm"}};

/// Non-zero when an object looks the same in the form as in the list that paints the form: no edge or clip cuts it, and
/// it takes no colour, transparency or layer from there. `matrix` leads from the object's list to the form's space.
inline constexpr HostOperation<87, 900, int(QPD_PageObject* form, QPD_PageObject* object, FloatMatrix matrix)>
    FormObjectShowsUnchanged{{"FormObjectShowsUnchanged"}};

// The lists of pages and of forms alike.

/// The page whose list it is; null for the list of a form.
inline constexpr HostOperation<598, 0, QPD_Page*(QPD_PageObjectHolder* list)> PageObjectHolderGetPage{
    {"PageObjectHolderGetPage"}};

/// The form whose list it is; null for the list of a page.
inline constexpr HostOperation<598, 1, QPD_Form*(QPD_PageObjectHolder* list)> PageObjectHolderGetForm{
    {"PageObjectHolderGetForm"}};

/// 0 for a list whose content could not be read whole. It is never written, so no change of it reaches the file.
inline constexpr HostOperation<598, 900, int(QPD_PageObjectHolder* list)> PageObjectHolderCanWrite{
    {"PageObjectHolderCanWrite"}};

/// The same number as long as the list has the same objects, in the same order and with the same MCIDs.
/// It never comes back.
inline constexpr HostOperation<598, 901, uint64_t(QPD_PageObjectHolder* list)> PageObjectHolderGetRevision{
    {"PageObjectHolderGetRevision"}};

/// Non-zero for the list of a form whose stream the pages paint at other places too. Looks through all pages.
inline constexpr HostOperation<598, 902, int(QPD_PageObjectHolder* list)> PageObjectHolderIsShared{
    {"PageObjectHolderIsShared"}};

/// The resources in force for the list, its own or inherited ones; null when there are none.
inline constexpr HostOperation<598, 903, QPD_Dictionary*(QPD_PageObjectHolder* list)> PageObjectHolderGetResources{
    {"PageObjectHolderGetResources"}};

/// The document of the page or form; null for the list of a page that is bound to none.
inline constexpr HostOperation<598, 904, QPD_Document*(QPD_PageObjectHolder* list)> PageObjectHolderGetDocument{
    {"PageObjectHolderGetDocument"}};
