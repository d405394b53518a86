import { listenTo } from "../events";
import { trackEditedFields } from "./trackEditedFields";
import { cancelApplyAttempt, scheduleApplyAttempt } from "./updateState";

/** Applies a ready update as soon as that is allowed. Returns a function that stops it. */
export function startUpdateApplier(): () => void {
  const stops = [
    trackEditedFields(scheduleApplyAttempt),
    listenTo(window, "online", scheduleApplyAttempt),
  ];
  return () => {
    for (const stop of stops) stop();
    cancelApplyAttempt();
  };
}
