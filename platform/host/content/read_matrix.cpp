/*
 * Reads a matrix from an array in a dictionary, with a fallback for an absent array or one of
 * another length.
 */
#include "platform/host/content/read_matrix.h"

#include "platform/host/pdf/object.h"

namespace host {

Matrix ReadMatrix(const QPD_Dictionary& dictionary, std::string_view key, const Matrix& otherwise) {
  const QPD_Array* numbers = dictionary.GetArray(key);
  if (!numbers || numbers->Count() != 6) return otherwise;
  double n[6];
  // A missing element counts as 0 and does not lead to the fallback.
  for (int i = 0; i < 6; ++i) n[i] = numbers->Value(i) ? numbers->Value(i)->Number() : 0;
  return {n[0], n[1], n[2], n[3], n[4], n[5]};
}

}  // namespace host
