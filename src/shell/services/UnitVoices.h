#pragma once

#include "core/model/ReferenceWorld.h"

/// When a unit speaks: the values of r_voice's type.
enum class Occasion { Get = 1, General = 11, Greet = 15, Link = 16, Growth = 17, Equip = 20, Etc = 25 };
/// A random one of the unit's spoken lines for an occasion; none if it has none.
std::shared_ptr<Model::r_voice> PickVoice(int unit_id, Occasion occasion);
/// Lets a unit say one of its lines for an occasion, unless somebody is speaking.
void PlayVoice(int unit_id, Occasion occasion);
