/** The board's frame, its keyboard targets, and the controls that lie over a board without frame. */
export const BOARD_STYLES = `
.qeb-board {
  position: relative;
  flex: none;
  width: 100%;
  aspect-ratio: var(--qeb-board-ratio);
  overflow: hidden;
  border-radius: var(--qeb-r-board);
  box-shadow: 0 0 0 1px rgb(246 248 255 / .1), 0 18px 36px -18px var(--qeb-frame-shadow);
  transition: box-shadow .18s;
}
.qeb-board--live {
  box-shadow: 0 0 0 1.5px rgb(215 185 120 / .6), 0 18px 36px -18px var(--qeb-frame-shadow);
}
/* The engine measures in whole pixels; the frame must show no gap beside its canvas. */
.qeb-board > canvas { display: block; width: 100% !important; height: auto !important; margin-inline: 0 !important; }
.qeb-stage--platform .qeb-board {
  flex: 0 1 auto;
  width: auto;
  max-width: 100%;
  height: 100%;
  height: min(100cqh, 100cqw / var(--qeb-board-aspect));
  min-height: 0;
}
.qeb-stage--platform .qeb-board[data-sizing="viewport"] {
  --qeb-control-size: clamp(56px, 14cqw, 64px);
  flex: 1 1 auto;
  width: 100%;
  height: 100%;
  aspect-ratio: auto;
  border-radius: 0;
  box-shadow: none;
}

.qeb-targets { position: absolute; inset: 0; z-index: 2; pointer-events: none; direction: ltr; }
.qeb-target {
  position: absolute;
  padding: 0;
  border: 0;
  border-radius: .5rem;
  background: none;
  pointer-events: none;
}
.qeb-game .qeb-target:focus-visible { outline-offset: -4px; }

.qeb-viewport-controls {
  position: absolute;
  inset-inline: 0;
  bottom: 0;
  z-index: 4;
  display: flex;
  justify-content: space-between;
  gap: .75rem;
  padding: .75rem;
  direction: ltr;
  pointer-events: none;
  user-select: none;
  -webkit-user-select: none;
}
.qeb-viewport-controls[hidden] { display: none; }
.qeb-game .qeb-viewport-controls button { pointer-events: auto; touch-action: none; }
.qeb-viewport-controls button:is([aria-pressed], [data-action="steer"]) {
  min-width: var(--qeb-control-size, 56px);
  min-height: var(--qeb-control-size, 56px);
  border: 1px solid rgb(246 248 255 / .16);
  border-radius: 1.1rem;
  background: color-mix(in srgb, var(--qeb-panel) 82%, transparent);
  color: var(--qeb-text-hi);
}
.qeb-viewport-controls button[aria-pressed="true"] {
  border-color: var(--qeb-action-edge);
  background: var(--qeb-action);
  color: var(--qeb-action-text);
}
.qeb-viewport-keyboard {
  position: absolute;
  width: 1px;
  height: 1px;
  overflow: hidden;
  clip-path: inset(50%);
  white-space: nowrap;
}
.qeb-viewport-notice { color: var(--qeb-danger); font-size: .85rem; text-align: center; }
`;
