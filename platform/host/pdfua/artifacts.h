// Content that has a place in the structure although nobody should hear it there.
#pragma once

#include "platform/host/structure/struct_tree.h"

namespace host {

/// True for an element that stands for an artifact. PDF/UA-1 has none: readers take it for something else, and read
/// what is meant to be silent.
bool IsArtifact(const QPD_StructElement& element);

/// Takes such elements out of the structure. Their content becomes an artifact of the kind that they name.
void TakeOutArtifacts(QPD_Document& document, QPD_StructTree& tree);

/// Lets repeated content be heard once: shadows of words, and what browsers print again on each page, such as the head
/// of a table or a box that stays in its place. They tag all of it as one.
void SilenceRepetitions(QPD_Document& document);

}  // namespace host
