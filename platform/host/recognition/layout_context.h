// One run of layout recognition, as a caller drives it.
#pragma once

#include <optional>

#include "platform/host/content/page.h"
#include "platform/host/recognition/recognized_element.h"

/// What the caller sets before it starts.
struct LROptions {
  /// Boxes of content as the page is shown; otherwise as its content has them.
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
  /// 1: there is more to do; 4: failed; 5: done.
  int Continue();

 private:
  QPD_Page* page_;
  bool isStarted_ = false;
};
