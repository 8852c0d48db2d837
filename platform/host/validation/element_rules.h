// What the accessibility rules find about one structure element.
#pragma once

#include <string>
#include <vector>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rules.h"
#include "platform/interface/heading_level.h"

namespace host {

/// The facts about an element that a walk through the tree collects. Blank texts are ignored.
struct ElementFacts {
  QPD_StructElement* element;
  /// The standard type of the element.
  std::string type;
  /// The type of the element around it, without groups that have no meaning of their own; empty at the top level.
  std::string parentType = {};
  bool hasAlternateText = false;
  bool hasActualText = false;
  /// True when a text further up is read in place of everything here.
  bool isReplaced = false;
  /// True when labels may stand anywhere in it.
  bool holdsLabels = false;

  // These are known when everything below was seen.
  /// The number of pieces of content that show on a page, here or below: marked content, annotations and other objects.
  int contents = 0;
  int annotations = 0;
  /// True when at least one of the annotations is visible.
  bool showsAnnotation = false;
};

/// The standard type of an element.
std::string StandardType(const QPD_StructElement& element);

/// True for a formula that is spelled out, in the structure or in a file of its own. It can be read without another
/// text.
bool IsSpelledOut(const QPD_StructElement& formula);

/// True for a figure around pictures that speak for themselves, which needs no text.
bool IsPictureFrame(QPD_StructElement& figure);

/// True for things that number what they are about: a label in them needs no list item.
bool TakesLabels(const std::string& type);

/// Adds the rules that the element breaks. Headings are left out: they depend on those before.
void ExamineElement(const ElementFacts& facts, std::vector<AccessibilityRule>* broken);

}  // namespace host
