// Which pages paint which form XObjects.
#pragma once

#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/host/content/form.h"

namespace host {

/// The forms that content with these resources can paint, at any depth.
std::vector<const QPD_Stream*> FormsIn(const QPD_Dictionary* resources);

/// Finds for each of the forms the pages that paint it, themselves or in another form, in their order.
std::unordered_map<const QPD_Stream*, std::vector<QPD_Dictionary*>> FindPagesOf(
    QPD_Document* document, const std::unordered_set<const QPD_Stream*>& forms);

/// A page of the document, beside the given one, that paints the stream of a form; null when none does.
QPD_Dictionary* FindOtherPage(QPD_Document* document, const QPD_Stream* form, const QPD_Dictionary* page);

}  // namespace host
