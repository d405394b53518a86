import { Answer, type RouteGroup } from "../routeGroup";

/** Placeholder for the Android packages, which are built elsewhere. */
export default function androidPackages(): RouteGroup {
  return {
    calls: {},
    files: {
      "GET /downloads/android/:name.apk": () =>
        new Answer(200, Buffer.from("The Android packages are built elsewhere.\n")),
    },
  };
}
