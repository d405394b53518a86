// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { canShareImages, shareOrSaveImage } from "./shareImage";
import { canShareText, shareContent, shareText } from "./shareText";

// Removes the stubbed navigator and shell, so that the next test doesn't run as Android by
// accident.
afterEach(() => vi.unstubAllGlobals());

/** Android's web view can't share by itself. */
function openInAndroid(plugins: object): void {
  // This navigator has neither `share` nor `canShare`, so the browser's own dialog is out of
  // reach.
  vi.stubGlobal("navigator", {});
  vi.stubGlobal("qebShell", { platform: "android", plugins });
}

it("the Android application shares texts and pictures through its own dialog", async () => {
  const share = vi.fn(async (_content: object) => {});
  openInAndroid({ QebShare: { share } });
  // `shareText` takes the page title as the title of the dialog.
  document.title = "Hokm | Tarnivo";
  expect([canShareText(), canShareImages()]).toEqual([true, true]);
  expect(await shareText("Code ABC123")).toBe("shared");
  expect(await shareOrSaveImage(new Blob(["card"]), "card.png", "Azar 1405")).toBe("shared");
  const invitation = { text: "Play with me", url: "https://tarnivo.test/i" };
  expect(await shareContent(invitation, "Invitation")).toBe("shared");
  // The plugin takes a single argument per call, so the flattened list holds the shared contents
  // in order.
  expect(share.mock.calls.flat()).toEqual([
    { title: "Hokm | Tarnivo", text: "Code ABC123" },
    { title: "Azar 1405", text: "Azar 1405", image: btoa("card") },
    { title: "Invitation", text: "Play with me\n\nhttps://tarnivo.test/i" },
  ]);

  // `shareText` still tries the browser after the plugin has failed. There `navigator.share` is
  // missing, and the resulting TypeError is reported as `failed`.
  share.mockRejectedValue(new Error("no application can take it"));
  expect(await shareText("Code ABC123")).toBe("failed");
});

it("an Android application without that dialog can't share", async () => {
  // The platform alone isn't enough: without the plugin, the native way counts as unavailable.
  openInAndroid({});
  expect([canShareText(), canShareImages()]).toEqual([false, false]);
  expect(await shareText("Code ABC123")).toBe("failed");
});
