/** On low screens the strip below the board is hidden before the board gets smaller. */
export const STYLES = `
.qeb-game .chs-board { border-radius: 3.25%; }
.qeb-game .chs-hud { width: 100%; max-width: 34rem; padding: 0.2rem 0.6rem; border: 1px solid rgb(215 185 120 / 0.28); background: linear-gradient(160deg, #163036, #0d1c24); }
.chs-position-rail { display: flex; align-items: center; gap: 0.6rem; min-height: 2.25rem; container-type: inline-size; }
.chs-piece-art { display: block; object-fit: contain; }
.chs-rail-art img { width: 2.1rem; height: 2.1rem; }
.chs-rail-art { flex: none; border-radius: 0.6rem; background: rgb(216 227 215 / 0.14); }
.chs-rail-body { display: grid; flex: 1; min-width: 0; line-height: 1.35; }
.chs-rail-title { display: flex; align-items: center; gap: 0.4rem; font-size: 0.88rem; font-weight: 700; }
.chs-rail-note { overflow: hidden; color: var(--qeb-text-lo); font-size: 0.76rem; text-overflow: ellipsis; white-space: nowrap; }
.chs-rail-route { padding: 0 0.4rem; border-radius: 0.4rem; background: rgb(255 212 106 / 0.2); color: var(--qeb-board-highlight); font-size: 0.82rem; }
[data-selected] .chs-rail-route { background: rgb(101 225 177 / 0.2); color: var(--qeb-action); }
.chs-rail-path { flex: none; color: var(--qeb-text-mid); font-size: 0.82rem; }
@container (width < 19rem) { .chs-rail-path { display: none; } }
@container (width < 17rem) { .chs-rail-note { white-space: normal; } }
.chs-rail-move { display: grid; flex: none; justify-items: center; min-width: 2.6rem; line-height: 1.2; }
.chs-rail-label { color: var(--qeb-text-lo); font-size: 0.68rem; }
.chs-rail-number { color: var(--qeb-brass); font-size: 1.2rem; font-weight: 800; }
@container (aspect-ratio > 0.92) { .qeb-game .qeb-dock { display: none; } }
.qeb-game .qeb-results[data-el="promo"]::before { background: rgb(2 3 7 / 0.38); }
.qeb-game .qeb-results[data-edge="end"] { place-items: end center; }
.qeb-game .qeb-results[data-edge="start"] { place-items: start center; }
.qeb-game .chs-promo-card { gap: 0.5rem; width: 100%; max-width: 26rem; padding: 0.8rem; }
.chs-promo-intro { margin: 0; color: var(--qeb-text-mid); font-size: 0.85rem; text-align: center; }
.chs-promo-grid { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 0.4rem; }
.qeb-game .chs-promo-btn { display: grid; justify-items: center; align-content: start; gap: 0.2rem; min-height: 88px; padding: 0.4rem 0.15rem; border: 1.5px solid rgb(246 248 255 / 0.14); border-radius: 0.9rem; background: rgb(246 248 255 / 0.08); color: inherit; transition: transform var(--qeb-fast) var(--qeb-ease-out); }
.chs-promo-btn:focus-visible { border-color: var(--qeb-action); }
@media (hover: hover) { .chs-promo-btn:hover { border-color: var(--qeb-action); } }
.chs-promo-btn:active { transform: scale(0.96); }
.chs-promo-btn img { width: clamp(38px, 13cqw, 52px); height: auto; }
.chs-promo-copy { display: grid; font-size: 0.84rem; line-height: 1.35; text-align: center; }
.chs-promo-copy small { color: var(--qeb-text-lo); font-size: 0.68rem; }
@container (height < 21rem) { .chs-promo-intro, .chs-promo-copy small { display: none; } }
.qeb-game .qeb-rule-examples li { grid-template-columns: 128px minmax(0, 1fr); }
.qeb-rule-figure:has(.chs-lesson) { width: 128px; }
.qeb-rule-figure .chs-lesson { width: 128px; height: 128px; border-radius: 0.5rem; }
`;
