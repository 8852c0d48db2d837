// Keeps structure, content model and panels in step with annotations that the user adds, removes or moves.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

void FollowAnnotationAdded(QN_Annot* annotation);
/// The annotation still stands on its page.
void FollowAnnotationRemoved(QN_Annot* annotation);
/// The annotation is on its new page already. Its place in the structure stays.
void FollowAnnotationMoved(QN_Annot* annotation, QN_Page* formerPage);

}  // namespace accessibility_plugin
