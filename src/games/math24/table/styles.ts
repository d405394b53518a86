/**
 * The lines below the board have fixed heights, so that nothing moves while the player works. On
 * low screens the feedback replaces the operator row, to leave room for the cards.
 */
export const STYLES = `
.qeb-game .m24-hud { width: 100%; max-width: 32rem; padding: 0.5rem 0.6rem 0.6rem; }
.qeb-game .m24-controls { display: grid; gap: 0.4rem; min-width: 0; }
.qeb-game .m24-controls p { margin: 0; }
.qeb-game .m24-controls [hidden] { display: none; }
.qeb-game .m24-button { min-width: 44px; min-height: 44px; padding: 0.25rem 0.35rem; border-radius: 0.85rem; font-size: 0.84rem; line-height: 1.2; }
.qeb-game .m24-head { display: grid; grid-template-columns: 1fr auto 1fr; align-items: center; gap: 0.5rem; min-height: 2.75rem; }
.qeb-game .m24-head b { font-size: 0.9rem; }
.qeb-game .m24-head .m24-button { flex: none; justify-self: end; padding-inline: 0.9rem; }
.qeb-game .m24-progress { display: flex; gap: 0.35rem; }
.qeb-game .m24-progress i { width: 0.7rem; height: 0.7rem; border: 2px solid rgb(255 255 255 / 0.28); border-radius: 50%; }
.qeb-game .m24-progress [data-done="true"] { border-color: var(--qeb-brass); background: var(--qeb-brass); }
.qeb-game .m24-progress [data-current="true"] { border-color: var(--qeb-brass); box-shadow: 0 0 0 3px rgb(215 185 120 / 0.22); }
.qeb-game .m24-line { display: grid; align-content: center; min-height: 3rem; padding: 0.2rem 0.6rem; border-radius: 0.8rem; background: rgb(0 0 0 / 0.26); text-align: center; }
.qeb-game .m24-expression { font-size: 1.06rem; font-weight: 700; line-height: 1.35; white-space: pre-wrap; }
.qeb-game .m24-expression[dir="auto"] { color: var(--qeb-text-mid); font-size: 0.9rem; font-weight: 500; }
.qeb-game .m24-expression[data-ready="true"] { color: var(--qeb-brass); }
.qeb-game .m24-feedback { display: grid; font-size: 0.86rem; line-height: 1.45; }
.qeb-game .m24-feedback span { color: var(--qeb-text-mid); font-size: 0.8rem; }
.qeb-game .m24-ops { display: grid; grid-template-columns: repeat(5, minmax(0, 1fr)); gap: 0.4rem; direction: ltr; }
.qeb-game .m24-ops .m24-button { font-size: 1.45rem; line-height: 1; }
.qeb-game .m24-ops [data-op] { background: linear-gradient(160deg, var(--light), var(--tone) 60%); box-shadow: inset 0 1px rgb(255 255 255 / 0.35), 0 3px var(--edge); text-shadow: 0 1px 2px rgb(0 0 0 / 0.35); }
.qeb-game .m24-ops [data-op="+"] { --light: #3fbf94; --tone: #1f9d78; --edge: #0a4a44; }
.qeb-game .m24-ops [data-op="-"] { --light: #ea5f6c; --tone: #d3324a; --edge: #6d1230; }
.qeb-game .m24-ops [data-op="*"] { --light: #f2ae48; --tone: #d98a22; --edge: #8a4513; }
.qeb-game .m24-ops [data-op="/"] { --light: #5fabe2; --tone: #3f8fd0; --edge: #1b4a86; }
.qeb-game .m24-ops [data-op]:disabled { box-shadow: none; filter: saturate(0.55) brightness(0.75); }
.qeb-game .m24-actions { display: grid; grid-template-columns: 1fr 1fr 1.7fr 1fr; gap: 0.4rem; }
.qeb-game .m24-actions .m24-button { min-width: 0; }
.qeb-game .m24-actions[data-next="true"] { grid-template-columns: 1fr 1.7fr; }
.qeb-game .m24-actions[data-next="true"] :is([data-action="undo"], [data-action="reset"]) { display: none; }
.qeb-game .m24-hint { min-height: 1.4em; color: var(--qeb-text-mid); font-size: 0.8rem; text-align: center; }
.qeb-game .m24-history { display: grid; grid-template-rows: auto minmax(0, 1fr); width: min(100%, 28rem); overflow: hidden; }
.qeb-game .m24-history header { display: flex; align-items: center; justify-content: space-between; gap: 0.75rem; }
.qeb-game .m24-history header .m24-button { flex: none; padding-inline: 1rem; }
.qeb-game .m24-scroll { display: grid; gap: 0.7rem; min-height: 0; margin-top: 0.6rem; overflow: auto; }
.qeb-game .m24-scroll section { padding: 0.6rem 0.8rem; border-radius: 0.85rem; background: rgb(255 255 255 / 0.06); }
.qeb-game .m24-scroll :is(h4, p, ol) { margin: 0; font-size: 0.86rem; line-height: 1.8; }
.qeb-game .m24-scroll h4 { color: var(--qeb-brass); }
.qeb-game .m24-scroll section p { display: flex; flex-wrap: wrap; justify-content: space-between; column-gap: 1rem; color: var(--qeb-text-mid); }
.qeb-game .m24-formula { color: var(--qeb-text-hi); font-weight: 700; unicode-bidi: isolate; }
.qeb-game .m24-scroll .m24-solution { margin-top: 0.35rem; padding-top: 0.35rem; border-top: 1px solid rgb(255 255 255 / 0.1); }
.qeb-game .m24-solution .m24-formula { color: var(--qeb-brass); }
.qeb-game .m24-steps { display: flex; flex-wrap: wrap; justify-content: center; gap: 0.1rem 0.55rem; padding: 0; color: var(--qeb-text-mid); list-style: none; }
/* Older browsers don't support an empty text alternative for content, and read the arrows aloud. */
[dir="rtl"] > .m24-scroll .m24-steps li:not(:last-child)::before { content: "←"; content: "←" / ""; margin-right: 0.55rem; color: var(--qeb-brass); }
[dir="ltr"] > .m24-scroll .m24-steps li:not(:last-child)::after { content: "→"; content: "→" / ""; margin-left: 0.55rem; color: var(--qeb-brass); }
@media (max-height: 53rem) {
  .qeb-game .m24-hud { padding: 0.35rem; }
  .qeb-game .m24-controls { grid-template-columns: auto minmax(0, 1fr) auto; gap: 0.3rem; }
  .qeb-game .m24-head { display: contents; }
  .qeb-game .m24-head b { grid-area: 1 / 1; align-self: center; padding-inline: 0.25rem; font-size: 0.8rem; }
  .qeb-game .m24-progress { display: none; }
  .qeb-game .m24-line { grid-area: 1 / 2 / 2 / 3; min-height: 44px; padding: 0 0.3rem; }
  .qeb-game .m24-expression { font-size: 0.95rem; }
  .qeb-game .m24-feedback { line-height: 1.35; }
  .qeb-game .m24-controls:has(.m24-feedback:not([hidden])):has(.m24-ops:not([hidden])) { .m24-line { grid-column: 1 / 3; } b { visibility: hidden; } }
  .qeb-game :is(.m24-ops, .m24-actions) { grid-column: 1 / -1; gap: 0.3rem; }
  .qeb-game .m24-head .m24-button { grid-area: 1 / 3; padding-inline: 0.6rem; }
  .qeb-game .m24-hint { position: absolute; width: 1px; height: 1px; min-height: 0; overflow: hidden; clip-path: inset(50%); }
}
@media (max-height: 42.5rem) {
  .qeb-game .m24-controls { grid-template-columns: minmax(0, 1fr) auto; gap: 0.25rem; }
  .qeb-game .m24-head b { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
  .qeb-game :is(.m24-line, .m24-ops) { grid-area: 1 / 1 / 2 / -1; }
  .qeb-game .m24-actions { grid-area: 2 / 1; gap: 0.25rem; }
  .qeb-game .m24-head .m24-button { grid-area: 2 / 2; }
  .qeb-game :is(.m24-actions, .m24-head) .m24-button { padding-inline: 0.25rem; font-size: 0.76rem; }
  .qeb-game .m24-controls[data-shows-line="false"] .m24-line { clip-path: inset(50%); pointer-events: none; }
  .qeb-game .m24-controls[data-shows-line="true"] .m24-ops { visibility: hidden; }
}
`;
