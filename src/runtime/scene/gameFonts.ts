import { GAME_FONT_FAMILY } from "../tokens";

const WEIGHTS = [400, 500, 700];
const PATIENCE_MS = 600;

/** Loads the table's font before a canvas draws text with it, but waits only for a moment. */
export async function preloadGameFonts(): Promise<void> {
  const fonts = typeof document === "undefined" ? undefined : document.fonts;
  if (!fonts?.load) return;
  const loads = WEIGHTS.map(async (weight) => fonts.load(`${weight} 16px ${GAME_FONT_FAMILY}`));
  let timer: ReturnType<typeof setTimeout> | undefined;
  const patience = new Promise((resolve) => {
    timer = setTimeout(resolve, PATIENCE_MS);
  });
  await Promise.race([Promise.allSettled(loads), patience]);
  clearTimeout(timer);
}
