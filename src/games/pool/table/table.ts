import type { TablePresentation } from "@/runtime/contract";
import { aimGuide } from "../../cue/table/aimGuide";
import { type AimingRules, calledBall, originOf, snapToGrid } from "../../cue/table/aiming";
import type { AimingDock } from "../../cue/table/dock";
import { percentText } from "../../cue/table/dockParts";
import { CueTableModule, type OwnView } from "../../cue/table/table";
import { aimOf } from "../../cue/tablePhysics";
import { EIGHT, isOnEight } from "../judgement";
import { headStringY, poolPlacementLegal, poolTable } from "../poolTable";
import { poolShots } from "../shots";
import type { PoolState, ShotMove } from "../state";
import { POOL_LOOK } from "./look";
import { poolOpening } from "./openings";
import { present } from "./presentation";

const HEAD_PLACE = [18000, 55000] as const;
const BREAK_POWER = 80;

export class PoolModule extends CueTableModule<PoolState> {
  readonly look = POOL_LOOK;
  readonly shots = poolShots;

  aimingRules(): AimingRules<PoolState> {
    const { radius, width, height } = poolTable;
    const isBehindHead = ({ hand }: PoolState) => hand === "head";
    const bounds = (state: PoolState) => ({
      minX: radius,
      maxX: width - radius,
      minY: isBehindHead(state) ? headStringY + 100 : radius,
      maxY: height - radius,
    });
    const canPlace = (state: PoolState, x: number, y: number) =>
      poolPlacementLegal(state.balls, isBehindHead(state), x, y);
    return {
      table: poolTable,
      initial: HEAD_PLACE,
      initialPower: ({ breaking }) => (breaking ? BREAK_POWER : 45),
      opening: poolOpening,
      bounds,
      canPlace,
      snap: (state, x, y) =>
        snapToGrid(x, y, bounds(state), (atX, atY) => canPlace(state, atX, atY)),
      calledBall: ({ breaking, targets }) => (!breaking && isOnEight(targets) ? EIGHT : null),
      initialAim: ({ breaking, balls }, [x, y]) => {
        if (!breaking) return null;
        const rack = balls.filter(([id]) => id !== 0);
        const apex = rack.reduce((front, ball) => (ball[2] > front[2] ? ball : front));
        return aimOf(apex[1] - x, apex[2] - y);
      },
      shot: (_state, strike, pocket): ShotMove => ({ type: "shot", ...strike, pocket }),
    };
  }

  ownView(state: PoolState, dock: AimingDock<PoolState>, isEditable: boolean): OwnView {
    const { aiming } = dock;
    const from = originOf(aiming);
    const callPockets = isEditable && calledBall(aiming) !== null;
    if (!from || !isEditable) return { guide: null, callPockets };
    const targets = state.breaking ? [] : state.targets;
    const { aim } = aiming.strike;
    const guide = aimGuide(poolTable, state.balls, from, aim, targets, dock.guideStroke());
    const ahead = guide.hit?.id === calledBall(aiming) ? guide.hit.pocket : null;
    if (ahead !== null) dock.suggestPocket(ahead);
    return { guide, callPockets };
  }

  describeTable({ balls }: PoolState): string {
    return this.listed(
      balls.map(([id, x, y]) => {
        const ball =
          id === 0
            ? this.text("ui.a11y.cueBall")
            : this.text("ui.a11y.ball", { n: this.fmt()(id) });
        return this.text("ui.a11y.place", {
          ball,
          x: percentText(this, x / poolTable.width),
          y: percentText(this, y / poolTable.height),
        });
      }),
    );
  }

  present(): TablePresentation<PoolState> {
    return present(this);
  }
}
