/**
 * Styles the dock: the rack, its tiles and the buttons, with a compact layout for low portrait
 * screens and larger tiles on wide ones. Tiles are half transparent unless renderDock marks them
 * as fitting. The rack and end buttons run left to right in every language, so left stays left.
 * The `[hidden]` rule is needed because `display: flex` would otherwise override the attribute. On
 * low screens, `nth-last-child(n + 8)` on the first tile matches only from eight tiles up; at
 * 15.4% width, about six and a half then fit.
 */
export const STYLES = `
.qeb-game .qeb-hud:has(.dom-rack) { width: 100%; padding: 0.35rem 0.5rem 0.5rem; }
.qeb-game .dom-rack { display: flex; flex-wrap: wrap; justify-content: center; width: 100%; min-height: 62px; max-height: 118px; padding-block: 0.45rem 0.1rem; overflow-y: auto; overscroll-behavior: contain; direction: ltr; }
.qeb-game .dom-tile { display: grid; flex: 0 0 44px; place-items: center; min-width: 0; min-height: 44px; padding: 0; border: 0; border-radius: 0.55rem; background: none; box-shadow: none; opacity: 0.5; transition: transform 0.16s ease, opacity 0.16s ease; }
.qeb-game .dom-tile svg { display: block; width: 27px; height: 54px; filter: drop-shadow(0 2px 4px rgb(0 0 0 / 0.35)); }
.qeb-game .dom-tile--fit { opacity: 1; }
.qeb-game .dom-tile[aria-pressed="true"] { transform: translateY(-0.2rem); }
.qeb-game .dom-tile[aria-pressed="true"] svg { border-radius: 0.4rem; outline: 2px solid var(--qeb-action); outline-offset: 1px; }
.qeb-game .dom-controls { display: flex; justify-content: center; gap: 0.75rem; margin-top: 0.2rem; }
.qeb-game .dom-ends { display: flex; gap: 0.75rem; direction: ltr; }
.qeb-game :is(.dom-ends, .dom-draw)[hidden] { display: none; }
.qeb-game .dom-draw { display: inline-flex; align-items: center; gap: 0.45rem; min-width: 0; min-height: 2.75rem; padding: 0.4rem 0.95rem; border: 1px solid rgb(255 255 255 / 0.25); border-radius: 999px; background: rgb(255 255 255 / 0.06); color: inherit; font: inherit; transition: opacity 0.2s; }
.qeb-game .dom-draw:disabled { opacity: 0.35; }
.qeb-game .dom-draw--urge { border-color: var(--qeb-brass); animation: dom-pulse 1.1s ease-in-out 4; }
/* Low screens: one row of tiles with the boneyard beside it. */
@media (orientation: portrait) and (max-height: 47rem) {
  .qeb-game .qeb-hud:has(.dom-rack) { grid-template-columns: minmax(0, 1fr) 4.25rem !important; gap: 0.375rem; padding: 0.125rem 0.375rem; }
  .qeb-game .dom-rack { flex-wrap: nowrap; justify-content: safe center; padding-block: 0.45rem 0.1rem; overflow: auto hidden; scrollbar-width: none; }
  .qeb-game .dom-tile { flex: 1 0 32px; max-width: 44px; }
  /* More than seven: a half-visible tile shows that the row scrolls. */
  .qeb-game .dom-tile:first-child:nth-last-child(n + 8), .qeb-game .dom-tile:first-child:nth-last-child(n + 8) ~ .dom-tile { flex: none; width: 15.4%; }
  .qeb-game .dom-controls { margin: 0; }
  .qeb-game .dom-draw { flex-direction: column; justify-content: center; gap: 0; width: 100%; min-height: 3.25rem; padding: 0.125rem; border-radius: 1rem; font-size: 0.8rem; line-height: 1.3; }
  .qeb-game .dom-ends { flex-direction: column; gap: 0.25rem; width: 100%; }
  .qeb-game .dom-ends > .dom-draw { min-height: 1.75rem; border-radius: 0.75rem; font-size: 0.7rem; }
}
@media (min-width: 64rem) {
  .qeb-game .dom-rack { max-height: 15rem; }
  .qeb-game .dom-tile { flex-basis: 3.3rem; padding-block: 0.25rem; }
  .qeb-game .dom-tile svg { width: 2.9rem; height: 5.8rem; }
}
@keyframes dom-pulse { 50% { box-shadow: 0 0 0 6px rgb(245 204 112 / 0.18); } }
`;
