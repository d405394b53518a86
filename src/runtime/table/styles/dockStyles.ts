import { MOTION_TOKENS } from "../../tokens";

/** The look of a dock, for a game's `extraCss`: the HUD, the shared score words, dice in motion. */
export const DOCK_STYLES = `
.qeb-dock { display: flex; justify-content: center; width: 100%; padding-block: var(--qeb-dock-padding-block, .5rem); }
.qeb-hud {
  --turn-c: var(--qeb-brass);
  display: grid;
  grid-template-columns: auto minmax(0, 1fr);
  align-items: center;
  min-width: 11rem;
  gap: .125rem .75rem;
  padding: .625rem .75rem;
  border-radius: var(--qeb-r-hud);
  background: linear-gradient(160deg, var(--qeb-panel), var(--qeb-panel-inner));
  box-shadow: var(--ds-bevel-top-soft, inset 0 1px rgb(255 255 255 / .08)), var(--ds-drop, 0 6px 14px rgb(0 0 0 / .3));
}
.qeb-hud > button {
  grid-row: span 2;
  min-width: 3.25rem;
  min-height: 3.25rem;
  border: 2px solid var(--turn-c);
  border-radius: 1rem;
  background: var(--qeb-surface);
  color: inherit;
  transition: transform ${MOTION_TOKENS.fast} ${MOTION_TOKENS.easeOut};
}
.qeb-hud > button:active:not(:disabled) { transform: translateY(2px) scale(.94); }
.qeb-hud--ready > button { box-shadow: 0 0 0 4px color-mix(in srgb, var(--turn-c) 28%, transparent); }
.qeb-hud-title { min-width: 0; font-weight: 700; }
.qeb-hud-note { min-width: 0; color: var(--qeb-text-lo); font-size: .82rem; }

.qeb-scoreline { display: flex; flex-wrap: wrap; align-items: center; justify-content: center; gap: .375rem; }
.qeb-score-chip {
  display: inline-flex;
  align-items: center;
  gap: .375rem;
  padding: .2rem .6rem;
  border-radius: var(--ds-radius-chip, 999px);
  background: var(--qeb-panel-inner);
  font-weight: 700;
  font-variant-numeric: tabular-nums;
}
.qeb-score-glyph { display: inline-grid; place-items: center; width: 1.25rem; height: 1.25rem; }
.qeb-score-dot { width: .6rem; height: .6rem; border-radius: 50%; background: var(--c, var(--turn-c, var(--qeb-brass))); }
.qeb-score-separator { color: var(--qeb-text-lo); }
.qeb-score-separator--accent { color: var(--qeb-brass); }
.qeb-piece-avatar { display: inline-grid; place-items: center; width: 2rem; height: 2rem; border-radius: 50%; background: var(--qeb-surface); }

.qeb-dice-ready { animation: qeb-pulse 1.6s ease-in-out infinite; }
.qeb-dice-rolling { animation: qeb-dice-roll ${MOTION_TOKENS.diceRoll} ${MOTION_TOKENS.easeOut}; }
.qeb-dice-landed { animation: qeb-dice-land ${MOTION_TOKENS.diceLand} ${MOTION_TOKENS.easeSettle}; }
@keyframes qeb-pulse { 50% { transform: scale(1.05); filter: brightness(1.12); } }
@keyframes qeb-dice-roll {
  20% { transform: rotate(-14deg) scale(1.08); }
  45% { transform: rotate(12deg) scale(1.1); }
  70% { transform: rotate(-8deg) scale(1.06); }
}
@keyframes qeb-dice-land { from { transform: scale(1.15); } 45% { transform: scale(.95); } to { transform: scale(1); } }

@media (max-height: 700px) {
  .qeb-host--platform .qeb-dock { --qeb-dock-padding-block: .25rem; }
}
`;
