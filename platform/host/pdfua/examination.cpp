/*
 * Collects failures of the wanted conditions and drops the others. The set is held by reference,
 * so it must outlive the Examination.
 */
#include "platform/host/pdfua/examination.h"

#include <utility>

namespace host {

Examination::Examination(QPD_Document* document, const std::set<Condition>& wanted)
    : document_(*document), tree_(QPD_StructTree::Of(document)), wanted_(wanted) {}

void Examination::Fail(Condition condition, QPD_Dictionary* subject, Failure::Place place) {
  if (wanted_.contains(condition)) failures_.push_back({condition, std::move(place), subject});
}

}  // namespace host
