/**
 * Labels the direct APK download; it shares the `appUpdate` namespace but arrives with
 * `loadTexts("website")`, apart from the update prompts.
 */
export default {
  appUpdate: {
    directDownload: {
      title: "Download Tarnivo for Android",
      body: "Download the APK, then open the file to install the update.",
    },
  },
};
