// The records that pass between the plug-in and its host, in the byte layout that both sides share.
//
// A callback record begins with its size, then the client data that every procedure gets back as its first argument.
// Procedures that are null are not called, but some fields have an idle one by default, for editors that call them in
// any case. A record is copied when it is registered, unless its operation says otherwise. All procedures run on the
// thread of the user interface. Fields that nobody uses are called `reserved`, with their offset where there are
// several; some of them have a type, so that a procedure can stand there.
#pragma once

#include "platform/interface/event_records.h"
#include "platform/interface/plugin_records.h"
#include "platform/interface/progress_records.h"
#include "platform/interface/service_records.h"
#include "platform/interface/value_records.h"
