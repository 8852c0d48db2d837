// Plain values that operations take or fill.
#pragma once

#include <cstddef>

#include "platform/interface/types.h"

/// How `DocumentOpenFromPath` opens a file.
struct DocumentOpenRequest {
  uint32_t reserved0 = 1;
  uint32_t reserved4 = 1;
  uint32_t reserved8 = 0;
  uint32_t reserved12 = 0;
  /// The password; null when the file needs none.
  const char16_t* password = nullptr;
  uint32_t reserved24 = 0;
  uint32_t reserved28 = 1;
  uint32_t reserved32 = 0;
  void* reserved40 = nullptr;
  void* reserved48 = nullptr;
  uint32_t reserved56 = 0;
};
static_assert(sizeof(DocumentOpenRequest) == 64);
static_assert(offsetof(DocumentOpenRequest, password) == 16);
static_assert(offsetof(DocumentOpenRequest, reserved40) == 40);

/// A check box below the text of `MessageBoxShow`.
struct MessageBoxCheckBox {
  int32_t show = 1;
  const char16_t* label = nullptr;
  /// The user's choice, whatever button was pressed.
  int32_t checked = 0;
};
static_assert(sizeof(MessageBoxCheckBox) == 24);
static_assert(offsetof(MessageBoxCheckBox, label) == 8);
static_assert(offsetof(MessageBoxCheckBox, checked) == 16);

/// A local time with its distance from UTC, for `PDFDocumentSetInfoDate`.
struct LocalTimeRecord {
  uint16_t year = 0;
  uint16_t month = 0;  // 1 to 12
  uint16_t day = 0;
  uint16_t reserved6 = 0;
  uint16_t hour = 0;
  uint16_t minute = 0;
  uint16_t second = 0;
  uint16_t reserved14 = 0;
  /// The whole hours of the distance from UTC, positive towards the east.
  int32_t offsetHours = 0;
  /// The remaining minutes of that distance, never negative.
  uint16_t offsetMinutes = 0;
  uint16_t reserved22 = 0;
};
static_assert(sizeof(LocalTimeRecord) == 24);
static_assert(offsetof(LocalTimeRecord, hour) == 8);
static_assert(offsetof(LocalTimeRecord, offsetHours) == 16);

/// One entry of a text object, `TextObjectGetCharPos`: its origin in text space.
struct TextCharPos {
  /// Character code; 0xFFFFFFFF for kerning.
  uint32_t code = 0;
  float x = 0;
  float y = 0;
};
static_assert(sizeof(TextCharPos) == 12);

/// One character of a text page. The caller makes the array for the code values; `PDFTextPageGetCharInfo` fills it and
/// the other fields.
struct TextPageCharInfo {
  QS_DWordArray* codes = nullptr;
  uint64_t reserved8[4] = {};
  /// The text object that the character comes from; null for a space or line end that stands between objects.
  QPD_PageObject* object = nullptr;
  uint64_t reserved48[5] = {};
  /// The index of the character among those of the object.
  int32_t index = -1;
  /// The number of the object's characters that it stands for.
  int32_t count = 0;
  int64_t reserved96 = -1;
  uint8_t reserved104 = 0;
  uint64_t reserved112 = 0;
};
static_assert(sizeof(TextPageCharInfo) == 120);
static_assert(offsetof(TextPageCharInfo, object) == 40);
static_assert(offsetof(TextPageCharInfo, index) == 88);
static_assert(offsetof(TextPageCharInfo, count) == 92);
static_assert(offsetof(TextPageCharInfo, reserved112) == 112);
