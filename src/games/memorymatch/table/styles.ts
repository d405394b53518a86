/** The board's corners are those of the frame that it paints. The focus must show on cards of any colour. */
export const STYLES = `
.qeb-game .mem-board { border-radius: 5.8%; }
.qeb-game .mem-board .qeb-target { border-radius: 16%; }
.qeb-game .mem-board .qeb-target:focus-visible { outline: 3px solid #fff; outline-offset: 1px; box-shadow: 0 0 0 7px #10142a; }
`;
