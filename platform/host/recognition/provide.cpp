#include "platform/host/recognition/provide.h"

#include <string_view>

#include "platform/host/recognition/layout_context.h"
#include "platform/interface/layout_recognition.h"

using host::ElementPlace;
using host::RecognizedElement;

// Each kind of reference is a place in the tree. Its name says which elements it may refer to.
struct QPD_LR_StructureElementRef : ElementPlace {};
struct QPD_LR_ElementRef : ElementPlace {};
struct LRContentElement : ElementPlace {};
struct LRPageObjectElement : ElementPlace {};
/// A reference to the kids of the element.
struct QPD_LR_ElementListRef : ElementPlace {};

namespace host {

namespace {

/// Makes `out` refer to the element, which lies in the tree of `from`, or to nothing.
void Name(const ElementPlace* from, const RecognizedElement* element, ElementPlace* out) {
  if (!out) return;
  const std::shared_ptr<const RecognizedElement> tree = element ? from->tree : nullptr;
  out->tree = tree;
  out->element = element;
}

const RecognizedElement* ElementOf(const ElementPlace* place) { return place ? place->element : nullptr; }

/// Returns the element of the place if it is content; otherwise null.
const RecognizedElement* ContentOf(const ElementPlace* place) {
  const RecognizedElement* element = ElementOf(place);
  return element && element->IsContent() ? element : nullptr;
}

const RecognizedElement* StructureOf(const ElementPlace* place) {
  const RecognizedElement* element = ElementOf(place);
  return element && !element->IsContent() ? element : nullptr;
}

void ProvideRuns(FunctionTables& tables) {
  tables.Provide(LRCreate, [](QPD_Page* page) { return page ? new QPD_LR_Context(page) : nullptr; });
  tables.Provide(LRContinue, [](QPD_LR_Context* context, QPD_Pause*) { return context ? context->Continue() : 4; });
  tables.Provide(LRRelease, [](QPD_LR_Context* context) { delete context; });
  tables.Provide(LRGetRootElement, [](QPD_LR_Context* context, QPD_LR_StructureElementRef* out) {
    if (!context || !out) return;
    out->tree = context->tree;
    out->element = context->tree.get();
  });
  tables.Provide(LRStart, [](QPD_LR_Context* context) {
    if (context) context->Start();
  });
  tables.Provide(LRReleaseStructure, [](QPD_LR_StructureElementRef* root) { Name(root, nullptr, root); });
  tables.Provide(LRGetOptions, [](QPD_LR_Context* context) { return context ? &context->options : nullptr; });

  tables.Provide(LROptionsSetBool, [](LROptions* options, const char* name, int value) {
    // Regions are never gathered to divisions, whatever "RecognizeDivision" says.
    if (!options || !name) return;
    if (std::string_view(name) == "UsePageMatrix") options->usePageMatrix = value;
    if (std::string_view(name) == "RecognizeArtifacts") options->recognizesArtifacts = value;
  });
  tables.Provide(LROptionsSetRect, [](LROptions* options, const char* name, FloatRect value) {
    if (options && name && std::string_view(name) == "Selection") options->selection = value;
  });
}

void ProvideStructureElements(FunctionTables& tables) {
  tables.Provide(LRStructureElementRefCreate, [] { return new QPD_LR_StructureElementRef(); });
  tables.Provide(LRStructureElementRefRelease, [](QPD_LR_StructureElementRef* reference) { delete reference; });
  tables.Provide(LRStructureElementGetKids, [](QPD_LR_StructureElementRef* element, QPD_LR_ElementListRef* out) {
    Name(element, ElementOf(element), out);
  });
  tables.Provide(LRStructureElementGetType, [](QPD_LR_StructureElementRef* element) -> uint32_t {
    return ElementOf(element) ? element->element->type : 0;
  });
  tables.Provide(LRStructureElementIsEmpty,
                 [](QPD_LR_StructureElementRef* element) -> int { return !ElementOf(element); });
  tables.Provide(LRStructureElementGetSpans, [](QPD_LR_StructureElementRef* element, int* rows, int* columns) {
    if (!ElementOf(element) || !rows || !columns) return;
    *rows = element->element->rowSpan;
    *columns = element->element->columnSpan;
  });
}

void ProvideKids(FunctionTables& tables) {
  tables.Provide(LRElementListRefCreate, [] { return new QPD_LR_ElementListRef(); });
  tables.Provide(LRElementListRefRelease, [](QPD_LR_ElementListRef* list) { delete list; });
  tables.Provide(LRElementListCount, [](QPD_LR_ElementListRef* list) {
    return ElementOf(list) ? static_cast<int>(list->element->kids.size()) : 0;
  });
  tables.Provide(LRElementListGetAt, [](QPD_LR_ElementListRef* list, int index, QPD_LR_ElementRef* out) {
    const bool isInside = ElementOf(list) && index >= 0 && index < static_cast<int>(list->element->kids.size());
    Name(list, isInside ? list->element->kids[index].get() : nullptr, out);
  });

  tables.Provide(LRElementRefCreate, [] { return new QPD_LR_ElementRef(); });
  tables.Provide(LRElementRefRelease, [](QPD_LR_ElementRef* reference) { delete reference; });
  tables.Provide(LRElementAsStructureElement, [](QPD_LR_ElementRef* element, QPD_LR_StructureElementRef* out) {
    Name(element, StructureOf(element), out);
  });
  tables.Provide(LRElementGetType, [](QPD_LR_ElementRef* element) -> uint32_t {
    return ElementOf(element) ? element->element->type : 0;
  });
  tables.Provide(LRElementAsContentElement,
                 [](QPD_LR_ElementRef* element, LRContentElement* out) { Name(element, ContentOf(element), out); });
  tables.Provide(LRIsContentType,
                 [](uint32_t type) -> int { return (type & recognized::kContent) == recognized::kContent; });
}

void ProvideContents(FunctionTables& tables) {
  tables.Provide(LRContentElementCreate, [] { return new LRContentElement(); });
  tables.Provide(LRContentElementRelease, [](LRContentElement* element) { delete element; });
  tables.Provide(LRContentElementGetPageObjectElement,
                 [](LRContentElement* element, LRPageObjectElement* out) { Name(element, ElementOf(element), out); });
  tables.Provide(LRContentElementGetCharRange, [](LRContentElement* element, int* first, int* count) {
    if (!ElementOf(element) || !first || !count) return;
    *first = element->element->content.first;
    *count = element->element->content.count;
  });
  tables.Provide(LRContentElementIsReversed, [](LRContentElement* element) -> int {
    return ElementOf(element) && element->element->content.isReversed;
  });
  tables.Provide(LRContentElementPrecedesLabel, [](LRContentElement* element) -> int {
    return ElementOf(element) && element->element->content.precedesLabel;
  });
  tables.Provide(LRContentElementGetBBox, [](LRContentElement* element, FloatRect* out, int) {
    if (ElementOf(element) && out) *out = element->element->content.box;
  });

  tables.Provide(LRPageObjectElementCreate, [] { return new LRPageObjectElement(); });
  tables.Provide(LRPageObjectElementRelease, [](LRPageObjectElement* element) { delete element; });
  tables.Provide(LRPageObjectElementGetDict, [](LRPageObjectElement* element) -> QPD_Dictionary* {
    if (!ElementOf(element)) return nullptr;
    const RegionContent& content = element->element->content;
    return content.object ? element->tree->page : content.annotation;
  });
  tables.Provide(LRPageObjectElementGetPageObject, [](LRPageObjectElement* element) -> QPD_PageObject* {
    return ElementOf(element) ? element->element->content.object : nullptr;
  });
}

}  // namespace

void ProvideRecognition(FunctionTables& tables) {
  ProvideRuns(tables);
  ProvideStructureElements(tables);
  ProvideKids(tables);
  ProvideContents(tables);
}

}  // namespace host
