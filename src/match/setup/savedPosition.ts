import { type Check, fields, isText, where } from "@/core/checks";
import { isCount } from "@/core/numbers";

/** A saved game and its last move. `seq` shows whether it was continued since. */
export interface SavedPosition {
  key: string;
  seq: number;
}

const KEY_LENGTH = 36;

export const isSavedPosition: Check<SavedPosition> = fields({
  key: where(isText, ({ length }) => length === KEY_LENGTH),
  seq: isCount,
});
