// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { type MyAllianceView, useMyAlliance } from "./useMyAlliance";

/**
 * Holds the hook's result from the latest render, so that the test can read it and call `refresh`
 * from outside.
 */
let mine: MyAllianceView;

function Screen({ loadMembers }: { loadMembers: boolean }) {
  mine = useMyAlliance({ loadMembers });
  return null;
}

it("a screen with members reloads them if the alliance was read without them meanwhile", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const members = [{ publicId: "sara" }];
  // The array is serialized at each request, so a member pushed later appears in the next answer.
  vi.stubGlobal("fetch", async (address: string) =>
    Response.json(address.endsWith("/members") ? { members } : { alliance: { id: "a" } }),
  );
  sessionToken.set("1|a");
  const root = createRoot(document.createElement("div"));
  const open = (loadMembers: boolean) =>
    act(async () => root.render(<Screen loadMembers={loadMembers} />));
  const shown = () => mine.members.map(({ publicId }) => publicId);
  await open(true);
  expect(shown()).toEqual(["sara"]);

  await open(false);
  members.push({ publicId: "omid" });
  await act(async () => void (await mine.refresh()));
  // The refresh ran while no screen wanted members and marked them outdated. `isFresh(true)` is
  // therefore false, and this render reads them again.
  await open(true);
  expect(shown()).toEqual(["sara", "omid"]);
  act(() => root.unmount());
});
