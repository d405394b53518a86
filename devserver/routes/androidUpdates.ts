/*
 * Serves the current update offer and its bundle to phones, and collects the events they send
 * back. All of this lives in one desk: the control call writes the offer, the mobile call reads
 * it, and the file call hands out the packed build under its digest.
 */
import { isRecord } from "../../src/core/isRecord";
import {
  type BundleFault,
  createUpdateDesk,
  offerBundle,
  publicKeyOf,
  signedOffer,
} from "../android/updateDesk";
import { Answer, type Platform, type RouteGroup, refuse } from "../routeGroup";

/**
 * Offers updates to Android phones. The controls set the offer and return what phones have reported.
 */
export default function androidUpdates(platform: Platform): RouteGroup {
  const desk = platform.part(createUpdateDesk);
  return {
    calls: {
      "GET /mobile/android-update": ({ query, headers }) => {
        const bundle = signedOffer(desk, query.get("channel") ?? "", `http://${headers.host}`);
        const answer = { store: desk.store, ...bundle };
        // Without a bundle and with an empty store part there is nothing to offer, so the answer
        // is undefined.
        return desk.bundle || Object.keys(desk.store).length > 0 ? answer : undefined;
      },
      "POST /mobile/update-events": ({ body }) => void desk.events.push(body),
    },
    files: {
      "GET /bundles/:digest.tar": ({ params }) => {
        // With no bundle the left side is undefined and never equals the digest, so the `!` below
        // holds.
        if (desk.bundle?.sha256 !== params.digest) refuse(404, { message: "Not Found" });
        return new Answer(200, desk.bundle!.file);
      },
    },
    controls: {
      "GET /android-update": () => ({ publicKey: publicKeyOf(desk), events: desk.events }),
      /**
       * `latest` and `minOnline` are version codes. `bundle` packs the build in `folder` as an
       * update.
       */
      "POST /android-update": async ({ body }) => {
        const { latest, minOnline, bundle, folder = "dist" } = body;
        desk.store = { latest, minOnline } as typeof desk.store;
        // Leaving `bundle` out withdraws the previous bundle, since each call replaces the whole
        // offer.
        if (!isRecord(bundle)) desk.bundle = null;
        else await offerBundle(desk, String(folder), bundle as { fault?: BundleFault });
        return { version: desk.bundle?.version };
      },
    },
  };
}
