#pragma once

/// The currencies among the items.
namespace Item {
inline constexpr int Dia = 710101;
inline constexpr int Elixir = 710102;
inline constexpr int Gold = 710103;
inline constexpr int HighElixir = 710106;
} // namespace Item
