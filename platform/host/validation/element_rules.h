// What the accessibility rules find about one structure element.
#pragma once

#include <string>
#include <vector>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rules.h"
#include "platform/interface/heading_level.h"

namespace host {

/// An element as a walk through the tree gets to know it. Blank texts count for nothing.
struct ElementFacts {
  QPD_StructElement* element;
  /// The standard type.
  std::string type;
  /// The type of what holds it, groups without a meaning of their own left out; empty at the top level.
  std::string parentType = {};
  bool hasAlternateText = false;
  bool hasActualText = false;
  /// A text further up is read in place of everything here.
  bool isReplaced = false;
  /// Labels may stand anywhere in it.
  bool holdsLabels = false;

  // Known when everything below was seen.
  /// How many pieces of content show on a page, here or below: marked content, annotations and other objects.
  int contents = 0;
  int annotations = 0;
  /// At least one of the annotations is visible.
  bool showsAnnotation = false;
};

/// The standard type of an element.
std::string StandardType(const QPD_StructElement& element);

/// A formula that is spelled out, in the structure or in a file of its own, can be read without another text.
bool IsSpelledOut(const QPD_StructElement& formula);

/// True for a figure around pictures that speak for themselves, which needs no text.
bool IsPictureFrame(QPD_StructElement& figure);

/// True for things that number what they are about: a label in them needs no list item.
bool TakesLabels(const std::string& type);

/// Adds the rules that the element breaks. Headings are left out: they depend on those before.
void ExamineElement(const ElementFacts& facts, std::vector<AccessibilityRule>* broken);

}  // namespace host
