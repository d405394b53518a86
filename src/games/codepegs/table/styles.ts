/** The radii in percent match the painted frame line at every board size. */
export const STYLES = `
.qeb-game .qeb-board { border-radius: 7.5% / 8.33%; }
.qeb-game .cp-hud { width: 100%; max-width: 27rem; padding: 0.5rem; }
.qeb-game .cp-dock { display: grid; justify-items: center; gap: 0.35rem; width: 100%; }
.qeb-game .cp-dock [hidden] { display: none; }
.qeb-game .cp-dock > * { margin: 0; }
.qeb-game .cp-legend { color: var(--qeb-text-mid); font-size: 0.76rem; text-align: center; }
.qeb-game .cp-controls { display: grid; gap: 0.35rem; width: 100%; }
.qeb-game .cp-palette { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 0.3rem; direction: ltr; }
.qeb-game .cp-palette button { display: grid; justify-items: center; align-content: center; gap: 0.1rem; min-width: 44px; min-height: 44px; padding: 0.25rem 0; background: rgb(246 248 255 / 0.08); box-shadow: inset 0 1px rgb(255 255 255 / 0.1), 0 2px rgb(0 0 0 / 0.35); font-size: 0.72rem; line-height: 1.2; }
.qeb-game .cp-palette svg { width: 1.9rem; height: 1.9rem; }
.qeb-game .cp-actions { display: grid; grid-template-columns: 1fr 2fr; gap: 0.3rem; }
.qeb-game .cp-actions button { min-height: 44px; padding: 0.25rem; font-size: 0.9rem; line-height: 1.25; }
.qeb-game .cp-actions [data-action="undo"] { font-size: 0.76rem; }
.qeb-game .cp-dock button:disabled { opacity: 0.5; }
.qeb-game .cp-end { display: flex; flex-wrap: wrap; align-items: center; justify-content: center; gap: 0.25rem 0.75rem; color: var(--qeb-text-hi); font-size: 0.85rem; font-weight: 700; text-align: center; outline: none; }
.qeb-game .cp-end p { margin: 0; }
.qeb-game .cp-code { display: inline-flex; gap: 0.25rem; direction: ltr; }
.qeb-game .cp-code svg { width: 2rem; height: 2rem; }
.qeb-game .cp-access { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); white-space: nowrap; }
@media (max-height: 43rem) {
  .qeb-game .cp-hud:has(.cp-end:not([hidden])) .cp-legend { display: none; }
  .qeb-game .cp-code svg { width: 1.6rem; height: 1.6rem; }
  .qeb-game .cp-end p { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
}
`;
