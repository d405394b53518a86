export const STYLES = `
/* Small enough to keep the corner squares, which are in play. */
.corners-board { border-radius: 6%; }
.qeb-game .corners-board .qeb-target:focus-visible { outline-offset: 0; }
.qeb-game .qeb-hud:has(.cor-controls) { width: 100%; max-width: 34rem; padding: 0.4rem; }
.qeb-game .cor-controls { --cor-control: 46px; display: flex; align-items: center; gap: 0.4rem; min-width: 0; direction: ltr; }
.qeb-game .cor-tray { display: flex; flex: 1; gap: 0.3rem; min-width: 0; padding-block: 0.3rem 0.1rem; overflow-x: auto; scrollbar-width: none; overscroll-behavior-x: contain; }
.qeb-game .cor-tray::-webkit-scrollbar { display: none; }
.qeb-game .cor-controls button { display: grid; flex: none; place-items: center; width: var(--cor-control); height: var(--cor-control); min-width: 0; min-height: 0; padding: 0; border: 1px solid rgb(246 248 255 / 0.14); color: var(--qeb-text-hi); }
.qeb-game .cor-piece { position: relative; border-radius: 0.75rem; background: rgb(246 248 255 / 0.06); transition: transform var(--qeb-fast) var(--qeb-ease-out); }
.qeb-game .cor-piece svg { width: 38px; height: 38px; }
.qeb-game .cor-piece:focus-visible { border-color: var(--cor-own, var(--turn-c)); }
/* Scrolling sideways is hard with a mouse: show all pieces where they fit. */
@media (min-width: 64rem) {
  .qeb-game .qeb-hud:has(.cor-controls) { max-width: 100%; }
  .qeb-game .cor-tray { flex-wrap: wrap; justify-content: center; }
  .qeb-game .cor-controls { --cor-control: clamp(46px, 5.4vh, 60px); }
  .qeb-game .cor-piece svg { width: 86%; height: 86%; }
}
@media (hover: hover) { .qeb-game .cor-piece:hover { border-color: var(--cor-own, var(--turn-c)); } }
.qeb-game .cor-piece[aria-pressed="true"] { border-color: var(--cor-own, var(--turn-c)); background: color-mix(in srgb, var(--cor-own, var(--turn-c)) 24%, transparent); transform: translateY(-0.2rem); }
.qeb-game .cor-piece[aria-disabled="true"]:not([data-sending="true"]), .qeb-game .cor-turn:disabled { opacity: 0.46; }
.qeb-game .cor-piece[data-blocked="true"] svg { opacity: 0.45; }
.qeb-game .cor-piece[data-blocked="true"]::after { position: absolute; width: 70%; height: 2px; border-radius: 1px; background: var(--qeb-text-mid); content: ""; rotate: -45deg; }
.qeb-game .cor-turn { border-radius: 50%; background: rgb(246 248 255 / 0.1); }
.qeb-game .cor-turn svg { width: 22px; height: 22px; fill: none; stroke: currentColor; stroke-width: 2; stroke-linecap: round; stroke-linejoin: round; }
`;
