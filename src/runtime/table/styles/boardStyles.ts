/** The board's frame and its keyboard targets. */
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
`;
