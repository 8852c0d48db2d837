// Keeps structure, content model and panels in step with annotations that the user adds, removes or moves.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

void FollowAnnotationAdded(QN_Annot* annotation);
/// Call this while the annotation still stands on its page.
void FollowAnnotationRemoved(QN_Annot* annotation);
/// Call this when the annotation stands on its new page. Its place in the structure stays.
void FollowAnnotationMoved(QN_Annot* annotation, QN_Page* formerPage);

}  // namespace accessibility_plugin
