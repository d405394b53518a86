import { type Check, fields, isText, where } from "@/core/checks";
import { isCount } from "@/core/numbers";

/** One position of one saved game: tells whether it was played on since. */
export interface SavedPosition {
  key: string;
  seq: number;
}

const KEY_LENGTH = 36;

export const isSavedPosition: Check<SavedPosition> = fields({
  key: where(isText, ({ length }) => length === KEY_LENGTH),
  seq: isCount,
});
