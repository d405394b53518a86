import { Answer, type Family } from "../family";

/** Placeholder for the Android packages, which are built elsewhere. */
export default function androidPackages(): Family {
  return {
    calls: {},
    files: {
      "GET /downloads/android/:name.apk": () =>
        new Answer(200, Buffer.from("The Android packages are built elsewhere.\n")),
    },
  };
}
