/*
 * Walks actions with callbacks that gather the answer by `|=`, so one "JS" entry settles it,
 * whatever the later ones hold.
 */
#include "platform/host/validation/actions.h"

#include "platform/host/annotations/action_chain.h"

namespace host {

bool RunsScript(QPD_Dictionary* action) {
  bool runs = false;
  ForEachAction(action, [&](const QPD_Dictionary& next) { runs |= next.Has("JS"); });
  return runs;
}

bool HasScript(const QPD_Dictionary& owner) {
  bool has = false;
  ForEachActionOf(owner, [&](const QPD_Dictionary& action) { has |= action.Has("JS"); });
  return has;
}

}  // namespace host
