// Which lines of a table head its columns.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// How many lines stand in the head: those that look other than what stands below, or say another kind of thing, or are
/// set off by a rule. None for a table that begins with data.
int HeadLines(const PlacedLines& table);
/// Does each row say something else, such as who, when and how much, from the first one on? What has a head says things
/// of one kind below it.
bool BeginsWithFacts(const PlacedLines& table);

/// Below 0 when the lines between the two heights are more entries of their columns, above it when they say another
/// kind of thing than what stands below.
double ContrastBetween(const PlacedLines& table, double bottom, double top);
/// Do the lines between the two heights look other than what stands below?
bool HasOwnLook(const PlacedLines& table, double bottom, double top);

}  // namespace host
