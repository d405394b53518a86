/**
 * The tray has the same order as the board in every language. On low screens it is beside the
 * board, which leaves more height for the board.
 */
export const STYLES = `
.qeb-game .qeb-board { border-radius: 3.15%; }
.qeb-game .qeb-hud:has(.fd-tray) { grid-template-columns: minmax(0, 1fr); width: 100%; min-width: 0; max-width: 30rem; gap: 0.35rem; padding: 0.35rem; }
.qeb-game .qeb-hud[hidden] { display: none; }
.qeb-game .qeb-hud:has(.fd-tray) [hidden] { display: none; }
.qeb-game .qeb-hud.fd-hud--waits { visibility: hidden; }
.qeb-game .qeb-hud.fd-hud--peek { width: auto; padding: 0; }

.qeb-game .fd-tray { display: flex; gap: 0.35rem; min-width: 0; direction: ltr; }
.qeb-game .fd-chip { position: relative; display: grid; flex: var(--length) 1 0; grid-template-columns: minmax(0, 1fr); place-items: center; min-width: 44px; min-height: 44px; padding: 0.15rem 0.25rem; border: 1.5px dashed rgb(246 248 255 / 0.3); border-radius: 0.75rem; background: rgb(0 0 0 / 0.2); }
.qeb-game .fd-chip img { max-width: 100%; height: auto; object-fit: contain; opacity: 0.6; }
.qeb-game :is(.fd-chip--set, .fd-chip--sent, .fd-chip--clash) { border-style: solid; }
.qeb-game :is(.fd-chip--set, .fd-chip--sent, .fd-chip--clash, .fd-chip--live) img { opacity: 1; }
.qeb-game :is(.fd-chip--set, .fd-chip--sent, .fd-chip--clash)::after { position: absolute; top: -0.3rem; right: -0.2rem; display: grid; place-items: center; width: 1.05rem; height: 1.05rem; border-radius: 50%; background: var(--qeb-action); color: var(--qeb-action-text); content: "✓"; font-size: 0.68rem; font-weight: 700; }
.qeb-game .fd-chip--sent { border-color: var(--qeb-action); }
.qeb-game .fd-chip--live { border-color: var(--qeb-brass); background: rgb(215 185 120 / 0.16); box-shadow: 0 0 0 2px rgb(215 185 120 / 0.4); }
.qeb-game .fd-chip--clash { border-color: var(--qeb-danger); }
.qeb-game .fd-chip--clash::after { background: var(--qeb-danger); content: "✕"; }

.qeb-game .fd-acts { display: flex; gap: 0.35rem; min-width: 0; container-type: inline-size; }
.qeb-game .fd-acts .qeb-btn { display: flex; align-items: center; justify-content: center; min-width: 44px; min-height: 46px; padding: 0.2rem; line-height: 1.2; white-space: nowrap; }
.qeb-game .fd-acts .fd-act { flex: 1 1 0; flex-direction: column; gap: 0.1rem; font-size: 0.7rem; }
.qeb-game .fd-acts .fd-go { flex: 2.2 1 0; gap: 0.4rem; font-size: 0.98rem; }
.qeb-game .fd-ico { flex: none; width: 1.15rem; height: 1.15rem; }
.qeb-game .fd-go--urgent { outline: 3px solid var(--qeb-danger); outline-offset: 1px; }
@container (max-width: 17rem) { .qeb-game .fd-act .fd-act__label { display: none; } }

.qeb-game .fd-mini { display: flex; align-items: center; justify-content: center; gap: 0.7rem; min-height: 0; padding: 0.2rem; padding-inline-end: 0.7rem; border: 1.5px solid rgb(246 248 255 / 0.2); border-radius: 0.9rem; background: rgb(0 0 0 / 0.2); box-shadow: none; }
.qeb-game .fd-mini--live { border-color: var(--qeb-brass); }
.qeb-game .fd-mini__label { min-width: 5.5rem; font-size: 0.88rem; font-weight: 700; }
.qeb-game .fd-mini__label::first-letter { text-transform: uppercase; }
.qeb-game .fd-sea { display: grid; grid-template-columns: repeat(8, 1fr); gap: 1px; width: 3.1rem; height: 3.1rem; padding: 2px; border-radius: 0.5rem; background: #0a2233; direction: ltr; }
.qeb-game .fd-sq { border-radius: 1px; background: #1d5a78; }
.qeb-game .fd-sq--ship { background: #e8eefc; }
.qeb-game .fd-sq--miss { background: #79acc9; }
.qeb-game .fd-sq--hit { background: #ff9a3d; }
.qeb-game .fd-sq--sunk { background: #d2452f; box-shadow: inset 0 0 0 1px #ffc2b3; }
.qeb-game .fd-mini--struck .fd-sea { animation: fd-struck 0.9s ease-out 2; }
@keyframes fd-struck { 30% { box-shadow: 0 0 0 4px #ff8a3d; } }
.qeb-game .qeb-flourish--sink { font-size: 1.05rem; }

@media (max-width: 63.9rem) { @container (min-aspect-ratio: 24 / 25) {
  .qeb-stage--platform:has(.fd-tray:not([hidden])) .qeb-board { height: min(100cqh, 100cqw - 6.6rem); margin-right: 6.6rem; }
  .qeb-game .qeb-dock:has(.fd-tray:not([hidden])) { position: absolute; inset-block: 0; right: 0; align-items: center; width: 6.2rem; padding: 0; }
  .qeb-game .qeb-hud:has(.fd-tray:not([hidden])) { grid-template-columns: repeat(2, minmax(0, 1fr)); padding: 0.25rem; direction: ltr; }
  .qeb-game :is(.fd-tray, .fd-acts):not([hidden]) { display: contents; }
  .qeb-game .fd-chip img { width: calc(var(--length) * 25%); }
  .qeb-game .fd-acts .fd-go { grid-column: 1 / -1; }
  .qeb-game .fd-go .fd-ico { display: none; }
} }
`;
