// One look at a document by the conditions of PDF/UA: what is examined, and what failed.
#pragma once

#include <set>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/pdfua/condition.h"
#include "platform/host/structure/struct_tree.h"

namespace host {

class Examination {
 public:
  /// Prepares to examine the wanted conditions only.
  Examination(QPD_Document* document, const std::set<Condition>& wanted);

  QPD_Document& Document() const { return document_; }
  /// The catalog, which every document that can be shown has.
  QPD_Dictionary& Catalog() const { return *document_.Catalog(); }
  /// The structure tree; null for a document without structure.
  QPD_StructTree* Tree() const { return tree_; }

  void Fail(Condition condition, QPD_Dictionary* subject = nullptr, Failure::Place place = {});
  void Fail(Condition condition, QPD_StructElement* element) {
    Fail(condition, nullptr, QPD_ValidatorElementLocation{element});
  }

  const std::vector<Failure>& Failures() const { return failures_; }

 private:
  QPD_Document& document_;
  QPD_StructTree* tree_;
  const std::set<Condition>& wanted_;
  std::vector<Failure> failures_;
};

}  // namespace host
