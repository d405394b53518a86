/**
 * Words the update prompts for three situations: a new version that can wait, online play that
 * this version can no longer start, and a refusal that leaves the current screen as it is. The
 * names under `store` are put into `{{store}}` in the middle of sentences, which is why `direct`
 * starts with a small "the": "Update from {{store}}" becomes "Update from the … website".
 * `alternative` has the same three keys as `store`, so one store key can select both the name and
 * the label of the other way to get there. A new store needs an entry in both groups. The `errors`
 * and `directDownload` groups of this namespace are in the `start` and `website` files, so that
 * they can load separately from these prompts.
 */
export default {
  appUpdate: {
    available: {
      title: "A new Tarnivo is ready",
      body: "You can keep playing online right now. Whenever you like, get the new version from {{store}} for the latest games and features.",
      later: "Not now",
    },
    online: {
      title: "Update Tarnivo to play online",
      body: "This version can no longer start new online games. Your offline games, account and progress stay as they are.",
      checkingTable: "Checking for a game in progress…",
      tableFailed: "Could not check for a game in progress. Try again.",
      resume: "Back to your game",
      offline: "Play offline",
      libraryNotice: "Online play needs the new version.",
      libraryUpdate: "Update",
    },
    refused: {
      title: "Update Tarnivo for your next online game",
      body: "This screen stays as it is. To start your next online game, get the new version from {{store}}.",
      close: "Close",
    },
    action: "Update from {{store}}",
    afterStore: "Once the new version is installed, open Tarnivo again.",
    alternative: {
      bazaar: "Open Tarnivo on the Cafe Bazaar website",
      myket: "Open Tarnivo's page in Myket",
      direct: "Open the download page on the Tarnivo website",
    },
    store: {
      bazaar: "Cafe Bazaar",
      myket: "Myket",
      direct: "the Tarnivo website",
    },
  },
};
