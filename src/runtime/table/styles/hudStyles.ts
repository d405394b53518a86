import { MOTION_TOKENS } from "../../tokens";

/** What stands under the board: the HUD, buttons, the shared score words and the motion of dice. */
export const HUD_STYLES = `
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
.qeb-sheet-copy { margin: 0; color: var(--qeb-text-mid); line-height: 1.8; }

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
