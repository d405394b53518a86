/** The board is a hexagon, so it needs no rectangular frame. */
export const STYLES = `
.qeb-game .qeb-board { border-radius: 0; box-shadow: none; }
.qeb-game .qeb-hud:has(.towers-legend) { min-width: 0; padding: 0.4rem 0.9rem; background: none; box-shadow: none; }
.qeb-game .towers-legend { display: flex; flex-wrap: wrap; justify-content: center; gap: 0.25rem 1rem; margin: 0; padding: 0; color: var(--qeb-text-mid); font-size: 0.82rem; list-style: none; }
.qeb-game .towers-legend li { display: flex; align-items: center; gap: 0.35rem; white-space: nowrap; }
.qeb-game .towers-legend svg { width: 1.3rem; height: 1.3rem; fill: none; stroke: var(--qeb-text-hi); stroke-width: 0.3; stroke-linecap: round; }
.qeb-game .towers-legend circle { fill: var(--qeb-surface); stroke: var(--turn-c); stroke-width: 0.2; }
/* In low, wide windows, the board needs the space. The guide explains the signs too. */
@media (orientation: landscape) and (max-height: 600px) { .qeb-host--platform .qeb-dock { display: none; } }
`;
