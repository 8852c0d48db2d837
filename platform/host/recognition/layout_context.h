// One run of layout recognition, as a caller drives it.
#pragma once

#include <optional>

#include "platform/host/content/page.h"
#include "platform/host/recognition/recognized_element.h"

/// What the caller sets before it starts.
struct LROptions {
  /// Whether boxes of content are given on the page as it is shown, rather than in page space.
  bool usePageMatrix = true;
  bool recognizesArtifacts = false;
  std::optional<FloatRect> selection;
};

struct QPD_LR_Context {
  explicit QPD_LR_Context(QPD_Page* page) : page_(page) {}

  LROptions options;
  /// The root of what was recognised; null before the end and after the release.
  std::shared_ptr<const host::RecognizedElement> tree;

  void Start();
  /// Does the next step. Returns 1 if there is more to do, 4 if it failed and 5 if all is done.
  int Continue();

 private:
  QPD_Page* page_;
  bool isStarted_ = false;
};
