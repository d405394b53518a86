/**
 * Styles for the tile picker in the dock and the lesson in the rules, handed to the shell as one
 * string through `extraCss`. The look follows the state of the markup: `aria-pressed` marks the
 * selected tile, `:disabled` fades a locked one, and `--turn-c` supplies the accent colour. The
 * media queries override base rules of equal specificity, so they must stay below them. On low
 * screens the labels are clipped to one pixel, because `display: none` would hide them from screen
 * readers too. `order: -2` moves the lesson ahead of siblings with a higher order.
 */
export const STYLES = `
.qeb-game .qeb-hud:has(.zedad-picker) { width: 100%; max-width: 30rem; padding: 0.35rem; }
.qeb-game .zedad-picker { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 0.35rem; }
.qeb-game .zedad-tile { display: flex; align-items: center; justify-content: center; gap: 0.5rem; min-width: 0; min-height: 3.25rem; padding: 0.2rem; border: 2px solid transparent; background: rgb(246 248 255 / 0.07); font-size: 0.86rem; line-height: 1.2; }
.qeb-game .zedad-tile svg { flex: none; width: 2.2rem; height: 2.2rem; transition: transform 0.14s; }
.qeb-game .zedad-tile[aria-pressed="true"] { border-color: var(--turn-c); background: color-mix(in srgb, var(--turn-c) 24%, transparent); }
.qeb-game .zedad-tile:not([aria-pressed="true"], .zedad-rotate) svg { opacity: 0.82; }
.qeb-game .zedad-tile:focus-visible:not(:disabled) { border-color: var(--turn-c); }
/* Touch screens keep :hover after a tap, so two tiles would look selected. */
@media (hover: hover) { .qeb-game .zedad-tile:hover:not(:disabled) { border-color: var(--turn-c); } }
.qeb-game .zedad-tile:disabled { opacity: 0.46; }
.qeb-game .zedad-rotate { background: rgb(246 248 255 / 0.14); }
.qeb-game .zedad-rotate-glyph { fill: none; stroke: currentColor; stroke-width: 2.3; stroke-linecap: round; stroke-linejoin: round; }
.qeb-game .zedad-rotate:active:not(:disabled) svg { transform: rotate(45deg); }
@media (max-width: 420px), (min-width: 64rem) {
  .qeb-game .zedad-tile { flex-direction: column; gap: 0.05rem; font-size: 0.75rem; }
}
@media (max-height: 600px) {
  .qeb-game .zedad-tile { min-height: 2.75rem; }
  .qeb-game .zedad-tile span { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
}
@media (prefers-reduced-motion: reduce) {
  .qeb-game .zedad-tile svg { transition: none; }
}
.qeb-rules-scroll > .zedad-lesson { order: -2; }
`;
