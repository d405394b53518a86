// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, test } from "vitest";
import { settle } from "./manualClock";
import type { ApiResult } from "./request";
import { sessionToken } from "./sessionToken";
import { type ResourceState, useResource } from "./useResource";
import { useSessionToken } from "./useSession";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/**
 * Resolvers of the requests still open, oldest first. A test answers them in that order, and an
 * empty list means that no request is waiting.
 */
const answers: ((result: ApiResult<string>) => void)[] = [];
const fetcher = () => new Promise<ApiResult<string>>((resolve) => answers.push(resolve));
/**
 * The state from the latest rendering of `Screen`.
 */
let shown: ResourceState<string>;

function Screen() {
  shown = useResource(fetcher, { owner: useSessionToken(), cachePath: "/store" });
  return null;
}

test("a screen paints from what is stored, keeps data through failures, and never shows another session's", async () => {
  const answer = (result: ApiResult<string>) =>
    act(async () => {
      answers.shift()!(result);
      await settle();
    });
  const open = async () => {
    const root = createRoot(document.createElement("div"));
    await act(async () => root.render(<Screen />));
    return root;
  };

  sessionToken.set("1|a");
  const first = await open();
  expect(shown).toMatchObject({ data: null, loading: true });
  await answer({ status: 200, ok: true, data: "Sara's shop" });
  // Starts a second request while the data stays on screen, so `refreshing` is set instead of
  // `loading`.
  await act(async () => shown.reload());
  expect(shown).toMatchObject({ data: "Sara's shop", loading: false, refreshing: true });
  // Status 0 with data already shown: the data stays and `failed` remains false.
  await answer({ status: 0, ok: false, data: null });
  expect(shown).toMatchObject({ data: "Sara's shop", refreshing: false, failed: false });
  await act(async () => first.unmount());

  const second = await open();
  expect(shown).toMatchObject({ data: "Sara's shop", loading: false });
  // The new mount painted from the stored data and sent no request of its own.
  expect(answers).toHaveLength(0);

  await act(async () => shown.reload());
  // The reload of session 1 is still open when session 2 starts its own request, so two resolvers
  // now wait.
  await act(async () => void sessionToken.set("2|b"));
  expect(shown).toMatchObject({ data: null, loading: true });
  // Goes to the older request, which belongs to session 1, so session 2 must stay empty and
  // loading.
  await answer({ status: 200, ok: true, data: "Sara's new shop" });
  expect(shown).toMatchObject({ data: null, loading: true });
  // Answers session 2's own request. With no data to fall back on, the failure is now shown.
  await answer({ status: 500, ok: false, data: null });
  expect(shown).toMatchObject({ data: null, loading: false, failed: true });
  await act(async () => second.unmount());
});
