// What a form asks below headings side by side, such as those of two people. Read row by row, nobody would know whom a
// field is about.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"
#include "platform/host/recognition/page/page_text.h"
#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Puts the questions below two headings side by side behind their own heading each.
void PutQuestionsBehindTheirHeads(const PageText& page, const std::vector<TextBlock>& blocks,
                                  std::vector<PagePart>* parts);

}  // namespace host
