/*
 * Mounts the same live list of friend requests twice, so that two users of `useFriends` run side
 * by side on one page.
 */
import { createRoot } from "react-dom/client";
import { useFriends } from "../../src/social/friends/useFriends";

function FriendRequests() {
  const { overview } = useFriends({ live: true });
  return (
    <ul>
      {overview?.incoming.map(({ publicId }) => (
        <li key={publicId}>{publicId}</li>
      ))}
    </ul>
  );
}

createRoot(document.getElementById("root")!).render(
  <>
    <FriendRequests />
    <FriendRequests />
  </>,
);
