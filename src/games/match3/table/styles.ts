/** `touch-action` stops the browser from scrolling when a gem is dragged. */
export const STYLES = `
.qeb-game .m3-board { border-radius: 3.9%; touch-action: none; }
.qeb-game .m3-board canvas { touch-action: none; }
`;
