import { MOTION_TOKENS } from "../../tokens";

/** Layers that cover the table: rule sheets, choosers, results. */
export const LAYER_STYLES = `
.qeb-results {
  position: absolute;
  inset: 0;
  z-index: 10;
  place-items: center;
  padding: 1rem;
  background: rgb(5 8 16 / .66);
  backdrop-filter: blur(6px);
  outline: none;
}
.qeb-results.qeb-open { display: grid; animation: qeb-fade ${MOTION_TOKENS.base} ${MOTION_TOKENS.easeOut}; }
/* Within a shell the layer ends beside the board: soft edges keep it from cutting the screen. */
.qeb-host--platform .qeb-results { padding: .5rem; background: none; backdrop-filter: none; }
.qeb-host--platform .qeb-results::before {
  content: "";
  position: absolute;
  inset: 0;
  z-index: -1;
  border-radius: 2rem;
  background: rgb(5 8 16 / .72);
  filter: blur(12px);
}
.qeb-results-card {
  display: flex;
  flex-direction: column;
  gap: .75rem;
  width: min(100%, 23rem);
  max-height: 100%;
  overflow: auto;
  padding: 1.25rem;
  border-radius: var(--qeb-r-board);
  background: linear-gradient(165deg, var(--qeb-panel), var(--qeb-surface));
  box-shadow: var(--ds-bevel-top-soft, inset 0 1px rgb(255 255 255 / .08)), var(--ds-drop-lg, 0 14px 30px rgb(0 0 0 / .4));
  animation: qeb-pop ${MOTION_TOKENS.slow} ${MOTION_TOKENS.easeSettle};
}
.qeb-results-card h3 { flex: none; margin: 0; font-size: 1.2rem; text-align: center; }
.qeb-results-sub { color: var(--qeb-text-mid); text-align: center; }
.qeb-results-actions { display: flex; flex: none; gap: .5rem; }
.qeb-results-actions .qeb-sheet-copy { margin: 0; color: var(--qeb-text-mid); line-height: 1.8; }
.qeb-btn { flex: 1; }

.qeb-rules-card { overflow: hidden; }
.qeb-rules-card > p, .qeb-rules-scroll { min-height: 0; overflow: auto; overscroll-behavior: contain; padding: .25rem; border-radius: .5rem; }
.qeb-rules-card p { margin: 0; color: var(--qeb-text-mid); line-height: 1.8; white-space: pre-line; }
.qeb-rules-card > p:focus-visible, .qeb-rules-scroll:focus-visible { outline: 2px solid var(--qeb-brass); }
.qeb-rule-examples { display: grid; gap: .75rem; margin: .75rem 0 0; padding: 0; list-style: none; }
.qeb-rule-examples li { display: grid; grid-template-columns: 96px minmax(0, 1fr); align-items: center; gap: .75rem; }
.qeb-rule-figure { display: block; width: 96px; }
.qeb-rule-figure svg { display: block; width: 96px; height: 48px; }

.qeb-rank { display: flex; align-items: center; gap: .6rem; padding: .45rem .6rem; border-radius: .9rem; background: rgb(246 248 255 / .05); }
.qeb-rank--1 { background: rgb(215 185 120 / .16); box-shadow: inset 0 0 0 1px rgb(215 185 120 / .5); }
.qeb-medal {
  display: grid;
  flex: none;
  place-items: center;
  width: 2rem;
  height: 2rem;
  border-radius: 50%;
  background: radial-gradient(circle at 35% 30%, var(--c), var(--d));
  font-weight: 700;
}
.qeb-rank-name { flex: 1; min-width: 0; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
.qeb-rank-name span { opacity: .65; }
.qeb-rank-place { flex: none; font-weight: 700; }

.qeb-btn {
  min-height: 2.75rem;
  padding: .5rem 1rem;
  border: 0;
  border-radius: 1rem;
  color: var(--qeb-text-hi);
  font-weight: 700;
  transition: transform ${MOTION_TOKENS.fast} ${MOTION_TOKENS.easeOut};
}
.qeb-btn:active:not(:disabled) { transform: translateY(1px) scale(.97); }
.qeb-btn--primary { background: var(--qeb-action); box-shadow: 0 3px var(--qeb-action-edge); color: var(--qeb-action-text); }
.qeb-btn--ghost { background: rgb(246 248 255 / .1); }
.qeb-btn:disabled { box-shadow: none; filter: saturate(.3); opacity: .45; }

@keyframes qeb-fade { from { opacity: 0; } }
@keyframes qeb-pop { from { opacity: 0; transform: translateY(10px) scale(.94); } }
`;
