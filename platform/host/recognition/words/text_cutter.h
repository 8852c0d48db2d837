// Cuts a text object into words.
#pragma once

#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/scans/scanned_texts.h"
#include "platform/host/recognition/words/font_look.h"
#include "platform/host/text_page/placed_text.h"

namespace host {

/// Adds the words of the text that are seen, or its blanks if it holds nothing else. `look` is that of its font.
/// `scanned` is null for text that was not read off a scan.
void CutText(const PlacedText& text, const FontLook& look, const ScannedText* scanned, PagePieces* out);

}  // namespace host
