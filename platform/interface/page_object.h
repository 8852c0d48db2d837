// Page objects of every kind and the holders of their lists.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New page object of the type (only 7, the empty marked-content object), owned until inserted.
inline constexpr HostOperation<82, 0, QPD_PageObject*(int type)> PageObjectCreate{{"PageObjectCreate"}};

/// Frees an owned page object (a clone).
inline constexpr HostOperation<82, 1, void(QPD_PageObject* object)> PageObjectDestroy{{"PageObjectDestroy"}};

/// Detached copy with its state and mark, owned until inserted, else release with PageObjectDestroy.
inline constexpr HostOperation<82, 2, QPD_PageObject*(QPD_PageObject* obj)> PageObjectClone{{"PageObjectClone"}};

/// The live object takes the source's whole state in place, keeping its place in the list.
inline constexpr HostOperation<82, 3, void(QPD_PageObject* destination, QPD_PageObject* source)> PageObjectCopyFrom{
    {"PageObjectCopyFrom"}};

/// The box rounded outwards, in the space of the list that holds the object; its top is the larger y.
inline constexpr HostOperation<82, 9, IntRect(QPD_PageObject* object, FloatMatrix* matrix)> PageObjectGetIntBBox{
    {"PageObjectGetIntBBox"}};

/// Box in the space of the list that holds the object (form space inside a form); all 0 for text without extent
/// such as one space.
inline constexpr HostOperation<82, 10, FloatRect(QPD_PageObject* obj)> PageObjectGetBBox{{"PageObjectGetBBox"}};

/// 1 text, 2 path, 3 image, 4 shading, 5 form XObject, 6 inline image, 7 empty marked content.
inline constexpr HostOperation<82, 11, int(QPD_PageObject* obj)> PageObjectGetType{{"PageObjectGetType"}};

/// Borrowed text state, 0 when the object has none.
inline constexpr HostOperation<82, 15, QPD_TextState*(QPD_PageObject* object)> PageObjectGetTextState{
    {"PageObjectGetTextState"}};

/// The mark becomes a snapshot of the object's mark: items are shared, one for each marked-content sequence; a
/// mark without item list for an unmarked object.
inline constexpr HostOperation<82, 17, void(QPD_PageObject* obj, QPD_ContentMark** mark)> PageObjectGetContentMark{
    {"PageObjectGetContentMark"}};

/// The mark becomes a snapshot that later edits do not alter; with writable 1 its items are private copies.
inline constexpr HostOperation<82, 24, void(QPD_PageObject* obj, QPD_ContentMark** mark, int writable)>
    PageObjectGetMarkHandle{{"PageObjectGetMarkHandle"}};

/// Applies the matrix to the object's placement.
inline constexpr HostOperation<82, 26, void(QPD_PageObject* object, FloatMatrix matrix)> PageObjectTransform{
    {"PageObjectTransform"}};

/// The object itself when it is a form XObject, else 0.
inline constexpr HostOperation<82, 27, QPD_PageObject*(QPD_PageObject* obj)> PageObjectAsFormObject{
    {"PageObjectAsFormObject"}};

/// Gives the object a copy of the mark that shares its items: objects with the same items belong to one marked-
/// content sequence.
inline constexpr HostOperation<82, 28, void(QPD_PageObject* obj, QPD_ContentMark* mark)> PageObjectSetContentMark{
    {"PageObjectSetContentMark"}};

/// A detached copy, with its mark when withMark is 1, owned until inserted, else release with PageObjectDestroy.
inline constexpr HostOperation<82, 31, QPD_PageObject*(QPD_PageObject* object, int withMark)> PageObjectCopy{
    {"PageObjectCopy"}};

/// Clip path, borrowed.
inline constexpr HostOperation<82, 900, QPD_ClipPath*(QPD_PageObject* object)> PageObjectGetClipPath{
    {"PageObjectGetClipPath"}};

/// Graphics state, borrowed.
inline constexpr HostOperation<82, 901, QPD_GraphState*(QPD_PageObject* object)> PageObjectGetGraphState{
    {"PageObjectGetGraphState"}};

/// Image of an image object, borrowed; 0 otherwise and for 0.
inline constexpr HostOperation<85, 6, QPD_Image*(QPD_PageObject* image)> ImageObjectGetImage{{"ImageObjectGetImage"}};

/// Shading pattern, borrowed; 0 when none.
inline constexpr HostOperation<86, 8, QPD_ShadingPattern*(QPD_PageObject* shading)> ShadingObjectGetPattern{
    {"ShadingObjectGetPattern"}};

/// Maps the form's content into the list that holds the form object (placement matrix with the form's own
/// Matrix).
inline constexpr HostOperation<87, 4, FloatMatrix(QPD_PageObject* form)> FormObjectGetMatrix{{"FormObjectGetMatrix"}};

/// The form's content, parsed, borrowed, the same handle each time; 0 when none (must cut a form that contains
/// itself).
inline constexpr HostOperation<87, 6, QPD_Form*(QPD_PageObject* obj)> FormObjectGetForm{{"FormObjectGetForm"}};

/// Makes a shading that was read back from a snapshot usable.
inline constexpr HostOperation<111, 6, int(QPD_ShadingPattern* pattern)> ShadingPatternPrepare{
    {"ShadingPatternPrepare"}};

/// Page of a kind-1 holder, borrowed; 0 for a form's holder.
inline constexpr HostOperation<598, 0, QPD_Page*(QPD_PageObjectHolder* holder)> PageObjectHolderGetPage{
    {"PageObjectHolderGetPage"}};

/// Form of a kind-2 holder, borrowed; 0 for a page's holder.
inline constexpr HostOperation<598, 1, QPD_Form*(QPD_PageObjectHolder* h)> PageObjectHolderGetForm{
    {"PageObjectHolderGetForm"}};

/// 1 page, 2 form XObject content.
inline constexpr HostOperation<598, 2, int(QPD_PageObjectHolder* h)> PageObjectHolderGetKind{
    {"PageObjectHolderGetKind"}};
