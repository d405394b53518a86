/** The column buttons are a strip above the board that also takes the pointer. */
export const STYLES = `
.cfr-lesson { width: 96px; }
.fourinarow-board { overflow: visible; border-radius: 16px; }
.fourinarow-board canvas { border-radius: inherit; }
.fourinarow-board .qeb-targets {
  inset: auto;
  top: max(0px, 10.949% - 46px);
  left: 50%;
  display: grid;
  grid-template-columns: repeat(7, minmax(44px, 1fr));
  gap: 2px;
  width: max(95%, 320px);
  height: 44px;
  transform: translateX(-50%);
  border-radius: 12px;
  background: var(--qeb-surface);
  pointer-events: auto;
}
.fourinarow-board .qeb-target {
  position: static;
  width: auto !important;
  height: auto !important;
  border: 1px solid var(--qeb-frame-outer);
  border-radius: 10px;
  background: var(--qeb-panel);
  color: var(--qeb-text-hi);
  font: 700 1rem var(--qeb-font);
  pointer-events: auto;
}
.fourinarow-board .qeb-target:is(:hover, :focus-visible) { background: var(--qeb-brass); color: var(--qeb-surface); }
.fourinarow-board .qeb-target[aria-disabled] { background: var(--qeb-panel-inner); color: var(--qeb-text-mid); }
`;
