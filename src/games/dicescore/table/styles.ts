/** The score card is below the tray and gets more compact on low screens. */
export const STYLES = `
.qeb-game .ds-score-board { border-radius: 4.8% / 16.4%; }
@media (orientation: landscape) { .qeb-stage--platform .qeb-board.ds-score-board { width: 100%; max-width: min(58rem, 135cqh); height: auto; } }
.qeb-game .qeb-dock:has(.ds-score-hud) { flex: none; padding-top: 0.1rem; }
.qeb-game .ds-score-hud { width: 100%; min-width: 0; padding: 0.5rem; }
.qeb-game .ds-score-controls { display: grid; gap: 0.35rem; min-width: 0; }
.qeb-game .ds-score-controls button { min-width: 44px; min-height: 44px; padding: 0.25rem 0.5rem; border-radius: 0.8rem; font-size: 0.85rem; line-height: 1.25; }
.qeb-game .ds-score-controls p { margin: 0; }
.qeb-game .ds-score-progress { color: var(--qeb-text-mid); font-size: 0.72rem; line-height: 1.3; text-align: center; }
.qeb-game .ds-score-tabs { display: grid; grid-template-columns: repeat(3, minmax(0, 1fr)); gap: 0.3rem; }
.qeb-game .ds-score-tabs button { display: grid; place-content: center; place-items: center; font-size: 0.76rem; line-height: 1.2; }
.qeb-game .ds-score-tabs span { max-width: 100%; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
@media (max-width: 18rem) { .qeb-game .ds-score-tabs span { white-space: normal; } }
.qeb-game .ds-score-tabs [aria-pressed="true"] { background: color-mix(in srgb, var(--qeb-brass) 26%, transparent); box-shadow: inset 0 0 0 1.5px var(--qeb-brass); }
.qeb-game .ds-score-best { color: var(--qeb-brass); }
.qeb-game .ds-score-grid { display: grid; grid-template: repeat(3, minmax(44px, auto)) / repeat(2, minmax(0, 1fr)); gap: 0.3rem; }
.qeb-game .ds-score-cell { display: flex; align-items: center; justify-content: space-between; gap: 0.4rem; box-shadow: inset 0 1px rgb(255 255 255 / 0.08), 0 2px rgb(0 0 0 / 0.3); text-align: start; }
.qeb-game .ds-score-cell b { color: var(--qeb-brass); font-size: 1.05em; white-space: nowrap; }
.qeb-game .ds-score-cell[aria-pressed="true"] { background: color-mix(in srgb, var(--qeb-brass) 18%, transparent); box-shadow: inset 0 0 0 2px var(--qeb-brass); }
.qeb-game .ds-score-cell:disabled { filter: none; opacity: 0.55; }
.qeb-game .ds-score-cell[data-status="recorded"] { background: rgb(0 0 0 / 0.28); box-shadow: none; opacity: 0.8; }
.qeb-game .ds-score-cell[data-status="recorded"] b { color: var(--qeb-text-mid); }
.qeb-game .ds-score-actions { display: grid; grid-template-columns: 1fr 1.35fr auto; gap: 0.35rem; }
.qeb-game .ds-score-actions [data-action="review"] { max-width: 4.2rem; font-size: 0.74rem; }
.qeb-game [data-watching] .ds-score-actions { grid-template-columns: 1fr; }
.qeb-game [data-watching] .ds-score-actions [data-action="review"] { max-width: none; }
.qeb-game .ds-score-sheet { width: min(100%, 28rem); overflow: hidden; }
.qeb-game .ds-score-scroll { min-height: 0; overflow: auto; }
.qeb-game .ds-score-scroll p { margin: 0.6rem 0 0; color: var(--qeb-text-mid); font-size: 0.8rem; line-height: 1.7; }
.qeb-game .ds-score-sheet table { width: 100%; border-collapse: collapse; font-size: 0.85rem; }
.qeb-game .ds-score-sheet :is(th, td) { padding: 0.28rem 0.4rem; border-bottom: 1px solid rgb(246 248 255 / 0.1); font-weight: 500; text-align: start; overflow-wrap: anywhere; }
.qeb-game .ds-score-sheet td { color: var(--qeb-text-hi); }
.qeb-game .ds-score-total :is(th, td) { color: var(--qeb-brass); font-weight: 800; }
@media (max-height: 43.74rem) {
  .qeb-game .ds-score-hud { padding: 0.3rem; }
  .qeb-game .ds-score-controls { gap: 0.25rem; }
}
@media (max-height: 37.49rem) {
  .qeb-game .ds-score-progress { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
  .qeb-game .ds-score-controls button { font-size: 0.74rem; }
  .qeb-game .ds-score-grid { grid-template: repeat(2, minmax(44px, auto)) / repeat(3, minmax(0, 1fr)); }
  .qeb-game .ds-score-cell { flex-direction: column; justify-content: center; gap: 0; text-align: center; }
}
`;
