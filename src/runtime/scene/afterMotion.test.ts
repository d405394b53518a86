/*
 * Wraps a presentation whose parts return the state they are given, so each result shows which
 * state the wrapper passed on.
 */
import { expect, it } from "vitest";
import type { TablePresentation } from "../contract";
import { afterMotion } from "./afterMotion";

it("tells of a move only when the board has shown it", () => {
  const scene = { busy: true, shownState: "before" as string | null };
  const told = (state: string) => state as never;
  const presentation = afterMotion(
    { scene } as never,
    {
      seats: told,
      activeSeats: told,
      status: told,
      outcome: told,
      guidance: told,
    } as unknown as TablePresentation<string>,
  );
  const tell = () =>
    (["seats", "activeSeats", "status", "outcome", "guidance"] as const).map((part) =>
      presentation[part]!("after"),
    );
  expect(new Set(tell())).toEqual(new Set(["before"]));
  // With nothing drawn yet there is no older state to tell of, so the new one passes through
  // although the board is busy.
  scene.shownState = null;
  expect(new Set(tell())).toEqual(new Set(["after"]));
  Object.assign(scene, { busy: false, shownState: "before" });
  expect(new Set(tell())).toEqual(new Set(["after"]));
});
