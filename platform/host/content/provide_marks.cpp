/*
 * Fills the function tables with the operations on content marks, their items and references to
 * items, and with the question whether a layer is shown. Marks and references are created and
 * deleted by the caller, while items are held by shared pointers, so an item can outlive the mark
 * or reference through which it was reached. Editing an item in place shows wherever it is shared,
 * unless the reference has switched to a copy first.
 */
#include "platform/host/base/strings.h"
#include "platform/host/content/layers.h"
#include "platform/host/content/mark_handle.h"
#include "platform/host/content/provide_parts.h"
#include "platform/host/pdf/object.h"
#include "platform/interface/content_mark.h"

namespace host {
namespace {

// McidOf works on a shared list, so the items are copied into one for the call.
int Mcid(QPD_ContentMark* mark) { return McidOf(std::make_shared<const MarkItems>(mark->Items())); }

// Answers a bare pointer that does not keep the item alive. The mark or another holder has to do
// that.
QPD_ContentMarkItem* ItemAt(QPD_ContentMark* mark, int index) { return mark->At(index).get(); }

MarkItem NewItem(const char* tag, QPD_Dictionary* properties) {
  // The tag is copied into the item, so the caller's string need not outlive the call.
  auto item = std::make_shared<QPD_ContentMarkItem>(std::string(View(tag)));
  item->SetProperties(properties);
  return item;
}

void ProvideItems(FunctionTables& tables) {
  tables.Provide(ContentMarkItemGetName,
                 [](QPD_ContentMarkItem* item, QS_ByteString** out) { Answer(out, item->tag); });
  tables.Provide(ContentMarkItemGetParamDict, [](QPD_ContentMarkItem* item) { return item->Properties(); });
  tables.Provide(ContentMarkItemSetName, [](QPD_ContentMarkItem* item, const char* name) { item->tag = View(name); });
  tables.Provide(ContentMarkItemSetParam, [](QPD_ContentMarkItem* item, int type, QPD_Dictionary* properties) {
    // kNone drops the properties whatever dictionary comes with it. Other types are not told
    // apart.
    item->SetProperties(type == QPD_ContentMarkItem::kNone ? nullptr : properties);
  });
  // 0 is a valid MCID; a negative number stands for none.
  tables.Provide(ContentMarkItemHasMCID, [](QPD_ContentMarkItem* item) -> int { return item->Mcid() >= 0; });
}

void ProvideReading(FunctionTables& tables) {
  tables.Provide(ContentMarkCreate, [] { return new QPD_ContentMark(); });
  tables.Provide(ContentMarkDestroy, [](QPD_ContentMark* mark) { delete mark; });
  tables.Provide(ContentMarkGetMCID, Mcid);
  tables.Provide(ContentMarkHasItem, [](QPD_ContentMark* mark, const char* name) -> int {
    return HasTag(std::make_shared<const MarkItems>(mark->Items()), View(name));
  });
  tables.Provide(ContentMarkCountItems, [](QPD_ContentMark* mark) { return static_cast<int>(mark->Items().size()); });
  tables.Provide(ContentMarkGetItem, ItemAt);
}

void ProvideEditing(FunctionTables& tables) {
  // The last argument is ignored: the dictionary alone says whether there are properties.
  tables.Provide(ContentMarkAddItem, [](QPD_ContentMark* mark, const char* tag, QPD_Dictionary* properties, int) {
    mark->Append(NewItem(tag, properties));
  });
  tables.Provide(ContentMarkClear, [](QPD_ContentMark* mark) { mark->Clear(); });
}

void ProvideReferences(FunctionTables& tables) {
  tables.Provide(ContentMarkGetItemRef, [](QPD_ContentMark* mark, int index, QPD_ContentMarkItemRef** out) {
    // Fills a reference that the caller has already created, and does not make one. A null mark
    // empties it.
    if (out && *out) (*out)->item = mark ? mark->At(index) : nullptr;
  });
  tables.Provide(ContentMarkAppendItemRef, [](QPD_ContentMark* mark, QPD_ContentMarkItemRef* reference) {
    if (reference) mark->Append(reference->item);
  });
  tables.Provide(ContentMarkItemRefGetItem, [](QPD_ContentMarkItemRef* reference) { return reference->item.get(); });
  tables.Provide(ContentMarkItemRefPrepareEdit, [](QPD_ContentMarkItemRef* reference) {
    // The reference switches to a copy, so that editing the item through it leaves the former
    // item, and the marks that hold it, as they were.
    if (reference->item) reference->item = reference->item->Copy();
  });
  tables.Provide(ContentMarkItemRefCreate, [] { return new QPD_ContentMarkItemRef(); });
  // Deletes the reference alone. Its item lives on while something else holds it.
  tables.Provide(ContentMarkItemRefRelease, [](QPD_ContentMarkItemRef* reference) { delete reference; });
  // Both references then lead to the same item, until PrepareEdit gives one of them its own.
  tables.Provide(ContentMarkItemRefCopy,
                 [](QPD_ContentMarkItemRef* reference) { return new QPD_ContentMarkItemRef(*reference); });
}

void ProvideLayers(FunctionTables& tables) {
  // Layers is built for each call, so nothing is kept here from one question to the next.
  tables.Provide(PDFDocumentShowsLayer,
                 [](QPD_Document* document, QPD_Dictionary* layer) -> int { return Layers(*document).IsShown(layer); });
}

}  // namespace

void ProvideMarks(FunctionTables& tables) {
  ProvideItems(tables);
  ProvideReading(tables);
  ProvideEditing(tables);
  ProvideReferences(tables);
  ProvideLayers(tables);
}

}  // namespace host
