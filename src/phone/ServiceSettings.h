#pragma once

#include <nlohmann/json_fwd.hpp>

/// The ids of this build at the services that it uses, from settings/services.json. None of them is secret.
const nlohmann::ordered_json& ServiceSettings();
