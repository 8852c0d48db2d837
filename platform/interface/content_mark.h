// Marked-content sequences around page objects.
//
// A mark that PageObjectGetContentMark has filled acts on the sequences themselves: renaming or removing an item, or
// editing its properties, shows at once on all objects of the sequence. ContentMarkUpdate and ContentMarkClear give the
// mark a list of its own; its items are still those of the sequences, unless ContentMarkGetItemAt with 1,
// ContentMarkItemRefPrepareEdit or PageObjectGetMarkHandle with 1 makes private ones. Edit private items before
// PageObjectSetContentMark: the object gets the items as they are in the mark at that moment. A mark that
// PageObjectGetMarkHandle has filled with 0 stays as it was through all later edits, for undo.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Tag of the marked-content sequence (Artifact).
inline constexpr HostOperation<89, 2, void(QPD_ContentMarkItem* item, QS_ByteString** out)> ContentMarkItemGetName{
    {"ContentMarkItemGetName"}};

/// The kind of the properties: 0 none, 1 a named resource, 3 a dictionary written in place.
inline constexpr HostOperation<89, 3, int(QPD_ContentMarkItem* item)> ContentMarkItemGetParamType{
    {"ContentMarkItemGetParamType"}};

/// The property dictionary, borrowed, shared by every object of the sequence; 0 when there is none.
inline constexpr HostOperation<89, 4, QPD_Dictionary*(QPD_ContentMarkItem* item)> ContentMarkItemGetParamDict{
    {"ContentMarkItemGetParamDict"}};

/// Renames the sequence for every object that shares the item.
inline constexpr HostOperation<89, 5, void(QPD_ContentMarkItem* item, const char* name)> ContentMarkItemSetName{
    {"ContentMarkItemSetName"}};

/// Sets the properties (type 3); the item keeps a reference to the dictionary.
inline constexpr HostOperation<89, 6, void(QPD_ContentMarkItem* item, int type, QPD_Dictionary* dict)>
    ContentMarkItemSetParam{{"ContentMarkItemSetParam"}};

/// Non-zero when the properties hold an MCID.
inline constexpr HostOperation<89, 7, int(QPD_ContentMarkItem* item)> ContentMarkItemHasMCID{
    {"ContentMarkItemHasMCID"}};

/// New empty content mark; owned, release with ContentMarkDestroy (90,1).
inline constexpr HostOperation<90, 0, QPD_ContentMark*()> ContentMarkCreate{{"ContentMarkCreate"}};

/// Releases the mark, not items shared with objects.
inline constexpr HostOperation<90, 1, void(QPD_ContentMark* mark)> ContentMarkDestroy{{"ContentMarkDestroy"}};

/// MCID of the innermost item that has one, -1 when none.
inline constexpr HostOperation<90, 2, int(QPD_ContentMark* mark)> ContentMarkGetMCID{{"ContentMarkGetMCID"}};

/// Non-zero when an item of the mark has this tag (Artifact, Suspect).
inline constexpr HostOperation<90, 3, int(QPD_ContentMark* mark, const char* name)> ContentMarkHasItem{
    {"ContentMarkHasItem"}};

/// Number of nested marked-content sequences around the object, outermost first.
inline constexpr HostOperation<90, 5, int(QPD_ContentMark* mark)> ContentMarkCountItems{{"ContentMarkCountItems"}};

/// Item for reading, borrowed; objects of one marked-content sequence give the same item handle.
inline constexpr HostOperation<90, 6, QPD_ContentMarkItem*(QPD_ContentMark* mark, int index)> ContentMarkGetItem{
    {"ContentMarkGetItem"}};

/// Appends a new sequence with that tag; the properties are copied and may be 0.
inline constexpr HostOperation<90, 7, void(QPD_ContentMark* mark, const char* tag, QPD_Dictionary* properties, int one)>
    ContentMarkAddItem{{"ContentMarkAddItem"}};

/// Removes the item of that name.
inline constexpr HostOperation<90, 8, void(QPD_ContentMark* mark, const char* name)> ContentMarkRemoveItem{
    {"ContentMarkRemoveItem"}};

/// Non-zero when the mark holds nothing (no marked content around the object).
inline constexpr HostOperation<90, 10, int(QPD_ContentMark* mark)> ContentMarkIsEmpty{{"ContentMarkIsEmpty"}};

/// The destination takes the source's items.
inline constexpr HostOperation<90, 11, void(QPD_ContentMark* destination, QPD_ContentMark* source)>
    ContentMarkCopyItems{{"ContentMarkCopyItems"}};

/// The MCID of the mark, as ContentMarkGetMCID.
inline constexpr HostOperation<90, 12, int(QPD_ContentMark* mark)> ContentMarkReadMCID{{"ContentMarkReadMCID"}};

/// True only for a mark without item list (just made, or read from an unmarked object); false after
/// ContentMarkClear.
inline constexpr HostOperation<90, 13, int(QPD_ContentMark* mark)> ContentMarkHasNoItems{{"ContentMarkHasNoItems"}};

/// Makes the reference name the item at the index.
inline constexpr HostOperation<90, 14, void(QPD_ContentMark* mark, int index, QPD_ContentMarkItemRef** out)>
    ContentMarkGetItemRef{{"ContentMarkGetItemRef"}};

/// Appends the referenced item itself (shared).
inline constexpr HostOperation<90, 15, void(QPD_ContentMark* mark, QPD_ContentMarkItemRef* ref)>
    ContentMarkAppendItemRef{{"ContentMarkAppendItemRef"}};

/// Gives the mark an item list of its own, so that the object it was read from keeps its list.
inline constexpr HostOperation<90, 17, void(QPD_ContentMark* mark)> ContentMarkUpdate{{"ContentMarkUpdate"}};

/// Gives the mark an empty item list of its own; items can then be added.
inline constexpr HostOperation<90, 18, void(QPD_ContentMark* mark)> ContentMarkClear{{"ContentMarkClear"}};

/// Non-zero when the marks match (same items in the same order).
inline constexpr HostOperation<90, 19, int(QPD_ContentMark* a, QPD_ContentMark* b)> ContentMarkEquals{
    {"ContentMarkEquals"}};

/// Item at index; with 1 the mark first gets a private copy of it.
inline constexpr HostOperation<90, 21, QPD_ContentMarkItem*(QPD_ContentMark* mark, int index, int writable)>
    ContentMarkGetItemAt{{"ContentMarkGetItemAt"}};

/// Removes the item at index.
inline constexpr HostOperation<90, 22, void(QPD_ContentMark* mark, int index)> ContentMarkRemoveItemAt{
    {"ContentMarkRemoveItemAt"}};

/// Removes the items that carry an MCID.
inline constexpr HostOperation<90, 23, void(QPD_ContentMark* mark)> ContentMarkRemoveMCIDItems{
    {"ContentMarkRemoveMCIDItems"}};

/// The item; the same handle for two objects exactly when they lie in the same sequence.
inline constexpr HostOperation<600, 0, QPD_ContentMarkItem*(QPD_ContentMarkItemRef* r)> ContentMarkItemRefGetItem{
    {"ContentMarkItemRefGetItem"}};

/// The reference gets a private copy of its item, so that others that share it do not change.
inline constexpr HostOperation<600, 2, void(QPD_ContentMarkItemRef* ref)> ContentMarkItemRefPrepareEdit{
    {"ContentMarkItemRefPrepareEdit"}};

/// New empty reference, owned, release with ContentMarkItemRefRelease.
inline constexpr HostOperation<600, 3, QPD_ContentMarkItemRef*()> ContentMarkItemRefCreate{
    {"ContentMarkItemRefCreate"}};

/// Drops the reference; the item lives while a mark or reference holds it.
inline constexpr HostOperation<600, 4, void(QPD_ContentMarkItemRef* ref)> ContentMarkItemRefRelease{
    {"ContentMarkItemRefRelease"}};

/// Second reference to the same item, owned, release with ContentMarkItemRefRelease.
inline constexpr HostOperation<600, 5, QPD_ContentMarkItemRef*(QPD_ContentMarkItemRef* r)> ContentMarkItemRefCopy{
    {"ContentMarkItemRefCopy"}};
