/**
 * The corner radius matches the painted frame. The focus outline must be visible on cards of any
 * colour.
 */
export const STYLES = `
.qeb-game .mem-board { border-radius: 5.8%; }
.qeb-game .mem-board .qeb-target { border-radius: 16%; }
.qeb-game .mem-board .qeb-target:focus-visible { outline: 3px solid #fff; outline-offset: 1px; box-shadow: 0 0 0 7px #10142a; }
`;
