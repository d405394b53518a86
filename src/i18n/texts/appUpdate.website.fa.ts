/**
 * Persian labels of the direct APK download, under the same keys as in English, so that one key
 * works in both languages.
 */
export default {
  appUpdate: {
    directDownload: {
      title: "دانلود Tarnivo برای اندروید",
      body: "فایل APK را دانلود کن و بازش کن تا نسخه تازه نصب شود.",
    },
  },
};
