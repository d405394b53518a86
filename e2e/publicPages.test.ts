/*
 * Opens each public page twice, without scripts and with them, and compares what `readPage` finds.
 * The version without scripts is the measure: the other one must end up equal to it, and its
 * heading must not vanish on the way.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

/** A linked section must appear below the page's header, within this distance of the top. */
const HEADER_PX = 120;

it.each(["/terms", "/privacy#retention", "/contact", "/help/account-access"])(
  "%s is complete before its scripts load, and doesn't change then",
  async (path) => {
    const address = inject("builtUrl") + path;
    const plain = await openPhone(address, { javaScriptEnabled: false });
    const sent = await readPage(plain);
    // Two empty pages would be equal too, so the text needs some length first.
    expect(sent.text?.length).toBeGreaterThan(100);

    // Starts blank, because the init script only affects pages that load after it was added.
    const page = await openPhone("about:blank");
    await page.addInitScript(() => {
      let shown = false;
      // Marks the document if the heading is missing after it was once there. Its absence before
      // the first appearance doesn't count.
      new MutationObserver(() => {
        const isThere = document.querySelector("main h1") !== null;
        if (shown && !isThere) document.documentElement.dataset.gone = "";
        shown ||= isThere;
      }).observe(document, { childList: true, subtree: true });
    });
    await page.goto(address);
    // Set by the scripts, so they have run.
    await page.locator(".landing[data-motion]").waitFor();
    await expect.poll(() => readPage(page)).toEqual(sent);
    await expect.poll(() => page.url()).toBe(address);
    const { hash } = new URL(address);
    if (hash) {
      // Polled, because the browser may still be scrolling to the section.
      const top = () => page.locator(hash).evaluate((part) => part.getBoundingClientRect().top);
      await expect.poll(top).toBeLessThan(HEADER_PX);
    }
    // Comes last, so that it covers all that happened during the checks above.
    expect(await page.locator("html").getAttribute("data-gone")).toBeNull();
  },
);

async function readPage(page: Page) {
  const contentOf = (selector: string, attribute: string) =>
    page.locator(selector).getAttribute(attribute);
  return {
    title: await page.title(),
    canonical: new URL((await contentOf('link[rel="canonical"]', "href"))!, page.url()).href,
    description: await contentOf('meta[name="description"]', "content"),
    shared: await contentOf('meta[property="og:title"]', "content"),
    // `textContent` includes hidden text: without scripts, links to screens that need them are
    // hidden.
    text: await page.locator("main").textContent(),
  };
}
