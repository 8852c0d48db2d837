// What the questions of an exam are worth, at the edge of the page: "5 P.", "[10]", "/3", "(2 marks)". That is no
// column of a table, and each is read behind its own question.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

void MarkQuestionPoints(PagePieces* page);

}  // namespace host
