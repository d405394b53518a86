// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { copyText } from "./copyText";

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

it("copies through a selection if the clipboard refuses, and restores the focus", async () => {
  // The refusal makes `copyText` go on to its fallback.
  vi.stubGlobal("navigator", { clipboard: { writeText: () => Promise.reject(new Error("no")) } });
  const button = document.body.appendChild(document.createElement("button"));
  button.focus();
  let copied = "";
  // Reads the selected part of the focused field, as the browser's copy command would. The test
  // can pass only if the text area has both the focus and a full selection at this moment.
  document.execCommand = () => {
    const area = document.activeElement as HTMLTextAreaElement;
    copied = area.value.slice(area.selectionStart, area.selectionEnd);
    return true;
  };

  expect(await copyText("کد ۱۲")).toBe(true);
  expect(copied).toBe("کد ۱۲");
  expect(document.activeElement).toBe(button);
  // The helper text area must be gone after copying.
  expect(document.querySelector("textarea")).toBeNull();
});

it("reports if nothing could be copied", async () => {
  // Without `clipboard`, the access to `writeText` throws, which leads to the same fallback as a
  // refusal.
  vi.stubGlobal("navigator", {});
  document.execCommand = () => {
    throw new Error("no");
  };
  expect(await copyText("x")).toBe(false);
});
