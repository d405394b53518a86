// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { type ComposerDraft, useComposerDraft } from "./useComposerDraft";

/**
 * Replaced on each render, so assertions must read it after `act` and not keep an older copy.
 */
let composer!: ComposerDraft;

function Field() {
  composer = useComposerDraft();
  return null;
}

it("restores a text that couldn't be sent, unless something else was typed meanwhile", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const root = createRoot(document.createElement("div"));
  act(() => root.render(<Field />));
  const sent: string[] = [];
  const submit = (accepted: boolean, typedMeanwhile = "") =>
    act(() =>
      composer.submit(async (text) => {
        sent.push(text);
        // Stands for typing while the request runs: `submit` has already emptied the field, and
        // what is set here decides whether a failed text may return.
        composer.setDraft(typedMeanwhile);
        return accepted;
      }),
    );

  act(() => composer.setDraft("  tea? "));
  await submit(false);
  expect(composer.draft).toBe("tea?");
  await submit(false, "or coffee?");
  expect(composer.draft).toBe("or coffee?");
  await submit(true);
  // "or coffee?" was accepted and left the field empty, so the "tea?" that failed before it comes
  // back from the queue.
  expect(composer.draft).toBe("tea?");
  await submit(true);
  // The field is empty by now, so `send` isn't called and `sent` stays at four texts.
  await submit(true);
  expect([composer.draft, sent]).toEqual(["", ["tea?", "tea?", "or coffee?", "tea?"]]);
  act(() => root.unmount());
});
