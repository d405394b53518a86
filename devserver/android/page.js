/**
 * Sets `qebShell` on the window, as the Android application does before the page's own scripts run.
 * `shell.ts` answers its calls.
 */
(() => {
  // Time for a new bundle to report that it has started. Long, for busy machines.
  const START_MS = 30_000;

  async function call(name, options = {}) {
    const answer = await fetch(`/__shell/${name}`, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(options),
    });
    const given = await answer.json();
    if (!answer.ok) throw new Error(given.message);
    return given;
  }

  const startAgain = () => location.replace("/");

  const listeners = new Set();
  const on = (name, listener) => {
    const entry = [name, listener];
    listeners.add(entry);
    return () => listeners.delete(entry);
  };
  const tell = (name, detail) => {
    for (const [wanted, listener] of listeners) if (wanted === name) listener(detail);
  };
  const isActive = () => ({ active: !document.hidden });
  document.addEventListener("visibilitychange", () => tell("state", isActive()));
  // The browser's Back button stands in for the phone's. A spare history entry keeps it usable.
  history.pushState(null, "");
  addEventListener("popstate", () => {
    history.pushState(null, "");
    tell("back");
  });

  let opened = null;
  window.qebShell = {
    platform: "android",
    plugins: {
      App: {
        getState: async () => isActive(),
        exit: async () => location.replace("/__shell/closed"),
        on,
      },
      Browser: {
        open: async ({ url }) => {
          opened = window.open(url);
        },
        close: async () => opened?.close(),
      },
      QebDistribution: {
        getIdentity: () => call("getIdentity"),
        getInstallOrigin: async () => ({ installer: null }),
      },
      // Stands in for the phone's share dialog.
      QebShare: { share: async ({ title, text }) => alert(`${title}\n\n${text}`) },
      BundleUpdater: {
        current: () => call("current"),
        download: (bundle) => call("download", bundle),
        set(bundle) {
          clearTimeout(starting);
          return call("set", bundle).then(startAgain);
        },
        stage: (bundle) => call("stage", bundle),
        getPending: () => call("getPending"),
        notifyAppReady: () => call("notifyAppReady"),
        getFailedUpdate: () => call("getFailedUpdate"),
      },
    },
  };

  const starting = setTimeout(async () => {
    if (await call("rollBackUnlessReady")) startAgain();
  }, START_MS);
})();
