/** The column buttons form a strip above the board, which can also be clicked. */
export const STYLES = `
.cfr-lesson { width: 96px; }
.fourinarow-board { overflow: visible; border-radius: 16px; }
.fourinarow-board canvas { border-radius: inherit; }
.fourinarow-board .qeb-targets {
  inset: auto;
  top: max(0px, 10.949% - 46px);
  left: 2.5%;
  display: grid;
  grid-template-columns: repeat(7, minmax(0, 1fr));
  gap: 2px;
  width: 95%;
  height: min(44px, 10.949% - 2px);
  border-radius: 12px;
  background: var(--qeb-surface);
}
.fourinarow-board .qeb-target {
  position: relative;
  inset: auto !important;
  width: auto !important;
  height: auto !important;
  border: 1px solid var(--qeb-frame-outer);
  border-radius: 10px;
  background: var(--qeb-panel);
  color: var(--qeb-text-hi);
  font: 700 1rem var(--qeb-font);
  pointer-events: auto;
}
/* On small boards the free strip is too low to tap: extend the buttons over the panel. */
.fourinarow-board .qeb-target::after { position: absolute; inset: 0 0 auto; height: 44px; content: ""; }
.fourinarow-board .qeb-target:focus-visible { background: var(--qeb-brass); color: var(--qeb-surface); }
/* After a tap, touch screens keep :hover. */
@media (hover: hover) { .fourinarow-board .qeb-target:hover { background: var(--qeb-brass); color: var(--qeb-surface); } }
.fourinarow-board .qeb-target[aria-disabled] { background: var(--qeb-panel-inner); color: var(--qeb-text-mid); }
`;
