/**
 * Gives the mill flourish a brass accent and larger text.
 */
export const STYLES = `
.qeb-flourish--mill { --qeb-flourish-accent: var(--qeb-brass); font-size: 1.125rem; }
`;
