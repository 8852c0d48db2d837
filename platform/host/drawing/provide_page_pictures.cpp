#include <deque>
#include <utility>

#include "platform/host/annotations/annot_list.h"
#include "platform/host/content/page.h"
#include "platform/host/drawing/appearance.h"
#include "platform/host/drawing/painter.h"
#include "platform/host/drawing/provide.h"
#include "platform/host/drawing/render_device.h"
#include "platform/interface/drawing.h"
#include "platform/interface/pdf_annotation.h"

/// Only the background is kept, since pages are drawn in one way.
struct QPD_RenderOptions {
  uint32_t background = 0;
};

/// The pages and annotations to draw, the lowest first.
struct QPD_RenderContext {
  struct Item {
    /// One of the two is null.
    const QPD_PageObjectHolder* page;
    const QPD_Form* form;
    host::Matrix matrix;
  };
  std::vector<Item> items;
};

/// It is empty, since drawing never pauses.
struct QPD_Pause {};

namespace host {
namespace {

/// Makes an object that no operation releases.
template <typename Kind>
Kind* NewForGood() {
  static std::deque<Kind> all;
  return &all.emplace_back();
}

void ProvideOptions(FunctionTables& tables) {
  tables.Provide(PDFRenderOptionsNew, [] { return NewForGood<QPD_RenderOptions>(); });
  tables.Provide(PDFRenderOptionsSetBackColor,
                 [](QPD_RenderOptions* options, uint32_t color) { options->background = color; });
  tables.Provide(PDFRenderOptionsSetColorMode, [](QPD_RenderOptions*, int) {});
  tables.Provide(PDFRenderOptionsSetFlags, [](QPD_RenderOptions*, uint32_t) {});
  tables.Provide(PDFRenderOptionsSetPause, [](QPD_RenderOptions*, void*) {});

  tables.Provide(PauseNew, [](QPD_Document*, int) { return new QPD_Pause; });
  tables.Provide(PauseDestroy, [](QPD_Pause* pause) { delete pause; });
  tables.Provide(PauseGetHandle, [](QPD_Pause* pause) -> void* { return pause; });
}

void AddPage(QPD_RenderContext* context, QPD_Page* page, FloatMatrix matrix) {
  if (!page) return;
  page->Parse();
  context->items.push_back({page->Content(), nullptr, Matrix::From(matrix)});
}

void AddAnnotations(QPD_AnnotList* list, QPD_Page* page, QPD_RenderContext* context, int, FloatMatrix matrix, int,
                    QPD_RenderOptions*) {
  for (int i = 0; list && page && context && i < list->Count(); ++i) {
    const Appearance appearance = AppearanceOf(page->Document(), *list->At(i));
    if (appearance.form) context->items.push_back({nullptr, appearance.form, appearance.matrix * Matrix::From(matrix)});
  }
}

/// Draws all and empties the context, since what it names may be gone by the next time.
void Render(QPD_RenderContext* context, QPD_RenderDevice* device, QPD_RenderOptions*, int) {
  const std::vector<QPD_RenderContext::Item> items = std::exchange(context->items, {});
  if (!device) return;
  device->Draw([&](cairo_t* cairo) {
    Painter painter(cairo);
    for (const auto& [page, form, matrix] : items)
      page ? painter.DrawPage(*page, matrix) : painter.DrawForm(*form, matrix);
  });
}

}  // namespace

void ProvidePagePictures(FunctionTables& tables) {
  ProvideOptions(tables);
  tables.Provide(PDFRenderContextNew, [](QPD_Page*, int) { return NewForGood<QPD_RenderContext>(); });
  tables.Provide(PDFRenderContextAddPage, AddPage);
  tables.Provide(PDFAnnotListDisplay, AddAnnotations);
  tables.Provide(PDFRenderContextRender, Render);
}

}  // namespace host
