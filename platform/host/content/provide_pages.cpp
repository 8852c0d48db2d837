/*
 * Registers the entry points for pages: their lifetime, their object lists, their geometry and the
 * generating of their content. A page is created empty, bound to a document and a dictionary by
 * `Load`, and then parsed. The list functions forward to the holder from `Content()`, by position
 * for walking and editing and by index for direct access. The geometry functions answer with a
 * default value or null while the page has no dictionary.
 */
#include "platform/host/content/page.h"
#include "platform/host/content/page_geometry.h"
#include "platform/host/content/provide_lists.h"
#include "platform/host/content/provide_parts.h"
#include "platform/host/pdf/document.h"
#include "platform/interface/pdf_page.h"

namespace host {
namespace {

// The document is not touched unless there is a dictionary.
FloatRect BoxOfPage(QPD_Page* page) { return page->Dict() ? VisibleBox(*page->Document(), page->Dict()) : FloatRect{}; }

/// `rotate` turns the page further, clockwise in quarters.
FloatMatrix DisplayMatrix(QPD_Page* page, int left, int top, int width, int height, int rotate) {
  if (!page->Dict()) return {};
  const FloatRect box = BoxOfPage(page);
  // `rotate % 4 * 90` lies between -270 and 270, so adding 360 keeps the sum from going negative
  // as long as the page's own rotation is not negative. A page at 270 with `rotate` 2 gives (270 +
  // 180 + 360) % 360 = 90; a page at 0 with `rotate` -1 gives 270.
  const int rotation = (PageRotation(*page->Document(), page->Dict()) + rotate % 4 * 90 + 360) % 360;
  const bool isTurned = rotation % 180 != 0;
  // After a quarter turn the height of the box runs across the area. A box 600 wide and 800 high
  // at rotation 90 has `across` 800 and `down` 600, so an area of 400 by 300 scales it by 0.5 both
  // ways.
  const double across = isTurned ? box.top - box.bottom : box.right - box.left;
  const double down = isTurned ? box.right - box.left : box.top - box.bottom;
  const Matrix toArea{width / across, 0, 0, height / down, static_cast<double>(left), static_cast<double>(top)};
  // Rounding comes last, on the product, so that the two steps do not add up their rounding
  // errors.
  return (UprightMatrix(box, rotation) * toArea).Rounded();
}

void ProvidePageHandles(FunctionTables& tables) {
  tables.Provide(PDFPageCreate, [] { return new QPD_Page(); });
  tables.Provide(PDFPageDestroy, [](QPD_Page* page) {
    // A page that is the editor's is not deleted here; its lifetime is not the caller's to end.
    if (!page->IsEditors()) delete page;
  });
  tables.Provide(PDFPageLoad, [](QPD_Page* page, QPD_Document* document, QPD_Dictionary* dictionary, int) {
    page->Load(document, dictionary);
  });
  tables.Provide(PDFPageParseContent, [](QPD_Page* page, void*) { page->Parse(); });
  tables.Provide(PDFPageIsParsed, [](QPD_Page* page) -> int { return page->IsParsed(); });
  tables.Provide(PDFPageGetDict, [](QPD_Page* page) { return page->Dict(); });
  tables.Provide(PDFPageGetDocument, [](QPD_Page* page) { return page->Document(); });
  tables.Provide(PDFPageGetObjectHolder, [](QPD_Page* page) { return page->Content(); });
}

void ProvidePageList(FunctionTables& tables) {
  // A walk starts from a position taken here or from the last one, and goes on through `TakeNext`
  // or `TakePrevious`, which get a pointer to it.
  tables.Provide(PDFPageGetFirstObjectPosition, [](QPD_Page* page) { return page->Content()->FirstPosition(); });
  tables.Provide(PDFPageGetLastObjectPosition, [](QPD_Page* page) { return page->Content()->LastPosition(); });
  tables.Provide(PDFPageGetNextObject,
                 [](QPD_Page* page, uint64_t* position) { return TakeNext(page->Content(), position); });
  tables.Provide(PDFPageGetPrevObject,
                 [](QPD_Page* page, uint64_t* position) { return TakePrevious(page->Content(), position); });
  tables.Provide(PDFPageGetObjectAtPosition,
                 [](QPD_Page* page, uint64_t position) { return page->Content()->AtPosition(position); });
  tables.Provide(PDFPageGetObjectIndex,
                 [](QPD_Page* page, QPD_PageObject* object) { return page->Content()->IndexOf(object); });
  tables.Provide(PDFPageGetObjectByIndex, [](QPD_Page* page, int index) { return page->Content()->At(index); });
  tables.Provide(PDFPageInsertObject, [](QPD_Page* page, uint64_t after, QPD_PageObject* object) {
    return page->Content()->Insert(after, object);
  });
  tables.Provide(PDFPageRemoveObjectAt, [](QPD_Page* page, uint64_t position) { page->Content()->Remove(position); });
  // Despite the name this is a move within one list: it takes two positions and no object.
  tables.Provide(PDFPageInsertObjectAtPosition, [](QPD_Page* page, uint64_t position, uint64_t after) {
    return page->Content()->Move(position, after);
  });
}

void ProvideGeometry(FunctionTables& tables) {
  tables.Provide(PDFPageGetDisplayMatrix, DisplayMatrix);
  tables.Provide(PDFPageGetBox, BoxOfPage);
  tables.Provide(PDFPageGetInheritableAttribute, [](QPD_Page* page, const char* key) -> QPD_Object* {
    // Null when the page has no dictionary or `key` is null; otherwise the document looks the
    // entry up.
    return page->Dict() && key ? page->Document()->PageEntry(page->Dict(), key) : nullptr;
  });
}

void ProvidePageGenerators(FunctionTables& tables) {
  tables.Provide(PDFPageCreateContentGenerator, [](QPD_Page* page) { return GeneratorOf(page->Content()); });
  // Release and start do nothing. The work is done in one go by `Generate` when the caller
  // continues, and the pause argument is ignored.
  tables.Provide(PDFPageContentGeneratorRelease, [](QPD_ContentGenerator*) {});
  tables.Provide(PDFPageContentGeneratorStart, [](QPD_ContentGenerator*, int) {});
  tables.Provide(PDFPageContentGeneratorContinue,
                 [](QPD_ContentGenerator* generator, QPD_Pause*) { return Generate(generator); });
  // The colour context of a page is the resource dictionary of its list.
  tables.Provide(PDFPageGetColorContext, [](QPD_Page* page) { return page->Content()->Resources(); });
}

}  // namespace

void ProvidePages(FunctionTables& tables) {
  ProvidePageHandles(tables);
  ProvidePageList(tables);
  ProvideGeometry(tables);
  ProvidePageGenerators(tables);
}

}  // namespace host
