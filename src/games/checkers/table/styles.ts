/**
 * Fixes the lesson drawing inside a rule figure at 96 pixels square.
 */
export const STYLES = `
.qeb-rule-figure .ckr-lesson { width: 96px; height: 96px; }
`;
