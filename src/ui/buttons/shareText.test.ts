// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { canShareText, shareText } from "./shareText";

// The stubs are global, so they would otherwise last into the next test.
afterEach(() => vi.unstubAllGlobals());

/** Android's web view can't share by itself. */
function openInAndroid(plugins: object): void {
  // Without `navigator.share`, the plugin is the only way to share.
  vi.stubGlobal("navigator", {});
  vi.stubGlobal("qebShell", { platform: "android", plugins });
}

it("the Android application shares texts through its own dialog", async () => {
  const share = vi.fn(async (_content: object) => {});
  openInAndroid({ QebShare: { share } });
  // The title isn't an argument of `shareText`, which reads it from the page.
  document.title = "Hokm | Tarnivo";
  expect(canShareText()).toBe(true);
  expect(await shareText("Code ABC123")).toBe("shared");
  expect(share).toHaveBeenCalledWith({ title: "Hokm | Tarnivo", text: "Code ABC123" });

  // The rejection doesn't reach the caller: the browser's dialog is tried next, and as it is
  // missing too, the outcome is `failed`.
  share.mockRejectedValue(new Error("no application can take it"));
  expect(await shareText("Code ABC123")).toBe("failed");
});

it("an Android application without that dialog can't share", async () => {
  openInAndroid({});
  expect(canShareText()).toBe(false);
  // Calling the missing `navigator.share` throws a TypeError. Only an AbortError would count as
  // `dismissed`.
  expect(await shareText("Code ABC123")).toBe("failed");
});
