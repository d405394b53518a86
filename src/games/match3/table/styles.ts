/** Gems are drawn to their neighbours: the browser must not take that for scrolling. */
export const STYLES = `
.qeb-game .m3-board { border-radius: 3.9%; touch-action: none; }
.qeb-game .m3-board canvas { touch-action: none; }
`;
