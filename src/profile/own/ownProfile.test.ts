// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { ownProfileApi } from "./ownProfile";

afterEach(() => vi.unstubAllGlobals());

it("applies only the fields that the response to a change contains", async () => {
  const answers = { "/me/username": { username: "sara", avatarUrl: null, newer: 1 } };
  vi.stubGlobal("fetch", async (url: string) => {
    const path = Object.keys(answers).find((each) => url.endsWith(each));
    return Response.json(path ? answers[path as keyof typeof answers] : {});
  });
  const { ok, data } = await ownProfileApi.rename("sara");
  expect(ok).toBe(true);
  expect(data).toStrictEqual({ username: "sara", avatarUrl: null });
});
