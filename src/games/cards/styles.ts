/** Put this before the styles of the game. */
export const PLAYING_CARD_CSS = `
.qeb-game {
  --ds-game-card-ink: #1a2038;
  --ds-game-card-red: #c4273c;
  --ds-game-card-back: #14213f;
  --ds-game-card-back-glow: #2f4a86;
}
.qeb-playing-card {
  position: relative; isolation: isolate; display: block; overflow: hidden; aspect-ratio: 112 / 158; padding: 0;
  contain: inline-size layout; direction: ltr;
  border: 1px solid color-mix(in srgb, var(--ds-game-card-ink) 24%, var(--qeb-tile-ivory)); border-radius: 8px;
  background: linear-gradient(160deg, #fffdf8, var(--qeb-tile-ivory)); color: var(--ds-game-card-ink);
  box-shadow: inset 0 1px #fff, 0 2px 5px rgb(2 3 7 / .45);
  transition: transform var(--qeb-fast) var(--qeb-ease-out), box-shadow var(--qeb-fast) var(--qeb-ease-out);
}
.qeb-playing-card[data-red="true"] { color: var(--ds-game-card-red); }
.qeb-playing-card__face { display: block; width: 100%; height: 100%; fill: currentColor; pointer-events: none; font-variant-numeric: lining-nums; }
.qeb-playing-card--back { border: 2px solid var(--qeb-tile-ivory); background: radial-gradient(circle, var(--ds-game-card-back-glow), var(--ds-game-card-back)); box-shadow: 0 2px 5px rgb(2 3 7 / .45); color: var(--qeb-brass); }
button.qeb-playing-card { min-width: 44px; min-height: 44px; touch-action: manipulation; }
button.qeb-playing-card:active:not(:disabled, [aria-disabled="true"]) { transform: translateY(2px) scale(var(--ds-press-scale-card, .985)); }
.qeb-game button.qeb-playing-card:focus-visible { outline: 3px solid var(--ds-info, #7cc4ff); outline-offset: 2px; }
button.qeb-playing-card[aria-pressed="true"] { outline: 3px solid var(--ds-info, #7cc4ff); outline-offset: 1px; transform: translateY(-4px); }
.qeb-game .qeb-spoken { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); white-space: nowrap; }
.qeb-dealt { position: absolute; width: 26px; margin: -18px 0 0 -13px; }
`;
