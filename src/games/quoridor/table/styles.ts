/** The dock is a single row, to leave more room for the board. */
export const STYLES = `
.qeb-game .qeb-hud:has(.q-controls) { width: 100%; max-width: 30rem; padding: 0.5rem; }
.qeb-game .q-controls { display: flex; gap: 0.35rem; }
.qeb-game .q-controls [hidden] { display: none; }
.qeb-game .q-button { display: flex; flex: 1 1 2.2rem; align-items: center; justify-content: center; gap: 0.4rem; min-width: 0; min-height: 2.75rem; padding: 0.25rem 0.2rem; font-size: 1.15rem; }
.qeb-game .q-button svg { flex: none; width: 1.25rem; height: 1.25rem; fill: currentColor; }
.qeb-game .q-button .q-line { fill: none; stroke: currentColor; stroke-width: 2.4; stroke-linecap: round; stroke-linejoin: round; }
.qeb-game .q-button:disabled { opacity: 0.45; }
.qeb-game .q-mode { flex: 0 0 auto; padding-inline: 0.7rem; border: 2px solid var(--turn-c); background: rgb(255 255 255 / 0.08); font-size: 0.92rem; }
.qeb-game [data-mode="wall"] .q-mode span { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
.qeb-game .q-tip { min-height: 1.4em; margin: 0 0 0.3rem; color: var(--qeb-text-mid); font-size: 0.86rem; text-align: center; }
.qeb-game [data-mode="wall"] .q-tip { color: var(--qeb-action); }
.qeb-game [data-mode="wall"] .q-tip[data-valid="false"] { color: var(--qeb-danger); }
.qeb-game .q-moves, .qeb-game .q-wall-tools { display: flex; flex: 1; gap: 0.3rem; min-width: 0; direction: ltr; }
.qeb-game .q-wall-tools .qeb-btn--primary { flex: 2 0 auto; padding-inline: 0.6rem; font-size: 0.95rem; }
.qeb-host--platform .q-tip { display: none; }
`;
