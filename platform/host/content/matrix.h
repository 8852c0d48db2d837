#pragma once

#include "platform/host/base/matrix.h"
