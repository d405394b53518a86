/** The example in the rules is shown large, above its caption. */
export const STYLES = `
.qeb-rule-examples li { grid-template-columns: 1fr; justify-items: center; }
.qeb-rule-figure { width: 136px; }
.qeb-rule-figure .ttt-lesson { width: 136px; height: 136px; }
`;
