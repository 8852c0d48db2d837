// What pages and forms do alike with their lists, for the operations of both.
#pragma once

#include <cstdint>

#include "platform/host/content/page_object_holder.h"

namespace host {

/// The object at the position, which then moves on.
QPD_PageObject* TakeNext(const QPD_PageObjectHolder* list, uint64_t* position);
QPD_PageObject* TakePrevious(const QPD_PageObjectHolder* list, uint64_t* position);
/// The list stands for its own generator, since callers do not always release these.
inline QPD_ContentGenerator* GeneratorOf(QPD_PageObjectHolder* list) {
  return reinterpret_cast<QPD_ContentGenerator*>(list);
}
/// Writes the list; non-zero when its content stream says what it says.
int Generate(QPD_ContentGenerator* generator);

}  // namespace host
