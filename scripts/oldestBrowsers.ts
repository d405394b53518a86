/**
 * The oldest supported browsers, which README names too. `index.html` asks players of older ones to
 * update; it detects them by features that these versions introduced.
 */
export const OLDEST_BROWSERS = ["chrome111", "safari16.4"];
