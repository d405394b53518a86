/** The board's corners are those of the frame that it paints. */
export const STYLES = `
.qeb-game .mem-board { border-radius: 5.8%; }
`;
