// Content that has a place in the structure although nobody should hear it there.
#pragma once

#include "platform/host/structure/struct_tree.h"

namespace host {

/// PDF/UA-1 has no such elements: readers take them for something else, and read what is meant to be silent.
bool IsArtifact(const QPD_StructElement& element);

/// Takes such elements out of the structure. Their content becomes what they say.
void TakeOutArtifacts(QPD_Document& document, QPD_StructTree& tree);

/// What is painted twice is heard once: shadows of words, and what browsers print again on each page, such as the head
/// of a table or a box that stays in its place. They tag all of it as one.
void SilenceRepetitions(QPD_Document& document);

}  // namespace host
