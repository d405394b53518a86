// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { createManualClock, settle } from "../manualClock";
import { readSiteAddress } from "../siteAddress";
import { editedFieldsChanged } from "./editedFields";
import { trackEditedFields } from "./trackEditedFields";
import {
  isFreshUpdate,
  takeNativeRestoreTarget,
  type UpdateMarker,
  writeUpdateMarker,
} from "./updateMarker";
import { createUpdateApplier } from "./updateState";

/**
 * Builds an applier on a hand-driven clock that starts at 1000. Tests change `page` to disturb or
 * move the player, and read `reloads` and `page.marker` for the outcome.
 */
function createScene() {
  const clock = createManualClock(1000);
  const page = { undisturbed: true, at: "/g/chess", marker: null as UpdateMarker | null };
  const reloads: string[] = [];
  // Replaced each time an apply waits for its splash screen, so `painted()` must come after the
  // apply has begun.
  let paint = () => {};
  const applier = createUpdateApplier({
    clock,
    build: "aaaaaaaaaaaa",
    online: () => true,
    undisturbed: () => page.undisturbed,
    painted: () =>
      new Promise((resolve) => {
        paint = resolve;
      }),
    mark: (marker) => {
      page.marker = marker;
    },
    reload: (target) => reloads.push(target),
  });
  applier.setUpdateRestoreTarget(() => ({ target: page.at, restorable: true }));
  /** Lets the splash screen appear, and then all pending callbacks run. */
  const painted = async () => {
    paint();
    await settle();
  };
  return { applier, clock, page, reloads, painted };
}

test("applies a ready build at a quiet moment, and reloads the current screen", async () => {
  const { applier, clock, page, reloads, painted } = createScene();
  // The scheduled attempt runs while the player is busy, so it leaves the build `ready` and
  // nothing retries by itself.
  page.undisturbed = false;
  applier.updates.announce("0123456789ab");
  applier.scheduleApplyAttempt();
  await clock.advance(0);
  expect(applier.state.get()).toBe("ready");

  page.undisturbed = true;
  expect(applier.applyUpdateOnNavigation("/friends", true)).toBe(true);
  // The first call has already set the state to `applying`, and only `ready` may start an apply.
  expect(applier.applyUpdateOnNavigation("/friends", true)).toBe(false);
  page.at = "/friends"; // the player opens another screen while the splash screen appears
  // The target was `/g/chess` when the apply began and is `/friends` after the paint, so the apply
  // backs out to `ready` and schedules another attempt.
  await painted();
  expect(reloads).toEqual([]);
  expect(applier.state.get()).toBe("ready");

  // Runs that second attempt, which reads the new screen. The clock has only advanced by 0, so the
  // marker's time is still 1000.
  await clock.advance(0);
  await painted();
  expect(reloads).toEqual(["/friends"]);
  expect(page.marker).toEqual({ build: "0123456789ab", at: 1000 });
});

test("if a native bundle never starts, the player can continue", async () => {
  const { applier, clock, page, painted } = createScene();
  // This promise never settles, so neither success nor failure ends the switch; only the fallback
  // timer can.
  applier.offerNativeBundle(() => new Promise(() => {}));
  await clock.advance(0);
  expect(applier.withdrawNativeBundle()).toBe(false);
  await painted();
  expect(page.marker).toEqual({ build: "native", at: 1000, target: "/g/chess" });
  // Exactly the fallback delay: the timer clears the marker, forgets the bundle and returns to
  // `current`. Withdrawing then succeeds because no bundle is left.
  await clock.advance(45_000);
  expect(applier.state.get()).toBe("current");
  expect(page.marker).toBeNull();
  expect(applier.withdrawNativeBundle()).toBe(true);
});

test("only unsaved input delays an update", () => {
  const changed = vi.fn();
  const stop = trackEditedFields(changed);
  document.body.innerHTML = '<form><input value="سلام"><input type="checkbox"></form>';
  const [text, box] = document.querySelectorAll("input");
  const type = (value: string) => {
    text!.value = value;
    text!.dispatchEvent(new Event("input", { bubbles: true }));
  };
  // Setting `value` from code fires no events, so the test sends them itself. Focus comes first,
  // to record the original text before it is replaced.
  text!.dispatchEvent(new Event("focusin", { bubbles: true }));
  type("سلام به همه");
  expect(editedFieldsChanged()).toBe(true);
  // Typing the original text again counts as no edit, although the field has had two `input`
  // events.
  type("سلام");
  expect(editedFieldsChanged()).toBe(false);

  box!.dispatchEvent(new Event("focusin", { bubbles: true }));
  box!.checked = true;
  box!.dispatchEvent(new Event("change", { bubbles: true }));
  expect(editedFieldsChanged()).toBe(true);
  // A field that has left the page can't lose input, so it no longer holds back an update.
  box!.remove();
  expect(editedFieldsChanged()).toBe(false);
  // Two `input` events and one `change`; focusing a field or removing it doesn't call `changed`.
  expect(changed).toHaveBeenCalledTimes(3);
  stop();
});

test("the marker is valid for a minute, and its target can be read once", () => {
  const marker = { build: "0123456789ab", at: 0 };
  expect(isFreshUpdate(marker, marker.build, 59_999)).toBe(true);
  // The limit is exclusive: an age of 59,999 ms is still fresh, 60,000 ms is not.
  expect(isFreshUpdate(marker, marker.build, 60_000)).toBe(false);
  expect(isFreshUpdate(marker, "ba9876543210", 0)).toBe(false);

  writeUpdateMarker({ build: "native", at: 0, target: "/solo?game=snake" });
  expect(takeNativeRestoreTarget(1)).toBe("/solo?game=snake");
  // The first read wrote the marker back without its target, so the second finds none.
  expect(takeNativeRestoreTarget(1)).toBeNull();
});

// URL parsers treat a backslash like a slash and drop tabs, so the second and third forms would
// also lead to another host.
test.each(["//evil.example", "/\\evil.example", "/\t/evil.example", "https://evil.example", ""])(
  "%j isn't an address of this site",
  (address) => expect(readSiteAddress(address)).toBeNull(),
);

test.each<[string, () => Promise<string | null>, string, string[]]>([
  ["the server has the same build", async () => "aaaaaaaaaaaa", "reloading", ["/g/chess"]],
  ["the server doesn't answer in time", async () => null, "stay", []],
  ["there is no network", () => Promise.reject(new Error("no network")), "offline", []],
])("when a screen's files are missing and %s", async (_, live, decision, reloaded) => {
  const { applier, page, reloads } = createScene();
  applier.updates.setLiveBuild(live);
  expect(await applier.resumeUpdateDecision()).toBe(decision);
  expect(reloads).toEqual(reloaded);
  // A disturbed page is decided before the live build is read, so all three rows end in `stay`;
  // `online` is true throughout.
  page.undisturbed = false;
  expect(await applier.resumeUpdateDecision()).toBe("stay");
});

test("a screen whose files are missing gets the site's newer build", async () => {
  const { applier, reloads, painted } = createScene();
  applier.updates.setLiveBuild(async () => "bbbbbbbbbbbb");
  applier.updates.setCheck(async () => true);
  // Not awaited yet: a differing build goes through the full apply, which waits for the paint that
  // `painted()` delivers below.
  const deciding = applier.resumeUpdateDecision();
  await settle();
  await painted();
  expect(await deciding).toBe("reloading");
  expect(reloads).toEqual(["/g/chess"]);
});
