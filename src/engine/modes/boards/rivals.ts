// The two who play, as large figures beside the board while a match lasts. When the camera turns they keep their places
// in the picture.
import type { ColorRepresentation, Vector3 } from "three";
import { damp } from "../../core/maths";
import type { BoardScene } from "../../kit/board/board-scene";
import { BoardSprite } from "../../kit/board/board-sprite";
import { LOW_WINDOW } from "../../ui/window-box";
import { FOOTING } from "./footing";

const QUARTER_TURN = Math.PI / 2;
/** Height of a figure's frame, and how much larger the figure and its ring are drawn. All grow alike, so that their
 * pixels are equally large. */
const HEIGHT = 1.5;
const LARGER = 2.08;
/** The same in a low window, where the players' cards hang down to the figures' crowns. */
const LARGER_IF_LOW = 1.67;
/** How much nearer to the viewer than the middle of its ring a figure stands. It grows with the figure. */
const FORWARD = 0.2;
/** Widths of the window for a height of 1. Up to the first one there is room behind the board, from the second one on
 * beside it. A window that is low in pixels has large buttons there, and must be wider. */
const UPRIGHT = 0.5;
const WIDE = 1.25;
const WIDE_IF_LOW = 2;
/** They stand on a square round the board. This is half its side. */
const BESIDE = 5.95;
const BEHIND = 6.1;
/** Half the angle between the two behind the board, seen from its middle. */
const APART = 0.43;
/** Of two sides that are equally near they take the farther one, where they hide no square. */
const AWAY = 0.1;
/** Both stand turned a little round the board: the one at the left nearer to the viewer, clear of the line that tells
 * whose turn it is, and the one at the right farther back, clear of the buttons in the corner. */
const TURNED = { left: 0.045, right: 0.1 };

class Rival extends BoardSprite {
  /** The direction from the board's middle to the figure, as an angle from the viewer's. */
  angle = 0;

  constructor(
    sheet: string,
    /** -1 for the one at the left, 1 for the one at the right. */
    readonly side: number,
    ring: ColorRepresentation,
    tint?: ColorRepresentation,
  ) {
    super(sheet, { h: HEIGHT, footing: FOOTING, forward: FORWARD, ring, sign: false, ...(tint && { tint }) });
  }
}

export class Rivals {
  /** Whether the board needs all the room for itself. */
  away = false;
  private readonly rivals: Rival[] = [];

  constructor(
    private readonly scene: BoardScene,
    private readonly middle: Vector3,
    private readonly rings: { readonly ringLight: string; readonly ringDark: string },
  ) {}

  show(light: string, dark: string, darkTint?: string): void {
    this.clear();
    const { ringDark, ringLight } = this.rings;
    this.rivals.push(new Rival(light, -1, ringLight), new Rival(dark, 1, ringDark, darkTint));
    for (const rival of this.rivals) {
      rival.angle = this.angleFor(rival, this.room());
      rival.turnToViewer(this.scene.host.cam.yaw, true);
      this.scene.root.add(rival.root);
    }
  }

  clear(): void {
    for (const rival of this.rivals) rival.dispose();
    this.rivals.length = 0;
  }

  /** Call it in every frame. */
  update(dt: number): void {
    const { glide, host, phase } = this.scene;
    const { yaw } = host.cam;
    const half = this.room();
    const playing = phase === "play" || phase === "over";
    for (const rival of this.rivals) {
      rival.root.visible = playing && half > 0 && !this.away;
      rival.angle = damp(rival.angle, this.angleFor(rival, half), 7, glide);
      const x = Math.sin(yaw + rival.angle);
      const z = Math.cos(yaw + rival.angle);
      const reach = half / Math.max(Math.abs(x), Math.abs(z));
      // The ground lies one unit below the squares.
      rival.root.position.set(this.middle.x + reach * x, this.middle.y - 1, this.middle.z + reach * z);
      rival.root.scale.setScalar(this.low ? LARGER_IF_LOW : LARGER);
      rival.turnToViewer(yaw);
      rival.update(dt, host.camera(), yaw);
    }
  }

  private get low(): boolean {
    return this.scene.host.dom.clientHeight <= LOW_WINDOW;
  }

  /** Half the side of the square on which they stand; 0 where the window has no room for them. */
  private room(): number {
    const { clientHeight, clientWidth } = this.scene.host.dom;
    const shape = clientWidth / clientHeight;
    if (shape <= UPRIGHT) return BEHIND;
    return shape >= (this.low ? WIDE_IF_LOW : WIDE) ? BESIDE : 0;
  }

  private angleFor({ side }: Rival, half: number): number {
    if (half === BEHIND) return side * (Math.PI - APART);
    const { yawWant } = this.scene.camera;
    const beside = yawWant + side * (QUARTER_TURN + AWAY);
    const turned = side > 0 ? TURNED.right : TURNED.left;
    return QUARTER_TURN * Math.round(beside / QUARTER_TURN) + turned - yawWant;
  }
}
