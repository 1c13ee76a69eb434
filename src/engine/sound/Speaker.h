#pragma once

#include <cstdint>
#include <vector>

/// The sound card, opened when first asked for.
namespace Speaker {
bool Works();
/// Hands over samples, left and right alternately. Returns OpenAL's number for them.
unsigned CreateBuffer(const std::vector<int16_t>& samples, int rate);
void DeleteBuffer(unsigned buffer);
/// Silences all sounds, which go on unheard.
void Mute(bool mute);
} // namespace Speaker
