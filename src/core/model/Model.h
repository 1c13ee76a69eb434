#pragma once

// All record types.
#include "core/model/GuildRecords.h"
#include "core/model/ModeRecords.h"
#include "core/model/PlayerGear.h"
#include "core/model/PlayerGrowth.h"
#include "core/model/PlayerItems.h"
#include "core/model/PlayerShops.h"
#include "core/model/ReferenceGear.h"
#include "core/model/ReferenceGrowth.h"
#include "core/model/ReferenceGuild.h"
#include "core/model/ReferenceModes.h"
#include "core/model/ReferenceShops.h"
#include "core/model/ReferenceWorld.h"
#include "core/model/StartRecords.h"
