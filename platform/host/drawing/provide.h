#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of bitmaps, icons, images, paths and page pictures: categories 2, 10 (14), 38, 76, 81, 92,
/// 93, 95 to 97, 113 (16 and up), 232, 278, 469, 471 and 903.
void ProvideDrawing(FunctionTables& tables);

void ProvideBitmaps(FunctionTables& tables);
void ProvideImages(FunctionTables& tables);
void ProvidePaths(FunctionTables& tables);
void ProvidePagePictures(FunctionTables& tables);
void ProvideColorConverter(FunctionTables& tables);

}  // namespace host
