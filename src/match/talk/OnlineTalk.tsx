import { useContext } from "react";
import type { ChannelLease } from "@/core/realtime/lease";
import { TablePlayersContext } from "../shell/tablePlayers";
import type { TalkTable } from "../shell/talkTable";
import { TableTalk } from "./TableTalk";
import { useTableChat } from "./useTableChat";

interface OnlineTalkProps {
  table: TalkTable;
  matchId: string;
  echo: ChannelLease;
  myPublicId: string;
}

export function OnlineTalk({ table, matchId, echo, myPublicId }: OnlineTalkProps) {
  const conversation = useTableChat(matchId, myPublicId, echo);
  const players = table.seats.flatMap(({ publicId, name }) => (publicId ? { publicId, name } : []));
  return (
    <TableTalk
      table={table}
      notices={conversation.notices}
      onDismiss={conversation.dismiss}
      onSend={({ kind, body }) => conversation.send(kind, body)}
      chat={{
        matchId,
        conversation,
        players,
        myId: myPublicId,
        onOpenProfile: useContext(TablePlayersContext)?.openProfile,
      }}
    />
  );
}
