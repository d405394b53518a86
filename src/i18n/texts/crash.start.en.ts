/**
 * Tells players that a screen failed, with separate texts for a general error and for a screen
 * that didn't finish loading. The second case suggests a reload, since trying the same download
 * again may not help once a new version is out. These texts belong to `start`, so they don't
 * depend on the download of the screen that failed.
 */
export default {
  crash: {
    title: "Something went wrong",
    body: "This screen failed to load. Try again, or head back home.",
    home: "Back home",
    reload: "Reload",
    chunkTitle: "This screen didn't finish loading",
    chunkBody:
      "The connection may have dropped, or a new version is out. Reload the app to carry on.",
  },
};
