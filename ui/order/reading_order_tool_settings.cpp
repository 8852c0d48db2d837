// What follows from a change of the reading order's settings.
#include "common/drawing/page_views.h"
#include "platform/interface/application.h"
#include "ui/order/order_changes.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

void CReadingOrderToolHandler::SetSettings(const ReadingOrderSettings& settings) {
  // Compared before settings_ is overwritten. Grouping like items changes the items themselves, so
  // the order of each open document is noted as changed; for the other settings a redraw is
  // enough.
  const bool regroups = settings.bDisplayLikeEles != settings_.bDisplayLikeEles;
  settings_ = settings;
  for (int i = 0; i < AppCountDocuments(); ++i) {
    if (regroups) NoteOrderOfDocumentChanged(AppGetDocument(i));
    InvalidateDocumentViews(AppGetDocument(i));
  }
  // Comes after settings_ is replaced, so that the controls can take up the new values.
  if (const auto dialog = GetVisibleReadingOrderDialog()) dialog->UpdateDisplayControls();
}

// Sets both fields in one call, so the documents are gone through once.
void CReadingOrderToolHandler::ShowContentGroups(OrderShowType type) {
  ReadingOrderSettings changed = settings_;
  changed.ShowType = type;
  changed.bShowType = true;
  SetSettings(changed);
}

lumarch::OrderDisplayOptions CReadingOrderToolHandler::GetDisplayOptions() const {
  using lumarch::OrderLabels;
  const OrderLabels labels = settings_.ShowType == kShowOrder ? OrderLabels::kNumbers : OrderLabels::kTypes;
  // bShowType overrules the kind of label: with kShowOrder and bShowType false the result is
  // kNone, while ShowType keeps the choice for later.
  return {.labels = settings_.bShowType ? labels : OrderLabels::kNone,
          .showTablesAndFigures = settings_.bShowTableFigures,
          .groupLikeItems = settings_.bDisplayLikeEles,
          .showCells = settings_.bShowCells};
}

void CReadingOrderToolHandler::SaveChangedSettings() {
  // A setting that was changed and then changed back compares equal, and nothing is written.
  if (settings_ != savedSettings_) SaveOrderSettings(settings_);
}

}  // namespace accessibility_plugin
