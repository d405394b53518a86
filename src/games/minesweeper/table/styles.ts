/**
 * The dock is compact, to leave as much room as possible for the cells. In the platform's shell it
 * is one row, in which messages replace the counters; tall windows show everything. In low, wide
 * windows the dock is placed beside the board and its messages appear over the board.
 */
export const STYLES = `
.qeb-game .ms-board { touch-action: none; user-select: none; -webkit-user-select: none; -webkit-touch-callout: none; }
.qeb-game .ms-hud { width: 100%; max-width: 34rem; padding: 0.5rem 0.6rem; }
.qeb-game .ms-dock { display: grid; gap: 0.5rem; }
.qeb-game .ms-dock [hidden] { display: none; }
.qeb-game .ms-race { display: grid; grid-template-columns: repeat(2, minmax(0, 1fr)); gap: 0.75rem; direction: ltr; }
.qeb-game .ms-track { --c: #55d7e7; min-width: 0; }
.qeb-game .ms-track[data-seat="1"] { --c: #ff806d; }
.qeb-game .ms-track__top { display: flex; justify-content: space-between; gap: 0.5rem; font-size: 0.8rem; }
[dir="rtl"] .ms-track__top { direction: rtl; }
.qeb-game .ms-track__name { min-width: 0; overflow: hidden; color: var(--qeb-text-mid); text-overflow: ellipsis; white-space: nowrap; }
.qeb-game .ms-track__pct { color: var(--c); }
.qeb-game .ms-track__rail { height: 0.5rem; margin-top: 0.25rem; overflow: hidden; border-radius: 999px; background: rgb(255 255 255 / 0.12); }
.qeb-game .ms-track__fill { height: 100%; border-radius: inherit; background: var(--c); transition: inline-size 0.38s var(--qeb-ease-out); }
.qeb-game .ms-status { position: relative; z-index: 0; display: grid; place-items: center; min-height: 2.1rem; margin: 0; padding: 0.25rem 0.6rem; overflow: hidden; border-radius: 0.75rem; background: rgb(0 0 0 / 0.22); color: var(--qeb-text-mid); font-size: 0.82rem; line-height: 1.3; text-align: center; }
.qeb-game .ms-status[data-tone="danger"] { color: var(--qeb-text-hi); font-weight: 700; }
.qeb-game .ms-recovery::before { position: absolute; inset-block: 0; inset-inline-start: 0; z-index: -1; width: var(--recovery); background: rgb(255 128 109 / 0.42); content: ""; transition: width 0.22s linear; }
.qeb-game .ms-actions { display: flex; gap: 0.5rem; min-height: 2.75rem; }
.qeb-game .ms-btn { display: inline-flex; flex: 1; align-items: center; justify-content: center; gap: 0.45rem; min-height: 2.75rem; padding: 0.3rem 0.6rem; border: 1.5px solid rgb(255 255 255 / 0.18); border-radius: 0.9rem; background: rgb(246 248 255 / 0.09); color: var(--qeb-text-hi); font-size: 0.95rem; font-weight: 700; line-height: 1.2; }
.qeb-game .ms-btn svg { flex: none; width: 1.3rem; height: 1.3rem; color: inherit; }
.qeb-game .ms-btn:disabled { opacity: 0.5; }
.qeb-game .ms-ready, .qeb-game .ms-recover { border-color: transparent; background: var(--qeb-action); box-shadow: 0 3px var(--qeb-action-edge); color: var(--qeb-action-text); }
.qeb-game :is(.ms-ready, .ms-recover):enabled { animation: qeb-pulse 1.6s ease-in-out 3; }
.qeb-game .ms-recover:not([hidden]) ~ .ms-flag-mode { display: none; }
.qeb-game .ms-flag-mode[aria-pressed="true"] { border-color: #74d3dc; background: rgb(63 157 176 / 0.6); box-shadow: 0 0 0 3px rgb(116 211 220 / 0.22); }
.qeb-game .ms-stats { display: flex; flex-wrap: wrap; align-items: center; justify-content: center; gap: 0.3rem; }
.qeb-game .ms-chip { padding: 0.1rem 0.5rem; border-radius: 999px; background: rgb(255 255 255 / 0.08); color: var(--qeb-text-mid); font-size: 0.74rem; line-height: 1.25; white-space: nowrap; }
.qeb-game .ms-chip--hot { background: rgb(255 128 109 / 0.16); color: #ffb3a6; }
.qeb-game .ms-dock--solo .ms-race { grid-template-columns: minmax(0, 1fr); }
.qeb-game :is(.ms-dock--solo, .ms-dock--watch) .ms-chip.ms-chip--hot, .qeb-game .ms-dock--watch :is(.ms-actions, [data-el="flagStat"]) { display: none; }
.qeb-game .ms-lesson { width: 78px; height: 78px; }
.qeb-host--platform .qeb-dock:has(.ms-dock) { padding-block: 0; }
.qeb-host--platform .ms-hud { padding: 0 0.35rem 3px; background: none; box-shadow: none; }
.qeb-host--platform .ms-chip--none { display: none; }
.qeb-host--platform .ms-dock { grid-template-columns: minmax(0, 5fr) minmax(0, 6fr); align-items: center; }
.qeb-host--platform :is(.ms-dock--watch, .ms-dock--over) { grid-template-columns: minmax(0, 1fr); }
.qeb-host--platform .ms-dock--over:not(.ms-dock--solo) .ms-actions { display: none; }
.qeb-host--platform .ms-race, .qeb-host--platform :is(.ms-status--idle, .ms-status:empty), .qeb-host--platform .ms-status:not(.ms-status--idle, :empty) ~ .ms-stats { display: none; }
.qeb-host--platform .ms-status { order: 1; min-height: 2.75rem; }
.qeb-host--platform .ms-stats { order: 1; }
.qeb-host--platform .ms-dock--over .ms-stats { min-height: 2.75rem; }
@container (max-aspect-ratio: 18 / 25) {
  .qeb-host--platform .ms-hud { padding: 0.5rem 0.6rem; }
  .qeb-host--platform .ms-dock { grid-template-columns: minmax(0, 1fr); }
  .qeb-host--platform :is(.ms-status, .ms-status--idle) { display: grid; order: 0; min-height: 2.1rem; }
  .qeb-host--platform .ms-status:not(.ms-status--idle) ~ .ms-stats { display: flex; }
}
@container (max-aspect-ratio: 16 / 25) { .qeb-host--platform .ms-race { display: grid; } }
@media (orientation: landscape) and (max-height: 620px) {
  .qeb-host--platform .qeb-stage:has(.ms-dock) { flex-direction: row; gap: 0.25rem; }
  .qeb-host--platform .qeb-stage[dir="rtl"]:has(.ms-dock) { flex-direction: row-reverse; }
  .qeb-host--platform .qeb-board.ms-board { height: min(100cqh, 100cqw - 3.5rem); }
  .qeb-host--platform .qeb-dock:has(.ms-dock) { width: 3.2rem; }
  .qeb-host--platform .ms-hud { min-width: 0; padding: 0; }
  .qeb-host--platform .ms-dock { grid-template-columns: minmax(0, 1fr); }
  .qeb-host--platform .ms-btn { flex-direction: column; gap: 0.2rem; min-height: 4.6rem; padding: 0.3rem 0.1rem; font-size: 0.72rem; }
  .qeb-host--platform .ms-stats { flex-direction: column; }
  .qeb-host--platform [data-el="penaltyStat"] { display: none; }
  .qeb-host--platform .ms-chip { padding: 0.1rem 0.3rem; font-size: 0.66rem; }
  .qeb-host--platform .ms-status { position: absolute; bottom: 0.6rem; left: calc(50% - 1.7rem); z-index: 3; width: max-content; max-width: 74%; min-height: 2.3rem; background: rgb(7 14 34 / 0.92); translate: -50%; }
  .qeb-host--platform :is(.ms-status--news, .ms-dock--over .ms-status) { opacity: 0; }
  .qeb-host--platform .ms-status:not(.ms-status--idle) ~ .ms-stats { display: flex; }
}
`;
