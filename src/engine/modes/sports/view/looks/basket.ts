// The looks of basketball: a painted yard behind the warehouse.
import { CylinderGeometry, TorusGeometry } from "three";
import { type BasketSport, COURT, HOOP } from "../../rules/basket";
import { type Court, tiled } from "../court";
import type { MovingPart, SportLook, Stage } from "../sport-look";

const LINE = 0.09;
const WHITE = { colour: "#fff8e8", opacity: 0.9 };
const PAINT = { colour: "#5f4ba6", opacity: 0.8 };
/** It makes the red of the keys strong on dark ground. */
const PRIMER = { colour: "#e8703c", opacity: 0.65 };
const KEY = { colour: "#c8463a", opacity: 0.55 };
const IRON = "#3a3a46";
const NET_HEIGHT = 0.45;

export const BASKET_LOOK: SportLook<BasketSport> = {
  viewH: 11.5,
  sheetKey: "bola_basquete",
  ballSize: 0.46,
  ballFrames: 4,
  court(court) {
    const { length, width, key, keyWidth } = COURT;
    court.paint(0, 0, 2 * key, 2 * width, PAINT);
    for (const end of [-1, 1]) {
      const x = (end * (length + key)) / 2;
      for (const side of [-1, 1]) {
        court.paint(x, (side * (width + keyWidth)) / 2, length - key, width - keyWidth, PAINT);
      }
      court.paint(x, 0, length - key, 2 * keyWidth, PRIMER);
      court.paint(x, 0, length - key, 2 * keyWidth, KEY);
    }
    for (const end of [-1, 1]) {
      court.mark(0, end * width, 2 * length, LINE, WHITE);
      court.mark(end * length, 0, LINE, 2 * width, WHITE);
      const three = HOOP.three + 0.05;
      court.ring(end * HOOP.x, 0, three - 0.1, three, WHITE, (end * Math.PI) / 2, Math.PI);
    }
    court.mark(0, 0, LINE, 2 * width, WHITE);
    court.ring(0, 0, 1.45, 1.54, WHITE);
  },
  parts: (stage) => [new Hoop(stage, -1), new Hoop(stage, 1)],
};

/** The opacity of a hoop that is between the camera and the court. Otherwise it would hide athletes who start below
 * it. */
const GLASS = 0.4;

class Hoop implements MovingPart {
  private readonly piece: Court;
  private near = false;

  constructor(
    { court }: Stage,
    private readonly end: 1 | -1,
  ) {
    this.piece = court.piece();
    buildHoop(this.piece, end);
    this.piece.finish();
  }

  update(yaw: number): void {
    const near = this.end * Math.sin(yaw) > 0.5;
    if (near === this.near) return;
    this.near = near;
    this.piece.fade(near ? GLASS : 1);
  }
}

function buildHoop(court: Court, end: number): void {
  const { x, height, radius } = HOOP;
  court.pictured(end * 7.75, 3, 0, [1.8, 1.1, 0.16], "tabela", [1, 1], true);
  court.box(end * 8.35, 1.6, 0, [0.16, 3.2, 0.16], IRON);
  court.box(end * 8.05, 3.15, 0, [0.6, 0.1, 0.1], IRON);
  const rim = new TorusGeometry(radius, 0.035, 6, 20).rotateX(Math.PI / 2);
  court.solid(rim.translate(end * x, height, 0), "#ff6a2a");
  const net = tiled(new CylinderGeometry(radius, 0.6 * radius, NET_HEIGHT, 14, 1, true), [14, 3]);
  court.gauze(net.translate(end * x, height - NET_HEIGHT / 2, 0), "rede_volei");
}
