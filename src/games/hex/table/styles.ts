/**
 * Fixes the width of a `.hex-lesson` drawing inside a rule figure.
 */
export const STYLES = `
.qeb-rule-figure .hex-lesson { width: 96px; }
`;
