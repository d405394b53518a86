/**
 * Styles the dock and board through rules scoped under `.qeb-game`. The `data-step` attribute on
 * the hud picks the layout: `choose` puts the die and the moves in one row and hides the note,
 * `roll` colours the die as the main button. `--die-size` drives the die face and the heights
 * around it, so a move button is 3.25rem tall by default but keeps 2.75rem when the die shrinks to
 * 2.5rem. The container and media rules have the same specificity as the base rules, so they must
 * stay below them, with 600px after 700px. `.ludo-moves[hidden]` is needed because `display: flex`
 * would otherwise override the attribute.
 */
export const STYLES = `
.qeb-game .qeb-board { border-radius: 4.8%; }
.qeb-game .ludo-hud { --die-size: 3.25rem; grid-template-columns: minmax(0, 1fr); gap: 0.35rem; width: 100%; max-width: 30rem; padding: 0.25rem; }
.qeb-game .ludo-hud[data-step="choose"] { grid-template-columns: auto minmax(0, 1fr); }
.qeb-game .ludo-hud:not([data-step="wait"]) { background: none; box-shadow: none; }
.qeb-game .ludo-die { display: flex; grid-row: 1; align-items: center; justify-content: center; gap: 0.7rem; min-height: calc(var(--die-size) + 0.25rem); padding: 0.1rem 0.4rem; border: 0; border-radius: var(--ds-radius-control, 1rem); background: none; box-shadow: none; animation: none; }
.qeb-game .ludo-die[aria-disabled="true"] { transform: none; }
.qeb-game .ludo-hud[data-step="roll"] .ludo-die { background: linear-gradient(color-mix(in srgb, var(--qeb-action) 76%, var(--qeb-text-hi)), var(--qeb-action)); box-shadow: 0 3px var(--qeb-action-edge); }
.qeb-game .ludo-hud[data-step="roll"] .ludo-die:active { transform: translateY(2px); filter: brightness(0.96); }
.qeb-game .qeb-die-face { display: grid; flex: none; filter: drop-shadow(0 2px 2px rgb(2 3 7 / 0.5)); }
.qeb-game .qeb-die-face svg { width: var(--die-size); height: var(--die-size); }
.qeb-game .ludo-die.qeb-dice-rolling .qeb-die-face { animation: qeb-dice-roll var(--qeb-dice-roll) var(--qeb-ease-out); }
.qeb-game .ludo-die.qeb-dice-landed .qeb-die-face { animation: qeb-dice-land var(--qeb-dice-land) var(--qeb-ease-settle); }
.qeb-game .ludo-hud .qeb-hud-note { color: var(--qeb-text-mid); font-size: 0.94rem; font-weight: 700; line-height: 1.35; }
.qeb-game .ludo-hud[data-step="roll"] .qeb-hud-note { color: var(--qeb-action-text); font-size: 1.05rem; font-weight: 900; }
.qeb-game .ludo-hud[data-step="choose"] .qeb-hud-note { display: none; }
.qeb-game .ludo-moves { display: flex; grid-row: 1; gap: 0.25rem; min-width: 0; }
.qeb-game .ludo-moves[hidden] { display: none; }
.qeb-game .ludo-move { display: flex; flex: 1 1 0; flex-direction: column; align-items: center; justify-content: center; min-width: 2.75rem; min-height: max(2.75rem, var(--die-size)); padding: 0.08rem; background: linear-gradient(color-mix(in srgb, var(--qeb-action) 36%, var(--qeb-panel)), color-mix(in srgb, var(--qeb-action) 20%, var(--qeb-panel))); box-shadow: inset 0 1px rgb(255 255 255 / 0.14), 0 2px rgb(0 0 0 / 0.35); font-size: 0.82rem; font-weight: 800; line-height: 1.2; white-space: nowrap; }
.qeb-game .ludo-move[data-sent] { background: var(--qeb-panel-inner); color: var(--qeb-action); filter: none; opacity: 1; }
.qeb-game .ludo-route { color: var(--qeb-text-mid); font-size: 0.75rem; }
.qeb-game .ludo-hit { color: var(--qeb-danger); font-size: 0.7rem; font-weight: 700; }
.qeb-game .qeb-flourish--nomove { --qeb-flourish-accent: var(--qeb-text-lo); color: var(--qeb-text-mid); }
/* With large text on narrow phones, four moves must still fit beside the die. */
@container (max-width: 18rem) {
  .qeb-game .ludo-hud { gap: 0.18rem; }
  .qeb-game .ludo-moves { gap: 0.15rem; }
  .qeb-game .ludo-move, .qeb-game .ludo-route { padding-inline: 0; font-size: 0.7rem; }
}
@media (max-height: 700px) {
  .qeb-game .ludo-hud { --die-size: 2.75rem; }
}
@media (max-height: 600px) {
  .qeb-game .qeb-dock { --qeb-dock-padding-block: 0; }
  .qeb-game .ludo-hud { --die-size: 2.5rem; padding: 0.1rem; }
  .qeb-game .ludo-route:has(+ .ludo-hit) { display: none; }
}
`;
