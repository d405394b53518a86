import { MOTION_TOKENS } from "../../tokens";

/** What a table draws when no shell stands around it: seat cards, countdown, banner and navigation. */
export const STANDALONE_STYLES = `
.qeb-row {
  display: grid;
  grid-template-columns: minmax(0, 1fr) minmax(7.25rem, auto) minmax(0, 1fr);
  align-items: center;
  gap: .5rem;
  /* The cards stand at corners of a board that never mirrors. */
  direction: ltr;
}
.qeb-card {
  position: relative;
  display: flex;
  align-items: center;
  gap: .5rem;
  min-width: 0;
  padding: .5rem .6rem;
  border-radius: var(--qeb-r-card);
  background: var(--qeb-panel);
}
.qeb-card::before {
  content: "";
  position: absolute;
  inset-block: .5rem;
  inset-inline-start: 0;
  width: 3px;
  border-radius: 3px;
  background: var(--c);
}
.qeb-card--active { transform: translateY(-1px); animation: qeb-turn-arrive ${MOTION_TOKENS.slow} ${MOTION_TOKENS.easeSettle}; }
.qeb-card--active::before { box-shadow: 0 0 10px 1px var(--c); }
.qeb-avatar {
  display: grid;
  flex: none;
  place-items: center;
  width: 2.25rem;
  height: 2.25rem;
  border-radius: 50%;
  background: radial-gradient(circle at 35% 30%, var(--c), var(--d));
  font-weight: 700;
}
.qeb-copy { display: grid; min-width: 0; }
.qeb-name { overflow: hidden; font-weight: 700; text-overflow: ellipsis; white-space: nowrap; }
.qeb-sub { display: flex; align-items: center; gap: .3rem; color: var(--qeb-text-lo); font-size: .78rem; }
.qeb-dot { flex: none; width: .45rem; height: .45rem; border-radius: 50%; background: var(--c); }
.qeb-av-wrap { position: relative; display: grid; flex: none; place-items: center; width: 2.75rem; height: 2.75rem; }
.qeb-timer { position: absolute; inset: 0; width: 100%; height: 100%; transform: rotate(-90deg); }
.qeb-timer circle { fill: none; stroke-width: 3; }
.qeb-timer-track { stroke: rgb(246 248 255 / .12); }
.qeb-timer-fill { stroke: var(--c); stroke-linecap: round; }
.qeb-timer--urgent { animation: qeb-tick .6s steps(2) infinite; }
.qeb-timer--urgent .qeb-timer-fill { stroke: var(--qeb-danger); }

.qeb-nav { display: grid; grid-template-columns: repeat(5, minmax(0, 1fr)); gap: .25rem; padding: .25rem; border-radius: var(--qeb-r-nav); background: var(--qeb-panel-inner); }
.qeb-nav button, .qeb-emoji {
  display: grid;
  place-items: center;
  gap: .1rem;
  min-height: 2.75rem;
  border: 0;
  border-radius: .9rem;
  background: none;
  color: var(--qeb-text-lo);
  font-size: .7rem;
}
.qeb-nav svg, .qeb-emoji svg { width: 1.4rem; height: 1.4rem; }
.qeb-emoji:disabled { opacity: .45; }

.qeb-presence {
  position: absolute;
  inset-inline: 0;
  top: .5rem;
  z-index: 6;
  width: fit-content;
  max-width: 92%;
  margin-inline: auto;
  padding: .35rem .9rem;
  border-radius: 999px;
  background: var(--qeb-panel);
  color: var(--qeb-brass);
  font-size: .85rem;
  font-weight: 700;
}
.qeb-presence[hidden] { display: none; }
.qeb-presence[data-tone="gone"] { color: var(--qeb-danger); }

@keyframes qeb-tick { 50% { opacity: .45; } }
@keyframes qeb-turn-arrive { from { transform: translateY(3px) scale(.98); } }

@media (max-width: 520px) {
  .qeb-row { grid-template-columns: minmax(0, 1fr) minmax(6.5rem, auto) minmax(0, 1fr); gap: .25rem; }
  .qeb-card { padding: .35rem .45rem; font-size: .85rem; }
  .qeb-sub { font-size: .7rem; }
}
@media (min-width: 1024px) {
  .qeb-host:not(.qeb-host--platform) { display: flex; height: 100dvh; }
  .qeb-host:not(.qeb-host--platform) .qeb-board { flex: 0 1 auto; width: auto; max-width: 100%; height: 100%; min-height: 0; margin-inline: auto; }
}
`;
