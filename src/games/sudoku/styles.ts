/** Ten keys in two rows for a duel; alone, the two tools share what five keys leave free. */
export const STYLES = `
.qeb-game .sud-board { border-radius: 4.4%; }
.qeb-game .sud-hud { width: 100%; max-width: 27rem; padding: 0.4rem; }
.qeb-game .sud-pad { display: grid; grid-template-columns: repeat(5, minmax(0, 1fr)); gap: 0.26rem; width: 100%; direction: ltr; }
.qeb-game .sud-pad[data-solo="true"] { grid-template-columns: repeat(12, minmax(0, 1fr)); }
.qeb-game .sud-pad[data-solo="true"] .sud-key { grid-column: span 2; }
.qeb-game .sud-pad[data-solo="true"] .sud-tool { grid-column: span 3; }
.qeb-game .sud-pad button { position: relative; display: grid; place-items: center; align-content: center; min-width: 0; min-height: 46px; padding: 2px; border: 1.5px solid transparent; border-radius: 0.8rem; background: linear-gradient(180deg, rgb(246 248 255 / 0.13), rgb(246 248 255 / 0.07)); color: var(--qeb-text-hi); box-shadow: inset 0 1px rgb(255 255 255 / 0.12), 0 2px rgb(0 0 0 / 0.38); line-height: 1.1; }
.qeb-game .sud-key { font-size: 1.4rem; font-weight: 700; }
.qeb-game .sud-key small { position: absolute; top: 3px; right: 6px; color: var(--qeb-text-lo); font-size: 0.62rem; font-weight: 500; }
.qeb-game .sud-pad button:disabled { opacity: 0.32; }
.qeb-game .sud-pad .sud-key--done { opacity: 0.28; }
.qeb-game .sud-pad[data-notes="true"] .sud-key { border: 1.5px dashed color-mix(in srgb, var(--qeb-text-lo) 60%, transparent); font-weight: 400; }
.qeb-game .sud-tool { gap: 1px; font-size: 0.7rem; font-weight: 600; white-space: nowrap; }
.qeb-game .sud-icon { display: block; width: 1.25rem; height: 1.25rem; }
.qeb-game .sud-pad .sud-tool[aria-pressed="true"] { background: var(--qeb-brass); color: #161a2c; }
.qeb-game [data-sud-feedback="low"] > .qeb-toast { top: var(--sud-low); }
.qeb-game [data-sud-feedback="low"] .qeb-fx .qeb-flourish { top: var(--sud-low); }
@media (hover: hover) {
  .qeb-game .sud-pad button:hover:enabled { transform: translateY(-2px); }
}
`;
