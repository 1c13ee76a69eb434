#pragma once

#include <cstdint>
#include <vector>

/// The sound card, opened when first asked for.
namespace Speaker {
bool Works();
/// Hands over samples, left and right in turn. Returns OpenAL's number for them.
unsigned Take(const std::vector<int16_t>& samples, int rate);
void Forget(unsigned buffer);
/// What plays goes on unheard.
void Mute(bool mute);
} // namespace Speaker
