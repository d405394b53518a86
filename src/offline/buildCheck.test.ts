// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { UpdateMarker } from "@/core/update/updateMarker";
import { createUpdateApplier } from "@/core/update/updateState";
import { createBuildCheck } from "./buildCheck";

const OWN = "aaaaaaaaaaaa";
const NEXT = "bbbbbbbbbbbb";

/** The site has the next build, and the page runs the previous one. */
function createScene() {
  // The start leaves room for a marker in the recent past: one at 900_000 is 100 seconds old, well
  // within the ten minutes for which a failed build isn't tried again.
  const clock = createManualClock(1_000_000);
  const scene = {
    clock,
    live: NEXT,
    page: `<meta name="qeb-build" content="${NEXT}"><script src="/assets/start.js"></script>`,
    script: new Response("start", { headers: { "content-type": "text/javascript" } }),
    worker: NEXT,
    marker: null as UpdateMarker | null,
    status: "",
  };
  const applier = createUpdateApplier({
    clock,
    build: OWN,
    online: () => true,
    undisturbed: () => false,
    painted: async () => {},
    mark: () => {},
    reload: () => {},
  });
  const check = createBuildCheck(
    {
      clock,
      build: OWN,
      offline: () => false,
      // Reads the scene at each call, so a test can change a field between two checks. The body of
      // `scene.script` can be read only once, so one scene supports a single complete download.
      async fetch(address) {
        if (address === "/version.json") return new Response(JSON.stringify({ build: scene.live }));
        return address === "/" ? new Response(scene.page) : scene.script;
      },
      confirm: async (build) => build === scene.worker,
      marker: () => scene.marker,
      showCheck: (status) => {
        scene.status = status;
      },
    },
    applier,
  );
  return { scene, applier, check };
}

it("a new build is ready once its files and its service worker are installed", async () => {
  const { scene, applier, check } = createScene();
  expect(await check()).toBe(true);
  expect(applier.state.get()).toBe("ready");
  // The site goes back to the build that the page already runs. The check then ends before it
  // fetches any file, and withdraws the announced build, which takes the state from ready to
  // current.
  scene.live = OWN;
  expect(await check()).toBe(false);
  expect(applier.state.get()).toBe("current");
});

// Each row spoils one field of a scene that would otherwise succeed, so the check fails at a
// different step. The HTML script makes the download throw, and the check turns that into false.
// The recent marker ends the check before the page is fetched.
it.each<[string, Partial<ReturnType<typeof createScene>["scene"]>]>([
  ["the site names no build", { live: "latest" }],
  ["the page is of a third build", { page: '<meta name="qeb-build" content="cccccccccccc">' }],
  [
    "a page stands in for a missing file",
    { script: new Response("", { headers: { "content-type": "text/html" } }) },
  ],
  ["the worker is still the old one", { worker: OWN }],
  ["it was applied just now and did not come", { marker: { build: NEXT, at: 900_000 } }],
])("is not ready if %s", async (_, fault) => {
  const { scene, applier, check } = createScene();
  Object.assign(scene, fault);
  expect(await check()).toBe(false);
  expect(applier.state.get()).toBe("current");
});
