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
.qeb-results-actions @keyframes qeb-fade { from { opacity: 0; } }
@keyframes qeb-pop { from { opacity: 0; transform: translateY(10px) scale(.94); } }
`;
