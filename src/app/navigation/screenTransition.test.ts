/*
 * Checks the choice of a screen's motion as a plain function, then the course of a view transition
 * with a fake browser and a manual clock. The fake stores each update instead of running it, so a
 * test decides when the browser calls it and can navigate again before that. `marks` and `shown`
 * record what the style sheets and the player would see.
 */
import { describe, expect, it } from "vitest";
import { createManualClock, settle } from "@/core/manualClock";
import { createScreenTransitions, type ScreenMove, screenMotionOf } from "./screenTransition";

describe("the motion of a screen", () => {
  it.each([
    ["PUSH", "/games", "/g/chess", false, "push"],
    ["POP", "/g/chess", "/games", false, "pop"],
    ["REPLACE", "/login", "/games", false, null],
    ["PUSH", "/g/chess", "/g/chess?tab=ranking", false, null],
    // Pressing the current tab returns to its first screen, so it animates like going back.
    ["PUSH", "/g/chess", "/games", true, "pop"],
    // Screens outside the tabs have no side to come from.
    ["PUSH", "/profile", "/games", true, "push"],
  ] as const)("%s from %s to %s", (action, from, to, byTab, motion) =>
    expect(screenMotionOf({ action, from, to }, byTab)).toBe(motion),
  );
});

/** A browser that starts view transitions only when the test calls `updates`. */
function createBrowser() {
  const clock = createManualClock();
  const marks: DOMStringMap = {};
  const shown: string[] = [];
  const updates: (() => Promise<void>)[] = [];
  let skipped = 0;
  const transitions = createScreenTransitions({
    clock,
    marks,
    viewTransition: () => (update) => {
      let done = () => {};
      const finished = new Promise<void>((resolve) => {
        done = resolve;
      });
      // `finished` resolves only after the update has, so the marks are cleared no earlier than
      // that.
      updates.push(() => update().then(done));
      // Only counts the call. The code under test must end its own waiting, otherwise the update
      // would never resolve.
      const skipTransition = () => {
        skipped += 1;
      };
      return { finished, skipTransition };
    },
  });
  // Each move starts at `/games`, so the default action gives the motion `push`.
  const go = (to: string, key: string, action: ScreenMove["action"] = "PUSH") =>
    transitions.start({ action, from: "/games", to, key, commit: () => shown.push(key) });
  return { clock, marks, shown, updates, transitions, go, skipped: () => skipped };
}

describe("view transitions", () => {
  it("waits for the screen, then clears its marks", async () => {
    const { marks, shown, updates, transitions, go } = createBrowser();
    go("/g/chess/bot", "a");
    expect(shown).toEqual([]);
    // `/g/chess/bot` has no tab bar but `/games` has, so the chrome is marked as moving too.
    expect(marks).toEqual({ screenMotion: "push", screenChrome: "moves" });
    void updates[0]!();
    expect(shown).toEqual(["a"]);
    transitions.screenShown("a");
    // The marks are removed in a promise callback, which needs a turn to run.
    await settle();
    expect(marks).toEqual({});
    expect(transitions.takeMotion("a")).toBeNull();
  });

  it("skips the transition and animates a slow screen when it appears", async () => {
    const { clock, updates, transitions, go, skipped } = createBrowser();
    go("/g/chess", "a");
    void updates[0]!();
    // Exactly the time that a screen may take. The motion is then remembered for `ScreenViewport`,
    // which takes it from `takeMotion`.
    await clock.advance(300);
    expect(skipped()).toBe(1);
    expect(transitions.takeMotion("a")).toBe("push");
  });

  it("doesn't wait for a screen that was left before it rendered", async () => {
    const { clock, marks, shown, updates, transitions, go, skipped } = createBrowser();
    go("/g/chess", "a");
    go("/g/ludo", "b");
    // The second move has already started, so this update commits its screen but resolves without
    // waiting for it.
    const first = updates[0]!();
    const second = updates[1]!();
    await first;
    // The first transition has finished by now, but the marks belong to the second and must
    // survive.
    expect(marks.screenMotion).toBe("push");
    transitions.screenShown("b");
    await second;
    // Goes past the 300 ms limit to show that `screenShown` has cancelled the timer.
    await clock.advance(1000);
    expect(shown).toEqual(["a", "b"]);
    expect(skipped()).toBe(0);
    expect(marks).toEqual({});
  });
});
