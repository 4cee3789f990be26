/*
 * Makes the id a described field and can set it from the object's own name.
 */
#include "core/resources/ResourceTag.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"

namespace seaside {

REGISTER_COMPONENT(ResourceTag);

void ResourceTag::SetResIdByObjName() { RES_ID = Host().Name(); }

void ResourceTag::Describe(Fields& fields) { FIELDS(RES_ID); }

}  // namespace seaside
