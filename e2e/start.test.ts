import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

it("shows the application from the built files and from the development server", async () => {
  for (const url of [inject("builtUrl"), inject("devUrl")]) {
    const page = await openPhone(url);
    await page.locator("#root > *").first().waitFor();
    expect(await page.locator("html").getAttribute("dir")).toBe("rtl");
  }
});
