// What the editor's other plug-ins offer in their function tables, besides page labels (`page_labels.h`).
//
// Those that repair something ask the user for what they need, and answer non-zero when the document was repaired.
#pragma once

#include "platform/interface/function_tables.h"

// Document processing: "VeltoMorvel extension HFT", version 1.

/// Shows an XMP stream.
inline constexpr TableEntry<void(QN_Window* parent, QPD_Stream* metadata)> kShowMetadata{15};
inline constexpr TableEntry<int(QN_Document* document, QN_Window* parent)> kRepairTitle{16};
inline constexpr TableEntry<int(QN_Document* document, QN_Window* parent)> kRepairLanguage{17};
/// The last argument is 1.
inline constexpr TableEntry<int(QN_Document* document, int)> kRepairFieldDescriptions{30};
inline constexpr TableEntry<int(QN_Document* document)> kMayRepairFieldDescriptions{31};

// Bookmarks: "Sabrin extension HFT", version 1.

inline constexpr TableEntry<int(QN_Document* document, QN_Window* parent)> kRepairBookmarks{1};
inline constexpr TableEntry<int(QN_Document* document)> kMayRepairBookmarks{2};

// Text recognition: "Gannix extension HFT", version 1.

/// Recognises the text of the active document. The last arguments are 0 and 1.
inline constexpr TableEntry<int(QN_Window* parent, int, int)> kRecogniseText{1};

// Optimisation: "Ruskel extension HFT", version 1.

/// Shows what takes the room in a file; in that of the active document for an empty path.
inline constexpr TableEntry<void(QN_Window* parent, const char16_t* path)> kAuditSpaceUsage{5};

// Page organising: "VeltoTambrel extension HFT", version 10000.

/// Non-zero when parts of the document may be saved as another one.
inline constexpr TableEntry<int(QN_Document* document)> kMayExtractPages{22};

// Sensitivity labels: "Corlisk Extension HFT", version 1.

inline constexpr TableEntry<int(QN_Document* document)> kHasSensitivityLabel{3};
