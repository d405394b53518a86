/**
 * The dock's height is constant. On a shared device, it must not reveal the previous player's
 * throw.
 */
export const STYLES = `
.qeb-game .qeb-hud:has(.rps-choices) { width: 100%; max-width: 30rem; padding: 0.5rem 0.6rem 0.65rem; }
.qeb-game .rps-score-row { display: flex; align-items: center; justify-content: center; gap: 0.75rem; min-height: 2.75rem; }
.qeb-game .rps-dots { display: flex; gap: 0.4rem; }
.qeb-game .rps-dot { position: relative; display: grid; place-items: center; width: 1.8rem; height: 1.8rem; border: 2px solid rgb(255 255 255 / 0.22); border-radius: 50%; background: rgb(0 0 0 / 0.25) center / cover; }
.qeb-game .rps-dot[data-seat="0"] { border-color: #a97bff; background-color: #a97bff; }
.qeb-game .rps-dot[data-seat="1"] { border-color: #ffc63d; background-color: #ffc63d; }
.qeb-game .rps-dot--win:not([style])::after { width: 0.55rem; height: 0.3rem; border: solid #1b1230; border-width: 0 0 2.5px 2.5px; content: ""; rotate: -45deg; translate: 0 -1px; }
.qeb-game .rps-dot--tie::after { width: 0.8rem; height: 2.5px; border-radius: 2px; background: var(--qeb-text-mid); content: ""; }
.qeb-game .rps-dot--current { border-color: var(--qeb-brass); animation: rps-current 1.1s ease-in-out 4 alternate; }
.qeb-game .rps-dot--decider { outline: 2px solid var(--qeb-brass); outline-offset: 2px; }
@keyframes rps-current { to { box-shadow: 0 0 0 5px rgb(215 185 120 / 0.22); } }
.qeb-game .rps-history { min-width: 0; min-height: 2.75rem; padding: 0.3rem 0.85rem; border: 1px solid rgb(255 255 255 / 0.25); border-radius: 999px; background: none; color: inherit; font: inherit; font-size: 0.85rem; }
.qeb-game .rps-history--empty { visibility: hidden; }
.qeb-game .rps-hint { min-height: 1.4em; min-height: 1lh; margin: 0.1rem 0 0.4rem; color: var(--qeb-text-mid); font-size: 0.86rem; text-align: center; }
.qeb-game .rps-choices { display: grid; grid-template-columns: repeat(3, minmax(0, 1fr)); gap: 0.5rem; direction: ltr; }
.qeb-game .rps-choice { position: relative; display: grid; justify-items: center; min-width: 0; padding: 0.35rem 0.2rem 0.45rem; border: 2px solid rgb(255 255 255 / 0.14); border-radius: 1rem; background: linear-gradient(180deg, rgb(255 255 255 / 0.12), rgb(255 255 255 / 0.03)); color: var(--qeb-text-hi); font: inherit; font-weight: 700; transition: none; }
.qeb-game .rps-choice img { width: min(100%, 5.2rem); height: auto; }
.qeb-game .rps-choice[aria-disabled="false"] { animation: rps-ready 1.6s ease-in-out 3; }
@keyframes rps-ready { 50% { border-color: var(--qeb-action); box-shadow: 0 0 0 3px color-mix(in srgb, var(--qeb-action) 22%, transparent); } }
.qeb-game .rps-choice[aria-disabled="true"] { opacity: 0.5; }
.qeb-game .rps-choice[aria-pressed="true"] { border-color: var(--qeb-action); opacity: 1; }
.qeb-game .rps-choice[aria-pressed="true"]::after { position: absolute; top: 0.35rem; right: 0.35rem; display: grid; place-items: center; width: 1.4rem; height: 1.4rem; border-radius: 50%; background: var(--qeb-action); color: var(--qeb-action-text); content: "✓"; font-size: 0.9rem; }
.qeb-game .rps-rounds { display: grid; gap: 0.6rem; margin: 0; padding: 0; list-style: none; }
.qeb-game .rps-rounds li { display: grid; gap: 0.1rem; padding: 0.5rem 0.75rem; border-radius: 0.75rem; background: rgb(255 255 255 / 0.06); }
.qeb-game .rps-rounds small { color: var(--qeb-text-mid); }
/* Lower buttons leave more height for the arena. */
@media (max-height: 48rem) {
  .qeb-game .qeb-hud:has(.rps-choices) { padding-block: 0.25rem 0.5rem; }
  .qeb-game .rps-hint { margin-block: 0 0.25rem; }
  .qeb-game .rps-choices { grid-template-columns: repeat(3, auto); }
  .qeb-game .rps-choice { grid-template-columns: auto auto; place-content: center; align-items: center; gap: 0.25rem; min-height: 3rem; padding: 0.2rem; font-size: 0.875rem; }
  .qeb-game .rps-choice img { width: clamp(2rem, 10vw, 2.5rem); }
  .qeb-game .rps-choice[aria-pressed="true"]::after { top: -0.35rem; right: -0.25rem; }
}
`;
