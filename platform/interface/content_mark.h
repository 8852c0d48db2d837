// Marked-content sequences around page objects.
//
// The items of a mark that PageObjectGetContentMark has filled are the sequences themselves: renaming one, or editing
// its properties, shows at once on all objects of the sequence. ContentMarkItemRefPrepareEdit and
// PageObjectGetMarkHandle with 1 make private ones. Which items a mark has reaches an object only through
// PageObjectSetContentMark; edit private items before that: the object gets them as they are at that moment. A mark
// that PageObjectGetMarkHandle has filled with 0 stays as it was through all later edits, for undo.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

// A sequence as an item of a mark. Every object of one sequence has the same item.

/// The tag of the sequence, such as "Artifact".
inline constexpr HostOperation<89, 2, void(QPD_ContentMarkItem* item, QS_ByteString** out)> ContentMarkItemGetName{
    {"ContentMarkItemGetName"}};

/// The property dictionary; null when there is none.
inline constexpr HostOperation<89, 4, QPD_Dictionary*(QPD_ContentMarkItem* item)> ContentMarkItemGetParamDict{
    {"ContentMarkItemGetParamDict"}};

/// Renames the sequence.
inline constexpr HostOperation<89, 5, void(QPD_ContentMarkItem* item, const char* name)> ContentMarkItemSetName{
    {"ContentMarkItemSetName"}};

/// Sets the properties. The type is 3, or 0 for none. The item gets a copy; the dictionary stays the caller's.
inline constexpr HostOperation<89, 6, void(QPD_ContentMarkItem* item, int type, QPD_Dictionary* properties)>
    ContentMarkItemSetParam{{"ContentMarkItemSetParam"}};

/// Non-zero when the properties hold an MCID.
inline constexpr HostOperation<89, 7, int(QPD_ContentMarkItem* item)> ContentMarkItemHasMCID{
    {"ContentMarkItemHasMCID"}};

// The mark of an object: the sequences around it, the outermost first.

/// A new mark without items; release with ContentMarkDestroy.
inline constexpr HostOperation<90, 0, QPD_ContentMark*()> ContentMarkCreate{{"ContentMarkCreate"}};

/// Frees the mark. Sequences of objects stay.
inline constexpr HostOperation<90, 1, void(QPD_ContentMark* mark)> ContentMarkDestroy{{"ContentMarkDestroy"}};

/// The MCID of the innermost sequence that has one; -1 when none has.
inline constexpr HostOperation<90, 2, int(QPD_ContentMark* mark), -1> ContentMarkGetMCID{{"ContentMarkGetMCID"}};

/// Non-zero when one of the sequences has the tag.
inline constexpr HostOperation<90, 3, int(QPD_ContentMark* mark, const char* tag)> ContentMarkHasItem{
    {"ContentMarkHasItem"}};

/// The number of sequences.
inline constexpr HostOperation<90, 5, int(QPD_ContentMark* mark)> ContentMarkCountItems{{"ContentMarkCountItems"}};

/// The item at the index, for reading; null out of range.
inline constexpr HostOperation<90, 6, QPD_ContentMarkItem*(QPD_ContentMark* mark, int index)> ContentMarkGetItem{
    {"ContentMarkGetItem"}};

/// Appends a new sequence, the innermost one. It gets a copy of the properties, which may be null. The last argument is
/// 1.
inline constexpr HostOperation<90, 7, void(QPD_ContentMark* mark, const char* tag, QPD_Dictionary* properties, int)>
    ContentMarkAddItem{{"ContentMarkAddItem"}};

/// Makes the reference, which the caller has made, name the item at the index.
inline constexpr HostOperation<90, 14, void(QPD_ContentMark* mark, int index, QPD_ContentMarkItemRef** out),
                               kAlsoForNull>
    ContentMarkGetItemRef{{"ContentMarkGetItemRef"}};

/// Appends the item that the reference names. An object that gets the mark is then in that sequence.
inline constexpr HostOperation<90, 15, void(QPD_ContentMark* mark, QPD_ContentMarkItemRef* reference)>
    ContentMarkAppendItemRef{{"ContentMarkAppendItemRef"}};

/// Takes all items out of the mark.
inline constexpr HostOperation<90, 18, void(QPD_ContentMark* mark)> ContentMarkClear{{"ContentMarkClear"}};

// References, which keep a sequence for later.

/// The item. Two objects are in the same sequence exactly when this is the same handle.
inline constexpr HostOperation<600, 0, QPD_ContentMarkItem*(QPD_ContentMarkItemRef* reference)>
    ContentMarkItemRefGetItem{{"ContentMarkItemRefGetItem"}};

/// Gives the reference a private copy of its item.
inline constexpr HostOperation<600, 2, void(QPD_ContentMarkItemRef* reference)> ContentMarkItemRefPrepareEdit{
    {"ContentMarkItemRefPrepareEdit"}};

/// A new reference to nothing; release with ContentMarkItemRefRelease.
inline constexpr HostOperation<600, 3, QPD_ContentMarkItemRef*()> ContentMarkItemRefCreate{
    {"ContentMarkItemRefCreate"}};

/// Frees the reference.
inline constexpr HostOperation<600, 4, void(QPD_ContentMarkItemRef* reference)> ContentMarkItemRefRelease{
    {"ContentMarkItemRefRelease"}};

/// A second reference to the same item; release with ContentMarkItemRefRelease.
inline constexpr HostOperation<600, 5, QPD_ContentMarkItemRef*(QPD_ContentMarkItemRef* reference)>
    ContentMarkItemRefCopy{{"ContentMarkItemRefCopy"}};

/// Non-zero when the document shows what is on the layer as soon as it is opened. The dictionary is the one of an "OC"
/// item or of an "OC" entry, and may combine several layers. Null stands for no layer.
inline constexpr HostOperation<34, 900, int(QPD_Document* document, QPD_Dictionary* layer)> PDFDocumentShowsLayer{
    {"PDFDocumentShowsLayer"}};
