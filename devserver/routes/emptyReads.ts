import { type Family, type Handler, signedIn } from "../family";

/**
 * Reads of matters that this server does not keep yet: a new player's honest nothing. The family
 * that comes to keep one takes its row out of here.
 */
export default function emptyReads(): Family {
  return {
    calls: {
      "GET /notifications": always({ notifications: [] }),
      "GET /notifications/unread": always({ unread: 0 }),
    },
  };
}

function always(answer: object): Handler {
  return (call) => signedIn(call) && answer;
}
