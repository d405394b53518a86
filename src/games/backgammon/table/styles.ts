/** In low landscape windows the move buttons replace the texts. */
export const STYLES = `
.qeb-game .bg-board { border-radius: 2.9% / 4.1%; }
.qeb-game .qeb-dock:has(.bg-hud) { flex: none; padding-top: 0.1rem; }
.qeb-game .bg-hud { grid-template-columns: auto minmax(0, 1fr) auto; width: 100%; min-width: 0; gap: 0 0.6rem; padding: 0.35rem 0.5rem; }
.qeb-game .bg-dice { position: relative; display: flex; align-items: center; justify-content: center; gap: 0.4rem; grid-row: 1 / span 2; min-height: 2.75rem; padding: 0; border: 0; background: none; direction: ltr; }
.qeb-game .bg-hud.qeb-hud--ready > .bg-dice { box-shadow: none; }
.qeb-game .bg-dice svg { width: 2.75rem; height: 2.75rem; }
/* Makes the dice stand out while they can be rolled. */
.qeb-game .bg-dice.qeb-dice-ready:enabled svg { border-radius: 0.7rem; outline: 2px solid var(--qeb-board-highlight); box-shadow: 0 0 0.75rem rgb(255 212 106 / 0.55); }
.qeb-game .bg-double-uses { position: absolute; top: 0; inset-inline-end: 0; min-width: 1.55rem; height: 1.55rem; padding-inline: 0.28rem; border: 1px solid var(--qeb-action); border-radius: 999px; background: var(--qeb-panel); box-shadow: 0 2px 6px rgb(0 0 0 / 0.4); color: var(--qeb-text-hi); font-size: 0.7rem; font-weight: 700; line-height: 1.45rem; text-align: center; }
.qeb-game .bg-hud .qeb-hud-title { grid-area: 1 / 2; min-height: 1.2em; font-size: 0.8rem; line-height: 1.2; }
.qeb-game .bg-hud .qeb-hud-note { grid-area: 2 / 2; min-height: 2.7em; font-size: 0.68rem; line-height: 1.35; }
.qeb-game .bg-uses { grid-area: 1 / 3 / span 2; max-width: 4rem; color: var(--qeb-action); font-size: 0.66rem; font-weight: 650; line-height: 1.5; text-align: center; }
.qeb-game .bg-moves { grid-area: 3 / 1 / auto / -1; display: flex; justify-content: safe center; gap: 0.35rem; min-height: 2.75rem; overflow-x: auto; overscroll-behavior: contain; scrollbar-width: thin; }
.qeb-game .bg-move-choice { flex: 1 0 auto; min-width: 2.75rem; min-height: 2.75rem; padding: 0.35rem 0.25rem; font-size: 0.7rem; line-height: 1.2; white-space: nowrap; }
.qeb-game .bg-die-chip { display: inline-grid; place-items: center; min-width: 1.35em; height: 1.35em; margin-inline-start: 6px; border-radius: 5px; background: var(--qeb-text-hi); color: var(--qeb-surface); font-size: 0.8em; font-weight: 900; }
.qeb-game .bg-cube { grid-area: 1 / 3; align-self: start; color: var(--qeb-text-hi); font-size: 0.9rem; font-weight: 800; text-align: center; direction: ltr; unicode-bidi: isolate; }
.qeb-game .bg-cube[hidden] { display: none; }
.qeb-game .bg-uses:has(~ .bg-cube:not([hidden])) { padding-top: 1.1rem; }
.qeb-game .bg-cube:has(button) { grid-area: 3 / 1 / auto / -1; align-self: center; }
.qeb-game .bg-cube-offer { padding-block: 0.2rem; unicode-bidi: plaintext; }
.qeb-game .bg-cube-prompt { display: flex; justify-content: center; gap: 0.5rem; }
/* Large text: the note gets its own row, so that the board keeps its size. */
@media (max-width: 18rem) {
  .qeb-game .bg-dice { grid-row: 1; }
  .qeb-game .bg-dice svg { width: 2rem; height: 2rem; }
  .qeb-game .bg-hud .qeb-hud-note { grid-area: 2 / 1 / auto / -1; min-height: 0; }
  .qeb-game .bg-uses { grid-row: 1; }
}
/* Seven don't fit: a half-visible button shows that the row scrolls. */
@media (max-width: 23.5rem) {
  .qeb-game .bg-move-choice:first-child:nth-last-child(n + 7), .qeb-game .bg-move-choice:first-child:nth-last-child(n + 7) ~ .bg-move-choice { flex: none; width: calc((100% - 1.75rem) / 5.5); }
}
@media (orientation: landscape) and (max-height: 40rem) {
  .qeb-game .bg-moves { grid-area: 1 / 2 / span 2 / -1; min-height: 0; }
  .qeb-game .bg-move-choice { padding-inline: 0.35rem; }
  .qeb-game .bg-hud:has(.bg-moves:not(:empty)) :is(.qeb-hud-title, .qeb-hud-note, .bg-uses) { display: none; }
}
`;
