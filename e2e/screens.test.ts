/*
 * Visits a list of screens on one phone, once per language, and looks for barriers on each. Where
 * an entry names a button, the test taps it first and examines what opens.
 */
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { HOME, launchBrowser, openPhone } from "./browser";

launchBrowser();

/** Screens, and buttons on them that open a dialog or (with `inPlace`) replace the content. */
const SCREENS: { at: string; fa?: string; en?: string; inPlace?: true }[] = [
  { at: "/" },
  { at: HOME, fa: "پیامک", en: "SMS" },
  { at: "/games" },
  { at: "/games", fa: "فیلتر", en: "Filter" },
  { at: "/g/chess" },
  { at: "/g/tictactoe", fa: "آموزش", en: "How to play", inPlace: true },
  { at: "/g/tictactoe", fa: "بازی با ربات", en: "Play with a bot" },
  { at: "/g/tictactoe/bot/1/easy", fa: "تنظیمات", en: "Settings" },
  { at: "/g/tictactoe/bot/1/easy", fa: "یک نکته", en: "Tip" },
  { at: "/g/tictactoe/bot/1/easy", fa: "راهنما", en: "Guide" },
  { at: "/g/tictactoe/bot/1/easy", fa: "گزینه‌ها", en: "Options" },
  { at: "/g/tictactoe/bot/1/easy", fa: "واکنش", en: "React" },
  { at: "/g/tictactoe/local/2" },
  { at: "/login", fa: "ایمیل", en: "Email", inPlace: true },
  { at: "/settings" },
  { at: "/settings/help", fa: "مرکز پشتیبانی", en: "Support center" },
  { at: "/settings/nowhere" },
];

it.each(["fa", "en"] as const)(
  "no screen shows raw text keys, broken pictures or unreachable elements, in %s",
  async (language) => {
    const page = await openPhone("about:blank", { reducedMotion: "reduce" });
    for (const screen of SCREENS) {
      await page.goto(`${inject("builtUrl")}${screen.at}?lang=${language}`);
      // Without a name for the button, `hasText` is undefined and doesn't filter, so the test just
      // waits for the first button of the screen.
      const buttons = page.locator("button", { hasText: screen[language] });
      await buttons.first().waitFor();
      if (screen[language]) await buttons.first().tap();
      // Content replaced in place has no dialog, and waiting for one would time out.
      if (screen[language] && !screen.inPlace) await page.getByRole("dialog").waitFor();
      await page.waitForTimeout(300);
      const barriers = await barriersOn(page, SCREEN_RULES);
      // A soft check lets the other screens have their turn after a failure. The screen stands on
      // both sides so that the report names it.
      expect.soft({ screen, barriers }).toEqual({ screen, barriers: [] });
    }
  },
);
