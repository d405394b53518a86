/**
 * The oldest browsers that the product runs in; README names them too. `index.html` tells the players of older
 * ones to update, and knows them by what came with these.
 */
export const OLDEST_BROWSERS = ["chrome111", "safari16.4"];
