// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { DOCUMENT_ROUTES } from "@/catalog/paths";
import { loadMissingTexts, loadTexts } from "@/i18n/texts";
import PublicPage from "./PublicPage";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/**
 * Spied on for the whole file, so that a test can list the requested addresses; `beforeEach`
 * supplies the answer.
 */
const fetch = vi.spyOn(globalThis, "fetch");
let root: Root;
const page = () => document.body;

beforeEach(async () => {
  localStorage.clear();
  fetch.mockResolvedValue(new Response(null, { status: 404 }));
  // Starts with tags that the page has to change or remove: a viewport that blocks zooming, a
  // `noindex` and a foreign title. The tests below check what becomes of them.
  document.head.innerHTML = `<title>Before</title><meta name="viewport" content="width=device-width, user-scalable=no">
    <meta name="robots" content="noindex"><meta property="og:title" content="Before">`;
  await loadTexts("legal", "website", "auth", "support");
});

afterEach(() => act(() => root.unmount()));

async function open(address: string): Promise<void> {
  root = createRoot(document.body.appendChild(document.createElement("div")));
  await act(async () => root.render(<PublicPage address={address} />));
}

it.each(Object.values(DOCUMENT_ROUTES))(
  "%s contains all of its texts, and no dead links",
  async (path) => {
    await open(path);
    expect(page().querySelectorAll("h1")).toHaveLength(1);
    // A missing translation would show up as its key, such as `legal.terms`, so no text may look
    // like one.
    expect(page().textContent).not.toMatch(/\b(legal|website|auth|support|appUpdate)\.\w/);
    // Each link to a section must have a target with that id; the link's markup is the failure
    // message.
    const within = [...page().querySelectorAll<HTMLAnchorElement>('a[href^="#"]')];
    for (const link of within) {
      expect(
        document.getElementById(link.getAttribute("href")!.slice(1)),
        link.outerHTML,
      ).toBeTruthy();
    }
    expect(document.querySelector('link[rel="canonical"]')?.getAttribute("href")).toMatch(
      `${path}`,
    );
    expect(document.querySelector('meta[name="viewport"]')?.outerHTML).not.toContain(
      "user-scalable",
    );
  },
);

// Only "15" is taken from the address here. The low number, the word and the very high number all
// lead to package 14.
it.each([
  ["15", 15],
  ["1", 14],
  ["abc", 14],
  ["10001", 14],
])("a link to package %s downloads package %i", async (asked, given) => {
  await open(`/download/android/direct?version=${asked}`);
  const link = page().querySelector<HTMLAnchorElement>("a.landing-download")!;
  expect(link.href).toMatch(new RegExp(`-${given}\\.0\\.0\\.apk$`));
});

it("a language selected on a document is stored on the device, not in the account", async () => {
  // A stored token and an existing setting stand for a signed-in visitor, whose data must survive
  // the change of language.
  localStorage.setItem("tarnivo.token", "7|secret");
  localStorage.setItem("tarnivo.settings", '{"audio":{"sound":false}}');
  // Loaded in advance, so the English texts are there as soon as the button is pressed.
  await loadMissingTexts("en");
  await open("/privacy#retention");
  const button = page().querySelector<HTMLButtonElement>("header button")!;
  await act(async () => button.click());
  expect(page().textContent).toContain("How long information is kept");
  // Compares the entire storage: the locale is merged next to the audio setting, and an additional
  // key would fail the test.
  expect({ ...localStorage }).toEqual({
    "tarnivo.token": "7|secret",
    "tarnivo.settings": '{"audio":{"sound":false},"appearance":{"locale":"en"}}',
  });
  // Documents must request nothing but the blog's list of guides.
  expect(new Set(fetch.mock.calls.map(([address]) => address))).toEqual(
    new Set(["/blog/guides.json"]),
  );
  // The second press switches back to Persian, which is written from right to left.
  await act(async () => button.click());
  expect(document.documentElement.dir).toBe("rtl");
});

it("restores the page's title and meta tags", async () => {
  // Sorted, because the tags may be restored in a different order. The title is an element of the
  // head too, so it is included.
  const tags = () => [...document.head.children].map((tag) => tag.outerHTML).sort();
  const before = tags();
  await open("/terms");
  expect(document.querySelector('meta[name="robots"]')).toBeNull();
  expect(document.querySelector('meta[property="og:title"]')?.outerHTML).toContain("Tarnivo");
  // `afterEach` unmounts again, which React ignores for a root that is already unmounted.
  await act(() => root.unmount());
  expect(tags()).toEqual(before);
});
