// Which lines of a table head its columns.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Returns how many lines stand in the head. They look other than the rows, say another kind of thing, or are set off
/// by a rule. A table that begins with data has no head.
int HeadLines(const PlacedLines& table);
/// Whether each row says something else, such as who, when and how much, from the first one on. Below a head, all rows
/// of a column say things of one kind.
bool BeginsWithFacts(const PlacedLines& table);

/// Returns a number below 0 when the lines between the two heights are more entries of their columns, and one above 0
/// when they say another kind of thing than the rows below.
double ContrastBetween(const PlacedLines& table, double bottom, double top);
/// Whether the lines between the two heights look other than what stands below.
bool HasOwnLook(const PlacedLines& table, double bottom, double top);

}  // namespace host
