export const STYLES = `
.qeb-rule-figure .oth-lesson { width: 96px; height: 96px; }
`;
