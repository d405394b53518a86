/**
 * The lines above the board already tell players what to do, and the seats show the counts. So the
 * dock gives its space to the board: the lower the screen, the fewer rows it has.
 */
export const STYLES = `
.qeb-game .tp-board { border-radius: 2.1%; touch-action: none; user-select: none; -webkit-user-select: none; }
.qeb-game .tp-board[data-count]::after { background: rgb(6 20 18 / 0.66); }
.qeb-game .tp-hud { width: 100%; max-width: 34rem; padding: 0.6rem; }
.qeb-game .tp-dock { display: grid; gap: 0.6rem; min-width: 0; }
.qeb-game .tp-dock [hidden] { display: none; }
.qeb-game .tp-dock p { margin: 0; }
.qeb-game .tp-head { display: grid; gap: 0.45rem; }
.qeb-game .tp-clock { color: var(--qeb-text-hi); font-size: 1.05rem; text-align: center; font-variant-numeric: tabular-nums; }
.qeb-game .tp-dock[data-solo="false"] .tp-clock[hidden] { display: block; min-height: 1.5em; visibility: hidden; }
.qeb-game .tp-clock[data-urgent="true"] { color: var(--qeb-danger); }
.qeb-game .tp-progress { display: flex; gap: 0.75rem; direction: ltr; }
.qeb-game .tp-racer { --c: #e0454f; flex: 1; min-width: 0; color: var(--qeb-text-mid); font-size: 0.78rem; }
.qeb-game .tp-racer[data-seat="1"] { --c: #6f86ff; }
.qeb-game .tp-racer > span { display: block; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
.qeb-game[dir="rtl"] .tp-racer, [dir="rtl"] .tp-racer { direction: rtl; }
.qeb-game .tp-racer[data-self="true"] { color: var(--qeb-text-hi); font-weight: 700; }
.qeb-game .tp-racer__rail { display: block; height: 0.45rem; margin-top: 0.25rem; overflow: hidden; border-radius: 999px; background: rgb(255 255 255 / 0.12); }
.qeb-game .tp-racer__fill { display: block; height: 100%; border-radius: inherit; background: var(--c); transition: width 0.3s var(--qeb-ease-out); }
.qeb-game .tp-actions { display: grid; grid-auto-columns: minmax(0, 1fr); grid-auto-flow: column; gap: 0.45rem; }
.qeb-game .tp-button { display: inline-flex; align-items: center; justify-content: center; gap: 0.4rem; min-width: 44px; min-height: 44px; padding: 0.3rem 0.5rem; font-size: 0.82rem; line-height: 1.2; }
.qeb-game .tp-icon { flex: none; width: 1.25rem; height: 1.25rem; }
.qeb-game .tp-status { font-size: 0.86rem; text-align: center; }
.qeb-game.qeb-host--platform .tp-status, .qeb-host--platform .tp-status { display: none; }
.qeb-game .tp-dock[data-solo="true"] .tp-button:not(.tp-records) { flex-direction: column; gap: 0.15rem; min-height: 3.6rem; padding-inline: 0.2rem; font-size: 0.72rem; }
.qeb-host--platform .tp-dock[data-solo="true"][data-over="true"] > :not(.tp-records) { display: none; }
.qeb-game .tp-record-list { display: grid; gap: 0.5rem; margin: 0 0 1rem; padding: 0; list-style: none; }
@media (max-width: 63.9rem) { @container (min-aspect-ratio: 88 / 100) {
  .qeb-host--platform .tp-hud { padding: 0.35rem 0.5rem; }
  .qeb-host--platform .tp-dock { gap: 0.35rem; }
  .qeb-host--platform .tp-head { grid-template-columns: auto minmax(0, 1fr); align-items: center; gap: 0.75rem; }
  .qeb-host--platform .tp-clock { font-size: 0.85rem; }
  .qeb-host--platform .tp-racer { font-size: 0.72rem; }
  .qeb-host--platform .tp-racer__rail { height: 0.3rem; margin-top: 0.1rem; }
} }
@media (max-width: 63.9rem) { @container (min-aspect-ratio: 1 / 1) {
  .qeb-host--platform .qeb-dock:has(.tp-dock) { padding-block: 0; }
  .qeb-host--platform .tp-hud { padding: 0.2rem 0.35rem; }
  .qeb-host--platform .tp-dock:not([data-solo="true"]) { grid-template-columns: auto minmax(0, 1fr); align-items: center; }
  .qeb-host--platform .tp-dock .tp-head { display: block; }
  .qeb-host--platform .tp-progress { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
  .qeb-host--platform .tp-clock { display: block; max-width: 5.8rem; line-height: 1.25; }
  .qeb-host--platform .tp-actions { grid-auto-columns: auto; grid-template-columns: minmax(0, 1fr); }
  .qeb-host--platform .tp-dock .tp-button:not(.tp-records) { flex-direction: row; gap: 0.3rem; min-height: 44px; font-size: 0.78rem; }
  .qeb-host--platform .tp-button:is([data-el="practice"], [data-el="alternate"], [data-el="undo"]) span { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
} }
.qeb-game .tp-practice { display: grid; grid-template-columns: repeat(6, minmax(0, 1fr)); gap: 0.25rem; margin-block: 0.75rem; direction: ltr; }
.qeb-game .tp-practice__tile { min-width: 0; height: 3.6rem; padding: 0; border: 0; border-radius: 0.6rem; background: linear-gradient(#fffaf0, #ecd9b6); box-shadow: 0 4px #1c7a5c, 0 7px 8px rgb(0 0 0 / 0.35); color: #b2333c; font-size: 1.5rem; line-height: 1; }
.qeb-game .tp-practice__tile[data-kind="2"] { color: #2c46b8; }
.qeb-game .tp-practice__tile[data-kind="3"] { color: #12724c; }
.qeb-game .tp-practice__tile[data-open="false"] { filter: brightness(0.66); }
.qeb-game .tp-practice__tile[aria-pressed="true"] { outline: 3px solid var(--qeb-brass); translate: 0 -3px; }
.qeb-game .tp-practice__tile:disabled { background: rgb(255 255 255 / 0.06); box-shadow: none; color: var(--qeb-action); }
.qeb-game .tp-practice__lines { display: grid; gap: 0.35rem; min-height: 5.5rem; }
.qeb-game .tp-practice__lines p { margin: 0; }
`;
