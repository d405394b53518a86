/*
 * Lets a signed-in player report another by public id; the shared report desk and fileReport do
 * the checking.
 */
import { createReportDesk, fileReport } from "../reportDesk";
import type { Platform, RouteGroup } from "../routeGroup";

export default function moderation(platform: Platform): RouteGroup {
  const desk = platform.part(createReportDesk);
  return {
    calls: {
      "POST /users/:publicId/report": (call) => fileReport(desk, call, call.params.publicId),
    },
  };
}
