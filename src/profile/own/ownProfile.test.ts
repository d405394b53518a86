// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { ownProfileApi } from "./ownProfile";

it("a new username counts as saved if only the response was lost, also at the next try", async () => {
  // Lets the test step through the waiting time between tries without really waiting.
  vi.useFakeTimers();
  sessionToken.set("1|a");
  let username = "k7x2m9";
  let isDown = true;
  // Plays a server that accepts one rename and answers 422 to any later one. The name is set
  // before the throw, so the first change is saved although its response is lost.
  vi.stubGlobal("fetch", async (_: string, { method = "GET" } = {}) => {
    if (method === "PATCH" && username === "sara") return Response.json({}, { status: 422 });
    if (method === "PATCH") username = "sara";
    if (isDown) throw new TypeError("The line is gone");
    return Response.json({ username });
  });
  const renamed = ownProfileApi.rename("sara");
  await vi.advanceTimersByTimeAsync(500);
  isDown = false;
  await vi.advanceTimersByTimeAsync(1000);
  expect(await renamed).toMatchObject({ ok: true, data: { username: "sara" } });
  // The server refuses this with 422, but the profile already has the wanted name, so it counts as
  // saved. "omid" gets the same refusal and isn't found in the profile, so it stays a failure.
  expect(await ownProfileApi.rename("sara")).toMatchObject({ ok: true });
  expect(await ownProfileApi.rename("omid")).toMatchObject({ ok: false, status: 422 });
});

it("a change fails at once if there is no network to send it", async () => {
  vi.stubGlobal("fetch", () => Promise.reject(new TypeError("No network")));
  const network = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  // Nothing here moves the fake clock of the first test, so a change that waited for a retry
  // wouldn't settle.
  const results = Promise.all([ownProfileApi.save({ bio: "hi" }), ownProfileApi.rename("omid")]);
  expect(await results).toMatchObject([{ ok: false }, { ok: false }]);
  network.mockRestore();
});

// The profile has a picture throughout, so finding one there must not turn the 422 into a success.
it("a refused picture doesn't count as saved if the profile already has one", async () => {
  vi.stubGlobal("fetch", async (_: string, { method = "GET" } = {}) =>
    Response.json({ avatarUrl: "/earlier.png" }, { status: method === "GET" ? 200 : 422 }),
  );
  const refused = await ownProfileApi.upload(new File([], "photo.png"));
  expect(refused).toMatchObject({ ok: false, status: 422 });
});
