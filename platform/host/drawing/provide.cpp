/*
 * Fills the tables with the drawing operations by calling five providers in turn.
 */
#include "platform/host/drawing/provide.h"

namespace host {

void ProvideDrawing(FunctionTables& tables) {
  ProvideBitmaps(tables);
  ProvideImages(tables);
  ProvidePaths(tables);
  ProvidePagePictures(tables);
  ProvideColorConverter(tables);
}

}  // namespace host
