#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Errors that stop a flow; the player sees the name.
ENGINE_ENUM(eERROR_CODE, FAIL_ACQUIRE_REWARD = 100001, PET_NOT_EXIST = 100101, PET_NOT_ENOUGH_STACK,
            SHOP_NOT_INITIALIZED = 100201, SHOP_NOT_EXIST_PRODUCT, SHOP_FAIL_INITIALIZE,
            FAIL_POOLING_MONSTER = 200001, FAIL_LOAD_TABLE_DATA, FAIL_LOAD_GATEWAY_INFO = 202003,
            LOAD_LOGIN_INFO_ERROR, GET_DB_INDEX_ERROR, DB_ADDRESS_ERROR)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::eERROR_CODE;
}
