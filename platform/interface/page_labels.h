// The names of pages, such as "iv". A sibling plug-in publishes them in its table "VeltoMorvel extension HFT",
// version 1.
#pragma once

#include <cstdint>

#include "platform/interface/function_tables.h"

/// A label that fits a text. The record and both texts are blocks for HostUtilityFreeMemory.
struct PageLabelMatch {
  char16_t* label;
  /// The label in quotes, as it is written in a text of ranges.
  char16_t* insertion;
  /// The number of the page, counted from 1.
  int32_t pageNumber;
};

/// The label of a page, written into the caller's string; 0 when it has none.
inline constexpr TableEntry<int(QPD_Document* document, int pageIndex, QS_WideString** label)> kPageLabelGet{1};

/// The index of a page with that label; -1 when there is none.
inline constexpr TableEntry<int(QPD_Document* document, QS_WideString* label)> kPageLabelFindPage{2};

/// Non-zero when the document names its pages.
inline constexpr TableEntry<int(QPD_Document* document)> kPageLabelIsUsed{7};

/// How many pages have the label; `writing` is 1 when a text is made and 0 when one is read.
inline constexpr TableEntry<int(QPD_Document* document, QS_WideString* label, int writing)> kPageLabelCountPages{8};

/// Adds a `PageLabelMatch` for each label that fits what was typed so far.
inline constexpr TableEntry<void(QPD_Document* document, const char16_t* text, QS_PtrArray* matches)> kPageLabelMatch{
    9};
