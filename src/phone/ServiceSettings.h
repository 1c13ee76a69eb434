#pragma once

#include <nlohmann/json_fwd.hpp>

/// What this build is called at the services that it uses, from settings/services.json. Nothing in it is
/// secret.
const nlohmann::ordered_json& ServiceSettings();
