/*
 * Makes the shell's behaviours known to templates; RegisterAllTypes calls it once.
 */
#pragma once

void RegisterBehaviourTypes();
