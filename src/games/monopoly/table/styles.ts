/** The middle of the board, and the dock, whose height must not change. */
export const STYLES = `
.qeb-game .qeb-stage--platform:has(.monopoly-dock) { gap: 0.25rem; }
.qeb-game .qeb-board:has(.monopoly-readout) { border-radius: 3.4%; }
.qeb-game .qeb-dock:has(.monopoly-dock) { flex: none; padding: 0; }
.qeb-game .qeb-board:has(.monopoly-readout) .qeb-target:focus-visible { outline: 3px solid #fff; outline-offset: -1px; box-shadow: 0 0 0 5px #10142a, inset 0 0 0 5px #10142a; }
.monopoly-readout { position: absolute; inset: 15.5%; z-index: 3; display: flex; flex-direction: column; justify-content: space-between; container-type: size; pointer-events: none; }
.monopoly-readout > button { pointer-events: auto; }
.monopoly-readout [hidden] { display: none; }
.monopoly-top { display: flex; align-items: center; justify-content: space-between; min-height: 2.25rem; }
.monopoly-round { padding: 0.15em 0.7em; border-radius: 1em; line-height: 1.5; text-wrap: balance; background: rgb(9 14 28 / 0.72); color: var(--qeb-text-mid); font-size: clamp(0.6875rem, 5.4cqw, 0.9rem); font-weight: 700; }
.monopoly-round--late { color: var(--qeb-danger); }
.monopoly-dice { display: flex; gap: 0.25rem; padding: 0.15rem; border-radius: 0.7rem; background: color-mix(in srgb, var(--roller, transparent) 60%, transparent); }
.monopoly-dice svg { width: clamp(1.5rem, 14cqw, 2.5rem); height: auto; }
.monopoly-landing, .monopoly-cardshow { display: grid; justify-items: start; gap: 0.1em; width: 100%; padding: 0.5em 0.7em; border: 0; border-radius: 0.8em; background: rgb(9 14 28 / 0.8); color: var(--qeb-text-hi); font-size: clamp(0.6875rem, 5.4cqw, 1rem); line-height: 1.35; text-align: start; }
.monopoly-landing { border-block-start: 0.35em solid var(--district); }
.monopoly-landing { position: relative; padding-inline-end: 2em; }
.monopoly-landing::after { content: ""; position: absolute; inset: 50% auto auto 0.9em; width: 0.5em; height: 0.5em; border: solid var(--qeb-text-mid); border-width: 0.14em 0 0 0.14em; transform: translateY(-50%) rotate(-45deg); }
[dir="ltr"] .monopoly-landing::after { inset: 50% 0.9em auto auto; transform: translateY(-50%) rotate(135deg); }
.monopoly-landing small { color: var(--qeb-text-mid); font-size: 0.9em; }
.monopoly-landing strong { font-size: 1.3em; line-height: 1.3; }
.monopoly-landing em { color: var(--qeb-brass); font-style: normal; font-weight: 700; }
.monopoly-cardshow { position: absolute; inset: auto 0 0; min-height: 62%; align-content: center; justify-items: center; gap: 0.6em; background: linear-gradient(#fffaf0, #ecd5ae); box-shadow: 0 10px 26px rgb(2 3 7 / 0.6), inset 0 0 0 0.3em var(--deck); color: #262b35; text-align: center; }
.monopoly-cardshow { --deck: #d59a2c; }
.monopoly-cardshow[data-deck="fund"] { --deck: #2c9a73; }
.monopoly-cardshow strong { font-size: 1.25em; line-height: 1.5; }
.monopoly-cardshow small::first-letter { text-transform: uppercase; }
.monopoly-readout:has(.monopoly-cardshow:not([hidden])) .monopoly-aside { visibility: hidden; }
.monopoly-cardshow--in { animation: monopoly-card 0.32s var(--qeb-ease-settle); }
@keyframes monopoly-card { from { opacity: 0; transform: rotateY(90deg) scale(0.8); } }
.monopoly-final:empty { display: none; }
.monopoly-final { position: absolute; inset: 0; overflow: auto; border-radius: 0.8rem; background: rgb(9 14 28 / 0.9); pointer-events: auto; }

.qeb-game .monopoly-dock { grid-template: "line" 1.75rem "orders" 3rem / minmax(0, 1fr); gap: 0.25rem; width: 100%; max-width: 34rem; padding: 0 0.125rem 0.1875rem; background: none; box-shadow: none; }
.monopoly-line { grid-area: line; position: relative; display: grid; align-content: center; min-width: 0; height: 100%; }
.monopoly-controls { grid-area: orders; position: relative; display: flex; gap: 0.375rem; height: 100%; }
.monopoly-dock[data-idle] { grid-template: "line orders" 5rem / minmax(0, 1fr) auto; }
.monopoly-dock[data-idle] .monopoly-controls { align-items: center; }
.qeb-game .monopoly-dock[data-idle] .qeb-btn { height: 3rem; padding-inline: 0.75rem; }
/* The button is higher than its line, so that it can be hit easily. The controls lie above it, the board below. */
.monopoly-feed { display: flex; align-items: center; min-height: 2.75rem; border: 0; background: none; color: var(--qeb-text-mid); font-size: 0.8125rem; line-height: 1.3; text-align: start; }
.monopoly-line .monopoly-feed { min-height: 3.25rem; }
.monopoly-feed span, .monopoly-advice { display: -webkit-box; overflow: hidden; -webkit-box-orient: vertical; -webkit-line-clamp: 1; }
.monopoly-advice { margin: 0; color: var(--qeb-text-mid); font-size: 0.75rem; line-height: 0.875rem; -webkit-line-clamp: 2; }
.monopoly-advice strong { color: var(--qeb-action); }
.monopoly-dock[data-idle] .monopoly-feed { padding: 0 0.5rem; font-size: 0.9375rem; line-height: 1.5; }
.monopoly-dock[data-idle] .monopoly-feed span { -webkit-line-clamp: 3; }
.monopoly-feed[data-newest] span { animation: monopoly-news 0.26s var(--qeb-ease-settle); }
@keyframes monopoly-news { from { opacity: 0; transform: translateY(60%); } }
.monopoly-feed[data-tone="gain"] { color: var(--qeb-action); }
.monopoly-feed[data-tone="loss"] { color: var(--qeb-danger); }
.qeb-game .monopoly-controls .qeb-btn { display: flex; align-items: center; justify-content: center; gap: 0.4rem; flex: 1 1 auto; min-width: min-content; min-height: 2.75rem; padding: 0.125rem 0.375rem; font-size: 0.875rem; line-height: 1.2; }
.qeb-game .monopoly-controls .qeb-btn--primary { flex-grow: 1.5; font-size: 1rem; }
.monopoly-controls .monopoly-art { width: 1.75rem; height: 1.75rem; }
@media (max-width: 25rem) {
  .qeb-game .monopoly-controls .qeb-btn { gap: 0.25rem; }
  .monopoly-controls .monopoly-art { width: 1.5rem; height: 1.5rem; }
}
@media (max-width: 21rem) {
  .qeb-game .monopoly-controls .qeb-btn { padding-inline: 0.25rem; }
  .qeb-game .monopoly-controls .qeb-btn--ghost { font-size: 0.8125rem; }
  .monopoly-controls :is(.monopoly-art, .monopoly-icon) { width: 1.25rem; height: 1.25rem; }
}
@media (max-width: 16rem) { .monopoly-controls :is(.monopoly-art, .monopoly-sign) { display: none; } }
.monopoly-icon { display: block; width: 1.5rem; height: 1.5rem; }
[dir="rtl"] .monopoly-sign--next { transform: scaleX(-1); }
.monopoly-aside { display: none; }
/* On low screens, the dock is smaller. While the player acts, the status line is inside the board. */
@media (max-height: 43rem) {
  .qeb-game .monopoly-dock, .qeb-game .monopoly-dock[data-idle] { grid-template: "line orders" 2.75rem / minmax(0, 1fr) auto; padding-block-end: 0.125rem; }
  .qeb-game .monopoly-dock:not([data-idle]) { grid-template: "orders" 2.75rem / minmax(0, 1fr); }
  .monopoly-dock:not([data-idle]) .monopoly-line { display: none; }
  .monopoly-dock[data-idle] .monopoly-feed { font-size: 0.8125rem; line-height: 1.4; }
  .monopoly-dock[data-idle] .monopoly-feed span { -webkit-line-clamp: 2; }
  .monopoly-aside { display: flex; min-height: 0; margin: auto 0; }
  .monopoly-aside > * { margin: 0; padding: 0.25em 0.6em; border-radius: 0.8em; background: rgb(9 14 28 / 0.8); font-size: 0.75rem; line-height: 1.35; pointer-events: auto; }
  .monopoly-aside :is(span, .monopoly-advice) { -webkit-line-clamp: 3; }
}
.monopoly-controls [data-ready] { box-shadow: inset 0 0 0 2px var(--qeb-action); }
`;
