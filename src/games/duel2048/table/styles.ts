/** The board handles swipes itself. Scores and arrows have the same order in every language. */
export const STYLES = `
.qeb-game .d48-board { border-radius: 5.8%; outline: none; touch-action: none; }
.qeb-game .d48-board canvas { touch-action: none; }
.qeb-game .d48-board:focus-visible { box-shadow: 0 0 0 3px var(--qeb-brass); }
.qeb-game .qeb-hud:has(.d48-dock) { width: 100%; max-width: 30rem; padding: 0.45rem; }
.qeb-game .d48-dock { display: grid; gap: 0.4rem; min-width: 0; }
.qeb-game .d48-dock p { margin: 0; }
.qeb-game .d48-score { display: grid; grid-template-columns: minmax(0, 1fr) auto minmax(0, 1fr); align-items: center; gap: 0.4rem; direction: ltr; }
.qeb-game .d48-dock--solo .d48-score { grid-template-columns: minmax(0, 1fr); }
.qeb-game .d48-racer { --racer: #65e1b1; display: grid; grid-template-columns: auto minmax(0, 1fr); align-items: baseline; gap: 0.05rem 0.4rem; min-width: 0; padding: 0.3rem 0.55rem 0.4rem; border: 1.5px solid rgb(246 248 255 / 0.1); border-radius: 0.8rem; background: rgb(0 0 0 / 0.22); }
.qeb-game .d48-racer[data-seat="1"] { --racer: #d7b978; }
.qeb-game .d48-racer[data-self="true"] { border-color: color-mix(in srgb, var(--racer) 70%, transparent); box-shadow: inset 0 0 14px color-mix(in srgb, var(--racer) 18%, transparent); }
.qeb-game[dir="rtl"] .d48-racer { direction: rtl; }
.qeb-game .d48-racer__top { display: flex; grid-column: 1 / -1; align-items: baseline; justify-content: space-between; gap: 0.4rem; min-width: 0; }
.qeb-game .d48-racer__name { min-width: 0; overflow: hidden; font-size: 0.78rem; font-weight: 700; text-overflow: ellipsis; white-space: nowrap; }
.qeb-game .d48-racer__move, .qeb-game .d48-racer__count, .qeb-game .d48-racer__stats { color: var(--qeb-text-mid); font-size: 0.68rem; white-space: nowrap; }
.qeb-game .d48-racer__count { display: none; }
.qeb-game .d48-racer__stats { overflow: hidden; text-align: end; text-overflow: ellipsis; }
.qeb-game .d48-racer__score { color: var(--racer); font-size: 1.15rem; line-height: 1.2; }
.qeb-game .d48-racer__bar { grid-column: 1 / -1; height: 4px; margin-top: 0.2rem; overflow: hidden; border-radius: 2px; background: rgb(246 248 255 / 0.12); }
.qeb-game .d48-racer__fill { display: block; height: 100%; border-radius: inherit; background: var(--racer); transition: width 0.32s; }
.qeb-game .d48-dock--solo .d48-racer__bar { display: none; }
.qeb-game .d48-clock { min-width: 3.2rem; color: var(--qeb-text-hi); font-size: 1.15rem; font-weight: 800; text-align: center; }
.qeb-game .d48-clock[data-urgent="true"] { color: var(--qeb-danger); }
.qeb-game .d48-clock:empty { min-width: 0; }
.qeb-game .d48-status { font-size: 0.86rem; text-align: center; }
.qeb-game.qeb-host--platform .d48-status { display: none; }
.qeb-game .d48-controls { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 0.35rem; direction: ltr; }
.qeb-game .d48-control { min-height: 44px; padding: 0; border: 0; border-radius: 0.8rem; background: rgb(246 248 255 / 0.1); box-shadow: inset 0 1px rgb(255 255 255 / 0.12), 0 3px rgb(0 0 0 / 0.35); color: var(--qeb-text-hi); font-size: 1.25rem; font-weight: 700; line-height: 1; transition: transform 0.1s; }
.qeb-game .d48-control:active:enabled { transform: translateY(2px); }
.qeb-game .d48-control:disabled { opacity: 0.38; }
.qeb-game .d48-control[data-queued="true"] { outline: 2.5px solid var(--qeb-brass); outline-offset: 1px; }
.qeb-game .d48-hint { color: var(--qeb-text-mid); font-size: 0.74rem; text-align: center; text-wrap: balance; }
.qeb-game .d48-hint:empty { display: none; }
.qeb-game .d48-dock--solo { grid-template-columns: minmax(0, 1fr) auto; }
.qeb-game .d48-dock--solo > :is(.d48-controls, .d48-hint, .d48-status) { grid-column: 1 / -1; }
.qeb-game .d48-practice { display: flex; grid-row: 1; grid-column: 2; gap: 0.3rem; }
.qeb-game .d48-practice button { min-height: 44px; padding: 0.25rem 0.7rem; font-size: 0.82rem; line-height: 1.25; white-space: nowrap; }
.qeb-game .d48-dock [hidden] { display: none; }
.qeb-game .d48-practice-list { display: grid; gap: 0.5rem; }
.qeb-game .d48-practice-list button { display: flex; align-items: center; justify-content: space-between; gap: 0.75rem; width: 100%; min-height: 44px; text-align: start; }
.qeb-game .d48-practice-list small { color: var(--qeb-text-mid); }
@media (max-height: 50rem) {
  .qeb-game .qeb-stage:not([data-watching]) .d48-hint { display: none; }
  .qeb-game .qeb-hud:has(.d48-dock) { padding: 0.35rem; }
  .qeb-game .d48-dock { gap: 0.25rem; }
  .qeb-game .d48-racer { padding: 0.1rem 0.5rem 0.25rem; }
  .qeb-game .d48-racer__top { grid-column: 2; grid-row: 1; justify-content: flex-end; }
  .qeb-game .d48-racer__name, .qeb-game .d48-racer__stats, .qeb-game .d48-dock:not(.d48-dock--solo) .d48-racer__move { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
  .qeb-game .d48-dock:not(.d48-dock--solo) .d48-racer__count { display: inline; }
  .qeb-game .d48-racer__bar { height: 3px; margin-top: 0; }
}
@media (max-height: 40rem) {
  .qeb-game.qeb-host--platform .qeb-dock { padding-block: 0; }
  .qeb-game .d48-racer__score, .qeb-game .d48-clock { font-size: 1rem; }
  .qeb-game .d48-practice button { padding-inline: 0.5rem; font-size: 0.76rem; }
}
`;
