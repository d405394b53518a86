// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { ownProfileApi } from "./ownProfile";

afterEach(() => vi.unstubAllGlobals());

it("tells of a write only what its answer holds, so that nothing else is forgotten", async () => {
  const answers = { "/me/username": { username: "sara", avatarUrl: null, newer: 1 } };
  vi.stubGlobal("fetch", async (url: string) => {
    const path = Object.keys(answers).find((each) => url.endsWith(each));
    return Response.json(path ? answers[path as keyof typeof answers] : {});
  });
  const { ok, data } = await ownProfileApi.rename("sara");
  expect(ok).toBe(true);
  expect(data).toStrictEqual({ username: "sara", avatarUrl: null });
});
