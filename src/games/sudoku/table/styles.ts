/**
 * In matches, the ten keys form two rows of five. In solo play, the second row has three digits and
 * two wider tool buttons. In landscape windows the keys are placed on both sides of the grid,
 * because a dock below it would leave it too little height.
 */
export const STYLES = `
.qeb-game .sud-board { border-radius: 4.4%; }
.qeb-game .sud-hud { width: 100%; max-width: 27rem; padding: 0; background: none; box-shadow: none; }
.qeb-game .sud-pad { display: grid; grid-template-columns: repeat(5, minmax(0, 1fr)); gap: 0.26rem; width: 100%; direction: ltr; }
.qeb-game .sud-pad[data-solo="true"] { grid-template-columns: repeat(12, minmax(0, 1fr)); }
.qeb-game .sud-pad[data-solo="true"] .sud-key { grid-column: span 2; }
.qeb-game .sud-pad[data-solo="true"] .sud-tool { grid-column: span 3; }
.qeb-game .sud-pad button { position: relative; display: grid; place-items: center; align-content: center; min-width: 0; min-height: 46px; padding: 2px; border: 1.5px solid transparent; border-radius: 0.8rem; background: linear-gradient(180deg, rgb(246 248 255 / 0.13), rgb(246 248 255 / 0.07)); color: var(--qeb-text-hi); box-shadow: inset 0 1px rgb(255 255 255 / 0.12), 0 2px rgb(0 0 0 / 0.38); line-height: 1.1; }
.qeb-game .sud-key { font-size: min(1.4rem, 26px); font-weight: 700; }
.qeb-game .sud-key::after { content: attr(data-left); position: absolute; top: 3px; right: 6px; color: var(--qeb-text-lo); font-size: min(0.62rem, 12px); font-weight: 500; }
.qeb-game .sud-pad button:disabled { opacity: 0.32; }
.qeb-game .sud-pad .sud-key--done { opacity: 0.28; }
.qeb-game .sud-pad[data-notes="true"] .sud-key { border: 1.5px dashed color-mix(in srgb, var(--qeb-text-lo) 60%, transparent); font-weight: 400; }
.qeb-game .sud-tool { gap: 1px; font-size: 0.7rem; font-weight: 600; white-space: nowrap; }
.qeb-game .sud-icon { display: block; width: 1.25rem; height: 1.25rem; }
.qeb-game .sud-pad .sud-tool[aria-pressed="true"] { background: var(--qeb-brass); color: #161a2c; }
@media (max-width: 63.9rem) { @container (min-aspect-ratio: 1 / 1) {
  .qeb-stage--platform :is(.sud-board, .sud-pad) { --side: clamp(44px, (100cqw - 100cqh) / 2 - 0.4rem, 68px); --grid: min(100cqh, 100cqw - 2 * var(--side) - 0.8rem); }
  .qeb-stage--platform .sud-board { height: var(--grid); }
  [data-run="over"] .qeb-stage--platform .sud-board { --side: 0px; }
  .qeb-stage--platform .qeb-dock:has(.sud-hud) { position: absolute; inset: 0; align-items: center; padding: 0; pointer-events: none; }
  .qeb-stage--platform .sud-hud { max-width: none; }
  .qeb-game .qeb-stage--platform .sud-pad[data-solo] { grid-template: repeat(var(--keys, 5), minmax(0, 76px)) / repeat(2, var(--side)); grid-auto-flow: column; place-content: center space-between; width: calc(var(--grid) + 2 * var(--side) + 0.8rem); height: min(100cqh, max(var(--grid), 236px)); margin-inline: auto; }
  .qeb-stage--platform .sud-pad[data-solo="true"] { --keys: 6; }
  .qeb-game .qeb-stage--platform .sud-pad[data-solo] button { grid-column: auto; min-height: 0; pointer-events: auto; }
  .qeb-game .sud-tool { font-size: min(0.62rem, 9.5px); }
} }
@media (hover: hover) {
  .qeb-game .sud-pad button:hover:enabled { transform: translateY(-2px); }
}
`;
