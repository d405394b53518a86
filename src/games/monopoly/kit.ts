/*
 * Creates the rules helpers for this game's state, shared by the other modules.
 */
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { PropertyState } from "./state";

export const kit = createRulesKit<PropertyState>("monopoly");
