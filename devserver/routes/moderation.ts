import type { Family, Platform } from "../family";
import { createReportDesk, fileReport } from "../reportDesk";

export default function moderation(platform: Platform): Family {
  const desk = platform.part(createReportDesk);
  return {
    calls: {
      "POST /users/:publicId/report": (call) => fileReport(desk, call, call.params.publicId),
    },
  };
}
